/*
 * Handles a tower that attacks either ground alone or ground and air, with a range and a charge
 * look for each mode. CanAttackAll() decides between them wherever the mode matters.
 */
#include "battle/defences/IonCannon.h"

#include "battle/ai/BuildingStates.h"
#include "engine/base/ClassInfo.h"
#include "visuals/defences/IonCannonViewController.h"

namespace orvanta {

static const Registered<IonCannon> registered;

IonCannon::~IonCannon() = default;

int32_t IonCannon::AttackRange() const {
    // Each mode has its own cache, so switching does not return the other mode's range.
    return CanAttackAll() ? CachedCells(_attackRangeAll, "AttackRange")
                          : CachedCells(_attackRangeGround, "AttackRangeGround");
}

void IonCannon::ResetCachedProperties() {
    TowerWithLimitedShots::ResetCachedProperties();
    _attackRangeGround = _attackRangeAll = -1;
}

void IonCannon::OnSwitchAttackType() {
    SetState(New<TurretIdleState>(*this));
}

void IonCannon::RotateTurret(int64_t time) {
    // Without attacks left in battle the turret stays as it is.
    if (AttacksLeftInBattle() > 0) TowerWithLimitedShots::RotateTurret(time);
}

void IonCannon::OnStateChanged() {
    TowerWithLimitedShots::OnStateChanged();
    UpdateFillLevel(/*smooth=*/true);
}

void IonCannon::AfterInstantiate() {
    TowerWithLimitedShots::AfterInstantiate();
    UpdateFillLevel(/*smooth=*/false);
}

void IonCannon::UpdateFillLevelImpl(float level, bool smooth) {
    using enum IonCannonViewController::ATTACK_TYPE_ENUM;
    auto* view = ViewPart<IonCannonViewController>();
    // An empty charge comes before the mode: at level 0 the view shows DISABLE in both.
    if (view) view->SetChargeValue(level <= 0 ? DISABLE : CanAttackAll() ? GROUND_AND_AIR : GROUND_ONLY, smooth);
}

} // namespace orvanta
