/*
 * Steers the camera of a battle replay by the battle clock. PrepareReplay plays the flight over
 * the base and then cuts to the replay camera; StartReplay sets the zero of the clock.
 * AddUnitToReplay starts a RunTarget task for a unit, which waits for its moment, spawns an
 * invisible point, adds it to the camera's target group and moves it through its stages. The tasks
 * share one cancellation source, through which StopReplay ends them before it switches back to
 * control.
 */
#include "visuals/camera/CinematicReplayCamera.h"

#include "battle/perks/HeroPerk.h"
#include "battle/perks/Perk.h"
#include "battle/units/Unit.h"
#include "engine/base/tasks/Frame.h"
#include "engine/motion/VirtualCamera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "sync/queue/SyncQueue.h"
#include "visuals/camera/CameraSwitcher.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/ReplayCameraTargetControl.h"
#include "visuals/camera/ReplayIntro.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

static const Registered<CameraTargetGroupItem> registered;

CameraTargetGroupItem::~CameraTargetGroupItem() = default;

// Times are battle milliseconds: a move begun at 4000 with a reachTime of 5000 is a quarter of the
// way at 4250. When reachTime has already passed, the loop does not run, so nothing is divided by
// zero and the point jumps to the target.
Task<> CameraTargetGroupItem::Move(Vector3 target, int64_t reachTime, CancellationToken token) {
    const Vector3 start = GetTransform().Position();
    for (const int64_t begun = _timeProvider->Time(); _timeProvider->Time() < reachTime; co_await Frame::Next(token))
        GetTransform().SetPosition(
            Lerp(start, target, float(_timeProvider->Time() - begun) / float(reachTime - begun)));
    GetTransform().SetPosition(target);
}

// The handles are tested again each frame because the unit or its view can vanish between frames;
// _velocity carries over from one SmoothDamp step to the next.
Task<> CameraTargetGroupItem::Follow(Handle<Unit> unit, CancellationToken token) {
    const SceneObject& view = *unit->GameObject();
    const ObjectPropertiesCommon* parts = view.GetComponent<ObjectPropertiesCommon>();
    const Handle<Transform> body = parts && parts->BasicTransform ? parts->BasicTransform.Get() : &view.GetTransform();
    for (; body && unit && !unit->IsDestroyed() && unit->GameObject(); co_await Frame::Next(token))
        GetTransform().SetPosition(
            SmoothDamp(GetTransform().Position(), body->Position(), _velocity, /*smoothTime=*/0.4f, Time::Delta()));
}

// The centre is read anew each frame, since it can shift meanwhile; the point closes in by 2 units
// a second and is done within 0.2.
Task<> CameraTargetGroupItem::MoveToCameraCenter(Handle<ReplayCameraTargetControl> control, CancellationToken token) {
    for (; Length(control->TargetGroupCenter() - GetTransform().Position()) > 0.2f; co_await Frame::Next(token))
        GetTransform().SetPosition(
            MoveTowards(GetTransform().Position(), control->TargetGroupCenter(), 2 * Time::Delta()));
}

// ---- The camera

CinematicReplayCamera::CinematicReplayCamera(ReplayCameraTargetControl& replayCamera, SyncQueue& syncQueue,
                                             GameCamera& gameCamera)
    : _replayCamera(replayCamera)
    , _syncQueue(syncQueue)
    , _gameCamera(gameCamera) {
    gameCamera.CameraSwitcher()->SetReplayCameraTargetControl(replayCamera);
}

int64_t CinematicReplayCamera::Time() const {
    return _syncQueue.ServerTime() - _battleStartTime;
}

void CinematicReplayCamera::SetReplayCameraEnabled(bool enabled) {
    _replayCamera.MasterCamera().SetEnabled(enabled);
    _replayCamera.SetEnabled(enabled);
}

void CinematicReplayCamera::EnableIntroCamera() {
    _replayCamera.IntroCamera().EnableIntroCamera();
}

void CinematicReplayCamera::DisableIntroCamera() {
    _replayCamera.IntroCamera().DisableIntroCamera();
}

void CinematicReplayCamera::SetBase(const Vector3& middle, float radius) {
    _replayCamera.GetTransform().SetPosition(middle);
    _replayCamera.GetTransform().SetLocalScale({radius, radius, radius});
}

