#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormChatButton : public UIForm { // It opens the chat from the home base.
public:
    UIAction<> OnChat;
    float yPositionUp = 0; // where it stands while the pass has a button, too
    void PlaceAccordingToOrvantaPassButton();

    void ButtonClicked() { InvokeUIAction(OnChat); }

private:
    BOOST_DESCRIBE_CLASS(UIFormChatButton, (UIForm), (yPositionUp, ButtonClicked), (), ())
};

} // namespace orvanta
