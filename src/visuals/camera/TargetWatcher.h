#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Cancellation.h"

namespace orvanta {

class GameCamera;
class Transform;

// Glides the camera towards an object or a point, and keeps it there. A touch ends the watch, or pauses a persistent
// one.
class TargetWatcher {
public:
    static constexpr float DEFAULT_SPEED = 0.75f; // of the way that is left, per second

    explicit TargetWatcher(GameCamera& gameCamera) : _gameCamera(gameCamera) {}
    void Dispose() { Stop(); }

    Handle<Transform> Target;

    void SetTarget(Transform* target, bool shouldStart = true, bool persistent = false, float speed = DEFAULT_SPEED,
                   std::optional<float> cameraTargetHeight = {});
    void SetTarget(const Vector3& point, bool shouldStart = true, bool persistent = false, float speed = DEFAULT_SPEED,
                   std::optional<float> cameraTargetHeight = {});
    void ResetTarget() { SetTarget(nullptr); }
    void StartWatch();
    void Stop();
    bool IsTargetReach(float epsilon) const; // a squared distance

private:
    Task<> Watch(CancellationToken token);

    GameCamera& _gameCamera;
    float _speed = DEFAULT_SPEED;
    RunSlot _watchJob;
    bool _persistent = false, _targetIsTransform = false;
    std::optional<float> _cameraTargetHeight;
    Vector3 _targetPosition;
};

} // namespace orvanta
