/*
 * Declares an on/off control that may belong to a group, with one event for changes of value and
 * another for clicks.
 */
#pragma once

#include "engine/scene/WiredEvent.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/ToggleGroup.h"

namespace orvanta {

class Toggle : public Selectable, public IPointerClick {
public:
    bool IsOn() const { return _isOn; }
    // Setting the value it already has tells nobody, and OnClick is not raised from here.
    void SetIsOn(bool value);
    void SetIsOnWithoutNotify(bool value);
    Handle<ToggleGroup> Group() const { return _group; }
    void SetGroup(const Handle<ToggleGroup>& group);
    Handle<Graphic> Mark; // drawn while on
    WiredEvent<bool> ValueChanged;
    WiredEvent<> OnClick; // the player's clicks, also on a lit toggle that stays lit
    void OnPointerClick(PointerData* data) override;
    void MakeDefaultParts() override;
    void EngineSwitched(bool on) override;

private:
    void Set(bool value, bool notify);
    void ShowMark();
    bool _isOn = false;
    // Changed through SetGroup alone, which keeps the group's list in step.
    Handle<ToggleGroup> _group;
};
BOOST_DESCRIBE_STRUCT(Toggle, (Selectable), (Group, SetGroup, Mark, IsOn, SetIsOn, ValueChanged, OnClick))

} // namespace orvanta
