/*
 * Moves a bar from the value it shows to a new one, by a job that takes a step each frame.
 * SetValue clamps the target and either draws it at once or starts Move; both draw through
 * SetWidth, which also reports whole numbers. A value set while the component is inactive waits
 * for OnEnable.
 */
#include "ui/motion/UISmoothScale.h"

#include "core/tasks/Job.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/controls/RectTransformExtensions.h"

namespace orvanta {

static const Registered<UISmoothScale> registered;

UISmoothScale::UISmoothScale() = default;
UISmoothScale::~UISmoothScale() = default;

void UISmoothScale::OnEnable() {
    // The glide goes on from the value last shown. If there is no distance left, Move still draws
    // and calls SmoothFinishedCallback.
    if (!first_init) SetValue(newValue, minValue, maxValue);
}

void UISmoothScale::SetValue(float wanted, float min, float max) {
    StopSmoothUpdate();
    minValue = min;
    maxValue = max;
    // Forgetting the last whole number makes the next one be reported even if it is the same.
    _previousIntValue = std::numeric_limits<int32_t>::min();
    wanted = std::max(min, std::min(wanted, max));
    // The very first value is let through even while inactive.
    if (!IsActiveAndEnabled() && !first_init) {
        newValue = wanted;
        return;
    }
    if (!EnableSmooth || (first_init && !SmoothOnEnable)) {
        oldValue = newValue = value = wanted;
        SetWidth(wanted, false);
    } else {
        // Nothing was shown yet.
        if (first_init) value = min;
        oldValue = value;
        newValue = wanted;
        _updateValueJob = Job::make(Move(this), false);
        // This reference holds the job until start() returns, even if a callback replaces
        // _updateValueJob.
        const Ref<Job> job = _updateValueJob;
        job->start();
    }
    first_init = false;
}

void UISmoothScale::ResetValues() {
    oldValue = newValue = value = minValue = maxValue = 0;
}

void UISmoothScale::StopSmoothUpdate() {
    JobHelper::kill_job(std::exchange(_updateValueJob, {}));
}

void UISmoothScale::SetCustomPivot(const Vector2& pivot) {
    if (Sprite) RectTransformExtensions::SetPivot(&Sprite->Rectangle(), pivot);
}

Routine UISmoothScale::Move(Handle<UISmoothScale> self) {
    if (self->SmoothTime <= 0) self->SmoothTime = 1;
    if (self->SmoothSpeed <= 0) self->SmoothSpeed = 1;
    const float distance = self->newValue - self->oldValue, speed = self->_localAnimationsSpeed;
    // From 0 to 50 at 25 a second, with an animation speed of 1, takes 2 seconds. A distance of 0
    // is left out, as the time would become 0 and the step below 0/0.
    if (!self->SmoothByTime && distance != 0) self->SmoothTime = std::abs(distance / self->SmoothSpeed / speed);
    const float step = distance / self->SmoothTime, end = Time::Real() + self->SmoothTime / speed;
    const auto [low, high] = std::minmax(self->oldValue, self->newValue);
    self->value = self->oldValue;
    while (self->value != self->newValue && Time::Real() < end) {
        co_yield orvanta::Step();
        // The component may have been destroyed during the wait.
        if (!self) co_return;
        self->value = std::clamp(self->value + step * Time::UnscaledDelta() * self->_localAnimationsSpeed, low, high);
        self->SetWidth(self->value, false);
    }
    // Time may run out just short of the target, so the exact value is set here.
    self->value = self->newValue;
    self->SetWidth(self->newValue, true);
    if (self->SmoothFinishedCallback)
        self->SmoothFinishedCallback(int32_t(std::nearbyint(self->value)), self->minValue, self->maxValue);
}

void UISmoothScale::SetWidth(float shown, bool roundToInt) {
    const float range = maxValue - minValue;
    // An empty range is divided by 1 instead of 0. In a range from 0 to 100, 50 gives a share of
    // 0.5.
    const float share = std::clamp((shown - minValue) / (range == 0 ? 1 : range), 0.0f, 1.0f);
    if (CustomSetWidthCallback) {
        CustomSetWidthCallback(share);
    } else if (Sprite && UseFillAmount) {
        Sprite->SetFillAmount(std::lerp(ZeroFillAmountValue, OneFillAmountValue, share));
    } else if (Sprite) {
        RectTransform& bar = Sprite->Rectangle();
        bar.SetSizeDelta({share * MaxWidth, bar.SizeDelta().y});
    }
    if (!GenerateIntValueChangedOnSmoothEvent) return;
    // On the way the fraction is cut off, so 49.6 still counts as 49; only the end is rounded.
    const auto whole = int32_t(roundToInt ? std::nearbyint(shown) : shown);
    if (std::exchange(_previousIntValue, whole) != whole && IntValueChangedOnSmoothCallback)
        IntValueChangedOnSmoothCallback(whole, minValue, maxValue);
}

} // namespace orvanta
