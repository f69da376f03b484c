#pragma once

#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class UIPopupWidget : public UIUniversalPopupWidget { // can close itself when the player touches the screen
public:
    ~UIPopupWidget() override;
    void OnDisable() override;
    void OnFrame() override;
    void PopupOpened() override;
    void PopupClosed() override;
    void HideInstantly();
    bool IsShown() const { return _isShown; } // from the end of its opening, until nobody presses any more

    bool HideOnTouchesEvent = false, HideOnlyIfTouchIsOutsidePopup = false;
    float PopupBackgroundShadowWidth = 0; // for callers that choose a pivot

private:
    bool _isShown = false, _needToControlTouches = false;
    BOOST_DESCRIBE_CLASS(UIPopupWidget, (UIUniversalPopupWidget),
                         (HideOnTouchesEvent, HideOnlyIfTouchIsOutsidePopup, PopupBackgroundShadowWidth, HideInstantly),
                         (), ())
};

// Whether the player touches the screen, or presses anything else: with a panel, only outside of it.
bool IsTouched(const RectTransform* outside);

} // namespace orvanta
