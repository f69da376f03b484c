#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

// This is a unit or a building that another building makes, holds or allows.
class AvailableTechnologyItem : public RefCounted, public IScrollItemData {
public:
    int32_t class_id = -1, code = 0, level = -1, HousingSpace = 0;
    bool isNew = false, isBuilding = false, RemoveMode = false, HideInfo = false;
    std::string Icon; // Without it the icon of the class shows.
    std::string Description;

    const std::string& Text() const { return _text; }
    void SetText(std::string text) { _text = std::move(text); }
    int32_t ItemsCount() const { return Strings::ParseInt(_text).value_or(0); }
    int32_t ItemsToRemoveCount() const { return _toRemove; }
    void SetItemsToRemoveCount(int32_t count) { _toRemove = std::max(std::min(count, ItemsCount()), 0); }
    std::string Name() const override { return {}; }

private:
    std::string _text;
    int32_t _toRemove = 0;
};

} // namespace orvanta
