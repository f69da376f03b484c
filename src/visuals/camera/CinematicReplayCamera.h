#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class GameCamera;
class ReplayCameraTargetControl;
class SyncQueue;
class Unit;

class ITimeProvider {
public:
    virtual ~ITimeProvider() = default;
    virtual int64_t Time() const = 0; // ms
};

class CameraTargetGroupItem : public Component { // an invisible point that the replay's camera keeps in view
public:
    ~CameraTargetGroupItem() override;

    void Init(const ITimeProvider& timeProvider) { _timeProvider = &timeProvider; }
    Task<> Move(Vector3 target, int64_t reachTime, CancellationToken token);
    Task<> Follow(Handle<Unit> unit, CancellationToken token); // while it lives
    Task<> MoveToCameraCenter(Handle<ReplayCameraTargetControl> control, CancellationToken token);

private:
    const ITimeProvider* _timeProvider = nullptr;
    Vector3 _velocity;

    BOOST_DESCRIBE_CLASS(CameraTargetGroupItem, (Component), (), (), ())
};

// The camera of replays: after a flight over the base it frames what is deployed. Each unit gets a target that flies to
// where it will land, follows it, and drifts back to the others when it has fallen.
class CinematicReplayCamera : public ITimeProvider {
public:
    static constexpr int64_t TRANSITION_DURATION = 1000, WAIT_UNIT_GAME_OBJECT_TIME = 500, PERK_WAIT_TIME = 2000; // ms
    static inline bool AutoReplayEnabled = true; // else replays show what the attacker saw

    CinematicReplayCamera(ReplayCameraTargetControl& replayCamera, SyncQueue& syncQueue, GameCamera& gameCamera);
    ~CinematicReplayCamera() override { _cancellationTokenSource.Cancel(); }

    int64_t Time() const override; // since the battle began
    bool IsPlaying() const { return _isPlaying; }
    // The cameras' template counts from that middle, in that radius.
    void SetBase(const Vector3& middle, float radius);
    Task<> PrepareReplay(Vector3 firstDeployPosition, Vector3 commandCenterPosition, float duration,
                         CancellationToken token);
    void StartReplay(int64_t battleStartTime);
    void AddUnitToReplay(Unit& unit, const Vector3& deployPosition, int64_t deployTime);
    void StopReplay();

    void EnableReplayCamera() { SetReplayCameraEnabled(true); }
    void DisableReplayCamera() { SetReplayCameraEnabled(false); }
    void EnableIntroCamera();
    void DisableIntroCamera();

private:
    struct ReplayTarget {
        Handle<orvanta::Unit> Unit;
        std::string Id;
        int64_t DeployTime = 0, IdleTime = 0;
        Vector3 DeployPosition;
        float Weight = 1;
    };

    void SetReplayCameraEnabled(bool enabled);
    Task<> Wait(int64_t until, CancellationToken token);
    Task<> RunTarget(ReplayTarget record, CancellationToken token);
    CameraTargetGroupItem& SpawnCameraTarget(std::string_view unitId);

    ReplayCameraTargetControl& _replayCamera;
    SyncQueue& _syncQueue;
    GameCamera& _gameCamera;
    int64_t _battleStartTime = 0;
    bool _isPlaying = false;
    CancellationSource _cancellationTokenSource = CancellationSource::Create();
};

} // namespace orvanta
