/*
 * Sends the harvester to captured asteroids and books what each run brings. CheckHarvest decides
 * whether a run may start and hands it to HarvestLoop, which awaits FlyRun and, after a completed
 * run, checks again, so that runs follow one another until a check refuses. Amounts and times come
 * from the world model and change through commands, while the two jobs move the ships. Loading,
 * flying and relocating the harvester have a slot each, and ReleaseHarvester cancels all three
 * before the ship goes back to the pool.
 */
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"

#include "battle/asteroids/Asteroid.h"
#include "battle/asteroids/HarvesterJobs.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/scene/TransformHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/base/ClassInfo.h"
#include "model/rules/LibProcessor.h"
#include "render/pools/ObjectsPool.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/commands/BuildingActions.h"
#include "ui/forms/FormUtility.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/campaign/HarvesterViewControllerBase.h"
#include "visuals/controllers/ModelParts.h"

namespace orvanta {

using namespace objects;

static const Registered<SpaceportStorageBuilderMapObject> registered;

SpaceportStorageBuilderMapObject::SpaceportStorageBuilderMapObject() = default;
SpaceportStorageBuilderMapObject::~SpaceportStorageBuilderMapObject() = default;

int32_t SpaceportStorageBuilderMapObject::OurOrVisitValue(std::string_view key) const {
    return LibModel->GetOurOrVisitValue(WorldSections::Map, IntKey(ObjectId()), key);
}

// Zero or less means that a harvest is due. With the last one at 1000, a period of 600 and the
// server at 1450, 150 seconds are left.
int32_t SpaceportStorageBuilderMapObject::TimeToNextHarvest() const {
    return GetLastHarvestAt() + HarvestPeriod() - ServerTimeSec();
}

// The job stays after its run, so the null case covers just the time before the first one.
int32_t SpaceportStorageBuilderMapObject::SecondsToFinishRun() const {
    return _globalMapHarvestJob ? _globalMapHarvestJob->SecondsToFinish() : 0;
}

// Its asteroids

const std::vector<Ref<Asteroid>>& SpaceportStorageBuilderMapObject::HarvesterAsteroids() {
    // A filled list is returned as it is, so ResetAsteroids has to be called when an asteroid
    // changes hands. An empty one is searched for again at each call, and it stays empty outside
    // the home and visit states or without a base view.
    if (!_harvesterAsteroids.empty() || !AppGlobalState->BuilderOrVisit() || !BaseView()) return _harvesterAsteroids;
    for (const Ref<MapObject>& object : BaseView()->Asteroids) {
        const Ref<Asteroid> asteroid = As<Asteroid>(object);
        if (asteroid && asteroid->IsAsteroidCaptured() && asteroid->ItemText("Resource") == ItemText("Resource"))
            _harvesterAsteroids.push_back(asteroid);
    }
    return _harvesterAsteroids;
}

void SpaceportStorageBuilderMapObject::ResetAsteroids() {
    _harvesterAsteroids.clear();
}

Asteroid* SpaceportStorageBuilderMapObject::GetAsteroidWithMinCollectedAt() {
    // This call also fills the list, so min_element below has at least one entry and its result
    // may be dereferenced.
    if (!HasAsteroids()) return nullptr;
    const auto collectedAt = [this](const Ref<Asteroid>& asteroid) {
        return LibModel->GetFromOurWorldNoDry(WorldSections::Map, IntKey(asteroid->ObjectId()), "collected_at");
    };
    // The asteroid that has waited longest wins: of the times 500, 300 and 800 it takes the one
    // with 300. Of equal times the first in the list is taken.
    return std::ranges::min_element(_harvesterAsteroids, {}, collectedAt)->get();
}

void SpaceportStorageBuilderMapObject::AsteroidCollect(const Asteroid& asteroid) {
    const auto collect = New<CollectAsteroidAction>(asteroid.Code(), asteroid.State(), asteroid.ObjectId());
    collect->AddParameter("spaceport_id", ObjectId());
    // The dry run asks the rules first, so a collect that they refuse is not carried out.
    if (collect->DryRun().empty()) collect->RealRun();
}

void SpaceportStorageBuilderMapObject::CollectAsteroidsImmediate() {
    if (TimeToNextHarvest() > 0) return;
    // Loops over a copy, so that a ResetAsteroids during a collect cannot pull the list from under
    // the loop.
    for (const Ref<Asteroid>& asteroid : std::vector(HarvesterAsteroids())) AsteroidCollect(*asteroid);
}

void SpaceportStorageBuilderMapObject::RestartFlightIfPiratesCaptured(const MapObject& asteroid) {
    // The list is dropped whatever asteroid it was, even on a visit or without a run, because its
    // owner may have changed.
    ResetAsteroids();
    if (!_globalMapHarvestJob || AppGlobalState->AppState == AppState::Visit) return;
    const Asteroid* target = _globalMapHarvestJob->Data.TargetAsteroid.get();
    // Just the asteroid that the present job flies to matters. FlyRun sets both jobs together, so
    // the check for the global one covers the local one too.
    if (target != &asteroid || !target->CapturedByPirates()) return;
    _globalMapHarvestJob->AsteroidWasCaptured();
    _localMapHarvestJob->AsteroidWasCaptured();
}

// Runs

bool SpaceportStorageBuilderMapObject::CanHarvest() {
    // The asteroids come last because asking for them may search the whole base view.
    return GetLimit() != 0 && !HarvesterIsFull() && RealStateIsNormal() && HasAsteroids();
}

void SpaceportStorageBuilderMapObject::CheckHarvest(bool forceHarvest, bool /*checkFirstRun*/) {
    if (!ReadyToHarvest || _previewFlag || IsPreview() || DebugTool::KillSpaceportJobs || !CanHarvest()) return;
    // An ordinary check leaves a running flight alone, so it may be called as often as needed. A
    // forced one goes on and restarts the slot.
    if (!forceHarvest && _harvestRun.IsRunning()) return;
    if (IsOneOf(AppGlobalState->AppState, AppState::Visit, AppState::BaseEditor)) return KillAllSpaceportJobs();
    HarvestLoop(_harvestRun.Restart()).Forget();
}

// However a run ends, it frees its slot, so that the next check may start another.
Task<> SpaceportStorageBuilderMapObject::HarvestLoop(CancellationToken cancel) {
    bool collected = false;
    try {
        collected = co_await FlyRun(cancel);
    } catch (const CancelledError&) {
    } catch (const std::exception&) {
        zoLog::Error(this, "The run of the harvester failed", std::current_exception());
    }
    _harvestRun.End(cancel);
    // Checks again only after a completed run. A run that failed or found no target would
    // otherwise start over at once, without end. The slot has to be free by now, since an unforced
    // check gives up while it is running.
    if (collected) CheckHarvest(/*forceHarvest=*/false);
}

Task<bool> SpaceportStorageBuilderMapObject::FlyRun(CancellationToken cancel) {
    const std::optional<HarvestData> data = CreateHarvestRunData();
    // Without a target or a ship the run ends as not collected, and it takes a later check to try
    // again.
    if (!data || !_harvesterController) co_return false;
    DisableAirShipRopes();
    // A relocation moves the same ship, so it has to stop before the local job takes over.
    _harvesterRelocation.Cancel();
    _globalMapHarvestJob = New<GlobalMapHarvesterJob>(*data);
    _localMapHarvestJob = New<LocalMapHarvestJob>(*data);
    const Task<> away = _globalMapHarvestJob->Harvest(cancel);
    const Task<> atHome = _localMapHarvestJob->Harvest(_harvesterController, Ref(this), cancel);
    // Both flights are made before either is awaited, so they overlap, and the run goes on when
    // the two have ended.
    const Task<> flights = WhenAll({away, atHome});
    co_await flights;
    // The landing may end a little before the run, and the rules would refuse to collect that early.
    if (data->TargetAsteroid->IsAsteroidCaptured())
        co_await TimePeriod(data->StartTime, data->Duration).WaitEnd(cancel);
    // Cancelling during the flights or the wait must not book anything, so the token is looked at
    // before the collect.
    if (cancel.IsCancelled()) co_return false;

    AsteroidCollect(*data->TargetAsteroid);
    // Processed at once, so that the collect icon and the fill level below are worked out from the
    // world after the collect.
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    ++RefreshCollectCounter;
    if (!Selected()) SetReadyToCollect(IsReadyToCollect());
    UpdateCollectorPrefab();
    co_return true;
}

std::optional<HarvestData> SpaceportStorageBuilderMapObject::CreateHarvestRunData() {
    // Held by a Ref, since the list that owns the asteroid may be reset while the run is in the
    // air.
    const Ref<Asteroid> target(GetAsteroidWithMinCollectedAt());
    if (!target) return {};
    constexpr int64_t second = 1000;
    const int64_t duration = HarvestPeriod() * second;
    // A period that has wholly passed would give a run that is over before it starts, so the
    // harvest time is renewed first. The return below reads it again for that reason. In
    // milliseconds, a last harvest at 1000 with a period of 600 starts at 1000000 and ends at
    // 1600000.
    if (GetLastHarvestAt() * second + duration < TimePeriod::Now()) UpdateHarvestTime();
    return HarvestData{target, GetLastHarvestAt() * second, duration, GetStoringResource(), HarvesterCode()};
}

void SpaceportStorageBuilderMapObject::UpdateHarvestTime() {
    New<UpdateHarvestTimeAction>(Code(), State(), ObjectId())->RealRun();
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
}

// Its harvester

Vector3 SpaceportStorageBuilderMapObject::HarvesterLandedPosition() const {
    const Vector3 middle = GetFixedPosition();
    return {middle.x, 1, middle.z};
}

// A run that was due before the harvester had arrived begins now.
Task<> SpaceportStorageBuilderMapObject::InstantiateHarvester() {
    // Comes before the new code is stored, because the old ship has to go back to the pool under
    // the code it was taken with.
    ReleaseHarvester();
    const std::string code = _lastHarvesterCode = HarvesterCode();
    if (code.empty()) co_return;
    // The load ends with its slot or with the map object, whichever is cancelled first.
    const CancellationToken load = _harvesterLoad.Restart({MapObjectToken});
    ObjectsPool& pool = ObjectsPool::instance();
    const auto ship =
        co_await pool.request_obj_instance_async(code, "1", HarvesterLandedPosition(), {}, ObjectPrefabType::Unit, load)
            .Quietly();
    auto* harvester = load.IsCancelled() ? nullptr : ComponentOf<HarvesterViewControllerBase>(ship.Value.Get());
    _harvesterLoad.End(load);
    if (!harvester) {
        // A ship that arrived too late, or without a harvester controller, is handed back here, as
        // no field refers to it yet.
        if (ship.Value) pool.disable_obj(ship.Value.Get(), code, "1", ObjectPrefabType::Unit, /*forceDelete=*/true);
        co_return;
    }
    _harvesterController = harvester;
    harvester->SetupForLocalMap();
    harvester->ShowLandMode();
    CheckHarvest(/*forceHarvest=*/false);
}

// Whatever moves it ends first: the pool may hand it to somebody else.
void SpaceportStorageBuilderMapObject::ReleaseHarvester() {
    KillAllSpaceportJobs();
    _harvesterLoad.Cancel();
    _harvesterRelocation.Cancel();
    // The handle is emptied first, so a repeated release, as when Clear follows ReleaseGameObject,
    // finds nothing to return.
    if (HarvesterViewControllerBase* harvester = std::exchange(_harvesterController, {}).Get())
        ObjectsPool::instance().disable_obj(&harvester->GetSceneObject(), _lastHarvesterCode, "1",
                                            ObjectPrefabType::Unit);
}

void SpaceportStorageBuilderMapObject::ReleaseHarvestersAndKillAllJobs() {
    ReleaseHarvester();
}

void SpaceportStorageBuilderMapObject::CheckShadows() {
    if (_harvesterController) _harvesterController->UpdateShadows();
}

void SpaceportStorageBuilderMapObject::EnableAirShipRopes() {
    // A lifted building keeps its ropes off, even when a refresh asks for them.
    if (!_liftedUp) SetAirShipRope(true);
}

void SpaceportStorageBuilderMapObject::SetAirShipRope(bool enable) {
    if (auto* ropes = ComponentOf<SpaceportStorageRopesSetter>(GameObject())) ropes->SetAirShipRope(enable);
}

// The view

Task<> SpaceportStorageBuilderMapObject::SetupView(bool buildingProcessPrefab, bool preview, CancellationToken cancel) {
    // Stored before the base class sets up the view, since AfterInstantiate and CheckHarvest use
    // it to keep previews without a harvester.
    _previewFlag = preview;
    return BuilderMapObject::SetupView(buildingProcessPrefab, preview, cancel);
}

// This runs again at each refresh, which must leave alone a harvester that is there or on its way.
void SpaceportStorageBuilderMapObject::AfterInstantiate() {
    BuilderMapObject::AfterInstantiate();
    if (_previewFlag || IsPreview()) return;
    // A ship that is still loading counts too, or a refresh during the load would ask for a second
    // one. A changed harvester code counts as having none, so the ship is replaced.
    const bool hasOne = (_harvesterController || _harvesterLoad.IsRunning()) && _lastHarvesterCode == HarvesterCode();
    if (!hasOne) InstantiateHarvester().Forget();
    if (!_harvestRun.IsRunning()) EnableAirShipRopes();
}

void SpaceportStorageBuilderMapObject::ReleaseGameObject(bool immediate, bool forceDelete) {
    // The harvester is a pool object of its own, so releasing the building's view would not take
    // it along.
    ReleaseHarvester();
    BuilderMapObject::ReleaseGameObject(immediate, forceDelete);
}

void SpaceportStorageBuilderMapObject::Clear() {
    ReleaseHarvester();
    ResetAsteroids();
    BuilderMapObject::Clear();
}

void SpaceportStorageBuilderMapObject::OnLiftUpAsync(LiftUpType type) {
    _liftedUp = true;
    BuilderMapObject::OnLiftUpAsync(type);
    DisableAirShipRopes();
    if (!_harvesterController) return;
    SceneObject& ship = _harvesterController->GetSceneObject();
    // Saved just once per lift. A second call would otherwise store the raised layer as the one to
    // go back to.
    if (!_harvesterDefaultLayer) _harvesterDefaultLayer = ship.Layer();
    ObjectLayer::SetLayerForObject(ship, GameCamera::NoZOrderLayerIndex(), /*includeChilds=*/true);
    // During a run the local job moves the ship, so it is relocated only when no run is on.
    if (!_harvestRun.IsRunning())
        LocalMapHarvestJob::SpaceportRelocation(_harvesterController, Ref(this), _harvesterRelocation.Restart())
            .Forget();
}

void SpaceportStorageBuilderMapObject::OnLiftDownAsync() {
    _liftedUp = false;
    BuilderMapObject::OnLiftDownAsync();
    // Taking the value out leaves the field empty, so the next lift saves the layer afresh. If no
    // harvester was there at the lift, nothing has to be restored.
    const std::optional<int32_t> layer = std::exchange(_harvesterDefaultLayer, {});
    if (layer && _harvesterController)
        ObjectLayer::SetLayerForObject(_harvesterController->GetSceneObject(), *layer, /*includeChilds=*/true);
}

float SpaceportStorageBuilderMapObject::GetMovingSpeed(bool up) const {
    return up && IsAtHome() ? 4 : BuilderMapObject::GetMovingSpeed(up);
}

void SpaceportStorageBuilderMapObject::UpdateCollectorPrefab() {
    const int32_t limit = GetLimit();
    // The fill is a whole percentage: 250 of 1000 gives 25. The product is taken in 64 bits, as
    // 30000000 times 100 no longer fits into 32. A limit below 1 shows as empty instead of
    // dividing by zero.
    SetFill(limit < 1 ? 0 : static_cast<int32_t>(int64_t{GetCurrentRes()} * 100 / limit));
}

bool SpaceportStorageBuilderMapObject::IsReadyToCollect() {
    return GetCurrentRes() != 0 && ObjStateIsNormal() && BuilderMapObject::IsReadyToCollect();
}

void SpaceportStorageBuilderMapObject::ResetCollectChecked() {
    BuilderMapObject::ResetCollectChecked();
    // Collecting may have made room in a full storage, which is what CanHarvest was waiting for.
    CheckHarvest(/*forceHarvest=*/false);
}

void SpaceportStorageBuilderMapObject::UpdateHintBubble() {
    const int32_t left = SecondsToFinishRun();
    // More than 0 seconds left implies that a job exists, so the last condition may use it without
    // a check of its own. This test therefore has to stay in front.
    if (left > 0 && !Selected() && AppGlobalState->BuilderOrVisit() && ObjStateIsNormal() && !_resourceToCollect &&
        ObjectTransform() && _globalMapHarvestJob->Data.TargetAsteroid->IsAsteroidCaptured())
        ShowHint(nullptr, FormUtility::FormatSecondsWithoutZeros(left, /*returnThree=*/false, /*shortTimeNames=*/true));
    else
        ReturnHintBubbleToPool();
}

} // namespace orvanta
