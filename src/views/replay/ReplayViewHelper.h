#pragma once

#include "views/battle/BattleViewHelperBase.h"
#include "views/battle/DeployUnitType.h"

namespace orvanta {

class CameraPlayer;
class CinematicReplayCamera;
class Container;
class LibModel;
class LibProcessor;
class Unit;

// Helps with a replay. It fights the battle again on the same base, and only reads from the deploy log what the
// attacker did. The log of a live replay grows while it is watched; that of a campaign defence holds the scripted
// waves.
class ReplayViewHelper : public BattleViewHelperBase {
public:
    struct DeployData { // one deploy of the log
        static DeployData Create(const Dictionary& record, int32_t unitCode, bool invasionUnit);

        int32_t Code = 0;
        int32_t DeployTime = 0; // milliseconds from the start of the battle
        Int2 DeployPosition;
        bool Hero = false;
        int32_t HeroId = 0, PerkUnitCode = 0, TargetId = 0;
        bool SquadUnit = false, Defender = false;
        int32_t ZergCellId = 0;
        bool InvasionUnit = false;
        DeployUnitType Type{};
    };
    static constexpr int32_t DELAY_BEFORE_REPLAY_BEGINS = 1000, DELAY_BEFORE_REPLAY_BEGINS_TUTORIAL = 1000;
    static constexpr int32_t DELAY_BEFORE_REPLAY_BEGINS_CINEMATIC = 5000;
    static constexpr float PLAY_WAYPOINTS_RESTORE_TIMEOUT = 5; // real seconds for which a touch keeps the camera

    ReplayViewHelper(bool isDefenceMission, Container& container);
    ~ReplayViewHelper() override;

    void InitForBattleBeforeViewInitBase(BattleMapView& view, const World& mapObjectsWorld,
                                         const World& unitsWorld) override;
    void InitForBattleAfterViewInitBase(BattleMapView& view, const World& mapObjectsWorld,
                                        const World& unitsWorld) override;
    void BeforeBattleStartMusic(BattleMapView& view) override;
    void AfterViewInited(BattleMapView& view) override;
    Ref<ToolBase> GetTool(BattleMapView& view) override;
    void BeginBattleInitUnits(BattleMapView& view) override;
    void ProcessDeployLog(BattleMapView& view) override;
    void FinishBattle(BattleMapView& view) override;
    void Clear() override;
    virtual int32_t GetDelayBeforeReplay() const;

    // ReplayViewHelper.Camera.cpp
    void StartCameraJobs(BattleMapView& view, bool anyTouchHappened) override;
    void AddWaypoints() override;
    void StopCameraJobs() override;
    void StopCameraJobsOnTouch(BattleMapView& view) override;
    void SetCameraToDefaultOrTargetPosition() override;

    static bool AreReplayBattleResultsEqualToReplayInfo(const BattleMapView& view);
    template <class Key> static int32_t GetLostUnitsCount(const OrderedMap<Key, int32_t>* table) {
        int32_t count = 0;
        if (!table) return count;
        for (const auto& [unit, lost] : *table) count += lost;
        return count;
    }

protected:
    Container& _container;
    LibModel& _libModel;

private:
    void FillDataFromDeployedUnits(BattleMapView& view);
    bool ReadSpecialRecord(BattleMapView& view, std::string_view key, const Dictionary& record);
    void ReadDeploys(BattleMapView& view, std::string_view key, const List& records, int32_t& newestAt);
    bool ReadDeploy(BattleMapView& view, std::string_view key, const Dictionary& record, int32_t& newestAt);
    void AddCapsulesForTutorial() const;
    void MoveDeploysToFreeCells(BattleMapView& view);
    void DeployUnit(BattleMapView& view, const DeployData& deploy, bool replayCamera);
    static Ref<Unit> Request(BattleMapView& view, const DeployData& deploy);
    void SendDefenceBattleAction(BattleMapView& view);

    bool UsesCinematicCamera() const;
    void PrepareCinematicCamera(BattleMapView& view);
    void PlayWaypoints();
    OrderedMap<int64_t, Waypoint> TakeWaypoints();
    static void CheckOutback(bool enable);

    CinematicReplayCamera& _cinematicReplayCamera;
    bool _isDefenceMission;
    std::vector<DeployData> _deployData; // those of the latest reading, in the order of the log
    int32_t _lastAt = -1;                // the time of the newest deploy that was read
    bool _fakeBattle = false;            // its deploys were made up, and may lie on forbidden cells
    Ref<CameraPlayer> _player;
    bool _stopCalled = false;
    float _cameraStoppedAt = 0;
};

} // namespace orvanta
