#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class GameCamera;

// Moves the map's camera for tutorials, a share of the way each frame, and follows what it has reached. It has one move
// at a time; a new one ends the last.
class AsyncTargetWatcher {
public:
    using PositionSource = std::function<std::optional<Vector3>()>; // none when its target is gone

    explicit AsyncTargetWatcher(Lazy<GameCamera>& gameCamera) : _gameCamera(gameCamera) {}

    Task<bool> Move(PositionSource target, float speed, std::optional<float> cameraTargetHeight,
                    CancellationToken cancellationToken); // false: the caller has cancelled it
    void Stop() { _move.Cancel(); }
    CancellationToken CurrentMove() const { return _current; }
    void Stop(const CancellationToken& move);                                  // unless another has begun
    bool IsTargetReach(const PositionSource& target, float epsilon = 2) const; // of the squared distance on the ground
    Task<> WaitTargetReached(PositionSource target, CancellationToken cancellationToken);
    Task<> WaitTargetVisible(PositionSource target, CancellationToken cancellationToken);
    Task<> WaitPlayerDrag(CancellationToken cancellationToken);

private:
    Lazy<GameCamera>& _gameCamera;
    RunSlot _move;
    CancellationToken _current;
};

} // namespace orvanta
