#pragma once

#include "core/values/MathUtil.h"
#include "engine/scene/Component.h"
#include "visuals/camera/CameraMode.h"

namespace orvanta {

class AppGlobalState;
class Camera;
class CameraDragControl;
class CameraHeightControl;
class CameraLimitControl;
class CameraRaycastControl;
class CameraRotationControl;
class CameraSwitcher;
class CameraViewControl;
class CrashReportHelper;
class LookCamera;
class SignalBus;
class StatSender;
class UICamera;
class ZoAudioManager;

// The rig through which all maps are seen. Its object stands on the ground where the view is centred, and carries the
// controls; the virtual camera is its child. See README.md.
class GameCamera : public Component {
public:
    using CameraMode = orvanta::CameraMode;
    static constexpr std::string_view NO_Z_ORDER_LAYER_NAME = "NoZOrder";

    ~GameCamera() override;
    void Construct(UICamera& uiCamera, SignalBus& signalBus, StatSender& statSender, AppGlobalState& appGlobalState,
                   ZoAudioManager& zoAudioManager, CrashReportHelper& crashReports);
    void Initialize();
    void Dispose();
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;
    void OnRemoved() override { _initialized = false; }

    bool LockOnStart = true, LockRestoreCamerasDefaultLimits = false;
    Handle<Camera> FlyingObjectsLayerCamera, NoZOrderCamera, EnvironmentBackgroundLayerCamera;
    float ScalseFactorInFlyBy = 4; // tutor mode stretches the zoom line so far
    float TutorModeFarClipDistance = 200, AsteroidModeFarClipDistance = 100, RuzozAsteroidModeFarClipDistance = 200;
    float RuzozBaseModeFarClipDistance = 200, SquadWarModeFarClipDistance = 200, DefaultFarClipDistance = 200;

    Event<CameraMode, CameraMode> BeforeCameraModeChanged; // old, new
    Event<CameraMode> CameraModeChanged;
    Event<const Vector3&> OnCameraPositionUpdatedCallback; // once a frame, when the place is final

    CameraDragControl* DragControl() const;
    CameraRotationControl* RotationControl() const;
    CameraViewControl* ViewControl() const;
    CameraLimitControl* LimitControl() const;
    CameraRaycastControl* RaycastControl() const;
    CameraHeightControl* HeightControl() const;
    orvanta::LookCamera* LookCamera() const;
    orvanta::CameraSwitcher* CameraSwitcher() const;
    Camera* MainCamera() const;
    Camera* BubblesCamera() const;

    static constexpr Plane GroundPlane() { return {{0, 1, 0}, 0}; }
    static int32_t NoZOrderLayerIndex(); // what lies in it is drawn over all else
    static float GetDPIRatio();
    float realDeltaTime() const { return _deltaTime; } // the camera keeps its speed whatever the game's
    bool IsPositionVisible(const Vector3& position) const;
    bool IsQuitting() const;

    CameraMode GameCameraMode() const { return _gameCameraMode; }
    void SetGameCameraMode(CameraMode mode);          // CameraModeChangeHelper prepares the map first
    bool IsTutorMode() const { return _isTutorMode; } // wide limits, for scripted scenes
    void SetTutorMode(bool value);
    void EnableTutorMode();
    void DisableTutorMode();
    void SetCamerasCustomLimits(std::vector<Vector3> newPositions, MinMax xLimitControl, MinMax yLimitControl,
                                MinMax cameraScrollLimits, float farClipDistance);
    void RestoreCamerasDefaultLimits();
    void SetHeightInitialPositions();

    void LockCamera(); // no touches reach it
    void UnlockCamera();
    bool IsCameraLocked() const;

    // The rig and its view control both have a late step, in any order: the place is final after the second.
    void LockAllUpdate() { _gameCameraLateUpdateComplete = _cameraViewControlLateUpdateComplete = false; }
    void UnlockGameCameraLateUpdate();
    void UnlockCameraViewControlLateUpdate();
    void SetNeedCheckCameraViewControl(bool need) { _needCheckCameraViewControl = need; }

private:
    struct CullingMasks {
        int32_t Main = 0, FlyingObjects = 0, Bubbles = 0;
    };

    std::string_view ApplyMode(CameraMode mode); // the answer is the layer of its bubbles
    std::string_view SwitchCameraLimitsAndLayers(std::string_view mapLayer, std::string_view bubblesLayer,
                                                 CameraMode mode);
    void SetLimitsOfMode(CameraMode mode);
    void RecordCullingMasks();
    void HideInitialLayers();
    void OnPositionUpdated();
    void OnShowHideGui();

    Handle<Camera> _bubblesCamera;
    Handle<UICamera> _uiCamera;
    Handle<ZoAudioManager> _zoAudioManager;
    SignalBus* _signalBus = nullptr;
    StatSender* _statSender = nullptr;
    AppGlobalState* _appGlobalState = nullptr;
    CrashReportHelper* _crashReports = nullptr;

    CameraMode _gameCameraMode = CameraMode::Normal;
    bool _initialized = false, _isTutorMode = false;
    bool _gameCameraLateUpdateComplete = true, _cameraViewControlLateUpdateComplete = true;
    bool _needCheckCameraViewControl = true;
    double _previousTime = 0;
    float _deltaTime = 0, _lastZoomStatSend = 0;
    std::vector<Vector3> heightInitialPositions;
    MinMax initialXLimits, initialYLimits, initialViewLimits;
    float l1 = 0, l2 = 0; // lengths of the default zoom line, and of the one in use
    std::optional<CullingMasks> _initialMasks;

    BOOST_DESCRIBE_CLASS(GameCamera, (Component),
                         (LockOnStart, FlyingObjectsLayerCamera, NoZOrderCamera, EnvironmentBackgroundLayerCamera,
                          ScalseFactorInFlyBy, TutorModeFarClipDistance, AsteroidModeFarClipDistance,
                          RuzozAsteroidModeFarClipDistance, RuzozBaseModeFarClipDistance, SquadWarModeFarClipDistance,
                          DefaultFarClipDistance),
                         (), (_bubblesCamera))
};

class CameraExtensions {
public:
    static void LayerCullingShow(Camera& camera, int32_t layerMask);
    static void LayerCullingHide(Camera& camera, int32_t layerMask);
};

} // namespace orvanta
