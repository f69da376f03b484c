#pragma once

#include "engine/base/Callback.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta::bindings { // The menu's own form fills its rows by itself; these are for one that binds them.

enum class DebugItemType : int32_t { button = 0, category = 1, checkbox = 2 };
BOOST_DESCRIBE_ENUM(DebugItemType, button, category, checkbox)

class DebugModel;

struct DebugItem {
    DebugItemType ItemType = DebugItemType::button;
    std::string Name, Path, Icon;
    bool CheckBoxValue = false;
    Callback<void(DebugModel&, const Value&)> OnClick;
    Value Arg;
};

class DebugModel : public ViewModel<DebugItem> { // a row of a debug menu
public:
    DebugModel();
    Property<DebugItemType> ItemType;
    Property<std::string> Name, Path;
    Property<bool> CheckBoxValue, CheckBoxType; // the second: whether it is a check box at all

    void UpdateStaticData() override;
    void OnClick();

private:
    void OnItemTypeChangedHandler();
    BOOST_DESCRIBE_CLASS(DebugModel, (), (ItemType, Name, Path, CheckBoxValue, CheckBoxType, OnClick), (), ())
};

} // namespace orvanta::bindings
