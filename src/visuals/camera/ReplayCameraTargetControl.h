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
    Vector3 TargetDirection() const; // from the group to the map's middle

    void AddTarget(Transform& target, float weight);
    void RemoveTarget(Transform* target); // and destroys it; the last one stays until another comes
    void ClearTargets();
    void SetFirstTarget(const Vector3& point);
    void SetCameraForward(const Vector3& forward);
    void RestoreDefaults();

private:
    float Sway(float period) const; // -1 to 1

    Handle<VirtualCamera> _camera;
    Handle<ReplayIntro> _introCamera;
    Handle<TargetGroup> _cameraTarget;
    float _offsetSinPeriod = 0, _offsetAmplitude = 0; // seconds, degrees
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
