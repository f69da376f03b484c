/*
 * Fills a popup's text and controls its width and alignment. The text's own alignment is
 * remembered before the first change, and Refresh uses it unless AlignByCenter has set another.
 */
#include "ui/widgets/UIPopupInfoTextWidget.h"

#include "engine/scene/Fields.h"
#include "engine/ui/layout/LayoutElement.h"

namespace orvanta {

static const Registered<UIPopupInfoTextWidget> registered;

UIPopupInfoTextWidget::~UIPopupInfoTextWidget() = default;

// Only the first call stores anything, since later the text may already carry the override.
void UIPopupInfoTextWidget::Initialize() {
    if (!_defaultAlignment) _defaultAlignment = InfoText->Alignment();
}

void UIPopupInfoTextWidget::Refresh(std::string_view text) {
    Initialize();
    // The qualified name calls the version in Text directly, even if ZoText has its own.
    InfoText->Text::SetAlignment(_overrideAlignment.value_or(*_defaultAlignment));
    InfoText->SetText(text);
}

void UIPopupInfoTextWidget::SetPreferredWidth(float width) {
    if (Layout) Layout->SetPreferredWidth(width);
}

void UIPopupInfoTextWidget::SetMinWidth(float width) {
    if (Layout) Layout->SetMinWidth(width);
}

void UIPopupInfoTextWidget::AlignByCenter() {
    Initialize();
    _overrideAlignment = TextAlignment::MiddleCenter;
    InfoText->Text::SetAlignment(*_overrideAlignment);
}

void UIPopupInfoTextWidget::AlignByCenterRemovePreferredWidth() {
    SetPreferredWidth(-1);
    AlignByCenter();
}

} // namespace orvanta
