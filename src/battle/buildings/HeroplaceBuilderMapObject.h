/*
 * Declares the heroplace, whose state doubles as the hero's: broken means he regenerates, a
 * working process means he is upgraded, and normal lets him defend unless he is told not to. The
 * aura methods build on each other, from perk code to config to radius and bonus.
 * SetupAuraForBuildings starts the pass that applies them.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"
#include "battle/buildings/IHeroplaceMapObject.h"

namespace orvanta {

class Hero;

// The home of one hero on the base. It is broken while the hero heals, and works while he is upgraded.
class HeroplaceBuilderMapObject : public BuilderMapObject, public IHeroplaceMapObject {
public:
    static constexpr float CENTER_HEIGHT_FOR_HERO = 0.3f;
    ~HeroplaceBuilderMapObject() override;
    // May be empty, so the methods test it before use.
    Handle<Hero> LinkedHero;

    bool IsRegen() const;
    bool IsUpgrade() const { return RealStateIsWorkingProcessState(); }
    bool IsRegenOrUpgradeState() const { return IsRegen() || IsUpgrade(); }
    bool IsDefendState() const override;
    void SetHeroState();
    int32_t GetHeroCode() const;
    Vector3 GetPositionForRoaming() const { return GetFixedPosition(); }
    HeroplaceEffectViewController* GetViewController() override;

    // The aura that raises the damage of the towers around one of the places
    int32_t GetHeroPerkCode() const;
    Dictionary* GetPerkConfigData() const;
    int32_t GetPerkAuraValue(std::string_view propertyName) const;
    int32_t DefenceModeAuraRadius() const;
    // Read straight from the perk's config, unlike DefenceModeAuraRadius, which lets the hero's
    // own value win.
    int32_t AuraDmgIncrease() const { return GetPerkAuraValue("AuraDmgIncrease"); }
    int32_t GetAuraRadiusSqr() const;
    void SetupAuraForBuildings();
    void UpdateAuraDmgIncreaseForObj(MapObject& obj, int32_t auraRadiusSqr);

    MapObjectType GetObjectType() const override { return MapObjectType::Heroplace; }
    void OnStateChanged() override;
    void UpdateNameLevel(NameLevelBubble* nameLevelBubbleScript) override;
    std::string FindPrefabCode(bool buildingProcessPrefab) const override;
    void AfterInstantiate() override;
    Int2 GetEntrancePoint() const override;
    bool SpecialIsBuildingOrUpgrade() const override { return IsUpgrade(); }
    void Clear() override;
    // Forgets the handle without touching the controller; GetViewController searches again
    // afterwards.
    void ResetViewController() override { m_viewController = {}; }
    std::string GetInfoAction() const override;
    // The radius appears just while the place defends, so not while it is broken.
    bool ShowRadius() const override { return IsDefendState(); }
    float GetMaxDiameter() const override;
    std::string GetStringLevel() const override;
    bool IgnoreResChangedSound() const override { return true; }
    bool IgnoreBrokenStateSoundOnLeave() const override { return true; }

private:
    // A cache filled by GetViewController; it must be reset when the model changes.
    Handle<HeroplaceEffectViewController> m_viewController;
};

} // namespace orvanta
