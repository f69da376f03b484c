/*
 * Moves a progress value at once or evenly over time, and shows it as the fill of a round image.
 * Both ways end in SetValueInstantly, which a widget supplies to draw itself; OnFrame drives the
 * smooth move.
 */
#include "ui/controls/UIProgressWidgetBase.h"

#include "core/settings/PlatformHelper.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"

namespace orvanta {

static const Registered<UIProgressWidgetBase> registeredBase;
static const Registered<UIProgressWidgetCircle> registered;
static const Registered<UISelectableTriggerOffset> registeredTrigger;

UIProgressWidgetBase::~UIProgressWidgetBase() = default;
UIProgressWidgetCircle::~UIProgressWidgetCircle() = default;
UISelectableTriggerOffset::~UISelectableTriggerOffset() = default;

void UIProgressWidgetBase::SetSegmentCount(int32_t count) {
    if (count == _segmentCount) return;
    _segmentCount = count;
    // Also ends a running smooth move at the value reached so far.
    SetValue(CurrentValue);
}

void UIProgressWidgetBase::SetValue(float value) {
    // Otherwise the next frame would carry on the old move and overwrite this value.
    _smoothMove.reset();
    SetValueInstantly(value);
}

void UIProgressWidgetBase::SetValueSmooth(float value) {
    if (value == CurrentValue) return;
    // Speed is distance over time: from 0.2 to 0.8 in 0.5 seconds is 1.2 a second.
    _smoothMove = {TargetValueMoveTime, value, (value - CurrentValue) / TargetValueMoveTime};
}

void UIProgressWidgetBase::OnFrame() {
    if (!_smoothMove) return;
    _smoothMove->remainingTime -= Time::Delta();
    if (_smoothMove->remainingTime > 0) return SetValueInstantly(CurrentValue + Time::Delta() * _smoothMove->speed);
    // Copied before the reset destroys it; setting it exactly removes what rounding and frame
    // lengths added up to.
    const float end = _smoothMove->targetValue;
    _smoothMove.reset();
    SetValueInstantly(end);
}

void UIProgressWidgetCircle::SetValueInstantly(float value) {
    if (value == CurrentValue) return;
    if (ProgressImage) ProgressImage->SetFillAmount(MaxValue * value);
    CurrentValue = value;
}

void UIProgressWidgetCircle::MakeDefaultParts() {
    UIProgressWidgetBase::MakeDefaultParts();
    if (!ProgressImage) return;
    ProgressImage->SetType(ImageType::Filled);
    ProgressImage->SetFill(FillMethod::Radial);
    // Set directly, since SetValueInstantly skips an unchanged value.
    ProgressImage->SetFillAmount(MaxValue * CurrentValue);
}

void UISelectableTriggerOffset::OnCreate() {
    if (OnlyForMobile) GetSceneObject().SetActive(PlatformHelper::IsMobilePlatform());
}

} // namespace orvanta
