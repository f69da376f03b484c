#pragma once

#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class GameCamera;

// Moves the map's camera for tutorials, a share of the way each frame, and follows what it has reached. It has one move
// at a time; a new one ends the last.
class AsyncTargetWatcher {
public:
    // Gives none when its target is gone.
    using PositionSource = std::function<std::optional<Vector3>()>;

    explicit AsyncTargetWatcher(Lazy<GameCamera>& gameCamera) : _gameCamera(gameCamera) {}

    // Gives false when the caller has cancelled it.
    Task<bool> Move(PositionSource target, float speed, std::optional<float> cameraTargetHeight,
                    CancellationToken cancellationToken);
    void Stop() { _move.Cancel(); }
    CancellationToken CurrentMove() const { return _current; }
    // Nothing stops when another move has begun.
    void Stop(const CancellationToken& move);
    // The limit applies to the squared distance on the ground.
    bool IsTargetReach(const PositionSource& target, float epsilon = 2) const;
    Task<> WaitTargetReached(PositionSource target, CancellationToken cancellationToken);
    Task<> WaitTargetVisible(PositionSource target, CancellationToken cancellationToken);
    Task<> WaitPlayerDrag(CancellationToken cancellationToken);

private:
    Lazy<GameCamera>& _gameCamera;
    RunSlot _move;
    CancellationToken _current;
};

} // namespace orvanta
