#pragma once

#include "ui/mvvm/views/PopupViews.h"

namespace orvanta {

// The one popup of a form in which elements explain themselves. A second tap on the same element hides it again.
class InfoPopup : public Property<Ref<PopupTextData>> {
public:
    using ArrowPosition = UIUniversalPopupWidget::ArrowPosition;
    struct Look {
        float Pivot = 0.5f; // of the arrow, along its edge
        ArrowPosition Arrow = ArrowPosition::top;
        Callback<void(UIPopupInfoTextWidget*)> Setup;
    };

    static Look LookFor(const RectTransform& target); // It leans away from the nearest edges of the screen.

    bool IsShown() const { return Value() && Value()->Show; }
    void Toggle(std::string text, RectTransform* target, Look look); // Without a text or a target it hides.
    void Hide();

    static RectTransform* TargetOf(const orvanta::Value& sender); // Buttons tell view models who was pressed.

private:
    const std::shared_ptr<Handle<RectTransform>> _target = std::make_shared<Handle<RectTransform>>();
};

} // namespace orvanta
