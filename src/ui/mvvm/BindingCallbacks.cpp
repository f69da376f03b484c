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
    BindingParameters parameters;
    parameters.ModelHolderBase = ModelHolderBase;
    parameters.Target = Target;
    return parameters;
}

void ButtonOnClickCallback::OnCreate() {
    _button = GetComponent<Button>();
    _commandBinding = New<CommandBinding>(Parameters());
    _button->OnClick.Add(this, &ButtonOnClickCallback::OnClick);
    _commandBinding->Start();
}

void ButtonOnClickCallback::OnClick() {
    _commandBinding->Execute();
}

void ButtonOnClickCallback::OnEnable() {
    OnButtonBindingCallbackBaseEnabledChangedEvent(_button.Get(), true);
}

void ButtonOnClickCallback::OnDisable() {
    OnButtonBindingCallbackBaseEnabledChangedEvent(_button.Get(), false);
}

void ButtonOnClickCallback::OnRemoved() {
    if (_button) _button->OnClick.Remove(this, &ButtonOnClickCallback::OnClick);
}

void StandardButtonOnClickWithSenderCallback::OnCreate() {
    _button = GetComponent<Button>();
    _commandBinding = New<CommandBindingOf<Button*>>(Parameters());
    _button->OnClick.Add(this, &StandardButtonOnClickWithSenderCallback::OnClick);
    _commandBinding->Start();
}

void StandardButtonOnClickWithSenderCallback::OnClick() {
    _commandBinding->Execute(_button.Get());
}

void StandardButtonOnClickWithSenderCallback::OnEnable() {
    OnButtonBindingCallbackBaseEnabledChangedEvent(_button.Get(), true);
}

void StandardButtonOnClickWithSenderCallback::OnDisable() {
    OnButtonBindingCallbackBaseEnabledChangedEvent(_button.Get(), false);
}

void StandardButtonOnClickWithSenderCallback::OnRemoved() {
    if (_button) _button->OnClick.Remove(this, &StandardButtonOnClickWithSenderCallback::OnClick);
}

void SliderOnValueChangedCallback::OnCreate() {
    _slider = GetComponent<Slider>();
    _commandBinding = New<CommandBindingOf<float>>(Parameters());
    _slider->ValueChanged.Add(this, &SliderOnValueChangedCallback::OnValueChanged);
    _commandBinding->Start();
}

void SliderOnValueChangedCallback::OnRemoved() {
    if (_slider) _slider->ValueChanged.Remove(this, &SliderOnValueChangedCallback::OnValueChanged);
}

void ToggleOnValueChangedCallback::OnCreate() {
    _toggle = GetComponent<Toggle>();
    _commandBinding = New<CommandBindingOf<bool>>(Parameters());
    _toggle->ValueChanged.Add(this, &ToggleOnValueChangedCallback::OnValueChanged);
    _commandBinding->Start();
}

void ToggleOnValueChangedCallback::OnRemoved() {
    if (_toggle) _toggle->ValueChanged.Remove(this, &ToggleOnValueChangedCallback::OnValueChanged);
}

void LifecycleCallback::OnCreate() {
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
    ExecuteEvent(Ref(this));
}

} // namespace orvanta
