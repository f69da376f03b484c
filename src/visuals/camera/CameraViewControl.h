#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "visuals/camera/CameraLimitControl.h"

namespace orvanta {

class Camera;
class GameCamera;
class TouchControl;

// Aims the virtual camera at the rig, tilts and shakes it, and keeps the layer cameras in step with the main one.
class CameraViewControl : public Component {
public:
    static constexpr float DefaultAngle = 0, CUBIC_OR_LINEAR_INFLUENCE = 0.5f;

    ~CameraViewControl() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override;

    Handle<Camera> mainCamera;
    std::vector<Handle<Camera>> AddititionalCameraArray;
    MinMax CameraScrollLimits, TutorModeViewLimits{-50, 50}, AsteroidsModeViewLimits{-50, 50}; // degrees of tilt
    AnimationCurve CameraJoltingXPosOffsetCurve, CameraJoltingYPosOffsetCurve;
    float CameraScrollSpeed = 10, CameraScrollLerpSpeed = 20, ScrollMinForce = 5;
    float verticalDeviation = 15; // degrees by which two fingers may be off level and still tilt
    bool scrolling = false, scrolling_happened = false;
    float LookAngleTo = 0, LookAngle = 0;
    bool LockSetTransformOnLateUpdate = false; // somebody else moves the main camera

    Transform& mainCameraTransform() const { return *_virtualCameraTransform; }
    const Vector3& LastMainCameraPosition() const { return _lastMainCameraPosition; }
    const Quaternion& DefaultRotation() const { return _defaultRotation; }
    const std::array<Plane, 6>& CurrentMainCameraFrustumPlanes(); // worked out once a frame, when asked for

    float Angle() const { return LookAngle; }
    void SetAngle(float angle);       // the rig is not turned: who calls this sets its rotation too
    void SetTargetAngle(float angle); // smoothly
    void CameraToDefaultAngle() { SetAngle(DefaultAngle); }

    void SyncClipPlaneForSceneCameras();
    void SetFarClipForFrontSceneCameras(float farClipDistance);
    void SetEnableStateForSceneCameras(bool enabled);
    void ForceMoveCameraToVirtualCamera(); // at once

    void AddNewJolt(float time, float amplitude, const Vector3& pos);
    void ClearAllJolts();

private:
    struct JoltDesc {
        float effectTime = 0, lastEffectTime = 0, amplitude = 0; // the second is what is left
        Vector3 pos;
    };

    void ControlScroll(const TouchControl& touches);
    void ApplyTilt();
    void UpdateJolting();
    void OnMainCameraRendered(Camera& camera);

    Handle<GameCamera> _gameCamera;
    Handle<Transform> _virtualCameraTransform;
    Vector3 _lastMainCameraPosition;
    Quaternion _defaultRotation;
    float _lastScroll = 1;  // the angle that the rig has
    Vector3 cachedPosition; // the ground about which it tilts
    std::optional<std::array<Plane, 6>> m_currentMainCameraFrustumPlanes;
    std::vector<JoltDesc> m_JoltDescList;
    float m_currentJoltingTime = 0;
    std::optional<Vector3> m_cameraLocalPosBeforeJolting;

    BOOST_DESCRIBE_CLASS(CameraViewControl, (Component),
                         (mainCamera, AddititionalCameraArray, CameraScrollLimits, TutorModeViewLimits,
                          AsteroidsModeViewLimits, CameraJoltingXPosOffsetCurve, CameraJoltingYPosOffsetCurve,
                          CameraScrollSpeed, CameraScrollLerpSpeed, ScrollMinForce, verticalDeviation),
                         (), (_virtualCameraTransform))
};

} // namespace orvanta
