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
    // The poses are those that it had at the first call.
    void Restore();

    // The curve is a quadratic one, despite its name.
    static Vector3 CubicCurve(const Vector3& a, const Vector3& b, const Vector3& c, float t);
    // The direction +z is 0 degrees, and +x is 90.
    static float VectorToAngle(const Vector3& direction);
    static Vector3 AngleToVector(float angle);

private:
    struct ReplayIntroDefaults {
        Vector3 _cameraPosition, _targetPosition, _transposerFollowOffset;
        Quaternion _cameraRotation, _targetRotation;
    };

    Handle<orvanta::VirtualCamera> _virtualCamera;
    Handle<Transform> _cameraTarget;
    // They run over the share of the flight.
    AnimationCurve _distanceOverTime, _angleInterpolation;
    std::optional<ReplayIntroDefaults> _replayIntroDefaults;

    BOOST_DESCRIBE_CLASS(ReplayIntro, (Component), (), (),
                         (_virtualCamera, _cameraTarget, _distanceOverTime, _angleInterpolation))
};

} // namespace orvanta
