/*
 * Fills one laboratory entry and decides how it looks. The state picks which of the cost, the lock
 * group and the maximum level text is shown, while UpdatingState separately decides whether the
 * button is grey. UpdatingState therefore has to be set before SetupContentByUpdatingState is
 * called. A press goes up the scene tree to a handler found by name, with this item as its value.
 */
#include "ui/research/UILaboratoryOrderItem.h"

#include "config/texts/FormLaboratoryResearchConstants.h"
#include "engine/base/Value.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "localisation/L10N.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UILaboratoryOrderItem> registered;

void UILaboratoryOrderItem::OnEnable() {
    UIScrollItem::OnEnable();
    MaxLevelText->SetText(GlobalConstants::FormLaboratoryResearchConstants::MaxLevelText);
}

void UILaboratoryOrderItem::SetCurrentState(State state) {
    _currentState = state;
    SetShown(CostCounter, state == State::Normal);
    SetShown(LockedGroup, state == State::Locked);
    SetShown(MaxLevelText, state == State::MaxLevel);
    // With the default LockedAlphaValue a locked item is drawn at 0.5, and both other states bring
    // it back to 1.
    GlobalCanvasGroup->SetAlpha(state == State::Locked ? LockedAlphaValue : 1);
    Button->SetInteractable(true); // A locked item can be pressed to learn why.
}

void UILaboratoryOrderItem::SetLockedReason(std::string reason) {
    _lockedReason = std::move(reason);
    LockedReasonText->SetText(_lockedReason);
}

void UILaboratoryOrderItem::SetupContentByUpdatingState() {
    SetShown(ProgressGroup, false);
    // Only NotUpdating greys the button; None and Updating both clear the grey.
    MakeGray(UpdatingState == UpdatingStates::NotUpdating);
}

void UILaboratoryOrderItem::UpdateTimer(int32_t time, float percent) {
    // A time of 0 changes nothing, so the slider and the text keep their last values.
    if (time == 0) return;
    slider->SetValue(percent);
    timer->SetText(FormUtility::FormatSecondsTwoMaxNoZeros(time, /*fullName=*/false, /*includeSeconds=*/true));
}

void UILaboratoryOrderItem::MakeGray(bool gray) {
    UIExtentions::SetGrayScale(Button.Get(), gray);
}

void UILaboratoryOrderItem::SetStars(int32_t number) {
    LevelCounter->SetText(IntKey(number));
}

void UILaboratoryOrderItem::SetupIcon(int32_t unitClass) {
    // The container is shown only if the atlas gave an image. For class 12 the name is looked up
    // under "unit_12" and the scene object is named "12".
    SetShown(IconContainer, FormUtility::SetImageFromAtlas(Icon.Get(), IntKey(unitClass)));
    NameText->SetText(L10N::GetLocalizedL10NInfo(Format("unit_{0}", unitClass)));
    SetName(std::to_string(unitClass));
}

void UILaboratoryOrderItem::ItemClicked() {
    // Without a handler name the press is dropped. The Ref in the value keeps the item alive while
    // the handler uses it.
    if (!OnPointerClickHandlerName.empty()) GetSceneObject().CallUpwards(OnPointerClickHandlerName, Value(Ref(this)));
}

} // namespace orvanta
