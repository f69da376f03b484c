#pragma once

#include "engine/base/OrderedMap.h"

namespace orvanta {

class DeviceUtils {
public:
    // Gives the device's facts, as the server knows them.
    static OrderedMap<std::string, std::string> GetSystemInfo();
};

} // namespace orvanta
