/*
 * Fires the show or hide trigger on the animators of an object's children in turn, with a pause in
 * real time after each. ShowOrHide cancels the run before it and calls that run's callback, then
 * starts Animate, which calls the new one at its end.
 */
#include "ui/motion/ItemsAnimator.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ItemsAnimator> registered;

ItemsAnimator::~ItemsAnimator() = default;

void ItemsAnimator::OnEnable() {
    if (AnimateOnStart) ShowOrHide(/*show=*/true);
}

void ItemsAnimator::Stop() {
    _comletedCallback = {};
    _run.Cancel();
}

void ItemsAnimator::ShowOrHide(bool show, Callback<void()> comletedCallback) {
    // The old callback may remove this component while it is still needed below.
    const Ref self(this);
    _run.Cancel();
    std::exchange(_comletedCallback, {})();
    _comletedCallback = std::move(comletedCallback);
    Animate(show, _run.Restart({DestroyToken()})).Forget();
}

Task<> ItemsAnimator::Animate(bool show, CancellationToken token) {
    for (int32_t i = 0; i < GetTransform().ChildCount(); ++i) {
        // With four children a mirrored hide takes the places 3, 2, 1 and 0.
        const int32_t place = !show && mirrorHide ? GetTransform().ChildCount() - 1 - i : i;
        const SceneObject& child = GetTransform().Child(place).GetSceneObject();
        if (!child.ActiveInHierarchy()) continue;
        if (auto* animator = child.GetComponent<Animator>()) {
            animator->ResetTrigger(enableStateName);
            animator->ResetTrigger(disableStateName);
            animator->SetTrigger(show ? enableStateName : disableStateName);
        }
        // An inactive child was skipped above and costs no pause, but one without an animator
        // does.
        if (delay > 0) co_await Frame::Delay(delay, TimeKind::Real, token);
    }
    if (!show && HideAnimationDuration > 0) co_await Frame::Delay(HideAnimationDuration, TimeKind::Real, token);
    // The run ends first, so the callback can start the next one.
    _run.End(token);
    std::exchange(_comletedCallback, {})();
}

} // namespace orvanta
