/*
 * Translates the game's shadow quality, asset quality and camera modes into the telemetry's own
 * numbers and passes them to a tuner. Use has to hand over the tuner before Init looks for it.
 * Without one Init subscribes to nothing, which is why the handlers use _tuner unchecked.
 */
#include "app/DeviceTunerWrapper.h"

#include "app/App.h"
#include "assets/ResourcesQuality.h"
#include "engine/base/Container.h"
#include "engine/base/Frame.h"
#include "model/LibModel.h"
#include "render/GraphicSettingsMgr.h"
#include "visuals/GameCamera.h"

namespace orvanta {

DeviceTuner::Mode DeviceTuner::ModeOf(CameraMode mode) {
    const auto number = static_cast<int32_t>(mode);
    // The telemetry keeps 0 for Invalid, so the numbers move up by one: 0 becomes Normal and 8
    // becomes Preloader. Anything outside counts as Normal.
    return number >= 0 && number <= 8 ? static_cast<Mode>(number + 1) : Mode::Normal;
}

DeviceTuner::Shadow DeviceTuner::ShadowOf(SHADOW_QUALITY_ENUM quality) {
    const auto number = static_cast<int32_t>(quality);
    // Moved by one in the same way: 0 becomes None and 3 becomes Excellent.
    return number >= 0 && number <= 3 ? static_cast<Shadow>(number + 1) : Shadow::None;
}

DeviceTuner::AssetsQuality DeviceTuner::QualityOf(EAssetDownloaderSettingsQuality quality) {
    return quality == EAssetDownloaderSettingsQuality::HIGH ? AssetsQuality::High : AssetsQuality::Low;
}

DeviceTunerWrapper::DeviceTunerWrapper(LoggerOf<DeviceTunerWrapper>& logger, Container& container)
    : _logger(logger)
    , _container(container) {}

DeviceTunerWrapper::~DeviceTunerWrapper() = default;

void DeviceTunerWrapper::Use(std::unique_ptr<DeviceTuner> tuner) {
    _tuner = std::move(tuner);
}

Task<> DeviceTunerWrapper::Init() {
    // The check for a tuner comes after this wait, so one handed over in the meantime still
    // counts.
    co_await Frame::Next();
    if (!_tuner) co_return;
    // The tuner is started inside this log call; removing the line would leave it unstarted.
    _logger.Write(LogLevel::Information, nullptr, "The device performance tuner has started: {0}", _tuner->Start());
    // Read once here; the handlers below don't update it.
    _fidelity.assetsQuality = DeviceTuner::QualityOf(_container.Get<ResourcesQuality>().Current().GetQuality());
    _container.Get<GraphicSettingsMgr>().ShadowsSettingsChanged.Add(this,
                                                                    &DeviceTunerWrapper::OnShadowsSettingsChanged);
    _container.Get<GameCamera>().BeforeCameraModeChanged.Add(this,
                                                             &DeviceTunerWrapper::GameCameraOnBeforeCameraModeChanged);
    _container.Get<App>().ModelFilled.Add(this, &DeviceTunerWrapper::OnModelFilled);
}

void DeviceTunerWrapper::OnModelFilled() {
    _fidelity.commandCenterLevel = _container.Get<LibModel>().GetCommandCenterLevel();
    UpdateFidelity();
}

void DeviceTunerWrapper::OnShadowsSettingsChanged(SHADOW_QUALITY_ENUM newValue) {
    _fidelity.shadows = DeviceTuner::ShadowOf(newValue);
    UpdateFidelity();
}

void DeviceTunerWrapper::GameCameraOnBeforeCameraModeChanged(CameraMode, CameraMode newMode) {
    // The event comes before the change, so the mode is taken from the argument and not from the
    // camera.
    _tuner->SetAnnotation(DeviceTuner::ModeOf(newMode));
}

void DeviceTunerWrapper::UpdateFidelity() {
    _tuner->SetFidelity(_fidelity);
}

} // namespace orvanta
