#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Toggle;
class ZoText;

class UIRestPointsToggleItem : public Component { // one way to use a rest point after a battle
public:
    static inline Event<UIRestPointsToggleItem&> OnToggleOnEvent; // of any such toggle
    struct Choice {
        int32_t Code = 0;
        bool IsUsable = true;
    };
    ~UIRestPointsToggleItem() override;
    // The first here, the others in copies beside it.
    void ShowChoices(const std::vector<Choice>& choices);
    int32_t Code = 0; // which way
    Handle<Toggle> ToggleItem;
    Handle<ZoText> Label;
    void OnToggleValueChanged(bool isOn) {
        if (isOn) OnToggleOnEvent(*this);
    }
    BOOST_DESCRIBE_CLASS(UIRestPointsToggleItem, (Component), (Code, ToggleItem, Label, OnToggleValueChanged), (), ())
};

} // namespace orvanta
