/*
 * Leads the camera of a replay in one of two ways: the cinematic camera films the fight itself, or
 * a player object runs the recorded waypoints. StartCameraJobs makes the choice when the fight
 * starts. TakeWaypoints empties the model's table, so waypoints that arrive later can be appended
 * by AddWaypoints without repeats. A stop drops what is still in the table and holds back new
 * waypoints for a while.
 */
#include "views/replay/ReplayViewHelper.h"

#include "battle/objects/MapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Transform.h"
#include "model/world/LibModel.h"
#include "render/quality/PerformanceMonitor.h"
#include "sync/queue/SyncQueue.h"
#include "views/battle/BattleMapView.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraTracks.h"
#include "visuals/camera/CinematicReplayCamera.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

namespace {

// Falls back to the cell position while the object has no model, and to the default point when
// there is no object.
Vector3 PlaceOf(const MapObject* building) {
    if (!building) return {};
    const SceneObject* model = building->GameObject();
    return model ? model->GetTransform().Position() : building->Position().ToVector3_XZ();
}

struct Circle {
    Vector3 Middle;
    float Radius = 0;
};

// Holds all that can be destroyed.
Circle CircleAroundBase(const BattleMapView& view) {
    std::vector<Vector3> places;
    for (const auto& [id, building] : view.MapObjectsGeneral) {
        if (!building->IgnoredInBattle()) places.push_back(building->Position().ToVector3_XZ());
    }
    Circle circle;
    if (!places.empty()) {
        const auto [left, right] = std::ranges::minmax(places, {}, &Vector3::x);
        const auto [front, back] = std::ranges::minmax(places, {}, &Vector3::z);
        // This is the centre of the bounding box, not the average, so a crowded corner doesn't
        // pull it: x from 4 to 20 gives 12 wherever the others stand.
        circle.Middle = {(left.x + right.x) / 2, 0, (front.z + back.z) / 2};
    }
    for (const Vector3& place : places) circle.Radius = std::max(circle.Radius, Length(place - circle.Middle));
    constexpr float aroundPlace = 2, smallest = 11; // Who attacks lands farther out than a new base reaches.
    // A farthest place at 10 gives 12, while one at 5 gives 7 and is raised to 11. With no places
    // the circle stays at the default point with radius 11.
    circle.Radius = std::max(circle.Radius + aroundPlace, smallest);
    return circle;
}

// A scene is told from close by: it shows the side of the base on which the fight will be.
Circle CloseUp(const Circle& base, const Vector3& landing) {
    constexpr float towardsLanding = 0.18f, radius = 7.8f;
    // A landing 30 away from the middle shifts it by 5.4. The radius passed in is at least 11, so
    // the result is 7.8.
    return {Lerp(base.Middle, landing, towardsLanding), std::min(base.Radius, radius)};
}

} // namespace

// A replay either films itself, or moves the camera as the attacker did.

bool ReplayViewHelper::UsesCinematicCamera() const {
    return !_isDefenceMission && CinematicReplayCamera::AutoReplayEnabled;
}

void ReplayViewHelper::PrepareCinematicCamera(BattleMapView& view) {
    // The list follows the log, which is grouped by key, so the earliest deploy needn't be the
    // first. An empty list leaves the default cell.
    const auto first = std::ranges::min_element(_deployData, {}, &DeployData::DeployTime);
    const Int2 firstCell = first != _deployData.end() ? first->DeployPosition : Int2();
    Circle base = CircleAroundBase(view);
    if (_libModel.ShowCutScene() > 0) base = CloseUp(base, firstCell.ToVector3_XZ());
    _cinematicReplayCamera.SetBase(base.Middle, base.Radius);
    _cinematicReplayCamera
        .PrepareReplay(firstCell.ToVector3_XZ(), PlaceOf(view.CommandCenter.get()),
                       static_cast<float>(GetDelayBeforeReplay()) / 1000, view.DestroyToken())
        .Forget();
}

void ReplayViewHelper::StartCameraJobs(BattleMapView& view, bool anyTouchHappened) {
    if (UsesCinematicCamera())
        _cinematicReplayCamera.StartReplay(view.BattleStartedTime());
    else if (!_isDefenceMission && !anyTouchHappened)
        PlayWaypoints();
}

WaypointMap ReplayViewHelper::TakeWaypoints() {
    WaypointMap waypoints;
    if (!_libModel.CameraWaypoints) return waypoints;
    for (const auto& [key, data] : *_libModel.CameraWaypoints) {
        const std::optional<int64_t> time = Strings::ParseLong(key);
        const std::optional<Waypoint> waypoint = Waypoint::FromData(data);
        if (time && waypoint) waypoints.Set(*time, *waypoint);
    }
    // Entries that couldn't be parsed are dropped here too, so they aren't tried again.
    _libModel.CameraWaypoints->Clear();
    return waypoints;
}

void ReplayViewHelper::PlayWaypoints() {
    const WaypointMap waypoints = TakeWaypoints();
    // Without waypoints no player is made, and a later AddWaypoints comes back here.
    if (waypoints.Count() == 0) return;
    _player = _container.Make<CameraPlayer>(waypoints);
    _player->Play();
}

void ReplayViewHelper::AddWaypoints() {
    // The flag is needed because the stop time starts at zero, which alone would look like a real
    // stop.
    if (_stopCalled && Time::Real() - _cameraStoppedAt <= PLAY_WAYPOINTS_RESTORE_TIMEOUT) return;
    if (!_player) return PlayWaypoints();
    if (const WaypointMap waypoints = TakeWaypoints(); waypoints.Count() > 0) _player->AddTracks(waypoints);
}

void ReplayViewHelper::StopCameraJobs() {
    _stopCalled = true;
    _cameraStoppedAt = Time::Real();
    _libModel.CameraWaypoints = nullptr;
    if (_player) _player->Stop();
}

void ReplayViewHelper::StopCameraJobsOnTouch(BattleMapView&) {
    StopCameraJobs();
    // The touch hands the camera back to the player, so the usual height check returns.
    CheckOutback(true);
}

void ReplayViewHelper::SetCameraToDefaultOrTargetPosition() {
    _cinematicReplayCamera.StopReplay();
    BattleViewHelperBase::SetCameraToDefaultOrTargetPosition();
}

// While the replay leads the camera, it may go nearer and farther than a player could.
void ReplayViewHelper::CheckOutback(bool enable) {
    if (CameraHeightControl* height = StaticDependenciesHolder::GameCamera->HeightControl())
        height->CheckOutback(enable);
}

} // namespace orvanta
