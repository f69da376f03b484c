/*
 * Passes show and hide on to an animator as triggers, if the object is active.
 */
#include "ui/motion/EnableDisableAnimations.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<EnableDisableAnimations> registered;

EnableDisableAnimations::~EnableDisableAnimations() = default;

void EnableDisableAnimations::Fire(std::string_view trigger) {
    if (!GetSceneObject().ActiveInHierarchy() || !animator) return;
    // A trigger that still waits could otherwise fire after the new one.
    animator->ResetTrigger("_enable");
    animator->ResetTrigger("_disable");
    animator->SetTrigger(trigger);
}

} // namespace orvanta
