/*
 * A control that shows one of several texts and offers the rest in a list when clicked. The choice
 * is kept as an index into the options, and ValueChanged tells of a new one.
 */
#pragma once

#include "engine/scene/WiredEvent.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/text/Text.h"

namespace orvanta {

class Dropdown : public Selectable, public IPointerClick { // one debug form uses it
public:
    void ClearOptions();
    void AddOptions(std::span<const std::string> texts);
    int32_t Value() const { return _value; }
    void SetValue(int32_t index);
    WiredEvent<int32_t> ValueChanged;
    void OnPointerClick(PointerData* data) override;

    Handle<Text> Label; // asset field: shows the option chosen
    void MakeDefaultParts() override;
    void EngineSwitched(bool on) override;

private:
    void ShowLabel();
    void OpenList();
    void CloseList();
    std::vector<std::string> _options;
    int32_t _value = 0;
    // Set while the list is open; a click decides by it whether to open or close.
    Handle<SceneObject> _list;
};
BOOST_DESCRIBE_STRUCT(Dropdown, (Selectable), (Label, ValueChanged))

} // namespace orvanta
