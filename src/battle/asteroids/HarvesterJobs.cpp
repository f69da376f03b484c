/*
 * Plays a harvester's run as coroutines, either on the asteroid map with a ship borrowed from the
 * pool or over the base with the storage's own ship. The first job finds a path around obstacles,
 * draws it, flies out, mines, flies back and returns the ship; the second cuts the run into a
 * Timing and leaves the motion to LocalMapHarvesterMovement. Both join the capture token to the
 * caller's token for the way out alone, so a capture turns the ship round while the caller's
 * cancellation ends the run. Handles can turn null during a wait, which is why many tests are
 * repeated after a co_await.
 */
#include "battle/asteroids/HarvesterJobs.h"

#include "battle/asteroids/Asteroid.h"
#include "battle/asteroids/GlobalMapHarvesterMovement.h"
#include "battle/asteroids/LocalMapHarvesterMovement.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/scene/TransformHelper.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Layers.h"
#include "features/campaign/GlobalMapViewMgr.h"
#include "render/managers/SceneRenderMgr.h"
#include "render/pools/MasterAudioHelper.h"
#include "render/pools/ObjectsPool.h"
#include "views/base/BuilderMapView.h"
#include "visuals/campaign/AsteroidViewController.h"
#include "visuals/campaign/DeepIntegrationObject.h"
#include "visuals/campaign/HarvesterViewControllerBase.h"

