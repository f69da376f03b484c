#pragma once

#include "battle/buildings/IHeroplaceMapObject.h"
#include "battle/combat/AttackerBattleMapObject.h"

namespace orvanta {

// The place of a defending hero wakes the hero when an attacker comes within its range.
class HeroplaceBattleMapObject : public AttackerBattleMapObject, public IHeroplaceMapObject {
public:
    ~HeroplaceBattleMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Heroplace; }
    bool IsDefendState() const override;
    int32_t GetOpponentHeroCode() const { return OfItsHero("code"); }
    int32_t GetHeroSkinCode() const;
    std::string GetSkinHeroplacePrefab() const; // empty: the skin has no look of its own
    virtual void SkinChanged() {}

    std::string FindPrefabCode(bool buildingProcessPrefab) const override;
    HeroplaceEffectViewController* GetViewController() override;
    void OnStateChanged() override;
    void Clear() override;

    int32_t HeroId = -1;

private:
    int32_t OfItsHero(std::string_view key) const;
};

} // namespace orvanta
