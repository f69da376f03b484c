/*
 * Declares how the game's camera modes, shadow settings and asset quality are translated into the
 * telemetry's numbers, and the wrapper whose handlers take changes of model, shadows and camera
 * mode. Initializer awaits Init once, midway through the start of the program. The wrapper's
 * fields hold a level, a shadow grade and an asset grade, which begin at 0 and Invalid until
 * something sets them.
 */
#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class App;
class GameCamera;
class GraphicSettingsMgr;
class LibModel;
class PerformanceTuner;
class ResourcesQuality;
enum class CameraMode : int32_t;
enum class EAssetDownloaderSettingsQuality : int32_t;
enum class SHADOW_QUALITY_ENUM : int32_t;

// The numbers of the performance telemetry's protocol.
class TunerValues {
public:
    // Values count up from Invalid = 0, so Excellent is 4. Inserting an entry renumbers those
    // after it, which would change what the protocol's numbers mean.
    enum class SHADOW : int32_t { Invalid, None, Simple, Good, Excellent };
    enum class AssetsQuality : int32_t { Invalid, Low, High };
    enum class Mode : int32_t {
        Invalid,
        Normal,
        Asteroids,
        ZergAsteroids,
        SquadWar,
        RuzozBase,
        RuzozZiggurat,
        Space,
        SplashScreen,
        Preloader
    };
    static Mode ModeOf(CameraMode mode);
    static SHADOW ShadowOf(SHADOW_QUALITY_ENUM quality);
    static AssetsQuality QualityOf(EAssetDownloaderSettingsQuality quality);
};

// Keeps the telemetry informed of how good the game looks and of what the player sees.
class DeviceTunerWrapper {
public:
    DeviceTunerWrapper(LoggerOf<DeviceTunerWrapper>& logger, PerformanceTuner& tuner, Container& container)
        : _logger(logger)
        , _tuner(tuner)
        , _container(container) {}
    Task<> Init();

private:
    void OnModelFilled();
    void OnShadowsSettingsChanged(SHADOW_QUALITY_ENUM newValue);
    void OnTelemetryUploaded(std::string request);
    void GameCameraOnBeforeCameraModeChanged(CameraMode oldMode, CameraMode newMode);
    void UpdateFidelity();

    LoggerOf<DeviceTunerWrapper>& _logger;
    PerformanceTuner& _tuner;
    Container& _container;
    int32_t _commandCenterLevel = 0;
    TunerValues::SHADOW _shadow = TunerValues::SHADOW::Invalid;
    TunerValues::AssetsQuality _quality = TunerValues::AssetsQuality::Invalid;
};

} // namespace orvanta
