/*
 * Turns a requested group index into animator parameters or a direct state change. SetSpecialState
 * checks the index and stores the request, and OnFrame carries it out once the animator is
 * initialised, either in the frame loop or straight away for an instant request. The getters read
 * the stored target, not the animator's state, so they answer with the new group before a smooth
 * switch has begun. Disabling the component forgets both target and request.
 */
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"

#include "core/log/zoLog.h"
#include "engine/base/Random.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/motion/VirtualCamera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<AnimatorViewControllerDesc_OV_Wex> registeredAnimatorViewControllerDesc_OV_Wex;
static const Registered<AnimatorViewController_OV_Wex> registeredAnimatorViewController_OV_Wex;

// The header only forward-declares AnimationClip and Animator; here both are complete when the
// Handle members are destroyed.
AnimatorViewControllerDesc_OV_Wex::~AnimatorViewControllerDesc_OV_Wex() = default;
AnimatorViewController_OV_Wex::~AnimatorViewController_OV_Wex() = default;

using AnimationGroup = AnimatorViewControllerDesc_OV_Wex::AnimationGroup;

// The exchange sets m_isInit at the first call and returns its old value, so a group with no clip
// logs one error however often it is asked. The flag is mutable because the callers are const.
static bool HasClip(const AnimationGroup& group) {
    if (!std::exchange(group.m_isInit, true) && !group.StartClip)
        zoLog::Error(
            Format("!!!Asset bug!!!   StartClip is empty: mane {0}, code {1}", group.StartStateName, group.Code));
    return bool(group.StartClip);
}

// The result is a reference, so the empty case needs a static string that outlives the call. A
// group without a clip gives the empty name even if StartStateName is filled in. With a clip named
// "Move" and no StartStateName, the result is "Move".
const std::string& AnimatorViewControllerDesc_OV_Wex::AnimationGroup::StartStateNameWithOverride() const {
    static const std::string none;
    return !HasClip(*this) ? none : StartStateName.empty() ? StartClip->Name() : StartStateName;
}

float AnimatorViewControllerDesc_OV_Wex::AnimationGroup::StartClipLenght() const {
    return HasClip(*this) ? StartClip->Length() : 0;
}

// Gives null for the initial -1, for no Desc and for an index past the end, so callers need just
// one check. The pointer leads into Desc's vector and must not be kept across a change to it.
const AnimationGroup* AnimatorViewController_OV_Wex::TargetGroup() const {
    return Desc && _targetIndex >= 0 && _targetIndex < std::ssize(Desc->SpecialStateBind)
               ? &Desc->SpecialStateBind[_targetIndex]
               : nullptr;
}

// A refused index logs an error and leaves _targetIndex alone, so the getters go on reporting the
// former group. An accepted one overwrites whatever was stored before it.
void AnimatorViewController_OV_Wex::SetSpecialState(int32_t index, bool instantly) {
    const int32_t count = Desc ? int32_t(Desc->SpecialStateBind.size()) : 0;
    m_needUpdateAnimationState = index >= 0 && index < count;
    if (!m_needUpdateAnimationState)
        return zoLog::Error(this, Format("SetSpecialState -> (Desc == null): {0}, in_index: {1}, "
                                         "Desc.SpecialStateBind.Count: {2}, gameObject: {3}, path: {4}",
                                         Desc ? "False" : "True", index, count, Name(), GetSceneObject().Path()));
    _targetIndex = index;
    m_setAnimatorStateInstantly = instantly;
    // If the animator is not ready, OnFrame returns early with the flags still set, and a later
    // frame plays the state.
    if (instantly) OnFrame();
}

void AnimatorViewController_OV_Wex::OnFrame() {
    if (!m_needUpdateAnimationState || !ChangeStateAnimator || !ChangeStateAnimator->IsInitialized()) return;
    static const int32_t code = Animator::Id(PARAMETR_NAME_CODE), doSwitch = Animator::Id(PARAMETR_NAME_DO_SWITCH);
    Animator& animator = *ChangeStateAnimator;
    // Looked up once, at the first request that reaches a ready animator, and kept from then on;
    // the optional tells "not asked yet" from "absent".
    if (!m_parametersExist) m_parametersExist = animator.HasParameter(code) && animator.HasParameter(doSwitch);
    // Cleared before the work so that one request sets the trigger once and not again in each
    // frame.
    m_needUpdateAnimationState = false;
    const AnimationGroup* group = TargetGroup();
    if (!group) return;
    if (*m_parametersExist) {
        // An instant switch must not also start a transition: -1 replaces the code, and a trigger
        // left from an earlier smooth request is taken back. For group 2, a smooth switch sets 2
        // and the trigger, an instant one -1 and no trigger.
        animator.SetInt(code, m_setAnimatorStateInstantly ? -1 : group->Code);
        if (m_setAnimatorStateInstantly)
            animator.ResetTrigger(doSwitch);
        else
            animator.SetTrigger(doSwitch);
    }
    // Play does not depend on the two parameters, so an instant switch works on controllers that
    // lack them.
    if (m_setAnimatorStateInstantly) animator.Play(group->StartStateNameWithOverride());
}

// With the target back at -1, the getters return an empty name and 0 until the next accepted
// request. The cached parameter check and the animator's speed are kept.
void AnimatorViewController_OV_Wex::OnDisable() {
    _targetIndex = -1;
    m_needUpdateAnimationState = m_setAnimatorStateInstantly = false;
}

void AnimatorViewController_OV_Wex::SetSpeed(float speed) {
    if (ChangeStateAnimator) ChangeStateAnimator->SetSpeed(speed);
}

std::string AnimatorViewController_OV_Wex::GetCurrentAnimationName() const {
    return TargetGroup() ? TargetGroup()->StartStateNameWithOverride() : "";
}

float AnimatorViewController_OV_Wex::GetCurrentAnimationTimelenght() const {
    return TargetGroup() && ChangeStateAnimator ? TargetGroup()->StartClipLenght() * ChangeStateAnimator->Speed() : 0;
}

// An empty span gives null. Otherwise the pointer leads into the caller's own array and lives no
// longer than it.
const AnimationGroup* AnimatorViewController_OV_Wex::GetRandomAnimationGroup(std::span<const AnimationGroup> groups) {
    return groups.empty() ? nullptr : &groups[Random::Range(0, int32_t(groups.size()))];
}

} // namespace orvanta
