/*
 * Runs a tower with two ways of firing and keeps its damage, heat effect and charge display in
 * step with them. Against one target the base tower fires, and the count of attacks in one state
 * picks a heat level from which SetHeatDamage sets the damage. Against several, Attack runs its
 * own sequence and heat plays no part. What the player sees goes through a view part that may be
 * absent, so each use checks for it first.
 */
#include "battle/defences/PrismaticRay.h"

#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/units/OverheatLevel.h"
#include "battle/units/Unit.h"
#include "engine/base/ClassInfo.h"
#include "visuals/defences/PrismaticRayViewController.h"

namespace orvanta {

static const Registered<PrismaticRay> registered;

PrismaticRay::~PrismaticRay() = default;

int32_t PrismaticRay::GetOverheatLevel() const {
    if (IsMultitargetingEnabled()) return 0;
    // The higher threshold is tested first, because a count that passes it passes the lower one
    // too. With thresholds 3 and 8, a count of 5 gives level 1 and a count of 8 gives level 2.
    return _attacksInOneStateCounter >= AttacksToHeat2() ? 2 : _attacksInOneStateCounter >= AttacksToHeat1() ? 1 : 0;
}

int32_t PrismaticRay::ApplyAuraDmgIncrease(int32_t damage) const {
    // Multiplying before dividing keeps small percentages from vanishing: 150 with an increase of
    // 25 gives 150 + 37 = 187.
    return _auraDmgIncrease < 1 ? damage : damage + damage * _auraDmgIncrease / 100;
}

void PrismaticRay::SetHeatDamage() {
    const auto buffed = [&](std::string_view key) { return GetBuffedValAsForProperty(key, "Damage"); };
    if (IsMultitargetingEnabled()) return SetDamage(ApplyAuraDmgIncrease(buffed("multitarget_dmg")));
    const int32_t level = GetOverheatLevel();
    SetDamage(ApplyAuraDmgIncrease(level == 0 ? GetBuffedProperty("Damage")
                                              : buffed(level == 1 ? "overheat_1_dmg" : "overheat_2_dmg")));
    if (auto* view = ViewPart<PrismaticRayViewController>())
        view->SetVisualPowerEffectTargetValue(static_cast<OverheatLevel>(level));
}

void PrismaticRay::Attack(int64_t time) {
    if (!IsMultitargetingEnabled()) return TowerWithLimitedShots::Attack(time);
    DelayAttackBegin();
    // The base attack is bypassed in this mode, so the volley is counted here, once for however
    // many targets it strikes.
    ++AttacksCounter;
    AttackSeveral(time);
    CheckAttacks();
}

// A target that is out of reach counts among the first, too.
void PrismaticRay::AttackSeveral(int64_t time) {
    if (RemoveFromTargetsIfTargetIsNotReacheableOrNotOk(Target())) ResetTargetAndCoord();
    // The current target is held across the strikes and made the target again at the end. If there
    // is none, the first one struck takes its place.
    Ref<MapObject> keep = Target();
    Objects hit, lost;
    for (const Ref<MapObject>& target : FirstTargets(MaxTargets())) {
        if (IsNotTargetReacheable(target.get())) {
            lost.push_back(target);
            continue;
        }
        if (Unit* unit = AsUnit(target.get())) unit->PrismaticAttackActiveTill = time + AttackSpeed();
        if (!keep) keep = target;
        StrikeTarget(*target, time, GetFavouriteTarget());
        hit.push_back(target);
    }
    // Targets out of reach are dropped once the loop is over, not while it walks through them.
    for (const Ref<MapObject>& target : lost) RemoveTarget(*target);
    if (auto* view = ViewPart<PrismaticRayViewController>()) view->RefreshMultiAttackTargets(hit);
    ReturnToTarget(keep.get());
}

void PrismaticRay::AfterAttackCheck() {
    if (!IsMultitargetingEnabled()) SetHeatDamage();
}

void PrismaticRay::ResetAttacksInOneState() {
    TowerWithLimitedShots::ResetAttacksInOneState();
    // This must follow the base call, since the heat level is read from the counter that the base
    // resets.
    SetHeatDamage();
}

bool PrismaticRay::KeepTurretRotation() const {
    return IsMultitargetingEnabled() ? ObjStateIs<AttackState>() : TowerWithLimitedShots::KeepTurretRotation();
}

void PrismaticRay::OnSwitchAttackType() {
    if (auto* view = ViewPart<PrismaticRayViewController>()) view->SetAttackMode(IsMultitargetingEnabled());
}

void PrismaticRay::OnStateChanged() {
    TowerWithLimitedShots::OnStateChanged();
    if (IsBattleOrReplay()) {
        UpdateFillLevelImpl(ObjStateIs<DeadState>() ? 0 : GetFillLevel(), /*smooth=*/true);
    } else if (IsAtHome()) {
        UpdateFillLevel(/*smooth=*/false);
    }
}

void PrismaticRay::AfterInstantiate() {
    TowerWithLimitedShots::AfterInstantiate();
    UpdateFillLevel(/*smooth=*/false);
    OnSwitchAttackType();
}

void PrismaticRay::OnLiftUpAsync(LiftUpType in_liftUpType) {
    TowerWithLimitedShots::OnLiftUpAsync(in_liftUpType);
    // A lifted tower shows no charge; OnLiftDownAsync brings the real level back.
    UpdateFillLevelImpl(0, /*smooth=*/true);
}

void PrismaticRay::OnLiftDownAsync() {
    TowerWithLimitedShots::OnLiftDownAsync();
    UpdateFillLevel(/*smooth=*/true);
}

float PrismaticRay::GetFillLevel() const {
    return RealStateIs<BuildingProcessState>() ? 0 : TowerWithLimitedShots::GetFillLevel();
}

void PrismaticRay::UpdateFillLevelImpl(float level, bool smooth) {
    if (auto* view = ViewPart<PrismaticRayViewController>()) view->SetChargeValue(level, smooth);
}

} // namespace orvanta
