/*
 * Stretches a beam from its root to a target and plays its sounds, animations and extra effects on
 * start, pulse and end. The worker loads the ray through MakeVfx; its attack calls then choose, by
 * the ray's settings, when the ray goes to Work, pulses or hides. Aiming is a loop that runs once
 * per frame, beside two delay tasks that fire a pulse or end the loop. All three get tokens made
 * from the worker's life token, so Dispose ends them together.
 */
#include "visuals/effects/RayVc.h"

#include "battle/ai/AIAction.h"
#include "battle/ai/GameObjectState.h"
#include "battle/combat/AttackerBattleMapObject.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

static const AllRegistered<RayVcPropertiesHolder, RayVc> registered;

using WorkMode = RayVcPropertiesHolder::CallWorkEventModeType;
using PulseMode = RayVcPropertiesHolder::CallPulseEventModeType;
using StopMode = RayVcPropertiesHolder::AutoStopTargetingModeType;

RayVcPropertiesHolder::~RayVcPropertiesHolder() = default;
RayVc::~RayVc() = default;

void RayVc::Init(CancellationToken ownerToken) {
    _isInit = true;
    _ownerCancellationToken = std::move(ownerToken);
    _currentRayState = RayState::Hidden; // Its last owner may have gone while it worked.
}

void RayVc::Dispose() {
    _isInit = false;
    StopAttackLoopSound();
    ClearAllLinkedVfxImpl();
}

void RayVc::PlaySound(const std::string& name) {
    if (!name.empty()) MasterAudioHelper::Play3DSound(name, GetTransform());
}

void RayVc::MakeRayAdditionalVfx(const RayAdditionalVfxGroup& group) {
    MakeVfx(group.RootSideVfxPropHolder, &GetTransform(), &GetSceneObject(), _ownerCancellationToken);
    MakeVfx(group.HitSideVfxPropHolder, HitTr, &GetSceneObject(), _ownerCancellationToken);
}

void RayVc::ChangeRayState(RayState newState) {
    // Asking for the state already held does nothing, so repeated attacks don't restart the start
    // sound and the loop. The new state is stored before the settings are looked at, so it changes
    // even when PropHolder is missing.
    if (!_isInit || std::exchange(_currentRayState, newState) == newState) return;
    if (newState == RayState::Hidden) {
        PlayState(AnimatorVC, ANIMATION_INDEX_HIDDEN);
        StopAttackLoopSound();
        if (!PropHolder) return;
        PlaySound(PropHolder->SoundName_End);
        return MakeRayAdditionalVfx(PropHolder->OnEndWorkVfxGroup);
    }
    if (!PropHolder) return;
    if (PropHolder->UseWorkAnimation && PropHolder->CallWorkEventMode == WorkMode::ON_START_ATTACK)
        PlayState(AnimatorVC, ANIMATION_INDEX_WORK);
    PlaySound(PropHolder->SoundName_Start);
    _loopSound.emplace("", PropHolder->SoundName_Loop, "", GetTransform(), /*isForUI=*/false).PlayLoopSound();
    MakeRayAdditionalVfx(PropHolder->OnStartWorkVfxGroup);
}

void RayVc::MakePulseAnimation() {
    // A pulse counts only in the Work state, which is why MakePulse changes the state before it
    // calls this.
    if (!IsValid() || _currentRayState != RayState::Work) return;
    if (PropHolder->UsePulseAnimation) PlayState(AnimatorVC, ANIMATION_INDEX_PULSE);
    MakeRayAdditionalVfx(PropHolder->OnPulseWorkVfxGroup);
    PlaySound(PropHolder->SoundName_Pulse);
}

void RayVc::UpdateToTarget(const Vector3& worldPosition) {
    if (!_isInit) return;
    Transform& root = GetTransform();
    // The limit is a squared length: within about 0.03 units of the root there is no usable
    // direction, and the old rotation stays.
    if (const Vector3 way = worldPosition - root.Position(); Dot(way, way) > 0.001f)
        root.SetRotation(LookRotation(way));
    // Taken after the turn, so the target lies on the local z axis: on an unscaled root, a target
    // 8 units away gives z = 8, and RayTr is stretched to 8.
    const Vector3 local = root.ToLocalPoint(worldPosition);
    if (RayTr) RayTr->SetLocalScale({RayTr->LocalScale().x, RayTr->LocalScale().y, local.z});
    if (HitTr) HitTr->SetLocalPosition(local);
}

// ---- The worker

RayVcWorkerWithBattleMapObjectTarget::RayVcWorkerWithBattleMapObjectTarget(const VfxInstantiateProperties& desc,
                                                                           AttackerBattleMapObject* parent,
                                                                           CancellationToken ownerToken)
    : _ownerCancellationToken(ownerToken)
    , _lifeToken(_life.Restart({ownerToken}))
    , _parentWPtr(parent) {
    // The ray may arrive after the constructor has returned. The callback carries its own copy of
    // the life token, so once the worker is disposed it returns before touching any member.
    MakeVfx(desc, _lifeToken, [this, life = _lifeToken](Handle<SceneObject> ray) {
        if (life.IsCancelled()) return;
        _rayVc = ray->GetComponent<RayVc>();
        if (_rayVc) _rayVc->Init(_ownerCancellationToken);
    });
}

RayVcWorkerWithBattleMapObjectTarget::~RayVcWorkerWithBattleMapObjectTarget() {
    Dispose();
}

