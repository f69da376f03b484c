#include "ui/mvvm/views/ClickCallbacks.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<SpriteTrigger> spriteTrigger;
static const Registered<UITriggerOnClickCallback> uiTriggerOnClickCallback;
static const Registered<UITriggerOnClickWithSenderCallback> uiTriggerOnClickWithSenderCallback;
static const Registered<SpriteTriggerOnClickWithSenderCallback> spriteTriggerOnClickWithSenderCallback;
static const Registered<ButtonOnClickWithSenderCallback> buttonOnClickWithSenderCallback;

SpriteTrigger::~SpriteTrigger() = default;

void UITriggerOnClickCallback::OnCreate() {
    _trigger = GetComponent<UITrigger>();
    _commandBinding = New<CommandBinding>(Parameters());
    _trigger->OnClickEvent.Add(this, &UITriggerOnClickCallback::OnClick);
    _commandBinding->Start();
}

void UITriggerOnClickCallback::OnRemoved() {
    if (_trigger) _trigger->OnClickEvent.Remove(this, &UITriggerOnClickCallback::OnClick);
}

void UITriggerOnClickWithSenderCallback::OnCreate() {
    _trigger = GetComponent<UITrigger>();
    _commandBinding = New<CommandBindingOf<UITrigger*>>(Parameters());
    _trigger->OnClickEvent.Add(this, &UITriggerOnClickWithSenderCallback::OnClick);
    _commandBinding->Start();
}

void UITriggerOnClickWithSenderCallback::OnRemoved() {
    if (_trigger) _trigger->OnClickEvent.Remove(this, &UITriggerOnClickWithSenderCallback::OnClick);
}

void SpriteTriggerOnClickWithSenderCallback::OnCreate() {
    _trigger = GetComponent<SpriteTrigger>();
    _commandBinding = New<CommandBindingOf<SpriteTrigger*>>(Parameters());
    _trigger->OnClickEvent.Add(this, &SpriteTriggerOnClickWithSenderCallback::OnClick);
    _commandBinding->Start();
}

void SpriteTriggerOnClickWithSenderCallback::OnRemoved() {
    if (_trigger) _trigger->OnClickEvent.Remove(this, &SpriteTriggerOnClickWithSenderCallback::OnClick);
}

void ButtonOnClickWithSenderCallback::OnCreate() {
    _button = GetComponent<ZO_Btn>();
    _commandBinding = New<CommandBindingOf<ZO_Btn*>>(Parameters());
    _button->OnClick.Add(this, &ButtonOnClickWithSenderCallback::OnClick);
    _commandBinding->Start();
}

void ButtonOnClickWithSenderCallback::OnRemoved() {
    if (_button) _button->OnClick.Remove(this, &ButtonOnClickWithSenderCallback::OnClick);
}

} // namespace orvanta
