/*
 * Ties a storage building to the harvester that serves it. The amounts and times are read from the
 * world at each call, and the fields hold what belongs to the view: the ship, its running tasks
 * and the list of asteroids. AfterInstantiate loads the ship, CheckHarvest starts runs once
 * ReadyToHarvest is set, and ReleaseGameObject or Clear gives the ship back.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class Asteroid;
class GlobalMapHarvesterJob;
class HarvesterViewControllerBase;
class LocalMapHarvestJob;
struct HarvestData;

// Keeps one resource, which its harvester fetches from the player's asteroids, one run after another. The flights only
// show a run: the rules decide what it brings.
class SpaceportStorageBuilderMapObject : public BuilderMapObject {
public:
    SpaceportStorageBuilderMapObject();
    ~SpaceportStorageBuilderMapObject() override;
    bool ReadyToHarvest = false; // the home view sets it when the base stands

    int32_t GetCurrentRes() const { return OurOrVisitValue("current_res"); }
    int32_t GetLimit() const { return OurOrVisitValue("limit"); }
    int32_t GetLastHarvestAt() const { return OurOrVisitValue("last_harvest_at"); }
    int32_t HarvestPeriod() const { return ItemInt("HarvestPeriod"); } // seconds
    std::string HarvesterCode() const { return ItemText("HarvesterCode"); }
    // A limit of 0 counts as full too, since 0 >= 0.
    bool HarvesterIsFull() const { return GetCurrentRes() >= GetLimit(); }
    int32_t TimeToNextHarvest() const;
    int32_t SecondsToFinishRun() const;
    Vector3 HarvesterLandedPosition() const;
    bool LiftedUp() const { return _liftedUp; }

    const std::vector<Ref<Asteroid>>& HarvesterAsteroids();
    void ResetAsteroids();
    // Not const, because asking may fill the list.
    bool HasAsteroids() { return !HarvesterAsteroids().empty(); }
    // The pointer is borrowed from the list, so take a Ref to keep it past ResetAsteroids. Null
    // without asteroids.
    Asteroid* GetAsteroidWithMinCollectedAt();
    bool CanHarvest();
    void CheckHarvest(bool forceHarvest, bool checkFirstRun = false);
    std::optional<HarvestData> CreateHarvestRunData();
    void UpdateHarvestTime();
    void AsteroidCollect(const Asteroid& asteroid);
    void CollectAsteroidsImmediate(); // what became due while the game was closed
    void RestartFlightIfPiratesCaptured(const MapObject& asteroid);
    // Stops the run alone: the ship stays, and so do its loading and relocation, which
    // ReleaseHarvester ends.
    void KillAllSpaceportJobs() { _harvestRun.Cancel(); }
    void ReleaseHarvestersAndKillAllJobs();
    void CheckShadows();
    void EnableAirShipRopes();
    void DisableAirShipRopes() { SetAirShipRope(false); }
    void SetAirShipRope(bool enable);

    MapObjectType GetObjectType() const override { return MapObjectType::Resource; }
    void AfterInstantiate() override;
    Task<> SetupView(bool buildingProcessPrefab, bool preview, CancellationToken cancel = {}) override;
    void ReleaseGameObject(bool immediate, bool forceDelete = false) override;
    void OnLiftUpAsync(LiftUpType type) override;
    void OnLiftDownAsync() override;
    float GetMovingSpeed(bool up) const override;
    bool CanHaveCollectAction() const override { return true; }
    void UpdateCollectorPrefab() override;
    bool IsReadyToCollect() override;
    int32_t GetMinCollectResourceToShowBubble() const override { return 1; }
    void UpdateHintBubble() override;
    void Clear() override;
    void ResetCollectChecked() override;

private:
    int32_t OurOrVisitValue(std::string_view key) const;
    Task<> HarvestLoop(CancellationToken cancel);
    Task<bool> FlyRun(CancellationToken cancel);
    Task<> InstantiateHarvester();
    void ReleaseHarvester();

    bool _previewFlag = false, _liftedUp = false;
    // The code under which the present ship was requested. HarvesterCode() may already name
    // another one when the ship goes back to the pool.
    std::string _lastHarvesterCode;
    Handle<HarvesterViewControllerBase> _harvesterController;
    std::optional<int32_t> _harvesterDefaultLayer; // while the building is lifted
    // Separate slots, so that one task can be cancelled or asked about without touching the
    // others.
    RunSlot _harvestRun, _harvesterRelocation, _harvesterLoad;
    std::vector<Ref<Asteroid>> _harvesterAsteroids;
    Ref<GlobalMapHarvesterJob> _globalMapHarvestJob; // both of the present run, or of the last
    Ref<LocalMapHarvestJob> _localMapHarvestJob;
};

} // namespace orvanta
