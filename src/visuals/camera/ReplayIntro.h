#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class VirtualCamera;

// Before a replay: a flight from the command center, over the map's middle, to where the first unit will land.
class ReplayIntro : public Component {
public:
    ~ReplayIntro() override;

    orvanta::VirtualCamera& VirtualCamera() const;
    void EnableIntroCamera();
    void DisableIntroCamera();
    void LookAt(const Vector3& point);
    Task<> FlyAroundBase(Vector3 commandCenterPosition, Vector3 firstDeployPosition, float duration,
                         CancellationToken token);
    void Restore(); // the poses that it had at the first call

    static Vector3 CubicCurve(const Vector3& a, const Vector3& b, const Vector3& c, float t); // a quadratic one
    static float VectorToAngle(const Vector3& direction); // +z is 0 degrees, +x is 90
    static Vector3 AngleToVector(float angle);

private:
    struct ReplayIntroDefaults {
        Vector3 _cameraPosition, _targetPosition, _transposerFollowOffset;
        Quaternion _cameraRotation, _targetRotation;
    };

    Handle<orvanta::VirtualCamera> _virtualCamera;
    Handle<Transform> _cameraTarget;
    AnimationCurve _distanceOverTime, _angleInterpolation; // over the share of the flight
    std::optional<ReplayIntroDefaults> _replayIntroDefaults;

    BOOST_DESCRIBE_CLASS(ReplayIntro, (Component), (), (),
                         (_virtualCamera, _cameraTarget, _distanceOverTime, _angleInterpolation))
};

} // namespace orvanta
