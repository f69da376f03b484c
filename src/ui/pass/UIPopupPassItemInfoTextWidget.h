/*
 * Declares a popup text whose setters change it in place and whose original measures are kept for
 * a later return.
 */
#pragma once

#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class LayoutElement;
class ZoText;

class UIPopupPassItemInfoTextWidget : public UIUniversalPopupContent { // Its opener may reshape this text of a bubble.
public:
    ~UIPopupPassItemInfoTextWidget() override;
    void OnAfterDeserialize() override;

    Handle<LayoutElement> Layout;
    Handle<ZoText> InfoText;

    void Refresh(std::string_view text);
    void SetPreferredWidth(int32_t width);
    void AlignByCenterRemovePreferredWidth();
    void SetLineSpacing(int32_t value);
    void SetFontSizeMax(int32_t value);
    void RestoreDefaults(); // The alignment stays.

private:
    // Placeholders until OnAfterDeserialize has read the real values; RestoreDefaults before that
    // would write these very numbers to the text and layout.
    float _defaultLineSpacing = 0, _defaultMaxFontSize = 0, _defaultPreferredWidth = -1;
    BOOST_DESCRIBE_CLASS(UIPopupPassItemInfoTextWidget, (UIUniversalPopupContent), (Layout, InfoText), (), ())
};

} // namespace orvanta
