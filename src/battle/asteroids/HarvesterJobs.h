#pragma once

#include "battle/buildings/TimePeriod.h"
#include "model/world/ResourceType.h"
#include "visuals/campaign/GlobalMapFlyPath.h"

namespace orvanta {

class Asteroid;
class AsteroidViewController;
class GlobalMapHarvesterMovement;
class HarvesterViewControllerBase;
class LocalMapHarvesterMovement;
class SpaceportStorageBuilderMapObject;

struct HarvestData { // one run
    Ref<Asteroid> TargetAsteroid;
    int64_t StartTime = 0, Duration = 0; // ms of the server
    orvanta::ResourceType ResourceType{};
    std::string HarvesterCode;
};

// Shows a run and changes nothing in the world. Every phase is timed by the server's clock, so a job may begin at any
// moment of its run. A cancellation is no error: the phases that are left pass at once.
class HarvesterJobBase : public RefCounted {
public:
    explicit HarvesterJobBase(HarvestData data);
    ~HarvesterJobBase() override;

    const HarvestData Data;
    // A harvester on its way there turns back.
    void AsteroidWasCaptured() const { AsteroidCapturedTokenSource.Cancel(); }

protected:
    CancellationSource AsteroidCapturedTokenSource = CancellationSource::Create();
};

class GlobalMapHarvesterJob : public HarvesterJobBase { // the flight on the asteroid map, with a harvester of the pool
public:
    using HarvesterJobBase::HarvesterJobBase;

    Task<> Harvest(CancellationToken cancel);
    int32_t SecondsToFinish() const;
    static TimePeriod GetBackWayPeriod(float wayPart, int64_t fullWayDuration);
    static std::vector<Vector3> CreateHarvesterFlyPath(std::span<const Vector3> points,
                                                       const AsteroidViewController& origin,
                                                       const AsteroidViewController& destination);

private:
    using Harvester = Handle<HarvesterViewControllerBase>;
    static Task<Ref<GlobalMapFlyPath::PathData>>
    CalcPath(Handle<AsteroidViewController> ours, Handle<AsteroidViewController> target, CancellationToken cancel);
    Handle<GlobalMapFlyPathAnimation> CreatePathVisual(const GlobalMapFlyPath::PathData& pathData) const;
    // The answer is the part of the way that was flown: not all of it when the asteroid was captured meanwhile.
    Task<float> TryFlyToTarget(Harvester harvester, TimePeriod period, GlobalMapHarvesterMovement& movement,
                               CancellationToken cancel);
    Task<> ShowPathAndFly(Harvester harvester, CancellationToken cancel);
    Task<> Fly(Harvester harvester, GlobalMapHarvesterMovement& movement, Handle<GlobalMapFlyPathAnimation> visual,
               CancellationToken cancel);
};

class LocalMapHarvestJob : public HarvesterJobBase { // the flight of the storage's own harvester over the base
public:
    using HarvesterJobBase::HarvesterJobBase;

    struct Timing { // what is left after the way back is for the landing
        static constexpr int64_t PREPARE_TIME = 3000, LANDING_TIME = 3000;
        Timing(int64_t start, int64_t duration);
        TimePeriod Prepare, TakeOff, WayToTarget, WayToBase;
    };

    Task<> Harvest(Handle<HarvesterViewControllerBase> harvester, Ref<SpaceportStorageBuilderMapObject> storage,
                   CancellationToken cancel);
    // The harvester hovers while its storage is lifted, and lands where that is put down.
    static Task<> SpaceportRelocation(Handle<HarvesterViewControllerBase> harvester,
                                      Ref<SpaceportStorageBuilderMapObject> storage, CancellationToken cancel);

private:
    static Task<> LandHarvester(Handle<HarvesterViewControllerBase> harvester, LocalMapHarvesterMovement& movement,
                                Ref<SpaceportStorageBuilderMapObject> storage, CancellationToken cancel);
};

} // namespace orvanta
