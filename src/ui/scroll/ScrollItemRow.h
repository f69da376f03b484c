#pragma once

#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

// Shows each datum in a copy of the template below the parent. The copies are kept in `widgets` and used again; those
// that are left over are deactivated.
void RefreshScrollItemRow(std::vector<Handle<UIScrollItem>>& widgets, const UIScrollItem& itemTemplate,
                          Transform& parent, const ScrollItems& data);

} // namespace orvanta
