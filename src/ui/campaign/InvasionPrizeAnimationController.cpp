/*
 * Shows and hides a block through two animator triggers. Hiding takes two steps: Hide() starts the
 * clip and keeps the callback, and HidingComplete(), called from the clip, switches the object off
 * and reports.
 */
#include "ui/campaign/InvasionPrizeAnimationController.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

static const Registered<InvasionPrizeAnimationController> registered;

InvasionPrizeAnimationController::~InvasionPrizeAnimationController() = default;

void InvasionPrizeAnimationController::Show() {
    GetSceneObject().SetActive(true);
    // A trigger stays set until a transition uses it, so a leftover Hide could close the block
    // right after it was shown.
    animator->ResetTrigger("Hide");
    animator->SetTrigger("Show");
}

void InvasionPrizeAnimationController::Hide(Callback<void()> complete) {
    _complete = std::move(complete);
    animator->ResetTrigger("Show");
    animator->SetTrigger("Hide");
}

void InvasionPrizeAnimationController::HidingComplete() {
    GetSceneObject().SetActive(false);
    // The callback is taken out before the call, so it runs once and may itself call Hide() with a
    // new one.
    if (const auto complete = std::exchange(_complete, {})) complete();
}

} // namespace orvanta
