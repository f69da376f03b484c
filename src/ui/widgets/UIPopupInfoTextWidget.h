/*
 * Declares the text content of an info popup, whose layout element is optional but whose text must
 * be assigned before it is used.
 */
#pragma once

#include "ui/text/ZoText.h"
#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class LayoutElement;

class UIPopupInfoTextWidget : public UIUniversalPopupContent { // a text in a bubble
public:
    ~UIPopupInfoTextWidget() override;
    void Refresh(std::string_view text);
    void SetPreferredWidth(float width); // -1: as wide as the text
    void SetMinWidth(float width);
    void SetWordWrap(bool value) { InfoText->SetWordWrap(value); }
    void AlignByCenter(); // from now on
    void AlignByCenterRemovePreferredWidth();

private:
    void Initialize();
    Handle<LayoutElement> Layout;
    Handle<ZoText> InfoText;
    // The default is empty until Initialize has run, and the override until AlignByCenter, after
    // which it stays for later texts.
    std::optional<TextAlignment> _defaultAlignment, _overrideAlignment;
    BOOST_DESCRIBE_CLASS(UIPopupInfoTextWidget, (UIUniversalPopupContent), (), (), (Layout, InfoText))
};

} // namespace orvanta
