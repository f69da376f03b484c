/*
 * Declares a form with two buttons, one for the squad and one for its war, each with its own
 * message counter. A click is passed on through a callback set from outside, so what opens is
 * decided elsewhere. The war button also has a text, a time display and three styles, and a
 * private handler takes the signal that the state of the war has changed.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class Animation;
class CanvasGroup;
class CurrentSquadWarVisualStateChangedSignal;
class SignalBus;
class SquadWarHelper;
class UIButtonCounter;
class ZOBtnStyle;
class ZO_Btn;
class ZoText;
// The fixed int32_t base lets the enum be passed by value before its enumerators are known. It
// must match the base in the full definition.
enum class SquadWarVisualStates : int32_t;

// It opens the squad and its war from the home base, and tells how much waits there.
class UIFormSquadButton : public UIForm {
public:
    ~UIFormSquadButton() override;
    void Construct(SquadWarHelper& squadWarHelper, SignalBus& signalBus);
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> SquadCallback, SquadWarCallback;
    void SquadButtonClicked() { InvokeUIAction(SquadCallback); }
    void SquadWarButtonClicked() { InvokeUIAction(SquadWarCallback); }
    void UpdateSquadMessagesCounter(int32_t counter);
    void UpdateSquadWarMessagesCounter(int32_t counter, bool exclamation);
    void SetSquadButtonColor(bool gray);
    void ShowSquadWarButton();
    void HideSquadWarButton();
    void ShowHideSquadButton(bool show); // It fades.
    void SetupInstantlySquadButton(bool show);

    Handle<ZO_Btn> SquadButton, SquadWarButton;
    Handle<ZoText> SquadWarButtonText, squadWarButtonTimeDescriptionText, squadWarButtonTimeCounterText;
    Handle<SceneObject> SquadMessagesCounterGroup, SquadWarMessagesCounterGroup, timeGroup;
    Handle<ZoText> SquadCounterMessages, SquadWarCounterMessages;
    Handle<CanvasGroup> ShowHideSquadButtonCanvasGroup;
    Handle<Animation> ShowHideController;
    Handle<ZOBtnStyle> defaultStyle, preparingStyle, warStyle;

private:
    void RefreshSquadWarButton(SquadWarVisualStates state);
    void OnWarStateChanged(const CurrentSquadWarVisualStateChangedSignal& signal);
    void OnTimePassed(ZoText& text);
    void ShowTimeOfWar(bool show);

    bool _squadButtonIsShown = true;
    SquadWarHelper* _squadWarHelper = nullptr;
    SignalBus* _signalBus = nullptr;
    // Boost.Describe offers the listed members to generic code by name. A member renamed above
    // must be renamed here too, or the class does not compile; the callbacks and the private
    // members are left out.
    BOOST_DESCRIBE_CLASS(UIFormSquadButton, (UIForm),
                         (SquadButton, SquadWarButton, SquadWarButtonText, squadWarButtonTimeDescriptionText,
                          squadWarButtonTimeCounterText, SquadMessagesCounterGroup, SquadWarMessagesCounterGroup,
                          timeGroup, SquadCounterMessages, SquadWarCounterMessages, ShowHideSquadButtonCanvasGroup,
                          ShowHideController, defaultStyle, preparingStyle, warStyle, SquadButtonClicked,
                          SquadWarButtonClicked),
                         (), ())
};

} // namespace orvanta
