/*
 * Runs the cannon in battle: it wakes, fires at several targets in one attack and may leave a bomb
 * when it is destroyed. ActivateTower sets _activated, and from then on Activate passes control to
 * the base class. Attack fills _targetsToAttack, which GetDamage reads during the strikes, so that
 * list must be complete before the first strike and empty afterwards. OnStateChanged carries the
 * result over to the view.
 */
#include "battle/defences/CCWithCannonBattleMapObject.h"

#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/projectiles/PhaserCannonBomb.h"
#include "engine/base/ClassInfo.h"
#include "visuals/cannon/CCWithCannonModuleVC.h"
#include "visuals/cannon/ICCWithActivateStateVC.h"
#include "visuals/cannon/ICCWithAttackOnTargetsVC.h"
#include "visuals/cannon/ICCWithDropDownBombVC.h"

namespace orvanta {

static const Registered<CCWithCannonBattleMapObject> registered;

CCWithCannonBattleMapObject::~CCWithCannonBattleMapObject() = default;

void CCWithCannonBattleMapObject::ActivateTower(int64_t time) {
    // The exchange lets the first call through and turns later ones into no-ops, so repeated hits
    // do not restart the activation. The flag is set even if the state checks below prevent
    // ActivationState.
    if (std::exchange(_activated, true)) return;
    LastActionAt = time;
    if (!ObjStateIs<DeactivatedState>() && RealStateIsNormal()) SetState(New<ActivationState>(*this));
}

void CCWithCannonBattleMapObject::Activate(int64_t time) {
    if (_activated) return AttackerBattleMapObject::Activate(time);
    SetState(New<TurretIdleState>(*this));
}

void CCWithCannonBattleMapObject::ReceiveDamage(const Hit& hit) {
    ActivateTower(hit.Time);
    AttackerBattleMapObject::ReceiveDamage(hit);
}

void CCWithCannonBattleMapObject::Attack(int64_t time) {
    DelayAttackBegin();
    ++AttacksCounter;
    if (RemoveFromTargetsIfTargetIsNotReacheableOrNotOk(Target())) ResetTargetAndCoord();
    Ref<MapObject> first = Target();
    Objects lost;
    for (const Ref<MapObject>& candidate : FirstTargets(MaxTargets())) {
        (IsNotTargetReacheable(candidate.get()) ? lost : _targetsToAttack).push_back(candidate);
    }
    // Filling comes first because the damage depends on the list's size: with three reachable
    // targets, all three strikes use MultiTargetDamage(). Striking while filling would give the
    // first one Damage().
    for (const Ref<MapObject>& target : _targetsToAttack) StrikeTarget(*target, time, GetFavouriteTarget());
    const Objects attacked = std::exchange(_targetsToAttack, {});
    for (const Ref<MapObject>& target : lost) RemoveTarget(*target);
    // If the old target was dropped above, the first unit struck takes its place.
    if (!first && !attacked.empty()) first = attacked.front();
    ReturnToTarget(first.get());
    if (auto* view = ViewPart<ICCWithAttackOnTargetsVC>()) view->MakeShotsToTargets(attacked);
}

int32_t CCWithCannonBattleMapObject::GetDamage(MapObjectType favouriteTarget) {
    return AgainstTarget(_targetsToAttack.size() < 2 ? Damage() : MultiTargetDamage(), favouriteTarget);
}

void CCWithCannonBattleMapObject::OnDestroyed(int64_t time) {
    // This runs before the base class handles the destruction, so the state checked is still the
    // one from before that handling.
    if (RealStateIsNormal()) {
        if (auto* view = ViewPart<ICCWithDropDownBombVC>()) view->MakeDropDownBomb(m_activatedVisualState);
        CreateBullet(time);
    }
    AttackerBattleMapObject::OnDestroyed(time);
}

void CCWithCannonBattleMapObject::CreateBullet(int64_t time) {
    const int32_t code = GetBuffedProperty("BulletItemCode");
    if (code == 0) return;
    auto* bomb = As<CCBomb>(SummonDefender(code, time + GetBuffedProperty("CooldownBeforeBulletDeploy"), Position()));
    if (!bomb) return;
    bomb->Summoner = this;
    bomb->CooldownBeforeDeathDmg = GetBuffedProperty("CooldownBeforeDeathDmg");
}

int32_t CCWithCannonBattleMapObject::CannonLvl(int32_t defaultLvl) const {
    return CCWithCannonMapObjectHelper::GetCannonLevel(*this, defaultLvl);
}

MapObject::Names CCWithCannonBattleMapObject::GetPrewarmLabels() const {
    Names labels = AttackerBattleMapObject::GetPrewarmLabels();
    CCWithCannonMapObjectHelper::AddPrewarmLabels(*this, labels);
    return labels;
}

void CCWithCannonBattleMapObject::OnStateChanged() {
    AttackerBattleMapObject::OnStateChanged();
    CheckCcCannonScaffolding();
    const bool shown = _activated && !ObjStateIs<DeactivatedState>();
    // The view is told about changes alone, not about each new state.
    if (std::exchange(m_activatedVisualState, shown) == shown) return;
    if (auto* view = ViewPart<ICCWithActivateStateVC>()) view->SetActivationState(shown, /*instantly=*/false);
}

void CCWithCannonBattleMapObject::CheckCcCannonScaffolding() {
    if (auto* view = ViewPart<CCWithCannonModuleVC>())
        view->CheckScaffolding(RealStateIsWorkingProcessState(), /*instant=*/false);
}

} // namespace orvanta
