/*
 * Changes the width, line spacing and largest font size of one text and can put them back.
 * OnAfterDeserialize has to store the defaults before a setter runs, or altered values would be
 * taken for them; RestoreDefaults then writes the stored values to the components.
 */
#include "ui/pass/UIPopupPassItemInfoTextWidget.h"

#include "engine/scene/Fields.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIPopupPassItemInfoTextWidget> registered;

UIPopupPassItemInfoTextWidget::~UIPopupPassItemInfoTextWidget() = default;

// A bubble's content is reshaped while the bubble is still inactive, so OnCreate would come too late.
void UIPopupPassItemInfoTextWidget::OnAfterDeserialize() {
    // With either part unset nothing is stored, and the defaults stay at 0, 0 and -1.
    if (!InfoText || !Layout) return;
    _defaultLineSpacing = InfoText->LineSpacing();
    _defaultMaxFontSize = InfoText->AutoSizeMax();
    _defaultPreferredWidth = Layout->PreferredWidth();
}

void UIPopupPassItemInfoTextWidget::Refresh(std::string_view text) {
    InfoText->SetText(text);
}

void UIPopupPassItemInfoTextWidget::SetPreferredWidth(int32_t width) {
    Layout->SetPreferredWidth(float(width));
}

void UIPopupPassItemInfoTextWidget::AlignByCenterRemovePreferredWidth() {
    // Passes through the int setter as -1.0, the same value that _defaultPreferredWidth starts
    // with.
    SetPreferredWidth(-1);
    InfoText->SetAlignment(TextAnchor::MiddleCenter);
}

void UIPopupPassItemInfoTextWidget::SetLineSpacing(int32_t value) {
    InfoText->SetLineSpacing(float(value));
}

void UIPopupPassItemInfoTextWidget::SetFontSizeMax(int32_t value) {
    InfoText->SetAutoSizeMax(float(value));
}

void UIPopupPassItemInfoTextWidget::RestoreDefaults() {
    Layout->SetPreferredWidth(_defaultPreferredWidth);
    InfoText->SetLineSpacing(_defaultLineSpacing);
    InfoText->SetAutoSizeMax(_defaultMaxFontSize);
}

} // namespace orvanta
