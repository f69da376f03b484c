#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class IScrollItemData { // what one row of a list shows; counted objects alone implement it
public:
    virtual ~IScrollItemData();
    virtual std::string Name() const = 0; // "" when nobody looks for this row
};
using ScrollItems = std::vector<Ref<IScrollItemData>>;

class IControllableScroll { // a list or deck that can bring a named row into view
public:
    virtual ~IControllableScroll();
    virtual void ScrollTo(std::string_view itemName, bool smooth) = 0;
};

} // namespace orvanta
