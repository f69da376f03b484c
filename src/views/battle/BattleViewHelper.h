#pragma once

#include "engine/base/tasks/Routine.h"
#include "ui/motion/FlyAwayFromAsteroid.h"
#include "views/battle/BattleViewHelperBase.h"

namespace orvanta {

class BattleActionFactory;
class BattleData;
class ConfigQueryHelpers;
class HalvexGameInstantReplay;
class Job;
class LibModel;
class LibProcessor;
class OnPauseChangedSignal;
class SignalBus;
class StatSender;
class SyncQueue;
class UserInfo;
class WaypointTracker;

// Helps with a battle that the player fights. It saves the battle on the way, so that it counts even when the program
// dies; it works out and sends the final command; and it starts the stream for whoever comes to watch.
class BattleViewHelper : public BattleViewHelperBase {
public:
    BattleViewHelper(LibModel& libModel, SyncQueue& syncQueue, LibProcessor& libProcessor,
                     BattleActionFactory& battleActionFactory, HalvexGameInstantReplay& halvexGameInstantReplay,
                     ConfigQueryHelpers& configQueryHelpers, StatSender& statSender, UserInfo& userInfo,
                     SignalBus& signalBus);
    ~BattleViewHelper() override;

    void InitForBattleAfterViewInitBase(BattleMapView& view, const World& mapObjectsWorld,
                                        const World& unitsWorld) override;
    void BeforeBattleStartMusic(BattleMapView& view) override;
    void AfterViewInited(BattleMapView& view) override;
    void StartCameraJobs(BattleMapView& view, bool anyTouchHappened) override;
    void BeginBattleSaveJob(BattleMapView& view) override;
    void AfterBattleBegan(BattleMapView& view) override;
    void PushCurrentWaypoint() override;
    void SaveBattleImmediately(BattleMapView& view) override;
    void NewReplaySubscriber(const Halvex::InstantReplaySubscribeFromUserRequest& request,
                             BattleMapView& view) override;
    Ref<BattleActionBase> GetBattleAction(BattleMapView& view, const std::optional<RevengeT>& revenge,
                                          bool forDryMode) override;
    void StopCameraJobs() override;
    void FlyAway(float time) override;
    void FinishBattle(BattleMapView& view) override;
    void SendBattleAction(BattleMapView& view, bool dry) override;
    void Leave() override;
    void Clear() override;
    void StartMusic(BattleMapView& view); // of victory or of defeat

private:
    using View = Handle<BattleMapView>;

    bool IsReckoned() const; // The server has answered with another world, and takes the last save for the battle.
    bool IsForReal() const;  // test battles and campaign defences are neither announced nor saved
    void StartCameraTracking(BattleMapView& view);
    std::optional<OrderedMap<int64_t, Waypoint>> GetWaypointsTracked() const;
    Ref<ActionBase> StartCommand(BattleMapView& view) const;
    BattleActionBase::Params FinalParams(BattleMapView& view, int32_t battleLength) const;
    Routine BattleSavingRoutine(View view);
    void OnPauseChanged(const OnPauseChangedSignal& signal);
    void SaveOnLeaving();
    void Save(BattleMapView& view, const World& opponentClone);
    Ref<BattleActionBase> ExecuteBattleForSave(BattleMapView& view, const World& opponentClone);
    void ExecuteBattleAction(BattleMapView& view);
    Routine EndBattleRoutine(View view);
    void TakeResults(BattleMapView& view, const BattleActionBase& action);
    void ReportFame(const BattleActionBase& action);
    void NoteVictory(BattleMapView& view);
    static Routine MusicRoutine(View view);
    void DescribePlayers(BattleData& data) const;

    const int32_t _opponentWorldId; // of this battle
    int32_t _saveBattleActionID;    // by it the server knows that the saves and the final command are one battle
    LibModel& _libModel;
    LibProcessor& _libProcessor;
    SyncQueue& _syncQueue;
    BattleActionFactory& _battleActionFactory;
    HalvexGameInstantReplay& _halvexGameInstantReplay;
    ConfigQueryHelpers& _configQueryHelpers;
    StatSender& _statSender;
    UserInfo& _userInfo;
    SignalBus& _signalBus;
    View _savedView;
    int32_t _savedLength = -1; // of the battle as it was last saved, in milliseconds; -1: never
    Ref<WaypointTracker> _tracker;
    FlyAwayFromAsteroid _away;
    Ref<Job> _startMusicJob, _battleSaveJob, _endBattleJob;
};

} // namespace orvanta
