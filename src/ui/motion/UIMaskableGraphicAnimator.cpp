/*
 * Brings up the graphics of a row with a zoom, a fade and a sound, and reports the end through a
 * callback. UpdateObjects gives each new object a routine on one common job, and the end of that
 * job leads to Completed. _lastStars counts the objects already dealt with, so a later call
 * animates only those beyond it. ReInit ends the job, hides the objects and gives them back their
 * first look.
 */
#include "ui/motion/UIMaskableGraphicAnimator.h"

#include "core/log/zoLog.h"
#include "core/tasks/Job.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/MaskableGraphic.h"
#include "ui/controls/GuiSoundController.h"

namespace orvanta {

static const Registered<UIMaskableGraphicAnimator> registered;

UIMaskableGraphicAnimator::UIMaskableGraphicAnimator() = default;
UIMaskableGraphicAnimator::~UIMaskableGraphicAnimator() = default;

void UIMaskableGraphicAnimator::OnEnable() {
    JobHelper::resume_job(_starsAnimateJob);
}

void UIMaskableGraphicAnimator::OnDisable() {
    // The job is only paused, so enabling the component lets it go on; StopAnimations is what ends
    // it.
    JobHelper::pause_job(_starsAnimateJob);
}

static void SetAlpha(MaskableGraphic& star, float alpha) {
    Color color = star.GetColor();
    color.a = alpha;
    star.SetColor(color);
}

void UIMaskableGraphicAnimator::ReInit() {
    StopAnimations();
    OnAnimationCompleted = {};
    _lastStars = 0;
    const bool isFirst = _initialColor.empty();
    for (size_t i = 0; i < Objects.size(); ++i) {
        MaskableGraphic* star = Objects[i].Get();
        if (isFirst) {
            if (star) SetAlpha(*star, 1);
            _initialColor.push_back(star ? star->GetColor() : Color{1, 1, 1, 1});
            _initialScale.push_back(star ? star->GetTransform().LocalScale() : Vector3{1, 1, 1});
        }
        if (!star) continue;
        star->SetColor(_initialColor[i]);
        star->GetTransform().SetLocalScale(_initialScale[i]);
        star->GetSceneObject().SetActive(false);
    }
}

void UIMaskableGraphicAnimator::UpdateObjects(int32_t count) {
    const auto size = int32_t(Objects.size());
    // Nobody called ReInit, which forgets the callback.
    if (_initialColor.empty() && size > 0) {
        const auto completed = OnAnimationCompleted;
        ReInit();
        OnAnimationCompleted = completed;
    }
    if (count < 0 || count > size)
        zoLog::Error("UIMaskableGraphicAnimator", Format("UpdateObjects count: {0}, Objects.Length: {1}", count, size));
    count = std::clamp(count, 0, size);
    // With nothing new to show no job will end, so the callback is called here: this happens when
    // 3 were shown and the count is 3 or less.
    if (_lastStars >= count) return Completed(false);
    // With 1 shown and a count of 3, the indexes 1 and 2 are animated. A negative start counts as
    // 0.
    for (int32_t i = std::max(_lastStars, 0); i < count; ++i) {
        Routine star = Animate(this, Objects[size_t(i)], _initialScale[size_t(i)]);
        // Objects join a job that still runs, which leaves a single one to pause, to kill and to
        // wait for.
        if (JobHelper::is_running(_starsAnimateJob)) {
            _starsAnimateJob->createAndAddChildJob(std::move(star));
            continue;
        }
        _starsAnimateJob = Job::make(std::move(star), false);
        // The subscription comes before the start, so that even an early end is noticed.
        _starsAnimateJob->jobComplete.Add(this, &UIMaskableGraphicAnimator::Completed);
        _starsAnimateJob->start();
    }
    _lastStars = count;
}

Routine UIMaskableGraphicAnimator::Animate(Handle<UIMaskableGraphicAnimator> self, Handle<MaskableGraphic> star,
                                           Vector3 scale) {
    co_yield Step();
    // Both may be destroyed while the routine waits, so the handles are checked again after a step
    // before they are used.
    if (!self || !star) co_return;
    star->GetSceneObject().SetActive(true);
    const float duration = self->ZoomCurve.Length();
    bool soundPlayed = false;
    for (float time = 0;;) {
        star->GetTransform().SetLocalScale(scale * self->ZoomCurve.Evaluate(time));
        SetAlpha(*star, self->AlphaCurve.IsEmpty() ? 1 : self->AlphaCurve.Evaluate(time));
        if (!soundPlayed && time >= duration * TimeToPlayAnimationSoundPercents) {
            soundPlayed = true;
            GuiSoundController::PlaySound("star");
        }
        if (time >= duration) break;
        co_yield Step();
        if (!self || !star) co_return;
        // The time is cut to the duration, so the last pass shows the end of the curves exactly: a
        // length of 0.5 with frames of 0.2 gives 0, 0.2, 0.4 and 0.5.
        time = std::min(time + Time::UnscaledDelta(), duration);
    }
    // The delay is in milliseconds, so 250 keeps the routine, and with it the job, alive for
    // another quarter of a second.
    for (const float end = Time::UnscaledNow() + float(self->Delay) / 1000; Time::UnscaledNow() < end;) {
        co_yield Step();
        if (!self) co_return;
    }
}

void UIMaskableGraphicAnimator::Completed(bool) {
    // The ended job stays in its field; UpdateObjects sees that it no longer runs and makes a new
    // one.
    if (_starsAnimateJob) _starsAnimateJob->jobComplete.Remove(this, &UIMaskableGraphicAnimator::Completed);
    if (OnAnimationCompleted) OnAnimationCompleted(AnimationCompletedParam);
}

void UIMaskableGraphicAnimator::ShowObjects(int32_t startCount, int32_t finalCount) {
    // ReInit forgets the callback.
    const auto completed = OnAnimationCompleted;
    ReInit();
    OnAnimationCompleted = completed;
    // It is the last object to come.
    AnimationCompletedParam = finalCount - 1;
    // This has to follow ReInit, which sets it to 0.
    _lastStars = startCount;
    UpdateObjects(finalCount);
}

void UIMaskableGraphicAnimator::ShowObjectsWithoutAnimations(int32_t count, std::optional<int32_t> alpha1count,
                                                             bool alpha1LeftToRight) {
    ReInit();
    // A later UpdateObjects then animates only what comes after these.
    _lastStars = count;
    const int32_t shown = std::min(count, int32_t(Objects.size())), bright = alpha1count.value_or(count);
    for (int32_t i = 0; i < shown; ++i) {
        MaskableGraphic* star = Objects[size_t(i)].Get();
        if (!star) continue;
        // With 3 shown and 1 bright, index 0 is bright from the left, and index 2 from the right.
        const bool isBright = alpha1LeftToRight ? i < bright : i >= shown - bright;
        star->GetSceneObject().SetActive(true);
        SetAlpha(*star, isBright ? 1 : UNACTIVE_STAR_ALPHA);
    }
}

void UIMaskableGraphicAnimator::StopAnimations() {
    if (!_starsAnimateJob) return;
    // The field is emptied and the handler removed before the kill, so that a job that reports its
    // own killing does not set off the callback.
    const Ref<Job> job = std::exchange(_starsAnimateJob, {});
    job->jobComplete.Remove(this, &UIMaskableGraphicAnimator::Completed);
    job->kill();
}

} // namespace orvanta
