#pragma once

#include "features/inventory/InventoryHelper.h"

namespace orvanta {

class ToolBase;

// The windows of the inventory sell an item so: it asks with the price, sells, and calls back. It does nothing while
// the tool has a child.
void SellInventoryItem(ToolBase& tool, const InventoryHelper::InventoryItem& item, Callback<void()> sold);

} // namespace orvanta
