/*
 * Declares a description panel that can be shown, hidden or toggled, with all three ending in the
 * one private Fade.
 */
#pragma once

#include "ui/forms/UIBase.h"

namespace orvanta {

class CanvasGroup;
class Tween;
class ZoText;

class UIFormInfoDescriptionWidget : public UIBase { // An info button fades this description in and out.
public:
    UIFormInfoDescriptionWidget();
    ~UIFormInfoDescriptionWidget() override;

    Handle<CanvasGroup> canvasGroup;
    Handle<ZoText> description;
    float showDuration = 0.2f, showAlpha = 1;

    void SetText(std::string_view text);
    // This goes by the last request, whether or not its fade has finished.
    void InfoButtonClick() { Fade(!_isShow); }
    void Show() { Fade(/*show=*/true); }
    void Hide() { Fade(/*show=*/false); }

private:
    void Fade(bool show);
    Ref<Tween> _tween;
    bool _isShow = false;
    // The three methods are described along with the fields, so a new name for one also changes
    // what is found through the description.
    BOOST_DESCRIBE_CLASS(UIFormInfoDescriptionWidget, (UIBase),
                         (canvasGroup, description, showDuration, showAlpha, InfoButtonClick, Show, Hide), (), ())
};

} // namespace orvanta
