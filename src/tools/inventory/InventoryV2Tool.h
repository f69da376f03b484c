#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class InventoryV2Tool : public ToolBase { // It shows the player's items.
public:
    static Ref<InventoryV2Tool> Create(MapView* view);
    void TryAddInventorySelectTool(MapObject* obj);
};

} // namespace orvanta
