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
    if (count == m_segmentCount) return;
    m_segmentCount = count;
    SetValue(CurrentValue);
}

void UIProgressWidgetBase::SetValue(float value) {
    m_smoothMove.reset();
    SetValueInstantly(value);
}

void UIProgressWidgetBase::SetValueSmooth(float value) {
    if (value == CurrentValue) return;
    m_smoothMove = {TargetValueMoveTime, value, (value - CurrentValue) / TargetValueMoveTime};
}

void UIProgressWidgetBase::OnFrame() {
    if (!m_smoothMove) return;
    m_smoothMove->remainingTime -= Time::Delta();
    if (m_smoothMove->remainingTime > 0) return SetValueInstantly(CurrentValue + Time::Delta() * m_smoothMove->speed);
    const float end = m_smoothMove->targetValue;
    m_smoothMove.reset();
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
    ProgressImage->SetFillAmount(MaxValue * CurrentValue);
}

void UISelectableTriggerOffset::OnCreate() {
    if (OnlyForMobile) GetSceneObject().SetActive(PlatformHelper::IsMobilePlatform());
}

} // namespace orvanta
