#pragma once
// Clicks of the game's own buttons and touch areas, carried to a function of the view model.

#include "ui/UITrigger.h"
#include "ui/ZO_Btn.h"
#include "ui/mvvm/BindingCallbacks.h"

namespace orvanta {

class SpriteTrigger : public Component, public IPointerClick { // hears clicks on a sprite in the world
public:
    ~SpriteTrigger() override;
    WiredEvent<Ref<PointerData>> OnClickEvent;
    void OnPointerClick(PointerData* data) override { OnClickEvent(Ref<PointerData>(data)); }

private:
    BOOST_DESCRIBE_CLASS(SpriteTrigger, (Component), (OnClickEvent), (), ())
};

class UITriggerOnClickCallback : public BindingCallbackBase {
public:
    static inline Event<UITrigger*, bool> OnTriggerBindingCallbackBaseEnabledChangedEvent;
    void OnCreate() override;
    void OnEnable() override { OnTriggerBindingCallbackBaseEnabledChangedEvent(_trigger.Get(), true); }
    void OnDisable() override { OnTriggerBindingCallbackBaseEnabledChangedEvent(_trigger.Get(), false); }
    void OnRemoved() override;

private:
    void OnClick(Ref<PointerData>) { _commandBinding->Execute(); }
    Handle<UITrigger> _trigger;
    Ref<CommandBinding> _commandBinding;
    BOOST_DESCRIBE_CLASS(UITriggerOnClickCallback, (BindingCallbackBase), (), (), ())
};

class UITriggerOnClickWithSenderCallback : public BindingCallbackBase {
public:
    static inline Event<UITrigger*, bool> OnTriggerBindingCallbackBaseEnabledChangedEvent;
    void OnCreate() override;
    void OnEnable() override { OnTriggerBindingCallbackBaseEnabledChangedEvent(_trigger.Get(), true); }
    void OnDisable() override { OnTriggerBindingCallbackBaseEnabledChangedEvent(_trigger.Get(), false); }
    void OnRemoved() override;

private:
    void OnClick(Ref<PointerData>) { _commandBinding->Execute(_trigger.Get()); }
    Handle<UITrigger> _trigger;
    Ref<CommandBindingOf<UITrigger*>> _commandBinding;
    BOOST_DESCRIBE_CLASS(UITriggerOnClickWithSenderCallback, (BindingCallbackBase), (), (), ())
};

class SpriteTriggerOnClickWithSenderCallback : public BindingCallbackBase {
public:
    void OnCreate() override;
    void OnRemoved() override;

private:
    void OnClick(Ref<PointerData>) { _commandBinding->Execute(_trigger.Get()); }
    Handle<SpriteTrigger> _trigger;
    Ref<CommandBindingOf<SpriteTrigger*>> _commandBinding;
    BOOST_DESCRIBE_CLASS(SpriteTriggerOnClickWithSenderCallback, (BindingCallbackBase), (), (), ())
};

class ButtonOnClickWithSenderCallback : public BindingCallbackBase { // of the game's own button
public:
    void OnCreate() override;
    void OnRemoved() override;

private:
    void OnClick() { _commandBinding->Execute(_button.Get()); }
    Handle<ZO_Btn> _button;
    Ref<CommandBindingOf<ZO_Btn*>> _commandBinding;
    BOOST_DESCRIBE_CLASS(ButtonOnClickWithSenderCallback, (BindingCallbackBase), (), (), ())
};

} // namespace orvanta
