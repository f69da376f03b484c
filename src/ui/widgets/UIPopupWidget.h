#pragma once

#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class UIPopupWidget : public UIUniversalPopupWidget {
public:
    ~UIPopupWidget() override;
    void OnEnable() override { _needToControlTouches = HideOnTouchesEvent; }
    void OnDisable() override;
    void OnFrame() override;
    void PopupOpened() override;
    void PopupClosed() override;
    void HideInstantly();
    // It is true from the end of the opening to the start of the closing.
    bool IsShown() const { return _isShown; }

    bool HideOnTouchesEvent = false, HideOnlyIfTouchIsOutsidePopup = false;
    // It serves callers that choose a pivot.
    float PopupBackgroundShadowWidth = 0;

private:
    bool _isShown = false, _needToControlTouches = false;
    BOOST_DESCRIBE_CLASS(UIPopupWidget, (UIUniversalPopupWidget),
                         (HideOnTouchesEvent, HideOnlyIfTouchIsOutsidePopup, PopupBackgroundShadowWidth, HideInstantly),
                         (), ())
};

// Whether the player touches the screen, or presses anything else: with a panel, only outside of it.
bool IsTouched(const RectTransform* outside);

} // namespace orvanta
