/*
 * Shows the devastator's aim marker, shots, ground burns and charge. Effects come from the pool
 * when first needed, are reused from shot to shot and go back in ReleaseAllElements. The marker
 * travels in legs: ShowAim and the search set the two end points, the start time and the length,
 * and MarkerRoutine moves the marker along them step by step. That job starts on entering the
 * attack state and is stopped on leaving it.
 */
#include "battle/defences/Devastator.h"

#include "core/tasks/Job.h"
#include "engine/scene/SceneObject.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/defences/DevastatorViewController.h"

namespace orvanta {

namespace {

constexpr std::string_view MARKER_PREFAB_NAME = "devastator_target_mark", BURST_PREFAB_NAME = "devast_groundBurn",
                           SHOT_PREFAB_NAME = "devastator_shot";
constexpr std::string_view DEVASTATOR_SHOT_SOUND = "devast_shot", DEVASTATOR_TARGETLOCK_SOUND = "devast_target_lock";

SceneObject* Request(std::string_view name, const Vector3& point) {
    return ObjectsPool::instance().request_obj_instance(std::string(name), "1", point, {}, ObjectPrefabType::Effect);
}

// Name, "1" and type must match those in Request, since the pool is given them for both calls.
// Emptying the handle makes the next use request a new object.
void Return(Handle<SceneObject>& effect, std::string_view name) {
    if (effect) ObjectsPool::instance().disable_obj(effect.Get(), name, "1", ObjectPrefabType::Effect);
    effect = {};
}

void RestartAt(Handle<SceneObject>& effect, std::string_view name, const Vector3& point) {
    if (!effect) effect = Request(name, point);
    if (!effect) return;
    // The effect is moved while it is off, so it starts again at the new point instead of jumping
    // there in view.
    effect->SetActive(false);
    effect->GetTransform().SetPosition(point);
    effect->SetActive(true);
}

} // namespace

Devastator::Devastator() = default;

Devastator::~Devastator() {
    // The routine works on this object's members, so it must not outlive the object.
    StopTargetMarkerMoveJob();
}

void Devastator::ShowAim(bool found, bool wasInBurst) {
    if (!GameObject()) return;
    // Outside a burst the marker goes on searching. Within one it glides to the chosen cell and
    // stays there.
    if (!_burstActive) {
        SetMarkerState(MARKER_SEARCH_STATE);
        StartMarkerSeaching();
    } else if (found) {
        _markerMode = MARKER_MODE::FIRE;
        StartMoveToPosition(splashCoord, MARKER_MOVE_BEFORE_SHOT_INTERVAL);
    }
    // Shots after the first of a burst stop here, so the lock sound and the fire look are not
    // repeated for each shot.
    if (!found || wasInBurst) return;
    SetMarkerState(MARKER_FIRE_STATE);
    MasterAudioHelper::Play3DSound(DEVASTATOR_TARGETLOCK_SOUND, splashCoord.ToVector3_XZ());
}

void Devastator::OnEnterAttackState() {
    TowerWithLimitedShots::OnEnterAttackState();
    if (!GameObject()) return;
    if (!JobHelper::is_running(_markerJob)) _markerJob = Job::make(MarkerRoutine());
    // While there is no marker this sets the mode but no leg; the routine then begins a search
    // itself once it finds the last leg's time over.
    StartMarkerSeaching();
}

void Devastator::OnLeaveAttackState() {
    TowerWithLimitedShots::OnLeaveAttackState();
    // The marker is hidden but not returned to the pool, so the next attack state can reuse it.
    SetMarkerState(MARKER_HIDE_STATE);
    StopTargetMarkerMoveJob();
}

void Devastator::StartMarkerSeaching() {
    _markerMode = MARKER_MODE::SEARCHING;
    // The search result moves the marker and nothing else; splashCoord and the target stay as they
    // are.
    StartMoveToPosition(SearchMaxHPCoordAndTarget().targetCoord, MARKER_UPDATE_INTERVAL);
}

void Devastator::StartMoveToPosition(Int2 cell, float length) {
    if (!cell.Inited || !_marker) return;
    // A leg starts from where the marker is now, so one that begins halfway through another causes
    // no jump.
    _markerFromPos = _marker->GetTransform().Position();
    _markerToPos = cell.ToVector3_XZ();
    _markerStartMoveTime = Time::Now();
    _markerMoveTimelenght = length;
}

void Devastator::SetMarkerState(int32_t state) {
    auto* animator = _marker ? _marker->GetComponent<AnimatorViewController_OV_Wex>() : nullptr;
    if (animator) animator->SetSpecialState(state, /*instantly=*/false);
}

Routine Devastator::MarkerRoutine() {
    if (!_marker) _marker = Request(MARKER_PREFAB_NAME, splashCoord.ToVector3_XZ());
    // With both ends at the same point the marker stands still until its first leg.
    if (_marker) _markerFromPos = _markerToPos = _marker->GetTransform().Position();
    SetMarkerState(MARKER_SEARCH_STATE);
    co_yield {};
    while (_marker) {
        // Only a searching marker starts a new leg when the old one is over. In FIRE mode it rests
        // on its cell.
        if (Time::Now() - _markerStartMoveTime >= _markerMoveTimelenght && _markerMode == MARKER_MODE::SEARCHING)
            StartMarkerSeaching();
        // The time is read again because a new search has just reset the start. With 0.15 gone of
        // a 0.3 leg, part is 0.5. A length of 0 takes the other branch, so nothing is divided by
        // it.
        const float elapsed = Time::Now() - _markerStartMoveTime;
        const float part = elapsed < _markerMoveTimelenght ? elapsed / _markerMoveTimelenght : 1;
        _marker->GetTransform().SetPosition(Lerp(_markerFromPos, _markerToPos, part));
        co_yield {};
    }
}

void Devastator::StopTargetMarkerMoveJob() {
    JobHelper::kill_job(std::exchange(_markerJob, nullptr));
}

void Devastator::MakeShotAt(Vector3 point) {
    if (!GameObject()) return;
    RestartAt(_shot, SHOT_PREFAB_NAME, point);
    RestartAt(_bursts[_currentBurstIndex], BURST_PREFAB_NAME, point);
    // The slots are used in the order 0, 1, 2, 0, so a fourth shot moves the oldest burn mark.
    _currentBurstIndex = (_currentBurstIndex + 1) % FIRE_COUNT;
    MasterAudioHelper::Play3DSound(DEVASTATOR_SHOT_SOUND, point);
}

void Devastator::HideAllBursts() {
    for (const Handle<SceneObject>& burst : _bursts) {
        if (burst) burst->SetActive(false);
    }
}

void Devastator::ReleaseAllElements() {
    // The job goes first, so that it cannot move a marker that is already back in the pool.
    StopTargetMarkerMoveJob();
    Return(_marker, MARKER_PREFAB_NAME);
    for (Handle<SceneObject>& burst : _bursts) Return(burst, BURST_PREFAB_NAME);
    Return(_shot, SHOT_PREFAB_NAME);
    _currentBurstIndex = 0;
}

void Devastator::Clear() {
    TowerWithLimitedShots::Clear();
    ReleaseAllElements();
}

void Devastator::AfterInstantiate() {
    TowerWithLimitedShots::AfterInstantiate();
    m_activeStateIsEnable = m_chargeStateIsEnable = false; // A new model starts with both switches off.
    UpdateFillLevel(/*smooth=*/false);
}

void Devastator::UpdateFillLevelImpl(float level, bool smooth) {
    auto* view = ViewPart<DevastatorViewController>();
    // Returning before the exchanges keeps the old flags, so a change is still reported once there
    // is a view.
    if (!view) return;
    // A charged tower that sleeps has charged on and active off; an empty one has both off, awake
    // or not.
    const bool charged = level > 0, active = _activated && charged;
    if (std::exchange(m_activeStateIsEnable, active) != active) view->OnChangeActivationState(active, !smooth);
    if (std::exchange(m_chargeStateIsEnable, charged) != charged) view->OnChangeStateForCharge(charged, !smooth);
}

void Devastator::OnStateChanged() {
    TowerWithLimitedShots::OnStateChanged();
    UpdateFillLevel(/*smooth=*/true);
}

} // namespace orvanta
