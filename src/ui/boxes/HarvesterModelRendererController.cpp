/*
 * Slides a model between two local poses in a coroutine and passes triggers to its animator.
 * StartModelJob and GoToOpenState both end in Start, which keeps one move at a time in _modelJob;
 * Move calls its callback after the last pose is set. AnimationsSpeed shortens the delay and the
 * flight alike, and Open hands it to the animator too.
 */
#include "ui/boxes/HarvesterModelRendererController.h"

#include "engine/base/tasks/Time.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorController.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/buildings/UniversalContainerPropHolder.h"

namespace orvanta {

static const Registered<HarvesterModelRendererController> registered;

HarvesterModelRendererController::~HarvesterModelRendererController() = default;

void HarvesterModelRendererController::OnDisable() {
    GetRoutines().StopAll();
}

// Poses

template <class T> static T Nearest(const std::vector<T>& setups, int32_t index) {
    // With three entries, index -3 gives the first and 7 the last. The empty list is tested first,
    // because clamp must not get an upper bound of -1 below a lower bound of 0.
    return setups.empty() ? T{} : setups[size_t(std::clamp(index, 0, int32_t(setups.size()) - 1))];
}

Vector3 HarvesterModelRendererController::GetHarvesterModelPosition(int32_t index) const {
    return Nearest(HarvesterModelPositionSetups, index);
}

Vector3 HarvesterModelRendererController::GetHarvesterModelRotation(int32_t index) const {
    return Nearest(HarvesterModelRotationSetups, index);
}

float HarvesterModelRendererController::GetTime(int32_t index) const {
    return Nearest(AnimationTime, index);
}

// Moves

void HarvesterModelRendererController::StartModelJob(int32_t harvester, Callback<void()> completedCallback,
                                                     float delay) {
    Start({GetHarvesterModelPosition(harvester), FromEuler(GetHarvesterModelRotation(harvester))},
          {TargetHarvesterModelPositionSetup, FromEuler(TargetHarvesterModelRotationSetup)}, GetTime(harvester), delay,
          std::move(completedCallback));
}

void HarvesterModelRendererController::GoToOpenState(float delay, Callback<void()> rotatedCallback) {
    // Without a usable animator the model stays where it is and rotatedCallback is not called.
    if (!IsAnimatorUsable()) return;
    const Handle<HarvesterModelRendererController> self(this);
    Start({GetTransform().LocalPosition(), GetTransform().LocalRotation()},
          {OpenHarvesterModelPositionSetup, FromEuler(OpenHarvesterModelRotationSetup)}, GoToOpenSetupTime, delay,
          [self, rotatedCallback] { self->Open(rotatedCallback); });
}

void HarvesterModelRendererController::Start(const Pose& from, const Pose& to, float seconds, float delay,
                                             Callback<void()> completed) {
    // Two moves would write to the same transform in turn, so the older one ends here, and its
    // callback is dropped with it.
    GetRoutines().Stop(_modelJob);
    _modelJob = GetRoutines().Start(Move(from, to, seconds, delay, std::move(completed)));
}

Routine HarvesterModelRendererController::Move(Pose from, Pose to, float seconds, float delay,
                                               Callback<void()> completed) {
    Transform& model = GetTransform();
    const auto show = [&model](const Pose& pose) {
        model.SetLocalRotation(pose.Rotation);
        model.SetLocalPosition(pose.Position);
    };
    // The start pose is set before the first wait, so the model already stands there during the
    // delay.
    show(from);
    co_yield {};
    // The delay runs on real time: 1 second at a speed of 5 waits 0.2 seconds.
    const double begin = Time::RealExact();
    while (Time::RealExact() - begin < delay / AnimationsSpeed) co_yield {};
    // With a duration of 0 the loop is skipped, so nothing is divided by it and the model goes
    // straight to the target.
    for (float time = 0; time < seconds;) {
        time += Time::UnscaledDelta() * AnimationsSpeed;
        const float share = Eased(Ease::OutSine, std::min(time / seconds, 1.0f));
        // Each step blends from where the model is now, not from the start, so the shares add up:
        // 0.5 and then 0.75 leave 0.125 of the way.
        show({Lerp(model.LocalPosition(), to.Position, share), Lerp(model.LocalRotation(), to.Rotation, share)});
        co_yield {};
    }
    show(to);
    completed();
}

// The animator

bool HarvesterModelRendererController::IsAnimatorUsable() const {
    return ModelAnimatior && ModelAnimatior->IsActiveAndEnabled();
}

void HarvesterModelRendererController::SetState(std::string_view trigger) {
    // A trigger that comes while the animator is off is dropped, not kept for later.
    if (IsAnimatorUsable()) ModelAnimatior->SetTrigger(trigger);
}

void HarvesterModelRendererController::Open(const Callback<void()>& rotatedCallback) {
    ControlAnimationSpeed();
    if (AnimationsSpeed == 5) {
        // A timer left from an earlier opening would slow this one down too soon.
        GetRoutines().Stop(_resoreAnimatorSpeedJob);
        _resoreAnimatorSpeedJob = GetRoutines().Start(RestoreSpeed());
    }
    SetState("Open");
    rotatedCallback();
}

Routine HarvesterModelRendererController::RestoreSpeed() {
    co_yield Step::Seconds(RESTORE_SPEED_DELAY, TimeKind::Real);
    // The animator may have gone during the wait, so the handle is tested again.
    if (ModelAnimatior) ModelAnimatior->SetSpeed(1);
}

void HarvesterModelRendererController::ControlAnimationSpeed() {
    if (ModelAnimatior) ModelAnimatior->SetSpeed(AnimationsSpeed);
}

void HarvesterModelRendererController::SetupMaterials(int32_t inContainerIndex, int32_t inTagIndex) {
    if (UniversalContainerHolder)
        UniversalContainerHolder->SetupMaterials(ContainerRenderer.Get(), TagRenderer.Get(), inContainerIndex,
                                                 inTagIndex);
}

} // namespace orvanta
