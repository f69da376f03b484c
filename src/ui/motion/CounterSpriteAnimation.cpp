/*
 * Starts the curves of a group's active members together and gathers their ends in
 * OnMemberFinished, which stops the group, starts another round a frame later or reports the end.
 * The look of the elements is captured at the first start and kept for good, so Restore goes back
 * to that first state after any number of rounds.
 */
#include "ui/motion/CounterSpriteAnimation.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/motion/AnimationCurves.h"

namespace orvanta {

static const Registered<CounterSpriteAnimation> registered;

static RectTransform* RectangleOf(const Handle<AnimationCurves>& member) {
    return member ? RectTransform::Of(&member->GetTransform()) : nullptr;
}

CounterSpriteAnimation::~CounterSpriteAnimation() = default;

bool CounterSpriteAnimation::Running() const {
    return Restarting() ||
           std::ranges::any_of(Animations, [](const auto& member) { return member && member->Running(); });
}

void CounterSpriteAnimation::StartAnimation(Completed completedCallback, std::optional<float> animationStartTime) {
    if (IsDestroyed()) return StopAnimation();
    Capture();
    _restart.Cancel();
    if (Animations.empty()) return completedCallback(*this, false);
    _completedCallback = std::move(completedCallback);
    // Repeat hands on the old start time, so the length limit counts from the first round and not
    // from the latest.
    _startTime = animationStartTime.value_or(Time::Real());

    bool anyStarted = false;
    _isStarting = true; // A member without curves ends inside its start, before the others have begun.
    for (const Handle<AnimationCurves>& member : Animations) {
        if (!member || !member->GetSceneObject().ActiveSelf()) continue;
        member->StartAnimation(&member->GetSceneObject(), {this, &CounterSpriteAnimation::OnMemberFinished});
        anyStarted = true;
    }
    _isStarting = false;
    // If all members ended inside their start, their reports were held back and no other will
    // come, so the end is handled here.
    if (anyStarted && !Running()) OnMemberFinished();
}

void CounterSpriteAnimation::OnMemberFinished() {
    if (_isStarting) return;
    // The limit is looked at only when a member ends: one curve of 1 second with a limit of 2.5
    // stops after its third round.
    const bool isTimeUp =
        AlwaysAnimate && AlwaysAnimationSecondsLength > 0 && Time::Real() - _startTime >= AlwaysAnimationSecondsLength;
    if (StopAnimationsWhenFirstAnimationCompleted || isTimeUp) return StopAnimation();
    if (Running()) return;
    if (AlwaysAnimate) return Repeat(_restart.Restart({DestroyToken()})).Forget();
    // The field is emptied before the call, so a callback that starts a new run keeps the callback
    // it has just set.
    std::exchange(_completedCallback, {})(*this, true);
}

Task<> CounterSpriteAnimation::Repeat(CancellationToken token) {
    // Without this frame, members that end inside their start would make StartAnimation and
    // OnMemberFinished call each other without end.
    co_await Frame::Next(token);
    StartAnimation(_completedCallback, _startTime);
}

void CounterSpriteAnimation::StopAnimation() {
    const Ref self(this);
    // This must be read before the cancelling below, or the callback would not learn of the stop.
    const bool wasActive = Running();
    _restart.Cancel();
    for (const Handle<AnimationCurves>& member : Animations)
        if (member) member->StopAnimation();
    if (wasActive) std::exchange(_completedCallback, {})(*this, false);
    if (AlwaysAnimate) Restore();
}

void CounterSpriteAnimation::Capture() {
    // A second capture could take a half-played frame for the resting state.
    if (_restoreData) return;
    _restoreData.emplace();
    for (size_t i = 0; i < Animations.size(); ++i)
        if (const RectTransform* rectangle = RectangleOf(Animations[i]))
            (*_restoreData)[i] = {rectangle->AnchoredPosition(), rectangle->SizeDelta(),
                                  AnimationCurves::GetOpacity(rectangle->GetSceneObject()), rectangle->LocalScale(),
                                  rectangle->Euler()};
}

void CounterSpriteAnimation::Restore() {
    Capture();
    for (const auto& [index, rest] : *_restoreData) {
        RectTransform* rectangle = index < Animations.size() ? RectangleOf(Animations[index]) : nullptr;
        if (!rectangle) continue;
        rectangle->SetAnchoredPosition(rest.Position);
        rectangle->SetLocalEuler(rest.EulerAngles);
        rectangle->SetSizeDelta(rest.Size);
        AnimationCurves::SetOpacity(rectangle->GetSceneObject(), rest.Opacity);
        rectangle->SetLocalScale(rest.Scale);
    }
}

} // namespace orvanta
