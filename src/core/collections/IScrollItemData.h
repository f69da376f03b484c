#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

// Tells what one row of a list shows; counted objects alone implement it.
class IScrollItemData {
public:
    virtual ~IScrollItemData();
    // The name is empty when nobody looks for this row.
    virtual std::string Name() const = 0;
};
using ScrollItems = std::vector<Ref<IScrollItemData>>;

// A list or deck that can bring a named row into view.
class IControllableScroll {
public:
    virtual ~IControllableScroll();
    virtual void ScrollTo(std::string_view itemName, bool smooth) = 0;
};

} // namespace orvanta
