#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormChatButton : public UIForm { // It opens the chat from the home base.
public:
    UIAction<> OnChat;
    void PlaceAccordingToOrvantaPassButton();
};

} // namespace orvanta
