#pragma once

#include "battle/objects/MapObject.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class UpgradeBuildingTool : public ToolBase { // It shows the card of a building or unit, and upgrades it.
public:
    enum class OpenMode : int32_t { BuildingInfo, BuildingUpgrade, UnitPerkInfo, UnitPerkUpgrade };
    struct Parameters {
        Ref<MapObject> Object;
        OpenMode Mode{};
        bool Upgrade2 = false, CcCannon = false;
        int32_t UnitOrPerkCode = 0;
    };
    static Ref<UpgradeBuildingTool> Create(MapView* view, Parameters parameters);
    static Ref<UpgradeBuildingTool> Create(MapView* view, MapObject* object, OpenMode mode, Parameters parameters);
};

} // namespace orvanta
