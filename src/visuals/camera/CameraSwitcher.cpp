/*
 * Picks the live virtual camera by priority and hands the view back to the rig on a touch. While
 * another camera is live, the rig's position follows the ground point in that camera's view. The
 * switch back then works out zoom, tilt and turn from the live view, and raises the rig's own
 * camera only when all of them are set.
 */
#include "visuals/camera/CameraSwitcher.h"

#include "core/values/MathUtil.h"
#include "engine/motion/VirtualCamera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/ReplayCameraTargetControl.h"

namespace orvanta {

static const Registered<CameraSwitcher> registered;

CameraSwitcher::~CameraSwitcher() = default;

void CameraSwitcher::OnCreate() {
    SetCameraActive(*_controlCamera);
}

void CameraSwitcher::OnEnable() {
    _gameCamera->DragControl()->OnAnyTouchCallback.Add(this, &CameraSwitcher::OnAnyTouch);
}

void CameraSwitcher::OnDisable() {
    // The rig or its drag control may already be gone when this one is disabled.
    if (_gameCamera && _gameCamera->DragControl())
        _gameCamera->DragControl()->OnAnyTouchCallback.Remove(this, &CameraSwitcher::OnAnyTouch);
}

void CameraSwitcher::OnAnyTouch() {
    if (!InControl()) SwitchToControl();
}

void CameraSwitcher::OnLateFrame() {
    if (!InControl()) _gameCamera->DragControl()->SetPosition(MathUtil::ForwardGroundIntersection(*_brainTransform));
}

void CameraSwitcher::SetReplayCameraTargetControl(ReplayCameraTargetControl& control) {
    _replayCameraTargetControl = &control;
}

bool CameraSwitcher::InControl() const {
    return _controlCamera->Priority() == HIGH_PRIORITY;
}

// All known cameras are lowered first, as the new one may be among them. A camera joins the list
// when it is first made active, and no later call adds it twice.
void CameraSwitcher::SetCameraActive(VirtualCamera& activeCamera) {
    for (const Handle<VirtualCamera>& camera : _cameras)
        if (camera) camera->SetPriority(LOW_PRIORITY);
    activeCamera.SetPriority(HIGH_PRIORITY);
    if (std::find(_cameras.begin(), _cameras.end(), &activeCamera) == _cameras.end())
        _cameras.emplace_back(&activeCamera);
}

void CameraSwitcher::SwitchToControl() {
    if (_replayCameraTargetControl) _replayCameraTargetControl->SetEnabled(false);
    const Transform& live = *_brainTransform;
    const Vector3 focus = MathUtil::ForwardGroundIntersection(live);

    // The place on the zoom line that is as far from the focus as the live camera
    CameraHeightControl& height = *_gameCamera->HeightControl();
    const Vector3 closest = height.positions[0], farthest = height.positions[1];
    const std::vector<Vector3> places =
        MathUtil::LineSphereIntersections(closest, farthest, Length(live.Position() - focus));
    // The line can cut the sphere twice, and the upper place is taken.
    const auto highest = std::max_element(places.begin(), places.end(), [](auto& a, auto& b) { return a.y < b.y; });
    const Vector3 place = places.empty() ? Vector3{} : *highest;
    // How far the zoom place leans from the vertical, less how far the live view does: 45 and 30
    // degrees give a pitch of 15.
    const float pitch = Angle(place, Vector3{0, 1, 0}) - Angle(live.Forward(), Vector3{0, -1, 0});

    // Heights of 10 and 50 with a place at 30 give 0.5.
    height.SetPercent((place.y - closest.y) / (farthest.y - closest.y));
    _gameCamera->DragControl()->SetPosition(focus);
    SetRotation(pitch, live.Euler().y);
    SetCameraActive(*_controlCamera);
}

// SetAngle leaves the view no step to apply, so the rig is tilted here. The yaw comes first,
// because SetEuler replaces the whole rotation; a yaw of 30 sets the rig to 75. The angle is read
// back from the view since SetAngle clamps it.
void CameraSwitcher::SetRotation(float pitchAngle, float yawAngle) {
    constexpr float yawOfZoomLine = -45;
    const Vector3 axis = Normalized(Cross(_brainTransform->Forward(), {0, 1, 0}));
    CameraViewControl& view = *_gameCamera->ViewControl();
    view.SetAngle(pitchAngle);
    Transform& rig = _gameCamera->GetTransform();
    rig.SetEuler({0, yawAngle - yawOfZoomLine, 0});
    rig.RotateAround(rig.Position(), axis, -view.Angle());
}

} // namespace orvanta
