/*
 * Switches a drop pod from landing to opening and, after a delay, to its wreck. StartOpenAnimation
 * also starts the delayed task, so callers need not do so themselves.
 */
#include "visuals/perks/DropPodAnimationSwitch.h"

#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/Switch.h"

namespace orvanta {

static const Registered<DropPodAnimationSwitch> registered;

DropPodAnimationSwitch::~DropPodAnimationSwitch() = default;

void DropPodAnimationSwitch::SetAnimationLanding() {
    SkeletAnimatorVC->SetSpecialState(SKIN_LANDING_ANIMATION_INDEX, /*instantly=*/true);
}

void DropPodAnimationSwitch::StartOpenAnimation() {
    SkeletAnimatorVC->SetSpecialState(SKIN_OPENING_ANIMATION_INDEX, /*instantly=*/false);
    StartSelfDestroyAnimation();
}

void DropPodAnimationSwitch::SwitchVisualGroupState(VisualGroupStateEnum state) {
    // Both groups are set from one value, so exactly one is chosen.
    Switch(DefaultVisualGroup, state == VisualGroupStateEnum::Default);
    Switch(DestroyVisualGroup, state == VisualGroupStateEnum::Destroy);
}

Task<> DropPodAnimationSwitch::SelfDestroyAnimationTask(CancellationToken token) {
    // The field is in milliseconds and the delay in seconds: 6000 gives 6. It counts game time.
    co_await Frame::Delay(float(StartDestroyAnimationDelay) / 1000, TimeKind::Game, token);
    SwitchVisualGroupState(VisualGroupStateEnum::Destroy);
    _selfDestroy.End(token);
}

} // namespace orvanta
