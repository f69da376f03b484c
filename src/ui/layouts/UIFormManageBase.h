#pragma once

#include "ui/layouts/UIManageBaseItem.h"

namespace orvanta {

class UIFormManageBase {
public:
    enum class Mode : int32_t { Normal = 0, Copy = 1, None = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(Mode, Normal, Copy, None)
    Mode CurrentMode() const;

    // The saved layouts, a map to SaveData, into the tiles.
    void RefreshLayoutItems(const auto& layoutStates, const std::vector<Handle<UIManageBaseItem>>& layoutItems) const {
        UIManageBaseItem::RefreshLayoutItems(layoutStates, layoutItems, CurrentMode() == Mode::Copy);
    }
};

} // namespace orvanta
