#pragma once

#include "engine/base/OrderedMap.h"

namespace orvanta {

class DeviceUtils {
public:
    static OrderedMap<std::string, std::string> GetSystemInfo(); // the device's facts, as the server knows them
};

} // namespace orvanta
