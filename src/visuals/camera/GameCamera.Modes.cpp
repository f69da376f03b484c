/*
 * Switches the game camera among its modes and into and out of the tutor mode. SetGameCameraMode
 * announces the change, ApplyMode picks the layers that the cameras draw, and
 * SetCamerasCustomLimits replaces the height line, scroll bounds, tilt and far clip distance. The
 * way back rests on saved state: the culling masks, recorded at the first switch that needs them,
 * and the initial limits, whose height line SetHeightInitialPositions must have stored before a
 * restore. l1 is the length of that initial line, l2 that of the current one.
 */
#include "visuals/camera/GameCamera.h"

#include "app/managers/CrashReportHelper.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/ScreenSignals.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/SignalBus.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraLimitControl.h"
#include "visuals/camera/CameraViewControl.h"

namespace orvanta {

void GameCamera::SetGameCameraMode(CameraMode mode) {
    if (mode == _gameCameraMode) return;
    BeforeCameraModeChanged(_gameCameraMode, mode);
    _gameCameraMode = mode;
    // The lock is dropped before ApplyMode, because the splash screen sets it again there.
    ViewControl()->LockSetTransformOnLateUpdate = false;
    zoLog::Debug(this, Format("SwitchCamerasTo{0}Mode", NameOf(mode)));
    // ApplyMode runs while the signal is built, so the layers and limits are in place when
    // listeners hear of the mode. The signal carries the name of the bubbles layer, empty for a
    // mode without one.
    _signalBus->Fire(GameCameraSwitchCameraSignal{mode, std::string(ApplyMode(mode))});
    CameraModeChanged(mode);
    _crashReports->SetCameraModeMetadata(_appGlobalState->AppState, mode);
}

std::string_view GameCamera::ApplyMode(CameraMode mode) {
    switch (mode) {
    case CameraMode::Normal:
        RecordCullingMasks();
        RestoreCamerasDefaultLimits();
        ViewControl()->mainCameraTransform().GetSceneObject().SetLayer(Layers::Index("Default"));
        FlyingObjectsLayerCamera->SetCullingMask(_initialMasks->FlyingObjects);
        MainCamera()->SetCullingMask(_initialMasks->Main);
        if (_bubblesCamera) _bubblesCamera->SetCullingMask(_initialMasks->Bubbles);
        return GlobalConstants::MainBubblesLayer;
    case CameraMode::Asteroids:
        return SwitchCameraLimitsAndLayers(GlobalConstants::AsteroidsMapLayer,
                                           GlobalConstants::CampaingAsteroidsBubblesLayer, mode);
    case CameraMode::RuzozAsteroids:
        return SwitchCameraLimitsAndLayers(GlobalConstants::AsteroidsRuzozMapLayer,
                                           GlobalConstants::CampaingAsteroidsRuzozBubblesLayer, mode);
    case CameraMode::SquadWar:
        return SwitchCameraLimitsAndLayers(GlobalConstants::AsteroidsSquadWarMapLayer,
                                           GlobalConstants::SquadWarAsteroidsBubblesLayer, mode);
    // The three share their layers, but in SetLimitsOfMode only RuzozBase has limits of its own;
    // the other two take the default branch.
    case CameraMode::RuzozBase:
    case CameraMode::RuzozZiggurat:
    case CameraMode::Space:
        return SwitchCameraLimitsAndLayers("RuzozBase", GlobalConstants::RuzozBaseBubblesLayer, mode);
    case CameraMode::SplashScreen:
        ViewControl()->LockSetTransformOnLateUpdate = true;
        HideInitialLayers();
        break;
    case CameraMode::Preloader:
        break;
    }
    return "";
}

void GameCamera::RecordCullingMasks() {
    // Recorded once: a later call could find layers already hidden and would save those masks as
    // the initial ones.
    if (_initialMasks) return;
    _initialMasks = {MainCamera()->CullingMask(), FlyingObjectsLayerCamera->CullingMask(),
                     _bubblesCamera ? _bubblesCamera->CullingMask() : 0};
}

void GameCamera::HideInitialLayers() {
    RecordCullingMasks();
    CameraExtensions::LayerCullingHide(*FlyingObjectsLayerCamera, _initialMasks->FlyingObjects);
    CameraExtensions::LayerCullingHide(*MainCamera(), _initialMasks->Main);
}

std::string_view GameCamera::SwitchCameraLimitsAndLayers(std::string_view mapLayer, std::string_view bubblesLayer,
                                                         CameraMode mode) {
    SetLimitsOfMode(mode);
    // Hiding comes before showing, so a map layer that is among the initial ones still ends up
    // visible.
    HideInitialLayers();
    CameraExtensions::LayerCullingShow(*MainCamera(), Layers::Mask({mapLayer}));
    ViewControl()->mainCameraTransform().GetSceneObject().SetLayer(Layers::Index(mapLayer));
    if (_bubblesCamera) {
        CameraExtensions::LayerCullingHide(*_bubblesCamera, Layers::Mask({GlobalConstants::MainBubblesLayer}));
        CameraExtensions::LayerCullingShow(*_bubblesCamera, Layers::Mask({bubblesLayer}));
    }
    return bubblesLayer;
}

void GameCamera::SetLimitsOfMode(CameraMode mode) {
    const CameraHeightControl& height = *HeightControl();
    const CameraLimitControl& limits = *LimitControl();
    const MinMax tilt = ViewControl()->AsteroidsModeViewLimits;
    switch (mode) {
    case CameraMode::Asteroids:
        return SetCamerasCustomLimits(height.AsteroidsModePositions, limits.AsteroidsModeXLimits,
                                      limits.AsteroidsModeYLimits, tilt, AsteroidModeFarClipDistance);
    case CameraMode::RuzozAsteroids:
        return SetCamerasCustomLimits(height.RuzozAsteroidsModePositions, limits.RuzozAsteroidsModeXLimits,
                                      limits.RuzozAsteroidsModeYLimits, tilt, RuzozAsteroidModeFarClipDistance);
    case CameraMode::SquadWar:
        return SetCamerasCustomLimits(height.SquadWarModePositions, limits.AsteroidsSquadWarModeXLimits,
                                      limits.AsteroidsSquadWarModeYLimits, tilt, SquadWarModeFarClipDistance);
    case CameraMode::RuzozBase:
        return SetCamerasCustomLimits(height.RuzozBaseModePositions, limits.RuzozBaseModeXLimits,
                                      limits.RuzozBaseModeYLimits, tilt, RuzozBaseModeFarClipDistance);
    default:
        // The current height line is kept: the parameter is taken by value, so a copy of it is
        // moved back into height.positions. The position and zoom still start afresh.
        return SetCamerasCustomLimits(height.positions, {-100, 100}, {-100, 100}, tilt, DefaultFarClipDistance);
    }
}

static float LengthOf(const std::vector<Vector3>& line) {
    return Length(line.at(1) - line.at(0));
}

void GameCamera::SetCamerasCustomLimits(std::vector<Vector3> newPositions, MinMax xLimitControl, MinMax yLimitControl,
                                        MinMax cameraScrollLimits, float farClipDistance) {
    CameraHeightControl& height = *HeightControl();
    // Measured first, as the line is moved away below.
    l2 = LengthOf(newPositions);
    height.positions = std::move(newPositions);
    DragControl()->SetPosition(height.positions[0]);
    GetTransform().SetRotation({});
    // The zoom starts half-way and eases outward.
    height.SetPercent(0.5f);
    height.SetTargetPercent(0.9f);
    ViewControl()->SetFarClipForFrontSceneCameras(farClipDistance);
    LimitControl()->x = xLimitControl;
    LimitControl()->y = yLimitControl;
    ViewControl()->CameraScrollLimits = cameraScrollLimits;
}

void GameCamera::RestoreCamerasDefaultLimits() {
    if (LockRestoreCamerasDefaultLimits || IsQuitting()) return;
    CameraHeightControl& height = *HeightControl();
    // The initial line has to be back before the percent is set on it. With l1 = 40 and l2 = 60, a
    // percent of 0.5 becomes 0.5 * 60 / 40 = 0.75, which is 30 along either line; l2 then equals
    // l1, so a second restore does not scale the percent again.
    height.positions = heightInitialPositions;
    // The camera keeps its distance.
    height.SetPercent(height.HeightPercent * std::exchange(l2, l1) / l1);
    ViewControl()->SetFarClipForFrontSceneCameras(DefaultFarClipDistance);
    LimitControl()->x = initialXLimits;
    LimitControl()->y = initialYLimits;
    ViewControl()->CameraScrollLimits = initialViewLimits;
}

void GameCamera::SetHeightInitialPositions() {
    heightInitialPositions = HeightControl()->positions;
    // l1 is the divisor when limits are restored, so the line must have a length.
    l1 = l2 = LengthOf(heightInitialPositions);
}

void GameCamera::SetTutorMode(bool value) {
    // Repeated calls must stop here, or the already scaled line would be scaled again.
    if (value == _isTutorMode) return;
    if (value) {
        // The start stays and only the length is scaled: with a ScalseFactorInFlyBy of 0.5, a line
        // from height 10 to 50 would end at 30.
        const std::vector<Vector3>& line = HeightControl()->positions;
        SetCamerasCustomLimits({line[0], line[0] + (line[1] - line[0]) * ScalseFactorInFlyBy},
                               LimitControl()->TutorModeXLimits, LimitControl()->TutorModeYLimits,
                               ViewControl()->TutorModeViewLimits, TutorModeFarClipDistance);
    } else {
        RestoreCamerasDefaultLimits();
    }
    _isTutorMode = value;
}

void GameCamera::EnableTutorMode() {
    SetTutorMode(true);
    // This runs even when the tutor mode was already on and SetTutorMode did nothing.
    HeightControl()->SetOutback(false);
}

void GameCamera::DisableTutorMode() {
    SetTutorMode(false);
    HeightControl()->CheckOutback(/*enable=*/false);
}

} // namespace orvanta
