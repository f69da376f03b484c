#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class RuzozInfoTool : public ToolBase { // It shows the card of a zerg.
public:
    enum class ViewMode : int32_t { Info = 0, Upgrade = 1, UpgradingUnit = 2 };
    struct ToolParameters {
        int32_t Code = 0;
        Ref<MapObject> SelectedObject;
        RuzozInfoTool::ViewMode ViewMode{};
    };
    static Ref<RuzozInfoTool> Create(MapView* view, ToolParameters parameters);
};

} // namespace orvanta
