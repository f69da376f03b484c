/*
 * Steers a follow camera through a target group. Each late frame turns the group smoothly towards
 * the map's middle and moves the camera's offset along sine waves, which share the phase in
 * _sinParam. RemoveTarget will not take out the last member but remembers it in _lastTarget, and
 * the next AddTarget drops it.
 */
#include "visuals/camera/ReplayCameraTargetControl.h"

#include "engine/motion/VirtualCamera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/ReplayIntro.h"

namespace orvanta {

static const Registered<ReplayCameraTargetControl> registered;

ReplayCameraTargetControl::~ReplayCameraTargetControl() = default;

void ReplayCameraTargetControl::Initialize() {
    // The member that the group starts with counts as a placeholder, which the first added target
    // replaces.
    if (!_cameraTarget->Members().empty()) _lastTarget = _cameraTarget->Members()[0].Target;
    RestoreDefaults();
}

VirtualCamera& ReplayCameraTargetControl::MasterCamera() const {
    return *_camera;
}

ReplayIntro& ReplayCameraTargetControl::IntroCamera() const {
    return *_introCamera;
}

Vector3 ReplayCameraTargetControl::TargetGroupCenter() const {
    return _cameraTarget->Center();
}

Vector3 ReplayCameraTargetControl::TargetDirection() const {
    return -Normalized(_cameraTarget->GetTransform().Position());
}

void ReplayCameraTargetControl::AddTarget(Transform& target, float weight) {
    // This is counted before the add, when a kept member is still alone.
    const bool replacesKept = _cameraTarget->Members().size() == 1;
    _cameraTarget->Add(target, weight, /*radius=*/2);
    // The new target has to be in first, or RemoveTarget would see a single member and keep it. If
    // nothing was kept, the null target makes this call do nothing.
    if (replacesKept) RemoveTarget(std::exchange(_lastTarget, {}).Get());
}

void ReplayCameraTargetControl::RemoveTarget(Transform* target) {
    if (!target) return;
    if (_cameraTarget->Members().size() == 1 && _cameraTarget->Members()[0].Target == target) {
        _lastTarget = target;
        return;
    }
    _cameraTarget->Remove(*target);
    DestroyObject(&target->GetSceneObject());
}

void ReplayCameraTargetControl::ClearTargets() {
    // The loop walks a copy, since RemoveTarget changes the group. Of three live targets two are
    // destroyed, and the third stays as the placeholder.
    for (const TargetGroupMember& member : std::vector(_cameraTarget->Members())) RemoveTarget(member.Target.Get());
}

void ReplayCameraTargetControl::SetFirstTarget(const Vector3& point) {
    for (const TargetGroupMember& member : _cameraTarget->Members())
        if (member.Target) member.Target->SetPosition(point);
    if (Length(point) > 0) SetCameraForward(-Normalized(point)); // The base is in sight from the first frame.
}

void ReplayCameraTargetControl::SetCameraForward(const Vector3& forward) {
    _cameraTarget->GetTransform().SetRotation(LookRotation(forward));
}

void ReplayCameraTargetControl::RestoreDefaults() {
    _sinParam = 0;
    _introCamera->Restore();
}

float ReplayCameraTargetControl::Sway(float period) const {
    // The phase grows by two pi per second, so a period of 8 makes one full wave in 8 seconds. A
    // period of 0 means no sway, not a division by zero.
    return period != 0 ? std::sin(_sinParam / period) : 0;
}

void ReplayCameraTargetControl::OnLateFrame() {
    const float seconds = std::min(Time::Delta(), Time::UnscaledDelta()); // A fast replay must not sway.
    const Vector3 desired = ReplayIntro::AngleToVector(ReplayIntro::VectorToAngle(TargetDirection()) +
                                                       _offsetAmplitude * Sway(_offsetSinPeriod));
    SetCameraForward(
        SmoothDamp(_cameraTarget->GetTransform().Forward(), desired, _rotationVelocity, /*smoothTime=*/1, seconds));
    // Sway's -1 to 1 becomes a share of 0 to 1: -1 gives the lowest height, 1 the highest, and a
    // period of 0 the middle.
    const float height = Maths::Lerp(_minHeight, _maxHeight, (1 + Sway(_heightSinPeriod)) / 2);
    const float distance = Maths::Lerp(_minDistance, _maxDistance, (1 + Sway(_distanceSinPeriod)) / 2);
    if (FollowBody* body = _camera->Body()) body->SetOffset({0, height, -distance});
    _sinParam += seconds * 2 * Maths::Pi;
}

} // namespace orvanta
