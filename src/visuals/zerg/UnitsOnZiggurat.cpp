/*
 * Plays out the hunt on the ziggurat: a sacrifice cowers and dies with a death effect, while a
 * hunter walks up, turns and strikes. Each scene is a coroutine that runs under a token from
 * RecreateActiveProcess, and the hunter's scenes test that token after a wait before they go on.
 * The moment of the hit comes as an animation event that clears _waitAttackCulmination, which a
 * second coroutine polls. Init hooks that event and Release unhooks it, so the two must pair up.
 */
#include "visuals/zerg/UnitsOnZiggurat.h"

#include "engine/world/NavAgent.h"
#include "render/managers/UnitDeathEffectMgr.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/zerg/AltarViewController.h"

namespace orvanta {

using Base = UnitLifeControllerOnZigguratBase;
using Sacrifice = UnitLifeControllerOnZiggurat_Sacrifice;
using Hunter = UnitLifeControllerOnZiggurat_Zerg;
using enum STANDART_ANIMATION_STATE_ENUM;

static const Registered<AltarViewController> registered;

std::optional<Vector3> UnitLifeControllerOnZigguratBase::GetUnitDamagePosition() const {
    if (!VC()) return {};
    // An explicit damage point wins; otherwise the centre of the main body's bounds serves. With
    // neither there is no position, and ShowAtBody shows nothing.
    if (const auto* model = GetComponent<ObjectPropertiesCommon>(); model && model->DamagePoint)
        return model->DamagePoint->Position();
    return VC()->MainBody ? std::optional(VC()->MainBody->WorldBounds().center) : std::nullopt;
}

void UnitLifeControllerOnZigguratBase::ChangeAgentLayerToGround() {
    if (_agent)
        _agent->SetAreaMask(
            UnitLifeControllerFactory::GetAreaMask(FactoryLocationType::ZergBase, AreaGroupType::Ground));
}

void UnitLifeControllerOnZigguratBase::ShowAtBody(std::string effect, CancellationToken token) const {
    if (const std::optional<Vector3> body = GetUnitDamagePosition())
        MakeVfx({.Name = std::move(effect), .ForceDelete = true, .Offset = {{*body}}}, token);
}

// ---- The sacrifice

void UnitLifeControllerOnZiggurat_Sacrifice::Release() {
    Base::Release();
    // Ends an effect whose task was cancelled, since that task leaves it in place.
    ClearUnitFromDeathEffect();
}

Task<> UnitLifeControllerOnZiggurat_Sacrifice::Fear(CancellationToken token) {
    const auto played = co_await PlayStandartAnimationProcess(FEAR, /*instantly=*/true, token);
    // Idle takes over only if something other than the token cut the fear short; with the token
    // cancelled, another scene may already be playing.
    if (played == ProcessCompliteState::CanceledByOtherReason && !token.IsCancelled())
        IdleProcess(/*firstAnimationPlayInstantly=*/true, token).Forget();
}

Task<> UnitLifeControllerOnZiggurat_Sacrifice::Die(int32_t classID, Callback<void()> onComplite,
                                                   CancellationToken token) {
    Task<> burning = ApplyUnitDeathEffectTask(classID, token);
    co_await PlayStandartAnimationProcess(DEATH_FEAR, /*instantly=*/false, token);
    // The callback must come after both the animation and the effect, whichever ends last.
    co_await burning;
    onComplite();
}

Task<> UnitLifeControllerOnZiggurat_Sacrifice::ApplyUnitDeathEffectTask(int32_t classID, CancellationToken token) {
    // The unit may be destroyed during the wait, so this handle is tested before a member is
    // touched again.
    const Handle<Sacrifice> self = this;
    ClearUnitFromDeathEffect();
    int32_t milliseconds = 0;
    if (!UnitDeathEffectMgr::instance().ApplyUnitDeathEffect(classID, &GetSceneObject(), _deathEffectId, milliseconds))
        co_return;
    // The manager gives the duration in milliseconds: 1500 becomes a wait of 1.5 seconds.
    co_await WaitSeconds(float(milliseconds) * 0.001f, token).Quietly();
    // After a cancel the id may already belong to a newer effect, so clearing is left to Release
    // or to the next death.
    if (self && !token.IsCancelled()) ClearUnitFromDeathEffect();
}

void UnitLifeControllerOnZiggurat_Sacrifice::ClearUnitFromDeathEffect() {
    // The id is emptied as it is read, so a repeated call does nothing and no effect is cleared
    // twice.
    if (const auto id = std::exchange(_deathEffectId, {})) UnitDeathEffectMgr::instance().ClearUnitFromDeathEffect(*id);
}

// ---- The hunter

void UnitLifeControllerOnZiggurat_Zerg::Init(const UnitNavMeshDesc& desc, FactoryLocationType locationType) {
    Base::Init(desc, locationType);
    if (auto* view = dynamic_cast<UnitViewControllerBase*>(VC()))
        view->OnAttackCulminationFromAnimationAction = {this, &Hunter::OnAttackCulminationFromAnimationHandler};
}

void UnitLifeControllerOnZiggurat_Zerg::Release() {
    // Unhooked before the base releases anything, so that the view cannot call back into a
    // released hunter.
    if (auto* view = dynamic_cast<UnitViewControllerBase*>(VC())) view->OnAttackCulminationFromAnimationAction = {};
    Base::Release();
}

void UnitLifeControllerOnZiggurat_Zerg::SetVerticalOffset(float offset) {
    if (_agent) _agent->SetBaseOffset(offset);
}

Task<> UnitLifeControllerOnZiggurat_Zerg::MoveToPointAndRotate(Vector3 moveToPoint, Vector3 targetToPoint,
                                                               CancellationToken token) {
    using enum MoveToPointProcessCompliteState;
    if (token.IsCancelled()) co_return;
    const auto walk = co_await MoveToPointProcess(moveToPoint, token);
    float turn = 0;
    // A refused destination or a cancel ends the move here, and so does a hunter that already
    // faces the right way.
    if (walk == DestinationRequestFalse || walk == CanceledByToken || CheckIsCodirectional(targetToPoint, turn))
        co_return;
    PlayStandartAnimation(MOVE, /*instantly=*/false);
    // The turn plays at normal speed, whatever speed the animator had before.
    if (Animator* animator = VC() ? AnimatorOf(*VC()) : nullptr) animator->SetSpeed(1);
    co_await RotateToPointProcess(targetToPoint, token);
}

Task<> UnitLifeControllerOnZiggurat_Zerg::MoveToCenterAndIdle(Vector3 moveToPoint, Vector3 targetToPoint,
                                                              CancellationToken parentToken) {
    const CancellationToken token = RecreateActiveProcess(parentToken);
    co_await MoveToPointAndRotate(moveToPoint, targetToPoint, token);
    if (!token.IsCancelled()) IdleProcess(/*firstAnimationPlayInstantly=*/false, token).Forget();
}

Task<> UnitLifeControllerOnZiggurat_Zerg::MoveToPointAndAttack(Vector3 moveToPoint, Vector3 targetToPoint,
                                                               Callback<void()> onStartAttackAction,
                                                               Callback<void(ZergHuntResultType)> onHuntCompliteAction,
                                                               CancellationToken parentToken) {
    const CancellationToken token = RecreateActiveProcess(parentToken);
    co_await MoveToPointAndRotate(moveToPoint, targetToPoint, token);
    if (token.IsCancelled()) co_return;
    // Armed before the animation starts, or an early hit event would be lost. It runs on
    // _lifetimeToken and not on the token of the scene, so cancelling the scene alone does not end
    // the wait.
    StartWaitAttackCulmination(std::move(onStartAttackAction), _lifetimeToken).Forget();
    const auto played = co_await PlayStandartAnimationProcess(ATTACK, /*instantly=*/false, token);
    // A cancelled hunt reports no result, neither success nor failure.
    if (token.IsCancelled()) co_return;
    onHuntCompliteAction(played == ProcessCompliteState::Done ? ZergHuntResultType::Successfully
                                                              : ZergHuntResultType::Fail);
}

Task<> UnitLifeControllerOnZiggurat_Zerg::StartWaitAttackCulmination(Callback<void()> onStartAttackAction,
                                                                     CancellationToken lifetimeToken) {
    constexpr int32_t timeoutMs = 3000;
    _waitAttackCulmination = true;
    // Polls once a frame, with the time in seconds: at 0.1 seconds a frame it gives up after about
    // 30 frames, when 3000 ms are reached.
    for (float waited = 0; _waitAttackCulmination && waited * 1000 < timeoutMs; waited += Time::Delta())
        co_await Frame::Next(lifetimeToken);
    if (_waitAttackCulmination)
        zoLog::Warn(this, Format("StartWaitAttackCulmination: stopped by timeout {0}", timeoutMs));
    // Reached on a timeout too, so the hunt goes on even if the animation sends no event.
    onStartAttackAction();
    if (!lifetimeToken.IsCancelled()) ShowAtBody("unitOnZiggurat_NucleotideBubbleVfx", lifetimeToken);
}

} // namespace orvanta
