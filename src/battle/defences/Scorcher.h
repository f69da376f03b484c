/*
 * Declares a tower that hits harder the more hit points its target has, and that turns at a speed
 * fitted to the time before its shot. Both damage methods add the same share, while the rotation
 * overrides use the two stored speeds only during aiming.
 */
#pragma once

#include "battle/defences/TowerWithLimitedShots.h"

namespace orvanta {

// The scorcher adds a share of its victim's hit points to its damage, and takes a new target as soon as one falls.
class Scorcher : public TowerWithLimitedShots {
public:
    // Degrees per second; the computed speeds never fall below these.
    static constexpr float DefaultRotationSpeedHorizontal = 180, DefaultRotationSpeedVertical = 180;

    ~Scorcher() override;
    int32_t DamagePercent() const { return Cached(_damagePercent, "DamagePercent"); } // 1000 is one percent.
    int32_t GetDamage(MapObjectType favouriteTarget) override;
    int32_t GetDamageForFavouriteTarget(int32_t dmg, const MapObject& target, MapObjectType favouriteTarget,
                                        const Names& favouriteClasses) const override;
    void CheckDistanceAndSetTargetForTurret(MapObject& unit, int64_t time) override;
    void CheckTurretOnUnitDestroyed(MapObject& unit, int64_t time) override;
    // Does nothing while a live target remains or the tower is not aiming. Without searchForTarget
    // it just clears the target, which leads to a cancelled plan.
    void CheckAttackState(int64_t time, bool searchForTarget);

    void CalcRotationSpeed(float duration);
    void CalcRotationSpeedHorizontal(float duration);
    void CalcRotationSpeedVertical(float duration);
    void RotateHorizontalTo(Quaternion targetDir) override;
    void RotateVerticalTo(Quaternion targetDir) override;
    void RotateTurret(int64_t time) override;
    void OnStateChanged() override;
    void AfterInstantiate() override;
    void UpdateFillLevelBySelectTool() override { UpdateFillLevel(/*smooth=*/true); }
    void UpdateFillLevelImpl(float level, bool smooth) override;

private:
    // A target with 5000 hit points and a value of 1000 adds 5000 * 1000 / 100000 = 50. Fractions
    // are dropped, so a weak target may add nothing.
    int32_t ShareOf(const MapObject& target) const { return target.HP() * DamagePercent() / 100000; }
    bool IsAiming() const;
    void CancelPlan(int64_t time);

    mutable int32_t _damagePercent = -1;
    bool _hasCharges = false;
    float _rotationSpeedHorizontal = DefaultRotationSpeedHorizontal;
    float _rotationSpeedVertical = DefaultRotationSpeedVertical;
};

} // namespace orvanta
