/*
 * Declares the static lookup of the reforge settings for one unit code.
 */
#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class InfoUpgradeSetupHelper {
public:
    static Dictionary* GetReforgeConfigForUnit(int32_t unitCode);
};

} // namespace orvanta
