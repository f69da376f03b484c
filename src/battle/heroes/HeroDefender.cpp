/*
 * Takes a defending hero from waiting through activation into battle and lets him cast his perk
 * when his health is low. SetTarget and ReceiveDamage are the ways out of the waiting state.
 * CastOwnPerk makes a perk object that is only applied to the hero, and its end is kept in
 * _disablePerkAt. Two clocks watch that end: Attack and MoveToNextPoint compare it with battle
 * time and take the perk off, while a job compares it with server time and switches off just the
 * effect.
 */
#include "battle/heroes/HeroDefender.h"

#include "battle/ai/BattleStates.h"
#include "battle/heroes/HeroplaceBattleMapObject.h"
#include "battle/perks/HeroPerk.h"
#include "config/ClassIds.h"
#include "config/GlobalConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/base/ClassInfo.h"
#include "sync/queue/SyncQueue.h"
#include "views/map/MapObjectFactory.h"

namespace orvanta {

static const Registered<HeroDefender> registered;

HeroDefender::HeroDefender() = default;

// The routine works on this hero, so its job must not outlive him.
HeroDefender::~HeroDefender() {
    JobHelper::kill_job(_disableHeroPerkEffectJob);
}

void HeroDefender::Deploy(int64_t time) {
    MarkDeployed(time);
    OnUnitMoved();
    TakeUnitIndex(time);
    UpdatePositionOffset(/*deploy=*/true);
    SyncModelPositionWithPositionOnce();
    OnMovingToPosition(Position());
    SetStateAfterDeployed();
    CheckHeroDefenderInitialRotation();
    CreateAndInitHpProgressBblWithAlwaysShow();
}

void HeroDefender::SetStateAfterDeployed() {
    SetState(New<DefenderHeroWaitingState>(*this));
}

void HeroDefender::CheckHeroDefenderInitialRotation() {
    if (!IgnoreEffectsAndAnimationLogic()) FaceTheWay();
}

void HeroDefender::SetTarget(MapObject& target, int64_t time) {
    if (!ObjStateIs<DefenderHeroWaitingState>()) return HeroKind::SetTarget(target, time);
    const auto* place = As<HeroplaceBattleMapObject>(Heroplace.Get());
    // While he waits, a target counts only if it is within the distance of his place and passes
    // the filter; FilterTarget returning true rejects it.
    if (!place || !place->CheckDistanceToPosition(target.Position().ToVector2()) || FilterTarget(target)) return;
    SetTargetAndSplashCoord(&target, /*notifyTargetChange=*/true);
    ActivateHero(time);
}

void HeroDefender::ActivateHero(int64_t time) {
    // The later time wins: with LastActionAt at 900, a call for 800 leaves 900.
    LastActionAt = std::max(LastActionAt, time);
    SetState(New<ActivationState>(*this));
}

void HeroDefender::ReceiveDamage(const Hit& hit) {
    HeroKind::ReceiveDamage(hit);
    // The blow that wakes him may let him cast his perk, which then begins now and not when he began to wait.
    if (ObjStateIs<DefenderHeroWaitingState>()) LastActionAt = std::max(LastActionAt, hit.Time);
    if (ShouldCastPerk() && !CastOwnPerk(hit.Time)) return;
    if (ObjStateIs<DefenderHeroWaitingState>()) ActivateHero(hit.Time);
}

bool HeroDefender::ShouldCastPerk() const {
    if (HeroPerkUsed || !DeployedAndAlive() || PerkCode() <= 0) return false;
    // The percent is a whole number: 499 of 1000 gives 49 and casts, 500 gives 50 and does not. A
    // maximum of 0 is checked first to avoid the division.
    return HPMax() == 0 || HP() * 100 / HPMax() < HP_PERCENT_TO_CAST_ABILITY;
}

bool HeroDefender::CastOwnPerk(int64_t time) {
    // Marked before the perk is made, so a code that names no perk is not tried again on the next
    // hit.
    HeroPerkUsed = true;
    const Ref<Unit> unit = _mapObjectFactory->CreateUnit(PerkCode());
    _heroPerk = As<HeroPerk>(unit.get());
    if (!_heroPerk) return false;
    _heroPerk->SetState(New<WaitingState>(*_heroPerk));
    _heroPerk->DefenderPerk = DefenderHero;
    _heroPerk->SetAttackSpeedParentCheck(this);
    _heroPerk->CastPerkOnHero(this, time);
    // Cast at 20000 with an AttackSpeed of 5000, the perk ends at 25000. The job started below
    // reads this value, so it has to be set first.
    _disablePerkAt = time + _heroPerk->AttackSpeed();
    CastDefenderHeroPerk(time);
    StartDisablePerkEffectJob();
    UpdateHitpointsBubble();
    return true;
}

void HeroDefender::CastDefenderHeroPerk(int64_t time) {
    if (ClassId() == GlobalConstants::HeroesClassIds::Kratos) {
        CastPerkKratos(/*forceTime=*/true, time);
    } else if (ClassId() == GlobalConstants::HeroesClassIds::Atlas) {
        CastPerkAtlas(/*forceTime=*/true, time);
    } else {
        // Other classes get no effect and no casting state here; ReceiveDamage then activates one
        // that is still waiting.
        return;
    }
    SetHeroPerkEffect(_heroPerk.get(), /*enable=*/true);
    SetState(New<PerkCastingState>(*this));
}

void HeroDefender::SetStateAfterCasting(int64_t time) {
    SetState(New<MovingState>(*this));
}

void HeroDefender::Attack(int64_t time) {
    CheckAndResetHeroPerk(time);
    HeroKind::Attack(time);
}

void HeroDefender::MoveToNextPoint(int64_t time) {
    CheckAndResetHeroPerk(time);
    HeroKind::MoveToNextPoint(time);
}

void HeroDefender::CheckAndResetHeroPerk(int64_t time) {
    if (!_heroPerk || time < _disablePerkAt) return;
    _heroPerk->ResetPerkOnHero(this, time);
    DisableHeroPerkEffect();
}

void HeroDefender::DisableHeroPerkEffect() {
    SetHeroPerkEffect(_heroPerk.get(), /*enable=*/false);
}

void HeroDefender::StartDisablePerkEffectJob() {
    JobHelper::kill_job(_disableHeroPerkEffectJob);
    _disableHeroPerkEffectJob = Job::make(DisablePerkEffectRoutine());
}

Routine HeroDefender::DisablePerkEffectRoutine() {
    while (StaticDependenciesHolder::SyncQueue->ServerTime() < _disablePerkAt) co_yield {};
    DisableHeroPerkEffect();
}

void HeroDefender::OnDestroyed(int64_t time) {
    HeroOnDestroyed(time);
    HeroKind::OnDestroyed(time);
}

void HeroDefender::Clear() {
    JobHelper::kill_job(std::exchange(_disableHeroPerkEffectJob, nullptr));
    HeroKind::Clear();
}

} // namespace orvanta
