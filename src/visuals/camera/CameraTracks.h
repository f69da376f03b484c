#pragma once

#include "core/tasks/Job.h"
#include "sync/records/Waypoint.h"

namespace orvanta {

class GameCamera;
class PerformanceMonitor;
class SyncQueue;

// The camera's poses by the milliseconds since a battle began, in order.
using WaypointMap = OrderedMap<int64_t, Waypoint>;

// Notes where the camera rests during a battle, for its replay.
class WaypointTracker : public RefCounted {
public:
    static constexpr float PositionTolerance = 2, heightTolerance = 0.1f, angleTolerance = 10, rotationTolerance = 15;
    static constexpr int64_t RestTime = 1000; // ms

    WaypointTracker(GameCamera& gameCamera, SyncQueue& syncQueue) : _gameCamera(gameCamera), _syncQueue(syncQueue) {}
    ~WaypointTracker() override { _job.Cancel(); }

    void Start(int64_t startTime);
    void Stop();
    void PushCurrentWaypoint(); // unless it is where the last one is
    const WaypointMap& GetWaypoints() const { return _waypoints; }
    static bool IsSmallDifference(const Waypoint& a, const Waypoint& b);

private:
    static Task<> TrackCameraWaypoints(Handle<WaypointTracker> tracker, CancellationToken token);
    void PushWaypoint(Waypoint waypoint);
    void RestFrom(const Waypoint& waypoint);

    GameCamera& _gameCamera;
    SyncQueue& _syncQueue;
    WaypointMap _waypoints;
    int64_t _startTime = 0, _previousTime = 0;
    RunSlot _job;
    std::optional<std::pair<int64_t, Waypoint>> _lastSavedWaypoint;
    Waypoint _previousWaypoint;
};

class Track : public RefCounted { // moves the camera from where it is towards one waypoint, by the server's clock
public:
    Track(int64_t targetTime, const Waypoint& target, int64_t interval, SyncQueue& syncQueue, GameCamera& gameCamera,
          PerformanceMonitor& performanceMonitor);

    Routine Move() { return Move(Ref(this)); }
    bool Finished() const { return _finished; }
    static void SetCameraToTheTargetPosition(GameCamera& gameCamera, const std::optional<Waypoint>& waypoint);

private:
    Routine Move(Ref<Track> self);

    SyncQueue& _syncQueue;
    GameCamera& _gameCamera;
    PerformanceMonitor& _performanceMonitor;
    Waypoint _target;
    int64_t _targetTime, _interval;
    bool _finished = false;
};

class CameraPlayer : public RefCounted { // plays the waypoints of a replay or a stream, one track after the other
public:
    static inline int64_t startTime = 0; // of the replay that runs, by the server's clock

    CameraPlayer(const WaypointMap& waypoints, SyncQueue& syncQueue, GameCamera& gameCamera,
                 PerformanceMonitor& performanceMonitor);

    bool Initialized() const { return !_tracks.empty(); }
    void Play();
    void Pause();
    void Stop();
    void AddTracks(const WaypointMap& waypoints); // those that are newer than the last
    static Waypoint GetCurrentWaypoint(GameCamera& gameCamera);

private:
    Track& AddTrack(int64_t key, const Waypoint& waypoint);
    Ref<Job> MakeReplayJob();
    static Routine Replay(Handle<CameraPlayer> player);

    SyncQueue& _syncQueue;
    GameCamera& _gameCamera;
    PerformanceMonitor& _performanceMonitor;
    std::vector<Ref<Track>> _tracks;
    Ref<Job> _replayJob;
    int64_t _time = 0; // the last track's key
};

} // namespace orvanta
