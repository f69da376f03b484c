#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Callback.h"
#include "engine/base/Enums.h"
#include "engine/base/Value.h"

namespace orvanta {

enum class DebugItemType : int32_t { button = 0, category = 1, checkbox = 2, buttonWithInput = 3 };
BOOST_DESCRIBE_ENUM(DebugItemType, button, category, checkbox, buttonWithInput)

class DebugItem : public RefCounted, public IScrollItemData { // a row of the debug menu
public:
    using ClickHandler = Callback<void(const Ref<DebugItem>&, const Value&)>;

    explicit DebugItem(std::string text, ClickHandler onClick = {}, Value arg = {},
                       DebugItemType itemType = DebugItemType::button, bool checkBoxValue = false,
                       std::string icon = {})
        : OnClick(std::move(onClick))
        , Arg(std::move(arg))
        , ItemType(itemType)
        , CheckBoxValue(checkBoxValue)
        , Icon(std::move(icon))
        , _name(std::move(text)) {}

    std::string Name() const override { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    bool IsCheckBox() const { return ItemType == DebugItemType::checkbox; }

    ClickHandler OnClick;
    Value Arg; // of a category its section's id, of a row with a text field what was typed last
    DebugItemType ItemType;
    bool CheckBoxValue;
    std::string Path; // of its section; seen while the tester searches
    std::string Icon;

private:
    std::string _name;
};

} // namespace orvanta
