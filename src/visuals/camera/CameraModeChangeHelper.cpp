#include "visuals/camera/CameraModeChangeHelper.h"

#include "engine/base/Log.h"
#include "engine/draw/Lighting.h"
#include "engine/scene/Transform.h"
#include "render/managers/SceneRenderMgr.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/campaign/GlobalMapEnvViewController.h"
#include "visuals/land/LightingDescriptionHolder.h"

namespace orvanta {

CameraModeChangeHelper::CameraModeChangeHelper(GameCamera& gameCamera, LoggerOf<CameraModeChangeHelper>& logger,
                                               LightingDescriptionHolder& defaultLighting)
    : _gameCamera(gameCamera)
    , _logger(logger)
    , _defaultLighting(defaultLighting) {}

void CameraModeChangeHelper::SetCameraTargetHeightScale(float scale) {
    _gameCamera.HeightControl()->scaleFactor = scale;
}

void CameraModeChangeHelper::ApplyLandLighting(const LightingDescriptionHolder& lighting) {
    RenderSettings& settings = RenderSettings::Current();
    settings.Ambient = lighting.AmbientMode;
    if (lighting.AmbientMode != AmbientMode::Trilight) return;
    settings.SkyColor = lighting.SkyColor;
    settings.EquatorColor = lighting.EquatorColor;
    settings.GroundColor = lighting.GroundColor;
}

} // namespace orvanta
