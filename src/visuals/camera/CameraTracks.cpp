/*
 * Records where the camera rests and later plays those poses back. The tracker samples the camera
 * each frame and stores a pose once it has held still long enough, keyed by time since the start.
 * The player turns such a map into tracks and runs them as children of one job, each easing from
 * the current pose to its waypoint. Both sides use the server's clock, and the tracks share the
 * static startTime, which Replay sets before it adds them.
 */
#include "visuals/camera/CameraTracks.h"

#include "engine/scene/Transform.h"
#include "render/quality/PerformanceMonitor.h"
#include "sync/queue/SyncQueue.h"
#include "ui/motion/Easing.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraRotationControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

// ---- Recording

bool WaypointTracker::IsSmallDifference(const Waypoint& a, const Waypoint& b) {
    // All four must stay below their limits: a move of 1.5 is small, but not together with a
    // height change of 0.2.
    return Length(a.Position() - b.Position()) < PositionTolerance &&
           std::abs(a.Percent() - b.Percent()) < heightTolerance && std::abs(a.Angle() - b.Angle()) < angleTolerance &&
           Angle(a.Rotation(), b.Rotation()) < rotationTolerance;
}

void WaypointTracker::Start(int64_t startTime) {
    _startTime = startTime;
    _waypoints = {};
    RestFrom(CameraPlayer::GetCurrentWaypoint(_gameCamera));
    PushWaypoint(_previousWaypoint);
    TrackCameraWaypoints(this, _job.Restart({_gameCamera.DestroyToken()})).Forget();
}

void WaypointTracker::Stop() {
    // A second Stop adds nothing. The final pose is stored before the loop is cancelled.
    if (!_job.IsRunning()) return;
    PushWaypoint(CameraPlayer::GetCurrentWaypoint(_gameCamera));
    _job.Cancel();
}

void WaypointTracker::PushCurrentWaypoint() {
    // Nothing has been stored before the first Start, so there is nothing to compare with.
    if (!_lastSavedWaypoint) return;
    const Waypoint sample = CameraPlayer::GetCurrentWaypoint(_gameCamera);
    if (!IsSmallDifference(sample, _lastSavedWaypoint->second)) PushWaypoint(sample);
}

// The loop does not keep the tracker alive: its destructor ends it.
Task<> WaypointTracker::TrackCameraWaypoints(Handle<WaypointTracker> tracker, CancellationToken token) {
    for (;;) {
        co_await Frame::Next(token);
        const Waypoint sample = CameraPlayer::GetCurrentWaypoint(tracker->_gameCamera);
        // A rest that began at 5000 is stored from 6001 on. Storing restarts the clock, so a
        // camera that stays put is stored again about every second.
        if (tracker->_previousTime + RestTime < tracker->_syncQueue.ServerTime()) {
            tracker->PushWaypoint(sample);
            co_await Frame::Next(token);
        }
        // Compared with the pose at the start of the rest, not with the last frame, so a slow
        // drift also ends the rest once it exceeds a tolerance.
        if (!IsSmallDifference(sample, tracker->_previousWaypoint)) tracker->RestFrom(sample);
    }
}

void WaypointTracker::RestFrom(const Waypoint& waypoint) {
    _previousWaypoint = waypoint;
    _previousTime = _syncQueue.ServerTime();
}

// A camera that goes on resting moves its entry to a later key.
void WaypointTracker::PushWaypoint(Waypoint waypoint) {
    // The count is tested first, as a restart empties the map but leaves the last saved entry
    // behind.
    if (_waypoints.Count() > 0 && IsSmallDifference(waypoint, _lastSavedWaypoint->second)) {
        _waypoints.Remove(_lastSavedWaypoint->first);
        // The stored pose is kept instead of the new sample, so small moves cannot creep away from
        // it unnoticed.
        waypoint = _lastSavedWaypoint->second;
    }
    // Dated back by the rest time: 11500 ms after the start gives key 10500. Within the first
    // second every key is 0, and the first pose there wins.
    const int64_t key = std::max<int64_t>(_syncQueue.ServerTime() - _startTime - RestTime, 0);
    if (_waypoints.Contains(key)) return;
    _waypoints.Set(key, waypoint);
    _lastSavedWaypoint = {key, waypoint};
    RestFrom(waypoint);
}

// ---- Playing

Track::Track(int64_t targetTime, const Waypoint& target, int64_t interval, SyncQueue& syncQueue, GameCamera& gameCamera,
             PerformanceMonitor& performanceMonitor)
    : _syncQueue(syncQueue)
    , _gameCamera(gameCamera)
    , _performanceMonitor(performanceMonitor)
    , _target(target)
    , _targetTime(targetTime)
    , _interval(interval) {}

