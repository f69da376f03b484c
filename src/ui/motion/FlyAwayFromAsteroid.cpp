/*
 * Takes the camera from the player, gives it a new view angle, then raises and turns it in one
 * smooth move. Start runs Fly as a task bound to the camera's life. Fly locks the camera and
 * switches its controls off, and Stop, which also ends a full flight, undoes both.
 */
#include "ui/motion/FlyAwayFromAsteroid.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Ref.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraLimitControl.h"
#include "visuals/camera/CameraRotationControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

void FlyAwayFromAsteroid::Start(float interval) {
    Fly(interval, _awayJob.Restart({Holder::GameCamera->DestroyToken()})).Forget();
}

void FlyAwayFromAsteroid::Stop() {
    _awayJob.Cancel();
    EnableCameraControls(true);
    Holder::GameCamera->UnlockCamera();
}

void FlyAwayFromAsteroid::EnableCameraControls(bool enable) {
    const GameCamera& camera = *Holder::GameCamera;
    CameraViewControl& view = *camera.ViewControl();
    // The view control stays on in both cases, because Fly still needs it to reach the target
    // angle and switches it off later itself.
    view.SetEnabled(true);
    view.CameraScrollSpeed = enable ? 7 : 2;
    view.CameraScrollLerpSpeed = enable ? 5 : 3;
    view.SetFarClipForFrontSceneCameras(enable ? 100 : 1000);
    camera.DragControl()->SetEnabled(enable);
    camera.LimitControl()->SetEnabled(enable);
    camera.RotationControl()->SetEnabled(enable);
    camera.HeightControl()->SetEnabled(enable);
}

Task<> FlyAwayFromAsteroid::Fly(float interval, CancellationToken token) {
    constexpr float lookAngle = 10, tiltTime = 0.3f;
    co_await Frame::Next(token);
    GameCamera& camera = *Holder::GameCamera;
    camera.LockCamera();
    EnableCameraControls(false);
    camera.ViewControl()->SetTargetAngle(lookAngle);
    co_await Frame::Delay(tiltTime, TimeKind::Game, token);
    camera.ViewControl()->SetEnabled(false);

    Transform& rig = camera.GetTransform();
    const Vector3 start = rig.Position(), angles = rig.Euler();
    // With an interval of 0 the loop is never entered, so the division by it does not happen.
    const float end = Time::Now() + interval;
    for (float time = 0; Time::Now() < end; time += Time::Delta()) {
        // Half a cosine wave starts and ends slowly: a quarter of the time gives about 0.15, and
        // half gives 0.5, which is 12.5 up and 45 degrees round.
        const float share = 0.5f - 0.5f * std::cos(std::numbers::pi_v<float> * std::min(time / interval, 1.0f));
        rig.SetPosition(start + Vector3{0, HEIGHT_UNDER_ASTEROID * share, 0});
        rig.SetEuler({angles.x, angles.y + ANGLE * share, angles.z});
        co_await Frame::Next(token);
    }
    Stop();
}

} // namespace orvanta
