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
    // They count degrees of tilt.
    MinMax CameraScrollLimits, TutorModeViewLimits{-50, 50}, AsteroidsModeViewLimits{-50, 50};
    AnimationCurve CameraJoltingXPosOffsetCurve, CameraJoltingYPosOffsetCurve;
    float CameraScrollSpeed = 10, CameraScrollLerpSpeed = 20, ScrollMinForce = 5;
    // Two fingers may be off level by so many degrees and still tilt the camera.
    float verticalDeviation = 15;
    bool scrolling = false, scrolling_happened = false;
    float LookAngleTo = 0, LookAngle = 0;
    // Somebody else moves the main camera.
    bool LockSetTransformOnLateUpdate = false;

    Transform& mainCameraTransform() const { return *_virtualCameraTransform; }
    const Vector3& LastMainCameraPosition() const { return _lastMainCameraPosition; }
    const Quaternion& DefaultRotation() const { return _defaultRotation; }
    // The planes are worked out once a frame, when they are asked for.
    const std::array<Plane, 6>& CurrentMainCameraFrustumPlanes();

    float Angle() const { return LookAngle; }
    // The rig is not turned, so who calls this sets its rotation too.
    void SetAngle(float angle);
    // The angle changes smoothly.
    void SetTargetAngle(float angle);
    void CameraToDefaultAngle() { SetAngle(DefaultAngle); }

    void SyncClipPlaneForSceneCameras();
    void SetFarClipForFrontSceneCameras(float farClipDistance);
    void SetEnableStateForSceneCameras(bool enabled);
    void ForceMoveCameraToVirtualCamera();

    void AddNewJolt(float time, float amplitude, const Vector3& pos);
    void ClearAllJolts();

private:
    struct JoltDesc {
        // The second is what is left of the effect.
        float effectTime = 0, lastEffectTime = 0, amplitude = 0;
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
    // It is the angle that the rig has.
    float _lastScroll = 1;
    // It is the ground about which the camera tilts.
    Vector3 cachedPosition;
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
