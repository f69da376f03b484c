#pragma once

#include "battle/units/UnitTargeted.h"

namespace orvanta {

// Attacking and defending heroes have different bases. This is what they do alike.
template <class Base> class HeroKind : public Base {
public:
    int32_t PerkCode() const override { return CodeOf("BaseAbilityPerkClass", "BaseAbilityPerkLevel"); }
    int32_t BuffedBulletItemCode() const override;
    int32_t GetPerkPropertyInt(std::string_view key) const override;
    void DealDamage(int64_t time, MapObjectType favouriteTarget) override; // A bullet goes with every blow.
    void DealSplashDamage(int64_t time, MapObjectType favouriteTarget) override;

    MapObject::Names GetPrewarmLabels() const override;
    MapObject::Names GetPossibleSpawnConfigNames() const override;
    std::vector<UnitParams> GetChildrenParams() const override;
    void OnBoostChanged() override { this->RefreshHpProgressBubbleLevel(/*resetCache=*/true); }
    void OnCodeChanged() override { this->RefreshHpProgressBubbleLevel(/*resetCache=*/true); }
    void OnSkinChanged() override;

    Handle<MapObject> Heroplace;

private:
    int32_t CodeOf(std::string_view classKey, std::string_view levelKey) const; // 0 when either is
};

extern template class HeroKind<Unit>;
extern template class HeroKind<UnitTargeted>;

} // namespace orvanta
