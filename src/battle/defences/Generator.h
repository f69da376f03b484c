/*
 * Declares a sector turret whose strength depends on how far away its target is. GetDamage,
 * GetDamageForSplash and FillSplashCoords are overridden so that the inherited attack works with
 * the scaled values.
 */
#pragma once

#include "battle/defences/SectorTurret.h"

namespace orvanta {

// The generator's damage and splash grow with the distance, up to their full size at the edge of its range.
class Generator : public SectorTurret<TowerWithLimitedShots> {
public:
    ~Generator() override;
    bool Multitarget() const { return Cached(_multitarget, "multitarget"); }
    void CheckDistanceAndSetTargetForTurret(MapObject& unit, int64_t time) override;
    void Attack(int64_t time) override;

    int32_t GetValueBuyAttackRange(int32_t defaultValue, int32_t minDistance) const;
    // The least distance of 1 leaves at least 1 of a positive damage at point-blank range, while
    // the splash radius below may shrink to 0.
    int32_t GetDamageByDistance() const { return GetValueBuyAttackRange(Damage(), 1); }
    int32_t GetSplashRadiusByDistance() const { return GetValueBuyAttackRange(SplashRadius(), 0); }
    int32_t GetDamage(MapObjectType favouriteTarget) override;
    int32_t GetDamageForSplash() override { return GetDamageByDistance(); }
    void FillSplashCoords(int32_t reductionCoeff, int32_t splashRadius = -1, int32_t damage = -1) override;

    void OnStateChanged() override;
    void AfterInstantiate() override;
    void OnAttacksLeftChanged();
    void UpdateFillLevelImpl(float level, bool smooth) override;

private:
    void AttackAll(int64_t time);

    mutable std::optional<bool> _multitarget;
    // The charge last shown; it keeps the view from being told the same thing twice.
    bool _chargeStateIsEnable = false;
};

} // namespace orvanta
