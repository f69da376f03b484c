#pragma once

#include "battle/defences/TowerWithLimitedShots.h"

namespace orvanta {

// Its owner sets the ion cannon against all units or against those on the ground. Each mode has its own range.
class IonCannon : public TowerWithLimitedShots {
public:
    ~IonCannon() override;
    bool CanAttackAll() const { return Setting("attack_ground") == 0; }
    bool CanAttackAirTargets() const override { return CanAttackAll(); }
    int32_t AttackRange() const override;
    void ResetCachedProperties() override;
    float GetMaxDiameter() const override { return static_cast<float>(AttackRange() * 2); }
    void OnSwitchAttackType() override;

    bool TurretRotationAroundOnIdle() const override { return CanAttackAll() && AttacksLeftInBattle() > 0; }
    void RotateTurret(int64_t time) override;
    void StopAnimation() override {}
    void OnStateChanged() override;
    void AfterInstantiate() override;
    void UpdateFillLevelBySelectTool() override { UpdateFillLevel(/*smooth=*/true); }
    void UpdateFillLevelImpl(float level, bool smooth) override;

private:
    mutable int32_t _attackRangeGround = -1, _attackRangeAll = -1;
};

} // namespace orvanta
