/*
 * Glides the camera's drag position towards a point or a transform. Both forms of SetTarget stop
 * the old watch and store the settings, and StartWatch then launches the loop in Watch unless one
 * is running. A watch that is not persistent listens for touches and ends through Stop.
 */
#include "visuals/camera/TargetWatcher.h"

#include "engine/base/tasks/Frame.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

void TargetWatcher::SetTarget(Transform* target, bool shouldStart, bool persistent, float speed,
                              std::optional<float> cameraTargetHeight) {
    // The other form stops the old watch and clears _targetIsTransform, so the target and the flag
    // must be set after it. The old point is handed back in unchanged.
    SetTarget(_targetPosition, /*shouldStart=*/false, persistent, speed, cameraTargetHeight);
    Target = target;
    _targetIsTransform = true;
    if (target && shouldStart) StartWatch();
}

void TargetWatcher::SetTarget(const Vector3& point, bool shouldStart, bool persistent, float speed,
                              std::optional<float> cameraTargetHeight) {
    // Stop clears _persistent, so it has to come before the new value is stored.
    Stop();
    _persistent = persistent;
    _speed = speed;
    _cameraTargetHeight = cameraTargetHeight;
    _targetPosition = point;
    _targetIsTransform = false;
    if (shouldStart) StartWatch();
}

void TargetWatcher::StartWatch() {
    if (_watchJob.IsRunning()) return;
    if (!_persistent) _gameCamera.DragControl()->OnAnyTouchCallback.Add(this, &TargetWatcher::Stop);
    Watch(_watchJob.Restart({_gameCamera.DestroyToken()})).Forget();
    if (_cameraTargetHeight) _gameCamera.HeightControl()->SetTargetPercent(*_cameraTargetHeight);
}

void TargetWatcher::Stop() {
    if (!_watchJob.IsRunning()) return;
    if (CameraDragControl* drag = _gameCamera.DragControl())
        drag->OnAnyTouchCallback.Remove(this, &TargetWatcher::Stop);
    _watchJob.Cancel();
    // A watch that StartWatch alone takes up again is therefore no longer persistent.
    _persistent = false;
}

Task<> TargetWatcher::Watch(CancellationToken token) {
    // The goal outlives a frame, so if the target goes away the glide carries on to its last known
    // position. A paused frame still passes through the wait here.
    for (Vector3 goal = _targetPosition;; co_await Frame::Next(token)) {
        if (_targetIsTransform && Target) goal = Target->Position();
        if (_persistent && TouchControl::isInstantinated() && TouchControl::instance()->TouchCount() > 0) continue;
        CameraDragControl& drag = *_gameCamera.DragControl();
        // At a speed of 0.75 a frame of 0.02 seconds covers 1.5 percent of the way that is left,
        // so the camera slows down as it gets near.
        const Vector3 next = Lerp(drag.Position(), goal, _speed * Time::Delta());
        drag.SetPositionWithinLimit({next.x, 0, next.z});
    }
}

bool TargetWatcher::IsTargetReach(float epsilon) const {
    if (!Target) return false;
    const Vector3 way = Target->Position() - _gameCamera.GetTransform().Position();
    // Height does not count. An epsilon of 4 accepts a distance of 2.
    return way.x * way.x + way.z * way.z <= epsilon;
}

} // namespace orvanta
