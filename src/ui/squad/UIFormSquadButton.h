#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormSquadButton : public UIForm { // It opens the squad and its war from the home base.
public:
    UIAction<> SquadCallback, SquadWarCallback;
    void OnSquadButtonClicked() { InvokeUIAction(SquadCallback); }
    void UpdateSquadMessagesCounter(int32_t counter);
    void UpdateSquadWarMessagesCounter(int32_t counter, bool exclamation);
    void SetSquadButtonColor(bool gray);
    void ShowSquadWarButton();
    void HideSquadWarButton();
    void ShowHideSquadButton(bool show);
    BOOST_DESCRIBE_CLASS(UIFormSquadButton, (UIForm), (OnSquadButtonClicked), (), ())
};

} // namespace orvanta