// The rotation already contains the tilt. SetAngle only brings the view's own numbers into line,
// so that it does not tilt the rig again.
static void PutCameraOn(GameCamera& rig, const Waypoint& waypoint) {
    rig.DragControl()->SetPosition(waypoint.Position());
    rig.RotationControl()->SetRotation(waypoint.Rotation());
    rig.HeightControl()->SetPercent(waypoint.Percent());
    rig.ViewControl()->SetAngle(waypoint.Angle());
}

void Track::SetCameraToTheTargetPosition(GameCamera& gameCamera, const std::optional<Waypoint>& waypoint) {
    if (waypoint && waypoint->IsValid()) PutCameraOn(gameCamera, *waypoint);
}

// The parameter holds a reference to the track, which keeps it alive while the routine is
// suspended. An invalid target ends it without marking it finished.
Routine Track::Move(Ref<Track> self) {
    if (!_target.IsValid()) co_return;
    const Waypoint from = CameraPlayer::GetCurrentWaypoint(_gameCamera);
    // The tilt now shown; the waypoint above holds the one it is heading for.
    const float fromAngle = _gameCamera.ViewControl()->LookAngle;
    const EasingType easing =
        _performanceMonitor.CurrentStatus() < PerformanceStatus::Low ? EasingType::Sine : EasingType::Linear;
    const int64_t begun = _syncQueue.ServerTime();
    // Each frame shows the progress of the frame before it.
    for (int64_t progress = 0; _syncQueue.ServerTime() - CameraPlayer::startTime <= _targetTime; co_yield {}) {
        // 250 ms into an interval of 1000 feeds 0.25 to the easing. An interval of 0 counts as
        // complete, which avoids dividing by it.
        const float share = Easing::EaseInOut(_interval == 0 ? 1 : double(progress) / double(_interval), easing);
        progress = _syncQueue.ServerTime() - begun;
        PutCameraOn(_gameCamera,
                    {Lerp(from.Position(), _target.Position(), share),
                     Maths::Lerp(from.Percent(), _target.Percent(), share),
                     Lerp(from.Rotation(), _target.Rotation(), share), Maths::Lerp(fromAngle, _target.Angle(), share)});
    }
    _finished = true;
}

CameraPlayer::CameraPlayer(const WaypointMap& waypoints, SyncQueue& syncQueue, GameCamera& gameCamera,
                           PerformanceMonitor& performanceMonitor)
    : _syncQueue(syncQueue)
    , _gameCamera(gameCamera)
    , _performanceMonitor(performanceMonitor) {
    for (const auto& [key, waypoint] : waypoints) AddTrack(key, waypoint);
}

Waypoint CameraPlayer::GetCurrentWaypoint(GameCamera& gameCamera) {
    const Transform& rig = gameCamera.GetTransform();
    return {rig.Position(), gameCamera.HeightControl()->HeightPercent, rig.Rotation(),
            gameCamera.ViewControl()->LookAngleTo};
}

// The interval is the gap to the track before: after 3000, a key of 5000 gives 2000. Keys must
// therefore come in rising order.
Track& CameraPlayer::AddTrack(int64_t key, const Waypoint& waypoint) {
    const int64_t interval = key - std::exchange(_time, key);
    return *_tracks.emplace_back(New<Track>(key, waypoint, interval, _syncQueue, _gameCamera, _performanceMonitor));
}

Ref<Job> CameraPlayer::MakeReplayJob() {
    // Left unstarted, because Replay reaches the job through _replayJob, which the caller has yet
    // to assign.
    return Job::make(Replay(this), /*shouldStart=*/false);
}

Routine CameraPlayer::Replay(Handle<CameraPlayer> player) {
    if (!player || player->_tracks.empty()) co_return;
    startTime = player->_syncQueue.ServerTime();
    for (const Ref<Track>& track : player->_tracks) player->_replayJob->createAndAddChildJob(track->Move());
}

void CameraPlayer::Play() {
    if (_tracks.empty()) return;
    // A job that is already there is resumed. Stop empties the handle, so the next Play builds a
    // new one.
    if (_replayJob) return _replayJob->unpause();
    _replayJob = MakeReplayJob();
    _replayJob->start();
}

void CameraPlayer::Pause() {
    if (JobHelper::is_running(_replayJob)) _replayJob->pause();
}

void CameraPlayer::Stop() {
    if (JobHelper::is_running(_replayJob)) std::exchange(_replayJob, nullptr)->kill();
}

void CameraPlayer::AddTracks(const WaypointMap& waypoints) {
    const bool running = JobHelper::is_running(_replayJob);
    if (!running) _replayJob = MakeReplayJob();
    for (const auto& [key, waypoint] : waypoints) {
        // Batches may overlap: after 5000, the keys 4000 and 5000 are skipped and 7000 is added.
        if (key <= _time) continue;
        Track& track = AddTrack(key, waypoint);
        // A running job has already read the list and needs the new track handed to it; a new job
        // collects the whole list in Replay.
        if (running) _replayJob->createAndAddChildJob(track.Move());
    }
    if (!running) _replayJob->start();
}

} // namespace orvanta
