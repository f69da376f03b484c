#pragma once

#include "engine/base/Value.h"

namespace orvanta {

struct MemoryCounters { // bytes; 0 = unknown
    int64_t TotalReserved = 0, TotalAllocated = 0, ReservedUnused = 0, GraphicsDriver = 0;
    int64_t HeapSize = 0, HeapUsed = 0, TemporarySize = 0;
};
struct NetworkAddress {
    std::string Address, Interface, Type;
    bool IsV6 = false;
};

class SystemInfo { // the graphics device's facts are DrawSystem::Facts()
public:
    static Dictionary& Overrides(); // for tests and the debug menu: {"SystemMemorySize": 4096, "IsReachable": false}
    static std::string DeviceUniqueIdentifier(); // never empty, the same on every run
    static std::string DeviceModel();
    static std::string DeviceName();
    static std::string DeviceType(); // "Desktop", "Handheld"
    static std::string OperatingSystem();
    static std::string ProcessorType();
    static int32_t ProcessorCount();
    static int32_t ProcessorFrequency();         // MHz
    static int32_t SystemMemorySize();           // MB
    static float BatteryLevel();                 // 0 to 1; -1 = none or unknown
    static bool Supports(std::string_view part); // "Gyroscope", "RenderTextures" ...
    static MemoryCounters Memory();
    static std::vector<NetworkAddress> NetworkAddresses(); // unicast, in the system's order of interfaces
};

} // namespace orvanta
