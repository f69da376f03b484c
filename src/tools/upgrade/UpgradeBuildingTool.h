#pragma once

#include "battle/objects/MapObject.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class UpgradeBuildingTool : public ToolBase { // It shows the card of a building or unit, and upgrades it.
public:
    enum class OpenMode : int32_t { BuildingInfo, BuildingUpgrade };
    struct Parameters {
        Ref<MapObject> Object;
        OpenMode Mode{};
        bool Upgrade2 = false, CcCannon = false;
    };
    static Ref<UpgradeBuildingTool> Create(MapView* view, Parameters parameters);
};

} // namespace orvanta