void RayVcWorkerWithBattleMapObjectTarget::Dispose() {
    _life.Cancel();
    // The handle is emptied before the ray is disposed, so a second call, such as the
    // destructor's, finds no ray.
    if (_rayVc) std::exchange(_rayVc, {})->Dispose();
}

const RayVcPropertiesHolder* RayVcWorkerWithBattleMapObjectTarget::Settings() const {
    return _rayVc && _rayVc->IsValid() ? _rayVc->PropHolder.Get() : nullptr;
}

void RayVcWorkerWithBattleMapObjectTarget::OnChangeTarget(BattleMapObject* target) {
    if (target) {
        _targetPositionProvider.emplace(std::make_unique<TargetSource_BattleMapObject>(*target),
                                        std::make_unique<TargetingAlgorithm_RadiusSurface>());
        return;
    }
    // The loop reads the provider each frame, so it has to end with it. Cancelling the waiting
    // pulse keeps it from turning on a ray that has no target. The ray's state is left alone here;
    // StopWorkAndHide changes it.
    _targetPositionProvider.reset();
    for (RunSlot* task : {&_waitToStopTargetingTask, &_targetingTask, &_waitStartPulseTask}) task->Cancel();
}

void RayVcWorkerWithBattleMapObjectTarget::OnStartRepeatAttack() {
    // A pulse still waiting from the previous attack must not fire into this one.
    _waitStartPulseTask.Cancel();
    const RayVcPropertiesHolder* settings = Settings();
    if (!settings) return;
    if (settings->CallWorkEventMode == WorkMode::ON_START_ATTACK) {
        TargetingTask().Forget();
        _rayVc->ChangeRayState(RayVc::RayState::Work);
    }
    // With ON_CULMINATION_WITH_OFFSET the wait runs to the next action's time plus the offset: an
    // action at 5000, the clock at 4200 and an offset of -100 give 700 ms. Without an attacker or
    // a next action there is no pulse.
    const PulseMode mode = settings->CallPulseEventMode;
    if (mode == PulseMode::ON_START)
        MakePulse();
    else if (mode == PulseMode::ON_START_WITH_OFFSET)
        WaitStartPulseTask(settings->PulseAnimationOffsetInMS).Forget();
    else if (mode == PulseMode::ON_CULMINATION_WITH_OFFSET && _parentWPtr && _parentWPtr->NextAction)
        WaitStartPulseTask(settings->PulseAnimationOffsetInMS + _parentWPtr->NextAction->At - GameObjectState::Now())
            .Forget();
}

void RayVcWorkerWithBattleMapObjectTarget::OnCulmination() {
    if (Settings() && Settings()->CallPulseEventMode == PulseMode::ON_CULMINATION) MakePulse();
}

void RayVcWorkerWithBattleMapObjectTarget::MakePulse() {
    const RayVcPropertiesHolder* settings = Settings();
    if (!settings) return;
    // Aiming is started before the state changes, so that the start and pulse effects at HitTr
    // find the ray on its target.
    TargetingTask().Forget();
    _rayVc->ChangeRayState(RayVc::RayState::Work);
    _rayVc->MakePulseAnimation();
    if (settings->AutoStopTargetingMode == StopMode::AFTER_PULSE)
        WaitToStopTargetingTask(settings->AutoStopTargetingDelayInMS).Forget();
}

void RayVcWorkerWithBattleMapObjectTarget::StopWorkAndHide() {
    const RayVcPropertiesHolder* settings = Settings();
    if (!settings) return;
    _rayVc->ChangeRayState(RayVc::RayState::Hidden);
    // The hidden ray goes on following for the delay, so what is still seen of its ending keeps
    // pointing at the target.
    if (settings->AutoStopTargetingMode == StopMode::AFTER_HIDE)
        WaitToStopTargetingTask(settings->AutoStopTargetingDelayInMS).Forget();
}

Task<> RayVcWorkerWithBattleMapObjectTarget::TargetingTask() {
    // A new start withdraws a stop that is still waiting, which would otherwise end the new loop
    // too early.
    _waitToStopTargetingTask.Cancel();
    const CancellationToken token = _targetingTask.Restart({_lifeToken});
    if (!_targetPositionProvider)
        co_return zoLog::Error("Try targeting, but target isn't setup. Ignore start targeting call.");
    // The ray is aimed once before the first wait. In a do-while, continue jumps to the condition,
    // so a missing ray still waits for the next frame instead of spinning. Quietly gives true once
    // the token is cancelled, and that ends the loop.
    do {
        if (!_rayVc) continue;
        _targetPositionProvider->TryUpdateTargetPos();
        _rayVc->UpdateToTarget(_targetPositionProvider->GetTargetWorldSpacePos(_rayVc->GetTransform().Position()));
    } while (!co_await Frame::Next(token).Quietly());
}

Task<> RayVcWorkerWithBattleMapObjectTarget::WaitStartPulseTask(int64_t milliseconds) {
    if (!co_await WaitSeconds(float(milliseconds) * 0.001f, _waitStartPulseTask.Restart({_lifeToken})).Quietly())
        MakePulse();
}

Task<> RayVcWorkerWithBattleMapObjectTarget::WaitToStopTargetingTask(int32_t milliseconds) {
    // Only the loop ends: the ray keeps its state and its last direction.
    if (!co_await WaitSeconds(float(milliseconds) * 0.001f, _waitToStopTargetingTask.Restart({_lifeToken})).Quietly())
        _targetingTask.Cancel();
}

} // namespace orvanta
