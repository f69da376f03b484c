/*
 * Moves the game camera towards a target that may itself move or vanish, and lets callers wait for
 * what the camera shows. Move asks its source for the goal anew each frame and signals the arrival
 * once, but keeps following until it is cancelled or the target is gone. The waits move nothing,
 * and a lost target ends those for reaching and seeing it.
 */
#include "scripting/tutorial/AsyncTargetWatcher.h"

#include "app/signals/ScreenSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

Task<bool> AsyncTargetWatcher::Move(PositionSource target, float speed, std::optional<float> cameraTargetHeight,
                                    CancellationToken cancellationToken) {
    GameCamera& camera = _gameCamera.Get();
    const CancellationToken run = _current = _move.Restart({cancellationToken, camera.DestroyToken()});
    if (cameraTargetHeight) camera.HeightControl()->SetTargetPercent(*cameraTargetHeight);
    for (bool reached = false; !run.IsCancelled(); co_await Frame::Next()) {
        const std::optional<Vector3> goal = target();
        if (!goal) break;
        const Vector3 now = camera.GetTransform().Position();
        // This is a share of the way still left: speed 5 in a frame of 0.1 s covers half of it.
        // The clamp keeps a frame of 0.3 s, which would give 1.5, from overshooting.
        const float share = std::clamp(speed * Time::Delta(), 0.0f, 1.0f);
        camera.DragControl()->SetPositionWithinLimit(
            {now.x + (goal->x - now.x) * share, 0, now.z + (goal->z - now.z) * share});
        if (reached || !IsTargetReach(target)) continue;
        reached = true;
        StaticDependenciesHolder::Signals->Fire(OnCameraReachedTargetSignal{});
    }
    // True also when Stop, a newer move or a lost target ended it; the caller learns only of its
    // own cancellation.
    co_return !cancellationToken.IsCancelled();
}

void AsyncTargetWatcher::Stop(const CancellationToken& move) {
    // A newer move has cancelled this token, so a late caller cannot end a move that is not its
    // own.
    if (!move.IsCancelled()) Stop();
}

bool AsyncTargetWatcher::IsTargetReach(const PositionSource& target, float epsilon) const {
    const std::optional<Vector3> goal = target();
    if (!goal) return true;
    const Vector3 way = _gameCamera.Get().GetTransform().Position() - *goal;
    // Both sides are squared: with 2, an offset of (1, 1) has arrived, while (1.5, 0) gives 2.25
    // and has not.
    return way.x * way.x + way.z * way.z <= epsilon;
}

Task<> AsyncTargetWatcher::WaitTargetReached(PositionSource target, CancellationToken cancellationToken) {
    co_await Frame::Until([this, target] { return IsTargetReach(target); }, cancellationToken).Quietly();
}

Task<> AsyncTargetWatcher::WaitTargetVisible(PositionSource target, CancellationToken cancellationToken) {
    const auto isVisible = [this, target] {
        const std::optional<Vector3> goal = target();
        return !goal || _gameCamera.Get().IsPositionVisible(*goal);
    };
    co_await Frame::Until(isVisible, cancellationToken).Quietly();
}

Task<> AsyncTargetWatcher::WaitPlayerDrag(CancellationToken cancellationToken) {
    co_await Frame::Until([this] { return _gameCamera.Get().DragControl()->Dragging(); }, cancellationToken).Quietly();
}

} // namespace orvanta
