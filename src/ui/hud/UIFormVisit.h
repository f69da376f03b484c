/*
 * Declares the navigation shown during a visit. The form decides nothing about where to go: each
 * click handler passes on its own event, and the listener does the travelling. What the buttons
 * say and whether the previous and next pair shows is settled in OnEnable.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class ZO_Btn;

class UIFormVisit : public UIForm { // These are the buttons over another player's base.
public:
    void OnEnable() override;
    UIAction<> ReturnHomeEvent, ToAsteroidMapEvent, PreviousClickedEvent, NextClickedEvent;
    Handle<ZO_Btn> ReturnHomeButton, AsteroidMapButton;
    Handle<SceneObject> PrevNextButtonsGroup; // through the bases of a squad war

    void ReturnHomeButtonClicked() { InvokeUIAction(ReturnHomeEvent); }
    void ToAsteroidMapClick() { InvokeUIAction(ToAsteroidMapEvent); }
    void PreviousButtonClicked() { InvokeUIAction(PreviousClickedEvent); }
    void NextButtonClicked() { InvokeUIAction(NextClickedEvent); }

private:
    // Handlers and handles are listed by name for reflection, so renaming one changes the name it
    // is found by.
    BOOST_DESCRIBE_CLASS(UIFormVisit, (UIForm),
                         (ReturnHomeButton, AsteroidMapButton, PrevNextButtonsGroup, ReturnHomeButtonClicked,
                          ToAsteroidMapClick, PreviousButtonClicked, NextButtonClicked),
                         (), ())
};

} // namespace orvanta
