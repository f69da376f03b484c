/*
 * Registers the callback components and starts the command bindings of those that hear no event of
 * a part beside them. Their OnCreate makes a binding from a copy of the component's fields and
 * starts it; later calls pass their argument on through Execute.
 */
#include "ui/mvvm/BindingCallbacks.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<BindingCallbackBase> bindingCallbackBase;
static const Registered<ButtonOnClickCallback> buttonOnClickCallback;
static const Registered<StandardButtonOnClickWithSenderCallback> standardButtonOnClickWithSenderCallback;
static const Registered<SliderOnValueChangedCallback> sliderOnValueChangedCallback;
static const Registered<ToggleOnValueChangedCallback> toggleOnValueChangedCallback;
static const Registered<LifecycleCallback> lifecycleCallback;
static const Registered<LifecycleWithSenderCallback> lifecycleWithSenderCallback;
static const Registered<MvvmCallback> mvvmCallback;

BindingCallbackBase::BindingCallbackBase() = default;
BindingCallbackBase::~BindingCallbackBase() = default;

BindingParameters BindingCallbackBase::Parameters() const {
    // The binding keeps this copy as const, so a Target changed after OnCreate does not reach it.
    // ToCollection stays false.
    BindingParameters parameters;
    parameters.ModelHolderBase = ModelHolderBase;
    parameters.Target = Target;
    return parameters;
}

void LifecycleCallback::OnCreate() {
    // Stored before Start, which may throw: Tell then finds a binding without a function, and
    // nothing is called.
    _commandBinding = New<CommandBindingOf<Events>>(Parameters());
    _commandBinding->Start();
}

void LifecycleWithSenderCallback::OnCreate() {
    _rectangle = GetComponent<RectTransform>();
    _commandBinding = New<CommandBindingOf<SenderData>>(Parameters());
    _commandBinding->Start();
}

void LifecycleWithSenderCallback::Tell(LifecycleEvents event) {
    if (_commandBinding) _commandBinding->Execute({_rectangle, event});
}

void MvvmCallback::OnCreate() {
    _commandBinding = New<CommandBindingOf<Value>>(Parameters());
    _commandBinding->Start();
}

void MvvmCallback::ExecuteEvent(const Value& value) {
    if (_commandBinding) _commandBinding->Execute(value);
}

void MvvmCallback::ExecuteEventNoParams() {
    // The Ref travels inside the Value, so a model that stores it keeps this component alive.
    ExecuteEvent(Ref(this));
}

} // namespace orvanta