Task<> CinematicReplayCamera::PrepareReplay(Vector3 firstDeployPosition, Vector3 commandCenterPosition, float duration,
                                            CancellationToken token) {
    ReplayIntro& intro = _replayCamera.IntroCamera();
    DisableReplayCamera();
    EnableIntroCamera();
    _gameCamera.CameraSwitcher()->SetCameraActive(intro.VirtualCamera());
    _replayCamera.SetFirstTarget(firstDeployPosition);
    intro.LookAt(commandCenterPosition);
    intro.FlyAroundBase(commandCenterPosition, firstDeployPosition, duration + 2, token)
        .Forget(); // still moving at the cut
    // A cancelled wait returns before the cut, with the intro camera still on; StopReplay switches
    // both off.
    if (co_await Frame::Delay(duration, TimeKind::Game, token).Quietly()) co_return;
    DisableIntroCamera();
    EnableReplayCamera();
    _gameCamera.CameraSwitcher()->SetCameraActive(_replayCamera.MasterCamera());
}

void CinematicReplayCamera::StartReplay(int64_t battleStartTime) {
    _battleStartTime = battleStartTime;
    _isPlaying = true;
}

void CinematicReplayCamera::StopReplay() {
    _isPlaying = false;
    // The fresh source goes in as the old one is cancelled, so units added for the next replay do
    // not get a dead token.
    std::exchange(_cancellationTokenSource, CancellationSource::Create()).Cancel();
    _replayCamera.ClearTargets();
    _gameCamera.CameraSwitcher()->SwitchToControl();
    DisableReplayCamera();
    DisableIntroCamera();
    _replayCamera.RestoreDefaults();
}

void CinematicReplayCamera::AddUnitToReplay(Unit& unit, const Vector3& deployPosition, int64_t deployTime) {
    if (As<HeroPerk>(&unit)) return;
    const bool perk = As<Perk>(&unit);
    const ReplayTarget record{&unit,          Format("{0}i{1}", unit.Code(), unit.UnitIndex),
                              deployTime,     perk ? PERK_WAIT_TIME : 0,
                              deployPosition, perk || unit.IsHero() ? 3.0f : 1.0f};
    RunTarget(record, _cancellationTokenSource.Token()).Forget();
}

// _isPlaying is tested as well because Time() has no battle to count from until StartReplay has
// set the start.
Task<> CinematicReplayCamera::Wait(int64_t until, CancellationToken token) {
    co_await Frame::Until([this, until] { return _isPlaying && Time() >= until; }, token);
}

CameraTargetGroupItem& CinematicReplayCamera::SpawnCameraTarget(std::string_view unitId) {
    auto& item = SceneObject::Create(Format("CameraTarget_{0}", unitId)).AddComponent<CameraTargetGroupItem>();
    item.Init(*this);
    item.GetTransform().SetPosition(_replayCamera.TargetGroupCenter());
    return item;
}

// A perk deployed at 5000 gets its point at 4000, which arrives at 5000 and rests until 7000;
// other units have no rest. A unit deployed at 600 gets its point as soon as the replay plays,
// with less time to travel.
Task<> CinematicReplayCamera::RunTarget(ReplayTarget record, CancellationToken token) {
    co_await Wait(record.DeployTime - TRANSITION_DURATION, token);
    token.ThrowIfCancelled();
    const Handle<CameraTargetGroupItem> target = &SpawnCameraTarget(record.Id);
    _replayCamera.AddTarget(target->GetTransform(), record.Weight);
    co_await target->Move(record.DeployPosition, record.DeployTime, token);
    co_await Wait(record.DeployTime + record.IdleTime, token);

    const auto isShown = [&record] { return record.Unit && record.Unit->GameObject(); };
    // The unit's object may come late: the wait lasts up to 500 ms, and without an object the
    // point goes straight to the centre and leaves the group.
    for (const int64_t until = Time() + WAIT_UNIT_GAME_OBJECT_TIME; !isShown() && Time() < until;)
        co_await Frame::Next(token);
    if (isShown()) co_await target->Follow(record.Unit, token);
    co_await target->MoveToCameraCenter(&_replayCamera, token);
    _replayCamera.RemoveTarget(&target->GetTransform());
}

} // namespace orvanta
