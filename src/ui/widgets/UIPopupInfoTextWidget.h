#pragma once

#include "ui/text/ZoText.h"
#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class LayoutElement;

class UIPopupInfoTextWidget : public UIUniversalPopupContent {
public:
    ~UIPopupInfoTextWidget() override;
    void Refresh(std::string_view text);
    // With -1 the bubble is as wide as the text.
    void SetPreferredWidth(float width);
    void SetMinWidth(float width);
    void SetWordWrap(bool value) { InfoText->SetWordWrap(value); }
    void AlignByCenter();
    void AlignByCenterRemovePreferredWidth();

private:
    void Initialize();
    Handle<LayoutElement> Layout;
    Handle<ZoText> InfoText;
    std::optional<TextAlignment> _defaultAlignment, _overrideAlignment;
    BOOST_DESCRIBE_CLASS(UIPopupInfoTextWidget, (UIUniversalPopupContent), (), (), (Layout, InfoText))
};

} // namespace orvanta
