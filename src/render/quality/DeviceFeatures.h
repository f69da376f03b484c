/*
 * Keeps the switches for this device as static state shared by the whole program, along with the
 * screen density and its fallback. The values written here hold until SetFeatures replaces them,
 * and FullDeviceStatsReceived decides whether GetSystemInfo still gives facts.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

namespace orvanta {

class Dictionary;
class MaterialsHolder;

enum class DeviceType : int32_t { unknown = 0, known = 1 };
BOOST_DESCRIBE_ENUM(DeviceType, unknown, known)

enum class EAssetDownloaderSettingsQuality : int32_t { AUTO = 0, LOW = 1, MEDIUM = 2, HIGH = 3 };
BOOST_DESCRIBE_ENUM(EAssetDownloaderSettingsQuality, AUTO, LOW, MEDIUM, HIGH)

class DpiHelper {
public:
    static constexpr float DefaultScreenDpiValue = 300;
    static float Dpi(); // the default when the device doesn't know
};

// What the server has set for this device. Until it has, every request carries the device's facts.
class DeviceFeatures {
public:
    static inline bool FullDeviceStatsReceived = false;
    static inline DeviceType type = DeviceType::unknown;
    static inline bool IsLowMemoryDevice = false;
    static inline bool LandParticlesAvailable = true;
    static inline bool EngineKeyboard = false;
    static inline std::string SaleType;
    static inline bool ShouldNotSendCollectStats = false;
    static inline bool SendFullBattleLog = false;
    static inline EAssetDownloaderSettingsQuality AssetsQuality = EAssetDownloaderSettingsQuality::AUTO;
    // Stays 0 until settings arrive; a dictionary without the key then makes it 60.
    static inline int32_t GUITargetFPS = 0;
    // Starts as false, but a dictionary without the key turns it on.
    static inline bool RecordScreen = false;
    static inline bool WaypointOnUnitDeploy = true;
    static inline bool UseUDP = false;
    static inline bool ForceShadowsInAutoMode = false;
    static inline bool TranslateMessages = false;
    static inline bool FillPoolByUnitsBeforeBattle = true;
    // Replaced only when the dictionary has the key, so this first entry can outlast a call of
    // SetFeatures.
    static inline std::vector<std::string> AdTypesPriority{"is"};
    static inline bool FakeMaterialUvFix = false;
    // Empty until FakeMaterialUvFix is switched on in a scene that has the holder.
    static Handle<MaterialsHolder> MatHolder;
    static inline bool GenerateVideoObstacle = false;
    static inline bool UseOnlineScan = false;

    using SystemInformation = OrderedMap<std::string, std::string>;
    static std::optional<SystemInformation> GetSystemInfo(); // none once the server has answered
    static SystemInformation GetSystemInfoWithAdditinalData();
    static bool DeviceStatsReceived() { return FullDeviceStatsReceived; }
    // Makes GetSystemInfo give the facts again; the switches keep their values.
    static void resetDeviceStatReceived() { FullDeviceStatsReceived = false; }
    static bool IsLowMemoryInSavedState();
    static float ScreenDpi() { return DpiHelper::Dpi(); }

    static void SetFeatures(const Dictionary* perf_settings); // in order; a step that fails ends it
};

} // namespace orvanta
