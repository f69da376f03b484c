/*
 * Switches a mark on and off and keeps the toggles of a group exclusive. Clicks and setters meet
 * in Set, which changes the flag, then the mark, then the group, and tells its own hearers last.
 */
#include "engine/ui/Toggle.h"

#include "engine/scene/Fields.h"
#include "engine/ui/ToggleGroup.h"
#include "engine/ui/input/PointerData.h"

namespace orvanta {

static const Registered<Toggle> registered;
static const Registered<ToggleGroup> registeredGroup;

void Toggle::SetIsOn(bool value) {
    Set(value, true);
}

void Toggle::SetIsOnWithoutNotify(bool value) {
    Set(value, false);
}

void Toggle::Set(bool value, bool notify) {
    if (_isOn == value) return;
    const Ref<Toggle> self(this);
    // Set before anyone is told, so a hearer that sets the same value again returns at once.
    _isOn = value;
    ShowMark();
    // The others go off first, so this toggle's hearers find it as the only lit one.
    if (value && _group) _group->SwitchOffOthers(*this, notify);
    if (notify) ValueChanged(value);
}

void Toggle::SetGroup(const Handle<ToggleGroup>& group) {
    if (_group == group) return;
    if (_group) _group->Remove(*this);
    _group = group;
    if (_group) _group->Add(*this);
}

void Toggle::OnPointerClick(PointerData* data) {
    if ((data && data->Button != PointerButton::Left) || !IsActiveAndEnabled() || !IsInteractable()) return;
    const Ref<Toggle> self(this);
    // A lit one in a group stays lit.
    if (!_isOn || !_group) SetIsOn(!_isOn);
    OnClick();
}

void Toggle::ShowMark() {
    if (Mark) Mark->SetRendererAlpha(_isOn ? 1 : 0);
}

void Toggle::EngineSwitched(bool on) {
    Selectable::EngineSwitched(on);
    if (on) ShowMark();
}

void ToggleGroup::Add(Toggle& toggle) {
    _toggles.push_back(&toggle);
    if (toggle.IsOn()) SwitchOffOthers(toggle, true);
}

void ToggleGroup::Remove(Toggle& toggle) {
    std::erase(_toggles, Handle<Toggle>(&toggle));
}

void ToggleGroup::SwitchOffOthers(Toggle& lit, bool notify) {
    std::erase_if(_toggles, [](const Handle<Toggle>& toggle) { return !toggle; });
    // Hearers may add or remove toggles during the loop, so it runs over a copy and tests each
    // handle again.
    const std::vector<Handle<Toggle>> toggles = _toggles;
    for (const Handle<Toggle>& toggle : toggles) {
        if (!toggle || toggle.Get() == &lit) continue;
        if (notify)
            toggle->SetIsOn(false);
        else
            toggle->SetIsOnWithoutNotify(false);
    }
}

} // namespace orvanta
