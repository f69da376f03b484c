#pragma once

#include "battle/perks/FriendlySplashPerk.h"

namespace orvanta {

// Each attack leaves a buff on the units in the circle, which lasts a little longer than until the next one.
class StimpackPerk : public FriendlySplashPerk {
public:
    ~StimpackPerk() override;

    int64_t BuffTime() const { return AttackSpeed() + _attackDurationAddition; }
    bool UnitCanNOTBeTarget(const Unit& unit) const override;
    void DealSplashDamage(int64_t time, MapObjectType favouriteTarget) override;
    virtual void DoDamage(int64_t /*time*/, MapObjectType /*favouriteTarget*/) {} // for each unit, as the target
    void ApplyPerk(MapObject& target) override;
    Quaternion GetDamageEffectRotation(Vector3 /*in_targetPos*/) const override { return {}; }
    void AfterInstantiate() override;

private:
    static constexpr int32_t _attackDurationAddition = 100;
};

class AcceleratorPerk : public StimpackPerk {
public:
    int32_t GetBuffedSpeed(int32_t speed) const override { return speed + MoveSpeedIncrease(); }
    int32_t GetBuffedDamage(int32_t dmg) const override { return dmg; }
};

} // namespace orvanta
