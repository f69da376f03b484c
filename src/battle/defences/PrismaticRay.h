/*
 * Declares a tower whose setting chooses between a heating attack on one target and a volley on
 * several. The mode is read from the setting on each call, not kept in a flag, and the overrides
 * branch on it.
 */
#pragma once

#include "battle/defences/TowerWithLimitedShots.h"

namespace orvanta {

// The ray either holds one unit and grows hotter, or strikes several at once, which no perk can heal meanwhile.
class PrismaticRay : public TowerWithLimitedShots {
public:
    ~PrismaticRay() override;
    bool IsMultitargetingEnabled() const { return Setting("multitarget") == 1; }
    // This count has to lie below the second one, or the heat jumps from level 0 straight to level
    // 2.
    int32_t AttacksToHeat1() const { return ItemInt("overheat_1_count"); }
    int32_t AttacksToHeat2() const { return ItemInt("overheat_2_count"); }
    int32_t GetOverheatLevel() const;
    int32_t ApplyAuraDmgIncrease(int32_t damage) const;
    void SetHeatDamage();
    void Attack(int64_t time) override;
    void AfterAttackCheck() override;
    void ResetAttacksInOneState() override;
    // In a volley the tower stays in its attack state while targets remain.
    bool ShouldStayInAttackStateIfStillHasTarget() const override { return IsMultitargetingEnabled(); }

    bool KeepTurretRotation() const override;
    void OnSwitchAttackType() override;
    void OnStateChanged() override;
    void AfterInstantiate() override;
    void OnLiftUpAsync(LiftUpType in_liftUpType) override;
    void OnLiftDownAsync() override;
    float GetFillLevel() const override;
    void UpdateFillLevelBySelectTool() override { UpdateFillLevel(/*smooth=*/false); }
    void UpdateFillLevelImpl(float level, bool smooth) override;

private:
    void AttackSeveral(int64_t time);
};

} // namespace orvanta
