/*
 * Ties the click events of sprites, UI triggers and buttons to view model functions. Each callback
 * class names the component, its event and whether the sender goes along, and leaves the rest to
 * EventCallback. The two for UI triggers also announce when they are switched on or off.
 */
#pragma once
// Clicks of the game's own buttons and touch areas, carried to a function of the view model.

#include "ui/controls/UITrigger.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/mvvm/BindingCallbacks.h"

namespace orvanta {

class SpriteTrigger : public Component, public IPointerClick { // hears clicks on a sprite in the world
public:
    ~SpriteTrigger() override;
    WiredEvent<Ref<PointerData>> OnClickEvent;
    // The pointer is wrapped in a Ref, so a listener can keep the data beyond the call.
    void OnPointerClick(PointerData* data) override { OnClickEvent(Ref<PointerData>(data)); }

private:
    BOOST_DESCRIBE_CLASS(SpriteTrigger, (Component), (OnClickEvent), (), ())
};

class UITriggerOnClickCallback : public EventCallback<UITrigger, &UITrigger::OnClickEvent, Sends::Nothing> {
public:
    // Static, thus one event for all callbacks of this class; the arguments are the trigger and
    // whether its callback is now enabled.
    static inline Event<UITrigger*, bool> OnTriggerBindingCallbackBaseEnabledChangedEvent;
    void OnEnable() override { OnTriggerBindingCallbackBaseEnabledChangedEvent(GetPart(), true); }
    void OnDisable() override { OnTriggerBindingCallbackBaseEnabledChangedEvent(GetPart(), false); }

private:
    BOOST_DESCRIBE_CLASS(UITriggerOnClickCallback, (BindingCallbackBase), (), (), ())
};

class UITriggerOnClickWithSenderCallback : public EventCallback<UITrigger, &UITrigger::OnClickEvent, Sends::Sender> {
public:
    // Separate from the event of the same name in UITriggerOnClickCallback: a listener that wants
    // both kinds must be added to both.
    static inline Event<UITrigger*, bool> OnTriggerBindingCallbackBaseEnabledChangedEvent;
    void OnEnable() override { OnTriggerBindingCallbackBaseEnabledChangedEvent(GetPart(), true); }
    void OnDisable() override { OnTriggerBindingCallbackBaseEnabledChangedEvent(GetPart(), false); }

private:
    BOOST_DESCRIBE_CLASS(UITriggerOnClickWithSenderCallback, (BindingCallbackBase), (), (), ())
};

class SpriteTriggerOnClickWithSenderCallback
    : public EventCallback<SpriteTrigger, &SpriteTrigger::OnClickEvent, Sends::Sender> {
    BOOST_DESCRIBE_CLASS(SpriteTriggerOnClickWithSenderCallback, (BindingCallbackBase), (), (), ())
};

class ButtonOnClickWithSenderCallback : public EventCallback<ZO_Btn, &ZO_Btn::OnClick, Sends::Sender> {
    BOOST_DESCRIBE_CLASS(ButtonOnClickWithSenderCallback, (BindingCallbackBase), (), (), ())
};

} // namespace orvanta
