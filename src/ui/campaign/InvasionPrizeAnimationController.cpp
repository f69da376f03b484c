#include "ui/campaign/InvasionPrizeAnimationController.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<InvasionPrizeAnimationController> registered;

InvasionPrizeAnimationController::~InvasionPrizeAnimationController() = default;

void InvasionPrizeAnimationController::Show() {
    animator->SetTrigger("Show");
}

void InvasionPrizeAnimationController::Hide(Callback<void()> complete) {
    _complete = std::move(complete);
    animator->SetTrigger("Hide");
}

} // namespace orvanta
