#pragma once

#include "engine/base/Value.h"
#include "features/upgrade/InfoSetupData.h"

namespace orvanta {

class InfoUpgradeSetupHelper {
public:
    using InfoSetupData = orvanta::InfoSetupData;
    static Dictionary* GetReforgeConfigForUnit(int32_t unitCode);

    // Decides what the card shows: a model by path, one by code, or an icon. The callbacks of the data do it.
    static Task<> SetupRendererForInfoUpgradeView(InfoSetupData data);
    // The model of the skin that a hero's place shows; false: the hero has its own looks.
    static bool GetSkinCode(const Info* setup, MapObject* selectedObject, std::string& code,
                            std::optional<int32_t> forSkinClassId);
    static Dictionary* GetCcCannonConfig(int32_t cannonCode);
};

} // namespace orvanta
