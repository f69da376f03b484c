#pragma once

#include "engine/base/Task.h"

namespace orvanta {

class App;
class GameCamera;
class GraphicSettingsMgr;
class LibModel;
class ResourcesQuality;
enum class CameraMode : int32_t;
enum class EAssetDownloaderSettingsQuality : int32_t;
enum class SHADOW_QUALITY_ENUM : int32_t;

// What the performance telemetry of phones groups its frame times by. The numbers are those of its protocol.
class DeviceTuner {
public:
    enum class Shadow : int32_t { Invalid, None, Simple, Good, Excellent };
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
    struct FidelityParams {
        int32_t commandCenterLevel = 0;
        Shadow shadows = Shadow::Invalid;
        AssetsQuality assetsQuality = AssetsQuality::Invalid;
        Mode mode = Mode::Invalid;
    };

    virtual ~DeviceTuner() = default;
    virtual int32_t Start() = 0; // its result code
    virtual void SetFidelity(const FidelityParams& parameters) = 0;
    virtual void SetAnnotation(Mode mode) = 0;

    static Mode ModeOf(CameraMode mode);
    static Shadow ShadowOf(SHADOW_QUALITY_ENUM quality);
    static AssetsQuality QualityOf(EAssetDownloaderSettingsQuality quality);
};

// Keeps the telemetry informed of how good the game looks and of what the player sees.
class DeviceTunerWrapper {
public:
    DeviceTunerWrapper(LoggerOf<DeviceTunerWrapper>& logger, Container& container);
    ~DeviceTunerWrapper();
    Task<> Init();
    void Use(std::unique_ptr<DeviceTuner> tuner); // other platforms than phones have none

private:
    void OnModelFilled();
    void OnShadowsSettingsChanged(SHADOW_QUALITY_ENUM newValue);
    void GameCameraOnBeforeCameraModeChanged(CameraMode oldMode, CameraMode newMode);
    void UpdateFidelity();

    LoggerOf<DeviceTunerWrapper>& _logger;
    Container& _container;
    std::unique_ptr<DeviceTuner> _tuner;
    DeviceTuner::FidelityParams _fidelity;
};

} // namespace orvanta
