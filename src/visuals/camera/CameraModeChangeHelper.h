#pragma once

#include "visuals/camera/CameraMode.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

class LightingDescriptionHolder;
class Logger;

// How tools and views change the camera's mode: the surroundings of that mode are loaded first, and its light follows.
class CameraModeChangeHelper {
public:
    CameraModeChangeHelper(GameCamera& gameCamera, LoggerOf<CameraModeChangeHelper>& logger,
                           LightingDescriptionHolder& defaultLighting);

    Task<> SwitchGameCameraMode(CameraMode mode, CancellationToken token); // a newer switch overtakes it
    void StopSwitchGameCameraMode() { _switch.Cancel(); }
    void SetCameraTargetHeightScale(float scale);

    void ApplyCurrentLandSkinLighting();
    static void ApplyLandLighting(const LightingDescriptionHolder& lighting);
    void ApplyDefaultLighting() { ApplyLandLighting(_defaultLighting); }

private:
    GameCamera& _gameCamera;
    Logger& _logger;
    LightingDescriptionHolder& _defaultLighting;
    RunSlot _switch;
};

} // namespace orvanta
