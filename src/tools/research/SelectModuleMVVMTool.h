#pragma once

#include "features/skins/CardItem.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class SelectModuleMVVMTool : public ToolBase { // It lets the player choose a module for a slot.
public:
    struct ToolParameters {
        int32_t AttachTargetClassId = 0, Level = 0;
        std::string Title;
        Callback<void(const std::optional<CardItem>&)> ToolDestroyedEvent;
    };
    static Ref<SelectModuleMVVMTool> Create(MapView* view, ToolParameters parameters);
};

} // namespace orvanta
