#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ReplayIntro;
class TargetGroup;
class VirtualCamera;

// Frames the group of the replay's targets from behind, looking inwards, and sways slowly. The group is never empty.
class ReplayCameraTargetControl : public Component {
public:
    ~ReplayCameraTargetControl() override;
    void Initialize();
    void OnLateFrame() override;

    VirtualCamera& MasterCamera() const;
    ReplayIntro& IntroCamera() const;
    Vector3 TargetGroupCenter() const;
    // The direction leads from the group to the map's middle.
    Vector3 TargetDirection() const;

    void AddTarget(Transform& target, float weight);
    // The target is also destroyed, but the last one stays until another comes.
    void RemoveTarget(Transform* target);
    void ClearTargets();
    void SetFirstTarget(const Vector3& point);
    void SetCameraForward(const Vector3& forward);
    void RestoreDefaults();

private:
    // Gives a value from -1 to 1.
    float Sway(float period) const;

    Handle<VirtualCamera> _camera;
    Handle<ReplayIntro> _introCamera;
    Handle<TargetGroup> _cameraTarget;
    // The period counts seconds, the amplitude degrees.
    float _offsetSinPeriod = 0, _offsetAmplitude = 0;
    float _heightSinPeriod = 0, _minHeight = 0, _maxHeight = 0;
    float _distanceSinPeriod = 0, _minDistance = 0, _maxDistance = 0;
    Handle<Transform> _lastTarget;
    Vector3 _rotationVelocity;
    float _sinParam = 0;

    BOOST_DESCRIBE_CLASS(ReplayCameraTargetControl, (Component), (), (),
                         (_camera, _introCamera, _cameraTarget, _offsetSinPeriod, _offsetAmplitude, _heightSinPeriod,
                          _minHeight, _maxHeight, _distanceSinPeriod, _minDistance, _maxDistance))
};

} // namespace orvanta
