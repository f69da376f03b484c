/*
 * Turns a text and an anchor into a data object and publishes it through PopupData. Both Show
 * overloads end in Open, which works out pivot and arrow from the screen point where the options
 * leave them out. The widget comes back through the setup callback and is kept for IsShown, while
 * Hide publishes new data that carries only the callback for the end.
 */
#include "ui/dialogs/UIFormBubblePopup.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/ui/RectTransform.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<UIFormBubblePopup> registered;
static const BindableViewModel<UIFormBubblePopup> members;
static const Registered<UIFormBubblePopupViewModelHolder> holder;

UIFormBubblePopup::~UIFormBubblePopup() = default;

float UIFormBubblePopup::GetDefaultPivot(Vector2 screenPoint) {
    // On a screen 1000 wide, x = 300 gives -0.2 and so pivot 0.25, while x = 550 gives 0.05 and
    // stays at 0.5.
    const float fromMiddle = screenPoint.x / float(Screen::Width()) - 0.5f;
    return fromMiddle < -PivotDeltaWidth ? 0.25f : fromMiddle > PivotDeltaWidth ? 0.75f : 0.5f;
}

UIFormBubblePopup::ArrowPosition UIFormBubblePopup::GetDefaultArrowPosition(Vector2 screenPoint) {
    // On a screen 1000 high the arrow is at the bottom for y under 450 and at the top from there
    // on, the middle included.
    return screenPoint.y < (0.5f - ArrowPosDeltaHeight) * float(Screen::Height()) ? ArrowPosition::bottom
                                                                                  : ArrowPosition::top;
}

void UIFormBubblePopup::Show(std::string_view text, RectTransform* target, Options options) {
    if (!target) return;
    const Vector3 point = _uiCamera->CameraComponent->WorldToScreen(target->Position());
    Open(text, target, {point.x, point.y}, std::move(options));
}

void UIFormBubblePopup::Show(std::string_view text, Vector2 screenPosition, Options options) {
    Open(text, nullptr, screenPosition, std::move(options));
}

void UIFormBubblePopup::Open(std::string_view text, RectTransform* target, Vector2 screenPoint, Options options) {
    // An empty text publishes nothing, so a bubble that is already up stays.
    if (text.empty()) return;
    SetViewModel(this, /*ifNotSetYet=*/true);
    const auto data = New<PopupWidgetTextView::Data>();
    data->Show = true;
    data->Text = text;
    data->Position = target;
    data->SceenPosition = screenPoint;
    data->Pivot = options.Pivot.value_or(GetDefaultPivot(screenPoint));
    data->ArrowPosition = options.Arrow != ArrowPosition::none ? options.Arrow : GetDefaultArrowPosition(screenPoint);
    data->OnSetupCallback =
        Owned(this, [this, setup = std::move(options.SetupCallback)](UIPopupInfoTextWidget* widget) {
            // Stored first, so that the form already knows its widget when the caller's setup
            // runs.
            _widget = widget;
            setup(widget);
        });
    PopupData.SetValue(data);
}

void UIFormBubblePopup::Hide(Callback<void()> onHiddenCallback) {
    const auto data = New<PopupWidgetTextView::Data>();
    data->OnHiddenCallback = std::move(onHiddenCallback);
    PopupData.SetValue(data);
}

} // namespace orvanta