namespace orvanta {

using namespace objects;

HarvesterJobBase::HarvesterJobBase(HarvestData data) : Data(std::move(data)) {}
HarvesterJobBase::~HarvesterJobBase() = default;

// On the asteroid map

int32_t GlobalMapHarvesterJob::SecondsToFinish() const {
    // The division cuts towards zero: 1999 ms left give 1, and a run that ended 2500 ms ago gives
    // -2, so callers can meet negative values.
    return static_cast<int32_t>((Data.StartTime + Data.Duration - TimePeriod::Now()) / 1000);
}

// It is as if the part that was not flown out had been flown back already.
TimePeriod GlobalMapHarvesterJob::GetBackWayPeriod(float wayPart, int64_t fullWayDuration) {
    // With a quarter of an 8000 ms way flown, the start is put 6000 ms into the past, so 2000 ms
    // remain, just the time for the stretch that was covered.
    return {TimePeriod::Now() - static_cast<int64_t>((1 - wayPart) * static_cast<float>(fullWayDuration)),
            fullWayDuration};
}

std::vector<Vector3> GlobalMapHarvesterJob::CreateHarvesterFlyPath(std::span<const Vector3> points,
                                                                   const AsteroidViewController& origin,
                                                                   const AsteroidViewController& destination) {
    // The line starts at height 2, whatever the height of the building place, and the points
    // between take the destination's height offset.
    const Vector3 start = origin.GetTransform().Position() + origin.BuildingPlace;
    std::vector<Vector3> path{{start.x, 2, start.z}};
    for (const Vector3& point : points) path.push_back({point.x, destination.HarvesterGMPathUpOffset, point.z});
    const Vector3 end = destination.GetTransform().Position() + destination.HarvesterPlace;
    // An end within 1.5 of the last point would add only a tiny leg, so it is dropped and the ship
    // stops at that last point. Without any points the end is compared with the start.
    if (Length(end - path.back()) > 1.5f) path.push_back(end);
    return path;
}

Task<Ref<GlobalMapFlyPath::PathData>> GlobalMapHarvesterJob::CalcPath(Handle<AsteroidViewController> ours,
                                                                      Handle<AsteroidViewController> target,
                                                                      CancellationToken cancel) {
    std::vector<Handle<SceneObject>> obstacles;
    for (const Ref<MapObject>& asteroid : BaseView()->Asteroids) obstacles.emplace_back(asteroid->GameObject());
    for (const auto& partner : BaseView()->DeepIntegrationObjects) {
        if (partner) obstacles.emplace_back(&partner->GetSceneObject());
    }
    obstacles.push_back(BaseView()->GalacticPortObject);
    // The port or an asteroid's game object may be absent, so null handles are dropped before the
    // manager gets the list.
    std::erase_if(obstacles, [](const Handle<SceneObject>& obstacle) { return !obstacle; });

    GlobalMapViewMgr& paths = GlobalMapViewMgr::instance();
    // The obstacles are kept in the shared manager, so they are cleared below also when the wait
    // is cancelled or a view has gone.
    paths.AddObstacles(obstacles);
    Ref<GlobalMapFlyPath::PathData> path;
    // Quietly() answers true on cancellation instead of throwing. Both views are tested because
    // they may have been destroyed during the frame; the path then stays null and ShowPathAndFly
    // gives up.
    if (!co_await Frame::Next(cancel).Quietly() && ours && target)
        path = paths.BuildPathAroundObstacle(GlobalMapFlyPath::FLY_PATH_SLOTS_MODE::FREE, *ours, *target);
    paths.ClearObstacles();
    co_return path;
}

Handle<GlobalMapFlyPathAnimation>
GlobalMapHarvesterJob::CreatePathVisual(const GlobalMapFlyPath::PathData& pathData) const {
    using enum GlobalMapFlyPath::FLY_PATH_TYPE;
    // Whatever is neither uranium nor gold ore falls to MINERAL, so a new resource type is drawn
    // that way until it gets a case here.
    const auto type = Data.ResourceType == ResourceType::uranium    ? URAN
                      : Data.ResourceType == ResourceType::gold_ore ? ORE
                                                                    : MINERAL;
    return GlobalMapViewMgr::instance().CreatePathVisual(pathData, type,
                                                         Layers::Index(GlobalConstants::AsteroidsMapLayer));
}

Task<> GlobalMapHarvesterJob::Harvest(CancellationToken cancel) {
    if (!GlobalMapViewMgr::PATH_ENABLED || !GlobalMapViewMgr::Initialized) co_return;
    ObjectsPool& pool = ObjectsPool::instance();
    // A cancelled request does not throw here, so the code below still runs and a ship that did
    // arrive goes back to the pool.
    const Handle<SceneObject> ship =
        (co_await pool.request_obj_instance_async(Data.HarvesterCode, "1", {}, {}, ObjectPrefabType::Unit, cancel)
             .Quietly())
            .Value;
    const Harvester harvester = ComponentOf<HarvesterViewControllerBase>(ship.Get());
    if (harvester && !cancel.IsCancelled()) {
        harvester->SetupForGlobalMap();
        harvester->MaxSpeed = GlobalMapHarvesterMovement::HervestTime::HARVESTER_GM_PATH_FLY_SPEED;
        TransformHelper::LinkAndResetTransform(SceneRenderMgr::instance().GlobalMapObjectsRootTransform(),
                                               &ship->GetTransform());
        co_await ShowPathAndFly(harvester, cancel);
    }
    if (!ship) co_return;
    // The ship may have been destroyed during the flight, hence the test above. Sounds are stopped
    // before it is given back, since a pooled object lives on and could carry them along.
    MasterAudioHelper::StopAllSounds(ship->GetTransform());
    pool.disable_obj(ship.Get(), Data.HarvesterCode, "1", ObjectPrefabType::Unit);
}

Task<> GlobalMapHarvesterJob::ShowPathAndFly(Harvester harvester, CancellationToken cancel) {
    const Asteroid* home = BaseView() ? BaseView()->OurAsteroid() : nullptr;
    const Handle<AsteroidViewController> ours = home ? home->ViewController() : nullptr;
    const Handle<AsteroidViewController> target = Data.TargetAsteroid->ViewController();
    if (!ours || !target) co_return;
    const auto pathData = co_await CalcPath(ours, target, cancel);
    if (!pathData || !harvester) co_return;
    const Handle<GlobalMapFlyPathAnimation> visual = CreatePathVisual(*pathData);
    if (!visual) co_return;

    // The slots are kept in references of their own, so the same ones can be released after the
    // flight even if the views are gone by then. Either may be null.
    const Ref<AsteroidPathSlots> startSlots = ours->AsteroidPathSlots, endSlots = target->AsteroidPathSlots;
    if (startSlots) startSlots->HoldSlotByIndex(pathData->StartSlotIndex);
    if (endSlots) endSlots->HoldSlotByIndex(pathData->EndSlotIndex);
    GlobalMapFlyPath path;
    path.SetPoints(CreateHarvesterFlyPath(pathData->Points, *ours, *target));
    // Path and movement live in this coroutine and Fly gets the movement by reference, so Fly has
    // to be awaited here and must not be started and left.
    GlobalMapHarvesterMovement movement(path, *harvester, *target);
    // Catching the error here lets the slots be released and the path line be removed although the
    // flight broke off.
    try {
        co_await Fly(harvester, movement, visual, cancel);
    } catch (const MissingObjectError&) { // The map was taken down during the flight.
    }
    if (startSlots) startSlots->ReleaseSlotByIndex(pathData->StartSlotIndex);
    if (endSlots) endSlots->ReleaseSlotByIndex(pathData->EndSlotIndex);
    if (visual) DestroyObject(&visual->GetSceneObject());
}

// Runs the harvester's own MovedOnPath beside the movement and ends when both have ended. They
// share one period and direction so that they keep step.
static Task<> Travel(HarvesterViewControllerBase& harvester, GlobalMapHarvesterMovement& movement, TimePeriod period,
                     bool forward, const CancellationToken& cancel) {
    const Task<> scaling = harvester.MovedOnPath(period, forward, movement.PathLenght(), cancel);
    return WhenAll({scaling, movement.MoveAlongPath(period, forward, cancel)});
}

Task<float> GlobalMapHarvesterJob::TryFlyToTarget(Harvester harvester, TimePeriod period,
                                                  GlobalMapHarvesterMovement& movement, CancellationToken cancel) {
    // Either token stops the way out. A capture leaves the caller's token untouched, so the way
    // back can still run on that one.
    const auto wayOut = CancellationSource::Create({cancel, AsteroidCapturedTokenSource.Token()});
    co_await Travel(*harvester, movement, period, /*forward=*/true, wayOut.Token());
    // A period that is still active means that the flight was broken off: stopped 2000 ms into
    // 8000 ms, it gives 0.25. A period that is over, as when the job begins late, gives exactly 1.
    // A negative part counts as nothing flown.
    co_return period.IsActive() ? std::max(period.Part(), 0.0f) : 1;
}

Task<> GlobalMapHarvesterJob::Fly(Harvester harvester, GlobalMapHarvesterMovement& movement,
                                  Handle<GlobalMapFlyPathAnimation> visual, CancellationToken cancel) {
    const GlobalMapHarvesterMovement::HervestTime plan(Data.StartTime, movement.PathLenght(), Data.Duration);
    harvester->GetSceneObject().SetActive(true);
    MasterAudioHelper::Play3DSound("buildings.airship", harvester->GetTransform());

    const float part = co_await TryFlyToTarget(harvester, plan.WayToTarget, movement, cancel);
    // The exact comparison works because TryFlyToTarget answers with a plain 1 once the way is
    // finished.
    const bool arrived = part == 1;
    if (arrived) {
        co_await movement.PrepareForMining(plan.PrepareToMining, cancel);
        harvester->SetIdleAnimationActive(true);
        co_await plan.Mining.WaitEnd(cancel);
        harvester->SetIdleAnimationActive(false);
    }
    visual->SwitchPathDirection(/*forward=*/false);
    // After a capture the planned phases still lie ahead, so the turn gets a period of its own;
    // with the planned one the ship would wait for a mining that never happened.
    co_await movement.PrepareToFlyBack(arrived ? plan.PrepareToFly : TimePeriod(plan.TIME_TO_PREPARE), part, cancel);
    // GetBackWayPeriod counts from the present moment, so it is called after the turn. Called
    // earlier, it would let the turn use up part of the flight time.
    co_await Travel(*harvester, movement, arrived ? plan.WayToBase : GetBackWayPeriod(part, plan.WayToBase.Duration),
                    /*forward=*/false, cancel);
    harvester->GetSceneObject().SetActive(false);
    // The ship is hidden by now, but the path line stays until the unloading is over, because
    // ShowPathAndFly removes it after this task.
    if (arrived) co_await plan.Unloading.WaitEnd(cancel);
}

// Over the base

LocalMapHarvestJob::Timing::Timing(int64_t start, int64_t duration) {
    // A run of 60000 ms leaves (60000 - 6000 - 3000) / 2 = 25500 ms for each way: the take-off
    // ends at 6000, the way out at 31500, the way back at 57000, and 3000 remain to land. Below
    // 9000 ms the ways become 0 instead of negative, and the fixed phases with the landing outlast
    // the run.
    const int64_t way = std::max<int64_t>((duration - 2 * PREPARE_TIME - LANDING_TIME) / 2, 0);
    Prepare = {start, PREPARE_TIME};
    TakeOff = {Prepare.End(), PREPARE_TIME};
    WayToTarget = {TakeOff.End(), way};
    WayToBase = {WayToTarget.End(), way};
}

static Wait PutDown(const SpaceportStorageBuilderMapObject& storage, const CancellationToken& cancel) {
    // The condition holds the storage by reference, so it must stay alive until the wait ends;
    // both callers keep a Ref to it.
    return Frame::Until([&storage] { return !storage.LiftedUp(); }, cancel);
}

Task<> LocalMapHarvestJob::Harvest(Handle<HarvesterViewControllerBase> harvester,
                                   Ref<SpaceportStorageBuilderMapObject> storage, CancellationToken cancel) {
    const auto goesOn = [&] { return harvester && !cancel.IsCancelled(); };
    LocalMapHarvesterMovement movement(*harvester, *storage);
    const Timing timing(Data.StartTime, Data.Duration);
    const Vector3 asteroid = Data.TargetAsteroid->GetInstantiatePosition();
    // The height is left out so that the ship turns towards the asteroid without pitching.
    const Vector3 way = asteroid - storage->GetFixedPosition(), direction = Normalized(Vector3{way.x, 0, way.z});

    while (timing.Prepare.IsActive() && goesOn()) {
        // If the storage is lifted while the ship still waits, the ship rises too, and this is
        // repeated as long as the storage is up and the phase lasts.
        if (storage->LiftedUp()) co_await movement.TakeOff(TimePeriod(3000), direction, cancel);
        co_await Frame::Next(cancel).Quietly();
    }
    if (!goesOn()) co_return;
    harvester->ShowFlyMode();
    co_await movement.TakeOff(timing.TakeOff, direction, cancel);
    const auto wayOut = CancellationSource::Create({cancel, AsteroidCapturedTokenSource.Token()});
    if (goesOn()) co_await movement.FlyToTarget(timing.WayToTarget, asteroid, wayOut.Token());
    // The timed way back begins at the far end of the way out. A ship stopped midway would jump
    // there, so after a capture this leg is skipped and LandHarvester homes in from wherever the
    // ship is.
    if (goesOn() && !wayOut.IsCancelled()) co_await movement.FlyToBase(timing.WayToBase, asteroid, cancel);

    co_await LandHarvester(harvester, movement, storage, cancel);
    if (goesOn()) harvester->ShowLandMode();
}

// A storage that is lifted meanwhile lets it rise again, until it is put down.
Task<> LocalMapHarvestJob::LandHarvester(Handle<HarvesterViewControllerBase> harvester,
                                         LocalMapHarvesterMovement& movement,
                                         Ref<SpaceportStorageBuilderMapObject> storage, CancellationToken cancel) {
    const auto goesOn = [&] { return harvester && !cancel.IsCancelled(); };
    // The first landing takes 2000 ms, a repeated one 3000 ms.
    for (int64_t landingTime = 2000; goesOn(); landingTime = Timing::LANDING_TIME) {
        co_await movement.FlyToBase(cancel);
        // Land answers false when the storage was lifted, and the ship then rises for 1000 ms and
        // tries anew. A cancellation gives false as well, but then goesOn() ends the loop.
        if (!goesOn() || co_await movement.Land(TimePeriod(landingTime), cancel)) break;
        if (goesOn()) co_await movement.TakeOff(TimePeriod(1000), cancel);
        co_await PutDown(*storage, cancel).Quietly();
    }
}

Task<> LocalMapHarvestJob::SpaceportRelocation(Handle<HarvesterViewControllerBase> harvester,
                                               Ref<SpaceportStorageBuilderMapObject> storage,
                                               CancellationToken cancel) {
    LocalMapHarvesterMovement movement(*harvester, *storage);
    co_await movement.TakeOff(TimePeriod(2000), cancel);
    if (cancel.IsCancelled() || !harvester) co_return;
    harvester->SetIdleAnimationActive(true);
    if (co_await PutDown(*storage, cancel).Quietly() || !harvester) co_return;
    harvester->SetIdleAnimationActive(false);
    // The storage may stand elsewhere by now, so the ship homes in on its present place before it
    // lands.
    co_await movement.FlyToBase(cancel);
    if (!cancel.IsCancelled()) co_await movement.Land(TimePeriod(2000), cancel);
}

} // namespace orvanta
