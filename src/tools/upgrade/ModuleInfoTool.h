#pragma once

#include "features/skins/CardItem.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class ModuleInfoTool : public ToolBase { // It shows the card of a module.
public:
    struct ToolParameters {
        orvanta::CardItem CardItem;
        bool CanApply = false;
    };
    static Ref<ModuleInfoTool> Create(MapView* view, ToolParameters parameters);
};

} // namespace orvanta
