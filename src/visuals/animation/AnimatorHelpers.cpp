/*
 * Small behaviours that steer animators when a state changes or an object is enabled. Two react to
 * entering or leaving a state and write a property that the controller can use. The others are
 * components that act on enabling: they copy time and speed from another animator, evaluate the
 * pose at once or choose where a clip starts. Two of them also work on each frame, to follow a
 * speed or to remember the progress.
 */
#include "visuals/animation/AnimatorHelpers.h"

#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<SetRandomState_SMB> registeredSetRandomState_SMB;
static const Registered<ChangeBoolPropOnStateChange_SMB> registeredChangeBoolPropOnStateChange_SMB;
static const Registered<SyncAnimators> registeredSyncAnimators;
static const Registered<UpdateAnimatorOnEnable> registeredUpdateAnimatorOnEnable;
static const Registered<RandomStartFrame> registeredRandomStartFrame;

SetRandomState_SMB::~SetRandomState_SMB() = default;
ChangeBoolPropOnStateChange_SMB::~ChangeBoolPropOnStateChange_SMB() = default;
SyncAnimators::~SyncAnimators() = default;
UpdateAnimatorOnEnable::~UpdateAnimatorOnEnable() = default;
RandomStartFrame::~RandomStartFrame() = default;

// A weighted draw: each weight is taken off the drawn number until nothing is left. With weights 1
// and 3, a draw of 1 picks the first entry and 2 to 4 the second. An entry of weight 0 is passed
// over, and an empty list sets -1.
void SetRandomState_SMB::Entered(Animator& animator) {
    int32_t sum = 0;
    for (const StateWeightPair& pair : ElementsList) sum += pair.Weight;
    int32_t left = Random::Range(1, sum + 1), value = -1;
    for (const StateWeightPair& pair : ElementsList) {
        value = pair.TargetValue;
        if ((left -= pair.Weight) <= 0) break;
    }
    animator.SetInt(IntPropertyName, value);
}

void ChangeBoolPropOnStateChange_SMB::Entered(Animator& animator) {
    if (UseOnStateEnterEvent) animator.SetBool(IntPropertyName, IsEnableOnStateEnterEvent);
}

void ChangeBoolPropOnStateChange_SMB::Left(Animator& animator) {
    if (UseOnStateExitEvent) animator.SetBool(IntPropertyName, IsEnableOnStateExitEvent);
}

void SyncAnimators::OnEnable() {
    // The type is qualified because the member Animator hides its name here.
    if (!Animator) Animator = GetComponent<orvanta::Animator>();
    if (!RefAnimator || !Animator) return;
    // The animator stays in its own state and takes over only the other one's progress.
    if (SyncStartFrameOnEnable) Animator->Play(Animator->State().Id, RefAnimator->State().NormalizedTime);
    // Copied on every enabling; later changes of speed are followed only with
    // SyncAnimatorSpeedOnLateUpdate.
    Animator->SetSpeed(RefAnimator->Speed());
}

void SyncAnimators::OnLateFrame() {
    if (SyncAnimatorSpeedOnLateUpdate && RefAnimator && Animator) Animator->SetSpeed(RefAnimator->Speed());
}

void UpdateAnimatorOnEnable::OnEnable() {
    if (Animator* animator = GetComponent<Animator>()) animator->Evaluate(0);
}

void RandomStartFrame::OnEnable() {
    // An object switched off and on within one frame goes on from its remembered progress;
    // otherwise the start time is chosen anew. On the first enabling m_frameDisabled is still -1,
    // so the start time applies.
    if (!KeepStateIfDisabledDuringSingleFrame || m_frameDisabled != Time::FrameNumber()) {
        // The draw overwrites StartTime, so the configured value is not kept.
        if (RandomStartTime) StartTime = Random::Unit();
        m_lastNormalizedTime = StartTime;
    }
    Animator* animator = GetComponent<Animator>();
    // Without the named state the animator is left as it is.
    if (animator && animator->HasState(Animator::Id(StateName))) animator->Play(StateName, m_lastNormalizedTime);
}

void RandomStartFrame::OnFrame() {
    // Recorded while running, so OnEnable can resume from the last frame's progress.
    if (KeepStateIfDisabledDuringSingleFrame) m_lastNormalizedTime = GetCurrentNormalizedTime();
}

void RandomStartFrame::OnDisable() {
    m_frameDisabled = Time::FrameNumber();
}

float RandomStartFrame::GetCurrentNormalizedTime() const {
    const Animator* animator = GetComponent<Animator>();
    return animator ? animator->State().NormalizedTime : 0;
}

} // namespace orvanta
