#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "ui/forms/UIForm.h"
#include "ui/widgets/UIPopupWidget.h"
#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

class RectTransform;
class UIPopupInfoTextWidget;
class UIPopupWidget;

class UIFormWithInfoPopup : public UIForm { // It explains its elements in a speech bubble, which any touch closes.
public:
    using ArrowPosition = UIUniversalPopupWidget::ArrowPosition;
    using SetupCallback = Callback<void(UIPopupInfoTextWidget&)>; // called before the text is set

    ~UIFormWithInfoPopup() override;

    Handle<UIPopupWidget> InfoPopup;

    bool InfoPopupIsShown() const { return InfoPopup && InfoPopup->IsShown(); }
    void ShowInfoPopup(std::string text, RectTransform& position, float pivot, ArrowPosition arrowPosition,
                       SetupCallback setupCallback = {});
    // The bubble leans away from the nearest edges of the screen. Without a text or an anchor it hides.
    void ShowInfoPopupAt(std::string text, RectTransform* anchor, SetupCallback setupCallback = {});
    void HideInfoPopup();

private:
    Task<> OpenInfoPopup(std::string text, Handle<RectTransform> position, float pivot, ArrowPosition arrowPosition,
                         SetupCallback setupCallback, CancellationToken token);

    RunSlot _popupRun;
    BOOST_DESCRIBE_CLASS(UIFormWithInfoPopup, (UIForm), (InfoPopup), (), ())
};

} // namespace orvanta
