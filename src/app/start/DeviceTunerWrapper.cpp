/*
 * Keeps the device performance tuner informed about the conditions the game runs under. Init
 * starts the tuner and subscribes to shadows, camera and model; from then on the handlers do the
 * work. Changes of shadows or of the command center's level are stored in fields and sent together
 * as fidelity, while the camera mode goes out at once as an annotation. The static functions
 * translate the game's enumerations into the tuner's own.
 */
#include "app/start/DeviceTunerWrapper.h"

#include "app/root/App.h"
#include "assets/resources/ResourcesQuality.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/outside/Analytics.h"
#include "model/world/LibModel.h"
#include "render/quality/GraphicSettingsMgr.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

TunerValues::Mode TunerValues::ModeOf(CameraMode mode) {
    const auto number = static_cast<int32_t>(mode);
    // The tuner's numbers lie one higher: 0 becomes 1 and 8 becomes 9, while -1 or 9 falls back to
    // Normal. Both enumerations have to keep the same order, since the cast checks no names.
    return number >= 0 && number <= 8 ? static_cast<Mode>(number + 1) : Mode::Normal;
}

TunerValues::SHADOW TunerValues::ShadowOf(SHADOW_QUALITY_ENUM quality) {
    const auto number = static_cast<int32_t>(quality);
    // The same shift by one, for 0 to 3; anything else counts as None.
    return number >= 0 && number <= 3 ? static_cast<SHADOW>(number + 1) : SHADOW::None;
}

TunerValues::AssetsQuality TunerValues::QualityOf(EAssetDownloaderSettingsQuality quality) {
    // Every quality other than HIGH is reported as Low.
    return quality == EAssetDownloaderSettingsQuality::HIGH ? AssetsQuality::High : AssetsQuality::Low;
}

Task<> DeviceTunerWrapper::Init() {
    co_await Frame::Next();
    // The tuner is started inside this call, as an argument of the log line; taking the line out
    // would also take out the start.
    _logger.Write(LogLevel::Information, nullptr, "The device performance tuner has started: {0}", _tuner.Start());
    _tuner.TelemetryUploaded.Add(this, &DeviceTunerWrapper::OnTelemetryUploaded);
    // Read once here, and no handler in this code renews it, so later reports repeat this value.
    _quality = TunerValues::QualityOf(_container.Get<ResourcesQuality>().Current().GetQuality());
    _container.Get<GraphicSettingsMgr>().ShadowsSettingsChanged.Add(this,
                                                                    &DeviceTunerWrapper::OnShadowsSettingsChanged);
    _container.Get<GameCamera>().BeforeCameraModeChanged.Add(this,
                                                             &DeviceTunerWrapper::GameCameraOnBeforeCameraModeChanged);
    _container.Get<App>().ModelFilled.Add(this, &DeviceTunerWrapper::OnModelFilled);
}

void DeviceTunerWrapper::OnTelemetryUploaded(std::string request) {
    _logger.Write(LogLevel::Information, "Telemetry uploaded with request name: " + request);
}

void DeviceTunerWrapper::OnModelFilled() {
    // Read before the update, which sends the stored field and does not ask the model.
    _commandCenterLevel = _container.Get<LibModel>().GetCommandCenterLevel();
    UpdateFidelity();
}

void DeviceTunerWrapper::OnShadowsSettingsChanged(SHADOW_QUALITY_ENUM newValue) {
    _shadow = TunerValues::ShadowOf(newValue);
    UpdateFidelity();
}

void DeviceTunerWrapper::GameCameraOnBeforeCameraModeChanged(CameraMode, CameraMode newMode) {
    // The event comes before the switch, so the mode is taken from the argument; asking the camera
    // could still give the old one.
    _tuner.SetAnnotation({{1, static_cast<int32_t>(TunerValues::ModeOf(newMode))}});
}

void DeviceTunerWrapper::UpdateFidelity() {
    // All three values go out each time, also when one has changed. Shadows that change before the
    // model is filled are therefore sent with the level's initial value.
    _tuner.SetFidelity(
        {{1, _commandCenterLevel}, {2, static_cast<int32_t>(_shadow)}, {3, static_cast<int32_t>(_quality)}});
}

// Constructed with the program's static objects, so nothing here has to be called to register the
// class.
static const RegisteredService<DeviceTunerWrapper> service;

} // namespace orvanta
