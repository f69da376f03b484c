/*
 * Opens popups once their content is there: each Open first sets the content up and then shows the
 * popup, with a handler that takes content out again when the popup hides.
 */
#include "ui/mvvm/views/PopupViews.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<PopupWidgetTextView> popupWidgetTextView;
static const Registered<PopupWidgetView> popupWidgetView;

using Popup = UIUniversalPopupWidget;

void PopupWidgetTextView::Open(UIUniversalPopupContent& content, const Ref<Data>& data) {
    auto& text = dynamic_cast<UIPopupInfoTextWidget&>(content);
    // Taken out of the record, so this callback cannot run a second time if the same record is
    // opened again.
    std::exchange(data->OnSetupCallback, {})(&text);
    text.Refresh(data->Text);
    const auto hidden = [data](Popup* popup) {
        // The content is removed before the callback hears of the hiding.
        popup->RemoveContent<UIPopupInfoTextWidget>(true, nullptr);
        data->OnHiddenCallback();
    };
    if (data->Position)
        popupWidget->Show(data->ArrowPosition, *data->Position, data->Pivot, hidden);
    else
        popupWidget->ShowByScreenPosition(data->ArrowPosition, {data->SceenPosition.x, data->SceenPosition.y, 0},
                                          data->Pivot, hidden);
}

void PopupWidgetView::Open(UIUniversalPopupContent& content, const Ref<Data>& data) {
    data->SetupCallback(&content);
    if (!data->Position) return;
    popupWidget->Show(Popup::ArrowPosition::top, *data->Position, 0.5f,
                      [](Popup* popup) { popup->RemoveContent<UIPopupInfoTextWidget>(true, nullptr); });
}

} // namespace orvanta
