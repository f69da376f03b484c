/*
 * Flies a camera target over the base along a curve, while its bearing and the follow camera's
 * distance run on curves of their own over the same share of the time. FlyAroundBase does not
 * switch the camera on or off; that is left to callers. Restore should run before the first
 * flight, since its first call records the poses that later calls put back.
 */
#include "visuals/camera/ReplayIntro.h"

#include "engine/base/tasks/Frame.h"
#include "engine/motion/VirtualCamera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<ReplayIntro> registered;

ReplayIntro::~ReplayIntro() = default;

VirtualCamera& ReplayIntro::VirtualCamera() const {
    return *_virtualCamera;
}

void ReplayIntro::EnableIntroCamera() {
    _virtualCamera->SetEnabled(true);
}

void ReplayIntro::DisableIntroCamera() {
    _virtualCamera->SetEnabled(false);
}

void ReplayIntro::LookAt(const Vector3& point) {
    _cameraTarget->LookAt(point);
}

Vector3 ReplayIntro::CubicCurve(const Vector3& a, const Vector3& b, const Vector3& c, float t) {
    // The curve starts at a, ends at c and is only drawn towards b: at t = 0.5 the weights are
    // 0.25, 0.5 and 0.25.
    return Lerp(Lerp(a, b, t), Lerp(b, c, t), t);
}

float ReplayIntro::VectorToAngle(const Vector3& direction) {
    const float angle = Angle(direction, Vector3{0, 0, 1});
    // The measured angle has no side, so the sign of x supplies it: (-1, 0, 0) measures 90 and
    // becomes 270.
    return direction.x < 0 ? 360 - angle : angle;
}

Vector3 ReplayIntro::AngleToVector(float angle) {
    return {std::sin(angle * Maths::ToRadians), 0, std::cos(angle * Maths::ToRadians)};
}

Task<> ReplayIntro::FlyAroundBase(Vector3 commandCenterPosition, Vector3 firstDeployPosition, float duration,
                                  CancellationToken token) {
    // This has a length of 1, so the distance curve alone decides how far away the camera is.
    constexpr Vector3 aboveAndBehind{0, 0.70710677f, -0.70710677f};
    // A landing point at (20, 0, 0) gives the direction (-1, 0, 0), so the flight ends looking
    // along 270 degrees, back to the middle.
    const float startBearing = VectorToAngle(commandCenterPosition),
                endBearing = VectorToAngle(-Normalized(firstDeployPosition));
    // A duration of 0 skips the loop, so the share never divides by zero. The share stays below 1,
    // which leaves the last pose just short of the landing point.
    for (float elapsed = 0; elapsed < duration && !token.IsCancelled(); elapsed += Time::Delta()) {
        const float share = elapsed / duration;
        const float bearing =
            Maths::Lerp(startBearing, endBearing, _angleInterpolation.Evaluate(share)); // also the long way round
        _cameraTarget->SetPositionAndRotation(CubicCurve(commandCenterPosition, {}, firstDeployPosition, share),
                                              LookRotation(AngleToVector(bearing)));
        if (FollowBody* body = _virtualCamera->Body())
            body->SetOffset(aboveAndBehind * _distanceOverTime.Evaluate(share));
        co_await Frame::Next(DestroyToken());
    }
}

void ReplayIntro::Restore() {
    Transform& camera = _virtualCamera->GetTransform();
    FollowBody* body = _virtualCamera->Body();
    // Recording again after a flight would turn the pose at its end into the default.
    if (!_replayIntroDefaults)
        _replayIntroDefaults = {camera.Position(), _cameraTarget->Position(), body ? body->Offset() : Vector3(),
                                camera.Rotation(), _cameraTarget->Rotation()};
    const ReplayIntroDefaults& defaults = *_replayIntroDefaults;
    camera.SetPositionAndRotation(defaults._cameraPosition, defaults._cameraRotation);
    if (body) body->SetOffset(defaults._transposerFollowOffset);
    _cameraTarget->SetPositionAndRotation(defaults._targetPosition, defaults._targetRotation);
}

} // namespace orvanta
