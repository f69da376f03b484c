#pragma once
// Components that carry clicks and the like to a function of the view model, by its name.

#include "engine/scene/WiredEvent.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "ui/mvvm/Binding.h"

namespace orvanta {

class BindingCallbackBase : public Component {
public:
    BindingCallbackBase();
    ~BindingCallbackBase() override;
    Handle<ViewModelHolderBase> ModelHolderBase;
    std::string Target; // the function's name

protected:
    BindingParameters Parameters() const;

private:
    BOOST_DESCRIBE_CLASS(BindingCallbackBase, (Component), (ModelHolderBase, Target), (), ())
};

class ButtonOnClickCallback : public BindingCallbackBase {
public:
    static inline Event<Button*, bool> OnButtonBindingCallbackBaseEnabledChangedEvent;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override;

private:
    void OnClick();
    Handle<Button> _button;
    Ref<CommandBinding> _commandBinding;
    BOOST_DESCRIBE_CLASS(ButtonOnClickCallback, (BindingCallbackBase), (), (), ())
};

class StandardButtonOnClickWithSenderCallback : public BindingCallbackBase {
public:
    static inline Event<Button*, bool> OnButtonBindingCallbackBaseEnabledChangedEvent;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnRemoved() override;

private:
    void OnClick();
    Handle<Button> _button;
    Ref<CommandBindingOf<Button*>> _commandBinding;
    BOOST_DESCRIBE_CLASS(StandardButtonOnClickWithSenderCallback, (BindingCallbackBase), (), (), ())
};

class SliderOnValueChangedCallback : public BindingCallbackBase {
public:
    void OnCreate() override;
    void OnRemoved() override;

private:
    void OnValueChanged(float value) { _commandBinding->Execute(value); }
    Handle<Slider> _slider;
    Ref<CommandBindingOf<float>> _commandBinding;
    BOOST_DESCRIBE_CLASS(SliderOnValueChangedCallback, (BindingCallbackBase), (), (), ())
};

class ToggleOnValueChangedCallback : public BindingCallbackBase {
public:
    void OnCreate() override;
    void OnRemoved() override;

private:
    void OnValueChanged(bool value) { _commandBinding->Execute(value); }
    Handle<Toggle> _toggle;
    Ref<CommandBindingOf<bool>> _commandBinding;
    BOOST_DESCRIBE_CLASS(ToggleOnValueChangedCallback, (BindingCallbackBase), (), (), ())
};

enum class LifecycleEvents : int32_t { Started = 0, Enabled = 1, Disabled = 2, Destroyed = 3 };
BOOST_DESCRIBE_ENUM(LifecycleEvents, Started, Enabled, Disabled, Destroyed)

class LifecycleCallback : public BindingCallbackBase { // tells the view model that an element appears and goes
public:
    using Events = LifecycleEvents;
    void OnCreate() override;
    void OnEnable() override { Tell(Events::Enabled); }
    void OnStart() override { Tell(Events::Started); }
    void OnDisable() override { Tell(Events::Disabled); }
    void OnRemoved() override { Tell(Events::Destroyed); }

private:
    void Tell(Events event) {
        if (_commandBinding) _commandBinding->Execute(event);
    }
    Ref<CommandBindingOf<Events>> _commandBinding;
    BOOST_DESCRIBE_CLASS(LifecycleCallback, (BindingCallbackBase), (), (), ())
};

class LifecycleWithSenderCallback : public BindingCallbackBase {
public:
    struct SenderData {
        Handle<RectTransform> Sender;
        LifecycleEvents Event = LifecycleEvents::Started;
    };
    void OnCreate() override;
    void OnEnable() override { Tell(LifecycleEvents::Enabled); }
    void OnStart() override { Tell(LifecycleEvents::Started); }
    void OnDisable() override { Tell(LifecycleEvents::Disabled); }
    void OnRemoved() override { Tell(LifecycleEvents::Destroyed); }

private:
    void Tell(LifecycleEvents event);
    Handle<RectTransform> _rectangle;
    Ref<CommandBindingOf<SenderData>> _commandBinding;
    BOOST_DESCRIBE_CLASS(LifecycleWithSenderCallback, (BindingCallbackBase), (), (), ())
};
BOOST_DESCRIBE_STRUCT(LifecycleWithSenderCallback::SenderData, (), (Sender, Event))

class MvvmCallback : public BindingCallbackBase { // called by events that are wired in templates
public:
    void OnCreate() override;
    void ExecuteEvent(const Value& value);
    void ExecuteEventNoParams(); // passes itself

private:
    Ref<CommandBindingOf<Value>> _commandBinding;
    BOOST_DESCRIBE_CLASS(MvvmCallback, (BindingCallbackBase), (ExecuteEvent, ExecuteEventNoParams), (), ())
};

} // namespace orvanta
