/*
 * Turns events of the scene into calls on the view model. A callback copies its holder and target
 * into a command binding in OnCreate; the binding then follows the holder's model, and Execute
 * calls the named function or does nothing when there is none. EventCallback listens to one event
 * of a component beside it, and its Sends value settles at compile time which argument goes along.
 * The lifecycle callbacks report their own OnEnable, OnStart, OnDisable and OnRemoved, and
 * MvvmCallback is called from outside.
 */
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

enum class Sends : uint8_t { Nothing, Sender, Value }; // what the function gets

// Hears an event of the component beside it and calls the function. Adding such a callback takes its registration and:
//
//     class ToggleOnValueChangedCallback : public EventCallback<Toggle, &Toggle::ValueChanged, Sends::Value> {
//         BOOST_DESCRIBE_CLASS(ToggleOnValueChangedCallback, (BindingCallbackBase), (), (), ())
//     };
template <class Part, auto event, Sends sends> class EventCallback;
// Takes the event pointer apart to learn its arguments. Owner is separate from Part because a
// pointer to an inherited event names the class that declares it.
template <class Part, class Owner, class... Args, WiredEvent<Args...> Owner::*event, Sends sends>
class EventCallback<Part, event, sends> : public BindingCallbackBase {
public:
    void OnCreate() override {
        _part = GetComponent<Part>();
        // Must exist before the event is hooked up, as Hear uses it unchecked. When Start throws
        // below, the event stays hooked, but the binding has no function and Execute does nothing.
        _commandBinding = New<Command>(Parameters());
        ((*_part).*event).Add(this, &EventCallback::Hear);
        _commandBinding->Start();
    }
    void OnRemoved() override {
        // The part may be gone already; its Handle is then null.
        if (_part) ((*_part).*event).Remove(this, &EventCallback::Hear);
    }

protected:
    Part* GetPart() const { return _part.Get(); }

private:
    // Sends::Value lands here too when the event has not exactly one argument. With two, Hear
    // would then not compile, since the Execute of CommandBinding takes none.
    template <Sends, class...> struct CommandFor {
        using type = CommandBinding;
    };
    template <class... Values> struct CommandFor<Sends::Sender, Values...> {
        using type = CommandBindingOf<Part*>;
    };
    // An event with a float gives CommandBindingOf<float>, which fits a function of one float or
    // one Value.
    template <class Value> struct CommandFor<Sends::Value, Value> {
        using type = CommandBindingOf<Value>;
    };
    using Command = typename CommandFor<sends, Args...>::type;

    // Execute takes other arguments from one Command to the next, so the branches that do not
    // apply have to be dropped at compile time.
    void Hear(Args... args) {
        if constexpr (sends == Sends::Nothing)
            _commandBinding->Execute();
        else if constexpr (sends == Sends::Sender)
            _commandBinding->Execute(_part.Get());
        else
            _commandBinding->Execute(args...);
    }

    Handle<Part> _part;
    Ref<Command> _commandBinding;
};

class ButtonOnClickCallback : public EventCallback<Button, &Button::OnClick, Sends::Nothing> {
public:
    // One event for all buttons with this callback. StandardButtonOnClickWithSenderCallback has
    // its own, so a listener to this one does not hear of those.
    static inline Event<Button*, bool> OnButtonBindingCallbackBaseEnabledChangedEvent;
    void OnEnable() override { OnButtonBindingCallbackBaseEnabledChangedEvent(GetPart(), true); }
    void OnDisable() override { OnButtonBindingCallbackBaseEnabledChangedEvent(GetPart(), false); }

private:
    BOOST_DESCRIBE_CLASS(ButtonOnClickCallback, (BindingCallbackBase), (), (), ())
};

class StandardButtonOnClickWithSenderCallback : public EventCallback<Button, &Button::OnClick, Sends::Sender> {
public:
    static inline Event<Button*, bool> OnButtonBindingCallbackBaseEnabledChangedEvent;
    void OnEnable() override { OnButtonBindingCallbackBaseEnabledChangedEvent(GetPart(), true); }
    void OnDisable() override { OnButtonBindingCallbackBaseEnabledChangedEvent(GetPart(), false); }

private:
    BOOST_DESCRIBE_CLASS(StandardButtonOnClickWithSenderCallback, (BindingCallbackBase), (), (), ())
};

class SliderOnValueChangedCallback : public EventCallback<Slider, &Slider::ValueChanged, Sends::Value> {
    BOOST_DESCRIBE_CLASS(SliderOnValueChangedCallback, (BindingCallbackBase), (), (), ())
};

class ToggleOnValueChangedCallback : public EventCallback<Toggle, &Toggle::ValueChanged, Sends::Value> {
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
        // Nothing is stored for later: what happens before the holder has a model with such a
        // function is lost.
        if (_commandBinding) _commandBinding->Execute(event);
    }
    Ref<CommandBindingOf<Events>> _commandBinding;
    BOOST_DESCRIBE_CLASS(LifecycleCallback, (BindingCallbackBase), (), (), ())
};

class LifecycleWithSenderCallback : public BindingCallbackBase {
public:
    struct SenderData {
        // A Handle does not keep the rectangle alive, so a model that stores this may find it null
        // later.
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
    // The binding accepts a function that takes a Value or an object. One that takes a float is
    // refused when it is bound, even if the Value would hold a float.
    void ExecuteEvent(const Value& value);
    void ExecuteEventNoParams(); // passes itself

private:
    Ref<CommandBindingOf<Value>> _commandBinding;
    BOOST_DESCRIBE_CLASS(MvvmCallback, (BindingCallbackBase), (ExecuteEvent, ExecuteEventNoParams), (), ())
};

} // namespace orvanta
