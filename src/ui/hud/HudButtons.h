/*
 * Declares the forms for the buttons and small panels around the home base. A click takes the same
 * short path in every form that has a click handler: the handler passes the form's own public
 * UIAction on, so the subscriber decides what happens and the button knows nothing of it. The
 * plain buttons call InvokeUIAction themselves, while those derived from PulsingHudButton go
 * through its Press and share its label and pulse. Counters and notification marks are separate
 * from the click and are changed through methods of their own.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

// These are the small buttons around the home base. Each is a form, so that a tool can add and remove it alone.

class CounterSpriteAnimation;
class Image;
class SignalBus;
class ZO_Btn;
class ZoText;

class UIFormShopButton : public UIForm {
public:
    void OnEnable() override;
    void SetNumberOfAvailableShopBuildings(int32_t count);
    // Boost.Describe publishes this handler under its own name, so renaming it also changes the
    // name that reflection sees.
    void ButtonClicked() { InvokeUIAction(ShopHandler); }
    UIAction<> ShopHandler;
    Handle<ZoText> ButtonText, CounterNewItems;
    Handle<SceneObject> CounterNewItemsGroup;
    // The list after the base holds the public members, and the two empty ones stand for protected
    // and private members. A new field or handler is seen by reflection only once it is added
    // here; ShopHandler is left out.
    BOOST_DESCRIBE_CLASS(UIFormShopButton, (UIForm), (ButtonText, CounterNewItems, CounterNewItemsGroup, ButtonClicked),
                         (), ())
};

class UIFormSettingsButton : public UIForm {
public:
    void OnEnable() override;
    void ButtonClicked() { InvokeUIAction(OnSettings); }
    UIAction<> OnSettings;
    Handle<ZoText> ButtonText;
    BOOST_DESCRIBE_CLASS(UIFormSettingsButton, (UIForm), (ButtonText, ButtonClicked), (), ())
};

class UIFormRanksButton : public UIForm {
public:
    void OnEnable() override;
    // Only the mark's visibility changes; the label and the click work as before.
    void SetNotification(bool shown) { SetShown(notificationsGroup, shown); }
    void ButtonClicked() { InvokeUIAction(RanksCallback); }
    UIAction<> RanksCallback;
    Handle<ZoText> ButtonText;
    Handle<SceneObject> notificationsGroup;
    BOOST_DESCRIBE_CLASS(UIFormRanksButton, (UIForm), (ButtonText, notificationsGroup, ButtonClicked), (), ())
};

class UIFormTVButton : public UIForm {
public:
    void OnEnable() override;
    void UpdateReplaysCounter();
    // Hides counterGroup but leaves the text of newCounter as it was.
    void HideCounter() { SetShown(counterGroup, false); }
    void OnButtonClick() { InvokeUIAction(ButtonClickedEvent); }
    UIAction<> ButtonClickedEvent;
    Handle<ZoText> buttonText, newCounter;
    Handle<SceneObject> counterGroup;
    BOOST_DESCRIBE_CLASS(UIFormTVButton, (UIForm), (buttonText, newCounter, counterGroup, OnButtonClick), (), ())
};

class UIFormCancelButton : public UIForm {
public:
    void OnEnable() override;
    void ShowHide(bool show);
    void OnButtonClicked() { InvokeUIAction(OnClickedEvent); }
    UIAction<> OnClickedEvent;
    Handle<ZO_Btn> Button;
    BOOST_DESCRIBE_CLASS(UIFormCancelButton, (UIForm), (Button, OnButtonClicked), (), ())
};

class UIFormIgaWorksButton : public UIForm {
public:
    void OnEnable() override;
    void OnClick() { InvokeUIAction(ClickEvent); }
    UIAction<> ClickEvent;
    Handle<ZoText> freeText;
    BOOST_DESCRIBE_CLASS(UIFormIgaWorksButton, (UIForm), (freeText, OnClick), (), ())
};

class UIFormTStoreButton : public UIForm {
public:
    void OnEnable() override;
    void OnTStoreButton() { InvokeUIAction(TStoreButtonClickEvent); }
    UIAction<> TStoreButtonClickEvent;
    Handle<ZoText> TStoreButtonText;
    BOOST_DESCRIBE_CLASS(UIFormTStoreButton, (UIForm), (TStoreButtonText, OnTStoreButton), (), ())
};

class UIFormGoToFullScreenButton : public UIForm {
public:
    void OnStart() override;
    void UpdateForm(bool fullScreen);
    void ButtonClicked() { InvokeUIAction(FullScreenButtonClickedEvent); }
    UIAction<> FullScreenButtonClickedEvent;
    Handle<Image> FullScreenOnImage, FullScreenOffImage;
    Vector2 TutorialCompletedPosition, TutorialIncompletedPosition;
    BOOST_DESCRIBE_CLASS(UIFormGoToFullScreenButton, (UIForm),
                         (FullScreenOnImage, FullScreenOffImage, TutorialCompletedPosition, TutorialIncompletedPosition,
                          ButtonClicked),
                         (), ())
};

class UIFormOrvantaPassButton : public UIForm { // Its view model supplies all else.
public:
    Vector3 GetStarsReceivedEffectTargetPosition() const;
    Handle<RectTransform> effectStarsReceivedTarget;
    // No click handler is described here, unlike in the button forms above.
    BOOST_DESCRIBE_CLASS(UIFormOrvantaPassButton, (UIForm), (effectStarsReceivedTarget), (), ())
};

class UIFormBatteryLevel : public UIForm { // It carries the low-charge indicator.
    BOOST_DESCRIBE_CLASS(UIFormBatteryLevel, (UIForm), (), (), ())
};

class UIFormRuzozResources : public UIForm { // Its view model supplies everything.
    BOOST_DESCRIBE_CLASS(UIFormRuzozResources, (UIForm), (), (), ())
};

// ---- Buttons that pulse when something new waits behind them

class PulsingHudButton : public UIForm {
public:
    void OnDisable() override;
    void StartPulse(); // Nothing pulses during the tutorial.
    void StopPulse();
    Handle<ZoText> ButtonText;
    Handle<CounterSpriteAnimation> Pulse;

protected:
    // Lets a derived form turn a condition straight into a pulse state. True goes through
    // StartPulse, so the tutorial rule there holds on this path too.
    void SetPulsing(bool isOn) {
        if (isOn)
            StartPulse();
        else
            StopPulse();
    }
    // Derived buttons hand their own action to this method instead of calling InvokeUIAction, so
    // what a press must do for every pulsing button has one place.
    void Press(const UIAction<>& action);
    BOOST_DESCRIBE_CLASS(PulsingHudButton, (UIForm), (ButtonText, Pulse), (), ())
};

class UIFormTasksButton : public PulsingHudButton {
public:
    void OnEnable() override;
    void EnableAchievementsCounter(int32_t counter);
    void DisableAchievementsCounter();
    // Stores the number and touches no widget, so this call alone changes nothing on the screen.
    void SetAchievementsCounter(int32_t counter) { achievementsCounter = counter; }
    void ButtonClicked() { Press(TasksCallback); }
    UIAction<> TasksCallback;
    Handle<SceneObject> AchievementsCounterGroup;
    Handle<ZoText> CounterAchievements;
    // Starts at -1, which no real count can equal, so the initial state can be told from a count
    // of 0.
    int32_t achievementsCounter = -1;
    BOOST_DESCRIBE_CLASS(UIFormTasksButton, (PulsingHudButton),
                         (AchievementsCounterGroup, CounterAchievements, ButtonClicked), (), ())
};

class UIFormEarnDeduvasButton : public PulsingHudButton {
public:
    void OnEnable() override;
    void EnableAchievementsCounter(int32_t counter);
    void DisableAchievementsCounter();
    // As in UIFormTasksButton, this changes the stored number and not the text of
    // CounterAchievements.
    void SetAchievementsCounter(int32_t counter) { achievementsCounter = counter; }
    void ControlCounterOrRubyIconActivity(bool video);
    void ButtonClicked() { Press(EarnDeduvasCallback); }
    UIAction<> EarnDeduvasCallback;
    Handle<SceneObject> AchievementsCounterGroup, IconRuby;
    Handle<ZoText> CounterAchievements;
    int32_t achievementsCounter = -1;
    BOOST_DESCRIBE_CLASS(UIFormEarnDeduvasButton, (PulsingHudButton),
                         (AchievementsCounterGroup, IconRuby, CounterAchievements, ButtonClicked), (), ())
};

class UIFormInboxButton : public PulsingHudButton {
public:
    void OnEnable() override;
    void UpdateMessagesCounter(int32_t counter);
    // Clearing is an update to 0, so both ways of changing the counter pass through
    // UpdateMessagesCounter, and its handling of 0 decides what is seen.
    void DisableMessagesCounter() { UpdateMessagesCounter(0); }
    void PlaceAccordingToOrvantaPassButton();
    void ButtonClicked() { Press(InboxCallback); }
    UIAction<> InboxCallback;
    Handle<SceneObject> MessagesCounterGroup;
    Handle<ZoText> CounterMessages;
    // The two heights are described for reflection, but messagesCounter is run-time state and is
    // not. It starts at 0, not at -1 like achievementsCounter in the forms above.
    int32_t OneWordTextHeight = 0, MoreOneWordTextHeight = 0, messagesCounter = 0;
    float yPositionUp = 0;
    BOOST_DESCRIBE_CLASS(UIFormInboxButton, (PulsingHudButton),
                         (MessagesCounterGroup, CounterMessages, OneWordTextHeight, MoreOneWordTextHeight, yPositionUp,
                          ButtonClicked),
                         (), ())
};

class UIFormRecommendAchButton : public PulsingHudButton { // It shows while a tutorial waits to be started.
public:
    // Keeps the bus's address without owning it, so the bus must outlive its use here, and
    // Construct must run before anything reaches through _signalBus.
    void Construct(SignalBus& signalBus) { _signalBus = &signalBus; }
    void OnEnable() override;
    // This overrides PulsingHudButton::OnDisable, so the base version runs only when this one
    // calls it.
    void OnDisable() override;
    void UpdatePosition(const Vector2& offset);
    Vector2 GetHorizontalOffsetPlusFormWidth() const;
    void ButtonClicked() { Press(Clicked); }
    UIAction<> Clicked;

private:
    SignalBus* _signalBus = nullptr;
    // Empty until a position is stored, which keeps an unknown position apart from a real one at
    // (0, 0).
    std::optional<Vector2> _defaultPosition;
    // ButtonText and Pulse are described in PulsingHudButton and reached through the base named
    // here.
    BOOST_DESCRIBE_CLASS(UIFormRecommendAchButton, (PulsingHudButton), (ButtonClicked), (), ())
};

} // namespace orvanta
