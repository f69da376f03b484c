#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// Counts bytes, and 0 is unknown.
struct MemoryCounters {
    int64_t TotalReserved = 0, TotalAllocated = 0, ReservedUnused = 0, GraphicsDriver = 0;
    int64_t HeapSize = 0, HeapUsed = 0, TemporarySize = 0;
};
struct NetworkAddress {
    std::string Address, Interface, Type;
    bool IsV6 = false;
};

class SystemInfo {
public:
    // Serves tests and the debug menu, with values such as {"SystemMemorySize": 4096, "IsReachable": false}.
    static Dictionary& Overrides();
    // Is never empty, and the same on every run.
    static std::string DeviceUniqueIdentifier();
    static std::string DeviceModel();
    static std::string DeviceName();
    // Gives "Desktop" or "Handheld".
    static std::string DeviceType();
    static std::string OperatingSystem();
    static std::string ProcessorType();
    static int32_t ProcessorCount();
    // Counts MHz.
    static int32_t ProcessorFrequency();
    // Counts MB.
    static int32_t SystemMemorySize();
    // Gives 0 to 1, and -1 when there is none or it is unknown.
    static float BatteryLevel();
    static bool Supports(std::string_view part); // "Gyroscope", "RenderTextures" ...
    static MemoryCounters Memory();
    // Gives unicast addresses, in the system's order of interfaces.
    static std::vector<NetworkAddress> NetworkAddresses();
};

} // namespace orvanta
