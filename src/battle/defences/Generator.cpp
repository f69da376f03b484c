/*
 * Fires at units inside its sector, either at one or at all of them in one attack. Damage and
 * splash radius are scaled by the distance to the current target on their way into the inherited
 * attack code. The charge display follows state changes and, at home, changes in the attacks left.
 */
#include "battle/defences/Generator.h"

#include "battle/units/Unit.h"
#include "engine/base/ClassInfo.h"
#include "visuals/defences/GeneratorViewController.h"

namespace orvanta {

static const Registered<Generator> registered;

Generator::~Generator() = default;

void Generator::CheckDistanceAndSetTargetForTurret(MapObject& unit, int64_t time) {
    // The angles must be set before the sector check. A unit outside the sector is removed at
    // once, even if it was a target before.
    InitAngles();
    if (!CheckDetectAngle(unit.Position().ToVector3_XZ())) return RemoveTarget(unit);
    SectorTurret::CheckDistanceAndSetTargetForTurret(unit, time);
}

void Generator::Attack(int64_t time) {
    if (Multitarget()) return AttackAll(time);
    // With an unreachable target this attack ends without a shot, and the target is cleared.
    if (IsNotTargetReacheable(Target())) return ResetTargetAndCoord();
    SectorTurret::Attack(time);
}

// As on the server, this mode counts its shots but never runs dry.
void Generator::AttackAll(int64_t time) {
    DelayAttackBegin();
    ++AttacksCounter;
    if (RemoveFromTargetsIfTargetIsNotReacheableOrNotOk(Target())) ResetTargetAndCoord();
    Objects lost;
    // Targets that are not units or cannot be reached are collected here and removed after the
    // loop, once the strikes are done.
    for (const Ref<MapObject>& target : FirstTargets(std::ssize(Targets))) {
        if (AsUnit(target.get()) && !IsNotTargetReacheable(target.get())) {
            StrikeTarget(*target, time, GetFavouriteTarget());
        } else {
            lost.push_back(target);
        }
    }
    for (const Ref<MapObject>& target : lost) RemoveTarget(*target);
    ResetTargetAndCoord();
    CheckAttackSelfDestruction(time);
}

int32_t Generator::GetValueBuyAttackRange(int32_t defaultValue, int32_t minDistance) const {
    if (!Target() || AttackRange() == 0) return defaultValue;
    const int32_t distance = std::max((Position() - Target()->Position()).GetMagnitude5PercentageError(), minDistance);
    // With a range of 10 and a value of 200, a target at distance 4 gives 200 - 6 * 200 / 10 = 80.
    // At or beyond the range nothing is subtracted. The check for a range of 0 above protects this
    // division.
    return defaultValue - std::max(AttackRange() - distance, 0) * defaultValue / AttackRange();
}

int32_t Generator::GetDamage(MapObjectType favouriteTarget) {
    return AgainstTarget(GetDamageByDistance(), favouriteTarget);
}

void Generator::FillSplashCoords(int32_t reductionCoeff, int32_t splashRadius, int32_t damage) {
    // The radius passed in is ignored in favour of the scaled one.
    SectorTurret::FillSplashCoords(reductionCoeff, GetSplashRadiusByDistance(), damage);
}

void Generator::OnStateChanged() {
    SectorTurret::OnStateChanged();
    UpdateFillLevel(/*smooth=*/true);
}

void Generator::AfterInstantiate() {
    SectorTurret::AfterInstantiate();
    _chargeStateIsEnable = false; // A new model starts without its charge.
    UpdateFillLevel(/*smooth=*/false);
}

void Generator::OnAttacksLeftChanged() {
    if (IsAtHome()) UpdateFillLevel(/*smooth=*/true);
}

void Generator::UpdateFillLevelImpl(float level, bool smooth) {
    auto* view = ControllerAs<GeneratorViewController>();
    const bool charged = level > 0;
    // The view is tested first, so without one the flag keeps its value and the change is reported
    // later.
    if (view && std::exchange(_chargeStateIsEnable, charged) != charged) view->OnChangeStateForCharge(charged, !smooth);
}

} // namespace orvanta
