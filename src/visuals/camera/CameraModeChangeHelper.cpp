/*
 * Switches the game camera to another map mode in a fixed order: first the surroundings, then the
 * camera, then the ambient lighting. The surroundings are awaited, and a run cancelled by then
 * leaves camera and lighting as they were.
 */
#include "visuals/camera/CameraModeChangeHelper.h"

#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/draw/Lighting.h"
#include "engine/scene/Transform.h"
#include "render/managers/SceneRenderMgr.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/campaign/GlobalMapEnvViewController.h"
#include "visuals/land/LightingDescriptionHolder.h"
#include "visuals/land/TerrainViewController.h"

namespace orvanta {

CameraModeChangeHelper::CameraModeChangeHelper(GameCamera& gameCamera, LoggerOf<CameraModeChangeHelper>& logger,
                                               LightingDescriptionHolder& defaultLighting)
    : _gameCamera(gameCamera)
    , _logger(logger)
    , _defaultLighting(defaultLighting) {}

Task<> CameraModeChangeHelper::SwitchGameCameraMode(CameraMode mode, CancellationToken token) {
    _logger.Write(LogLevel::Information, Format("Switching mode to {0}", NameOf(mode)));
    GlobalMapEnvViewController* surroundings = SceneRenderMgr::instance().GetGlobalMapEnvViewController();
    // Tested before the restart, so a call without surroundings does not disturb a switch under
    // way.
    if (!surroundings) co_return;
    const CancellationToken run = _switch.Restart({token});
    co_await surroundings->UpdateByCameraMode(mode, run);
    // The token may have been cancelled during the await; going on would apply an outdated mode.
    if (run.IsCancelled()) co_return;
    _gameCamera.SetGameCameraMode(mode);
    if (mode == CameraMode::Normal)
        ApplyCurrentLandSkinLighting();
    else
        ApplyDefaultLighting();
}

void CameraModeChangeHelper::SetCameraTargetHeightScale(float scale) {
    // Alters the easing speed and the default height, not the zoom line itself. The height control
    // divides by this value, so it must not be zero. Its RestoreScaleFactor overwrites it.
    _gameCamera.HeightControl()->scaleFactor = scale;
}

void CameraModeChangeHelper::ApplyCurrentLandSkinLighting() {
    const GlobalMapEnvViewController* surroundings = SceneRenderMgr::instance().GetGlobalMapEnvViewController();
    const SceneObject* land = surroundings ? surroundings->LandBaseRootObj.Get() : nullptr;
    const TerrainViewController* terrain =
        land ? land->GetComponentBelow<TerrainViewController>(Search::ActiveOnly) : nullptr;
    // If the surroundings, the land, an active terrain or its description is missing, the default
    // lighting is used.
    ApplyLandLighting(terrain && terrain->LightingDescription() ? *terrain->LightingDescription() : _defaultLighting);
}

void CameraModeChangeHelper::ApplyLandLighting(const LightingDescriptionHolder& lighting) {
    RenderSettings& settings = RenderSettings::Current();
    settings.Ambient = lighting.AmbientMode;
    // The three colours belong to the trilight gradient; in other modes they keep their previous
    // values.
    if (lighting.AmbientMode != AmbientMode::Trilight) return;
    settings.SkyColor = lighting.SkyColor;
    settings.EquatorColor = lighting.EquatorColor;
    settings.GroundColor = lighting.GroundColor;
}

static const RegisteredService<CameraModeChangeHelper> service;

} // namespace orvanta
