/*
 * Passes a text to a deck and then fits the panel's height to it. Refresh fills the deck, rebuilds
 * the layout at once and leaves the measuring to a timer, which calls FitToText after the number
 * of frames that the data asks for.
 */
#include "ui/widgets/UIDeckContentTextWidget.h"

#include "core/tasks/zoTimer.h"
#include "engine/scene/Fields.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "ui/scroll/UIDeck.h"
#include "ui/widgets/UITextWidget.h"

namespace orvanta {

static const Registered<UIDeckContentTextWidget> registered;

UIDeckContentTextWidget::~UIDeckContentTextWidget() = default;

void UIDeckContentTextWidget::OnCreate() {
    _layoutElement = GetComponent<LayoutElement>();
    // This is kept as the upper limit, and must be read before FitToText overwrites the preferred
    // height.
    _defaultLayoutPreferredHeight = _layoutElement->PreferredHeight();
}

void UIDeckContentTextWidget::Refresh(const Ref<TextWidgetData>& data) {
    Deck->Refresh(data, /*stopMoving=*/true, /*controlZeroAnchoredPosition=*/true);
    UpdateWidgetHeight(data->SkipFramesCount);
}

void UIDeckContentTextWidget::UpdateWidgetHeight(int32_t skipFramesCount) {
    Layout::RebuildNow(Rectangle());
    zoTimer::SkipFrames({this, &UIDeckContentTextWidget::FitToText}, skipFramesCount);
}

// With a limit of 300, a text of 120 gives a height of 120 and one of 500 gives 300. If the deck
// holds another kind of widget by then, the height stays as it is.
void UIDeckContentTextWidget::FitToText() {
    const auto* widget = As<UITextWidget>(Deck->Widget());
    if (!widget || !_layoutElement) return;
    const float height = std::min(widget->Message->RenderedHeight(), _defaultLayoutPreferredHeight);
    _layoutElement->SetPreferredHeight(height);
    Rectangle().SetSizeDelta({Rectangle().SizeDelta().x, height}); // A message box leaves its content's size alone.
}

} // namespace orvanta
