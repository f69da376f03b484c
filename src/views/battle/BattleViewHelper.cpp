/*
 * Turns a fought battle into commands and takes care of the camera, the music and the watchers
 * around it. While the battle runs, a routine saves it again and again; at the end one more save
 * is made and the final command is tried dry, and SendBattleAction later runs it for real. The
 * saves and the final command carry the same action id, taken once in the constructor. After the
 * real send, or once the model shows another opponent world, SaveBattleImmediately and
 * SendBattleAction do nothing more. The routines hold the view by a handle and test it after they
 * have waited, since it may vanish between two frames.
 */
#include "views/battle/BattleViewHelper.h"

#include "app/managers/AskForReviewSupport.h"
#include "app/signals/AppSignals.h"
#include "battle/objects/MapObject.h"
#include "battle/results/BattleActionFactory.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/base/SignalBus.h"
#include "features/campaign/InvasionCampaignHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGameInstantReplay.h"
#include "net/hub/LiveBattleData.h"
#include "net/messages/InstantReplayMessages.h"
#include "platform/account/UserInfo.h"
#include "platform/statistics/StatSender.h"
#include "render/quality/DeviceFeatures.h"
#include "sync/commands/ShopActions.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Badge.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SystemResponse.h"
#include "tools/replay/StreamingTool.h"
#include "tools/squadwar/SquadWarV2Tool.h"
#include "views/base/HomeMapView.h"
#include "views/battle/BattleMapView.h"
#include "visuals/audio/MusicManager.h"
#include "visuals/camera/CameraTracks.h"
#include "visuals/controllers/PirateLookLikeMaterialSetter.h"

namespace orvanta {

namespace {

constexpr int64_t SquadWarCountdown = 10000;

// The model looks at another opponent for as long as this lives.
class ExchangedOpponent {
public:
    // std::exchange installs the new opponent and hands back the former one in one step, so the
    // former world stays owned throughout.
    ExchangedOpponent(LibModel& model, Ref<Dictionary> other)
        : _model(model)
        , _former(std::exchange(model.opponent, std::move(other))) {}
    // As a destructor it also runs on an early return or an exception, so the model cannot be left
    // with the substitute.
    ~ExchangedOpponent() { _model.opponent = std::move(_former); }

private:
    LibModel& _model;
    Ref<Dictionary> _former;
};

} // namespace

// The opponent's world id and the action id are fixed here for the helper's whole life. A helper
// therefore serves one battle: reused for the next opponent, it would take that battle for a
// reckoned one and refuse to save it.
BattleViewHelper::BattleViewHelper(LibModel& libModel, SyncQueue& syncQueue, LibProcessor& libProcessor,
                                   BattleActionFactory& battleActionFactory,
                                   HalvexGameInstantReplay& halvexGameInstantReplay,
                                   ConfigQueryHelpers& configQueryHelpers, StatSender& statSender, UserInfo& userInfo,
                                   SignalBus& signalBus)
    : _opponentWorldId(libModel.OpponentWorldId)
    , _saveBattleActionID(ActionBase::GetActionId())
    , _libModel(libModel)
    , _libProcessor(libProcessor)
    , _syncQueue(syncQueue)
    , _battleActionFactory(battleActionFactory)
    , _halvexGameInstantReplay(halvexGameInstantReplay)
    , _configQueryHelpers(configQueryHelpers)
    , _statSender(statSender)
    , _userInfo(userInfo)
    , _signalBus(signalBus) {
    // A streamed replay uses the collect time that came with it, otherwise the server's time now
    // counts. The same value goes into each command as CollectAt and to watchers as
    // replay_fixed_collect, so both sides reckon from one moment.
    TimeForCollect = libModel.StreamingReplay ? libModel.ReplayFixedCollect : syncQueue.ServerTimeSec();
}

BattleViewHelper::~BattleViewHelper() = default;

bool BattleViewHelper::IsReckoned() const {
    return _libModel.OpponentWorldId != _opponentWorldId;
}

bool BattleViewHelper::IsForReal() const {
    return !_libModel.TestBattle && !_libModel.CampaignDefence;
}

// Before the battle

void BattleViewHelper::InitForBattleAfterViewInitBase(BattleMapView& view, const World&, const World& unitsWorld) {
    view.TimeForBattle = ConfigConstants::battle_time;
    view.SetAttackerSquadCode(unitsWorld);
    if (_libModel.BattleType == EBattleType::SquadWar) view.TimeBeforeBattleBegins = SquadWarCountdown;
}

void BattleViewHelper::BeforeBattleStartMusic(BattleMapView&) {
    MusicManager::instance()->StartScanMusic();
}

void BattleViewHelper::AfterViewInited(BattleMapView& view) {
    // The base notes the camera's present position as the one to return to, so it must run before
    // the zoom below moves the camera.
    BattleViewHelperBase::AfterViewInited(view);
    ZoomInOnCommandCenter(view);
    if (view.PVP) return;
    view.SetupCampaignBadges();
    if (view.CommandCenter && view.CommandCenter->GameObject())
        PirateLookLikeMaterialSetter::SetPirateLook(view.CommandCenter->GameObject());
}

// The camera

void BattleViewHelper::StartCameraJobs(BattleMapView& view, bool /*anyTouchHappened*/) {
    // Campaign battles and defences get no tracker, so GetWaypointsTracked gives them no value at
    // all.
    if (!view.PVP) return;
    _statSender.ScanBattleStarted(_libProcessor.cc_level(/*ourWorld=*/true), _libProcessor.fame());
    StartCameraTracking(view);
}

void BattleViewHelper::StartCameraTracking(BattleMapView& view) {
    // A second start reuses the tracker, but stops it first so that two trackings never overlap.
    if (_tracker)
        _tracker->Stop();
    else
        _tracker = New<WaypointTracker>(*StaticDependenciesHolder::GameCamera, _syncQueue);
    _tracker->Start(view.BattleStartedTime());
}

void BattleViewHelper::PushCurrentWaypoint() {
    if (DeviceFeatures::WaypointOnUnitDeploy && _tracker) _tracker->PushCurrentWaypoint();
}

// No value means that tracking was never started, which differs from a tracker that has an empty
// map.
std::optional<WaypointMap> BattleViewHelper::GetWaypointsTracked() const {
    return _tracker ? std::optional(_tracker->GetWaypoints()) : std::nullopt;
}

void BattleViewHelper::StopCameraJobs() {
    _away.Stop();
    // The tracker is stopped but kept, because the saves and the final command still ask it for
    // its waypoints.
    if (_tracker) _tracker->Stop();
}

void BattleViewHelper::FlyAway(float time) {
    _away.Start(time);
}

// Where looking costs no shield, the server must hear that the attack has begun.

void BattleViewHelper::AfterBattleBegan(BattleMapView& view) {
    if (!IsForReal() || ConfigConstants::scan_without_losing_shield == 0) return;
    // Outside PVP a mission code of 0 means there is no mission to announce.
    if (!view.PVP && view.MissionCode() == 0) return;
    // No start command is no failure: the battle is then saved without one. Where there is one, it
    // runs before the first save.
    if (const Ref<ActionBase> start = StartCommand(view)) Run(*start, /*dry=*/false);
    SaveBattleImmediately(view);
}

// Chooses the announcement, or null where none is due. A campaign mission is announced only if it
// belongs to the active invasion, a squad war only in version 1, and any other PVP battle by
// resetting the shield.
Ref<ActionBase> BattleViewHelper::StartCommand(BattleMapView& view) const {
    if (!view.PVP) {
        const Dictionary* mission = _configQueryHelpers.GetConfigCampaignMissionByCode(IntKey(view.MissionCode()));
        // A mission without a campaign_id reads as 0, and an unknown mission is never taken for
        // one of the invasion.
        const bool isOfInvasion = mission && DictionaryUtils::GetIntOrDefault(mission, "campaign_id", 0) ==
                                                 InvasionCampaignHelper::GetActiveCampaignIds();
        return isOfInvasion ? New<StartBattleAction>(view.MissionCode()) : nullptr;
    }
    if (view.IsSquadWarOpponent() && ConfigConstants::squad_war_version != 1) return nullptr;
    const Ref<ActionBase> start =
        view.IsSquadWarOpponent() ? Ref<ActionBase>(New<SquadwarV1StartBattleAction>()) : New<ResetShieldAction>();
    start->AddParameter("opponent_name", _libModel.OpponentUid);
    // The server gets a yes or no, not the id: a RevengeId of 42 is sent as 1.
    if (!view.IsSquadWarOpponent()) start->AddParameter("revenge", _libModel.RevengeId != 0 ? 1 : 0);
    return start;
}

// The three kinds of command

Ref<BattleActionBase> BattleViewHelper::GetBattleAction(BattleMapView& view, const std::optional<RevengeT>& revenge,
                                                        bool forDryMode) {
    // Only builds the command for the battle so far and does not run it. Unlike FinalParams, it
    // sets no action id, waypoints or battle length, so it can't pass for one of the saves.
    BattleActionBase::Params params = CommonParams(view, revenge);
    params.ForDryMode = forDryMode;
    params.IntermediateRun = true;
    params.OpponentIsBot = params.GpgsIncrement = false;
    params.RestPoint = 0;
    return _battleActionFactory.CreateAction(params);
}

// Shared by the saves, the dry trial and the real send. The length is left to the caller, because
// the real send uses GetBattleLength while the others use the time elapsed.
BattleActionBase::Params BattleViewHelper::FinalParams(BattleMapView& view, int32_t battleLength) const {
    BattleActionBase::Params params = CommonParams(view, view.Revenge());
    params.CameraWaypoints = GetWaypointsTracked();
    params.BattleLength = battleLength;
    params.ActionID = _saveBattleActionID;
    return params;
}

Ref<BattleActionBase> BattleViewHelper::ExecuteBattleForSave(BattleMapView& view, const World& opponentClone) {
    // Must come before FinalParams, which copies the heroes' damage out of the view.
    view.UpdateHeroesDamage();
    // The save is worked out against a copy, so the opponent still being fought is untouched. The
    // copy stays in place through the rollback, and the real opponent returns when this function
    // ends.
    const ExchangedOpponent exchanged(_libModel, opponentClone);
    BattleActionBase::Params params = FinalParams(view, view.BattleTimeElapsed());
    // Overrides what CommonParams took from the view: a save is never marked as a one star battle.
    params.OneStar = false;
    Ref<BattleActionBase> action = _battleActionFactory.CreateSaveAction(params);
    _libProcessor.ProcessRequests(/*applyChanges=*/true);
    _libModel.Rollback();
    return action;
}

// Saving the running battle. One whose end never comes counts as it was last saved, so each star is saved at once, and
// whatever there is when the player leaves: he may not come back.

void BattleViewHelper::BeginBattleSaveJob(BattleMapView& view) {
    if (!IsForReal()) return;
    // Beginning again replaces the running routine, otherwise two of them would save the same
    // battle.
    JobHelper::kill_job(_battleSaveJob);
    _battleSaveJob = Job::make(BattleSavingRoutine(&view));
    _savedView = &view;
    _signalBus.Subscribe<OnPauseChangedSignal>(this, &BattleViewHelper::OnPauseChanged);
    _signalBus.Subscribe<OnApplicationQuitSignal>(this, &BattleViewHelper::Leave);
    _signalBus.Subscribe<OnBeforeUnloadSignal>(this, &BattleViewHelper::Leave);
}

void BattleViewHelper::OnPauseChanged(const OnPauseChangedSignal& signal) {
    // Only the beginning of a pause saves; coming back from it does nothing.
    if (signal.Pause) SaveOnLeaving();
}

void BattleViewHelper::SaveOnLeaving() {
    if (!_savedView || !_savedView->BattleIsRunning() || IsReckoned()) return;
    // Skips a second save of the same moment, as when a pause is followed at once by quitting:
    // saved at 45000 ms and still at 45000, nothing new is built. The initial -1 lets the first
    // save through. The actions are sent either way.
    if (_savedView->BattleTimeElapsed() != _savedLength) SaveBattleImmediately(*_savedView);
    // There may be no further frame that would do it.
    _savedView->SendActions(/*notifyNow=*/false);
}

// Whoever closes the game or begins a new session while he looks at the result has left no battle.
void BattleViewHelper::Leave() {
    // A running battle is only saved, while an ended one gets its final command. SendBattleAction
    // ignores the real send if it has already been made.
    if (!_savedView || !_savedView->BattleEnded()) return SaveOnLeaving();
    _savedView->SendBattleAction(/*dry=*/false);
}

// Copying the world and building the command each get a frame of their own.
Routine BattleViewHelper::BattleSavingRoutine(View view) {
    // Keeps the helper alive while the routine is suspended, since the steps after a yield use its
    // members.
    const Ref self(this);
    const auto isRunning = [&] { return view && !view->BattleEnded(); };
    int32_t stars = 0;
    for (Deadline next(BATTLE_SAVE_PERIOD, TimeKind::Real); isRunning();) {
        // Saves when the period is over or the stars have risen. With 0 stars noted, a first star
        // fails the test 1 <= 0 and is saved without waiting; then 1 is noted and the next early
        // save needs a second star.
        if (!next.IsReached() && view->Stars <= stars) {
            co_yield {};
            continue;
        }
        // Restarted after a save for a star too, so the next periodic save is a full period away.
        next = Deadline(BATTLE_SAVE_PERIOD, TimeKind::Real);
        stars = view->Stars;
        const World opponent = DictionaryUtils::Clone(_libModel.GetOpponentClone().get());
        co_yield {};
        if (view) Save(*view, opponent);
    }
}

// Also while he looks at the result: what he has chosen there counts, should the program die.
void BattleViewHelper::SaveBattleImmediately(BattleMapView& view) {
    // Before the first deploy there is nothing to count, and after the final command a save would
    // come too late. The world is copied only once these tests have passed, as copying it is
    // costly enough to get its own frame in the routine.
    const bool isOpen = view.BattleBegan() && !_battleSent && !IsReckoned();
    if (IsForReal() && isOpen) Save(view, DictionaryUtils::Clone(_libModel.GetOpponentClone().get()));
}

void BattleViewHelper::Save(BattleMapView& view, const World& opponentClone) {
    // Noted even if no command comes of it, so SaveOnLeaving does not try again at the same
    // moment.
    _savedLength = view.BattleTimeElapsed();
    if (const Ref<BattleActionBase> save = ExecuteBattleForSave(view, opponentClone)) Run(*save, /*dry=*/false);
}

// The end. The final command is only tried here: the result screen sends it.

void BattleViewHelper::FinishBattle(BattleMapView& view) {
    // A test battle ends here: it counts its results and checks its replay, but builds no command
    // and sends nothing.
    if (_libModel.TestBattle) {
        view.UpdateBattleResults(/*forceUpdate=*/false);
        view.SaveDataForReplayCheck();
        view.OnBattleEnd();
        return view.RunReplayCheck();
    }
    if (view.PVP) _statSender.ScanBattleEnded(_libProcessor.cc_level(/*ourWorld=*/true), _libProcessor.fame());
    // Campaign defences skip the save but still go through the final trial below.
    if (IsForReal()) {
        HomeMapView::FinishWorkFromAfar(/*onlyStorages=*/true); // They hold loot, too.
        // Whoever closes the game while he looks at the result has fought to the end all the same.
        Save(view, DictionaryUtils::Clone(_libModel.GetOpponentClone().get()));
    }
    ExecuteBattleAction(view);
}

void BattleViewHelper::ExecuteBattleAction(BattleMapView& view) {
    view.UpdateHeroesDamage();
    // From here on no periodic save may slip in between the last save and the final command. A
    // former end routine is killed too, so the results are taken once.
    JobHelper::kill_job(_battleSaveJob);
    JobHelper::kill_job(_endBattleJob);
    _endBattleJob = Job::make(EndBattleRoutine(&view));
}

Routine BattleViewHelper::EndBattleRoutine(View view) {
    const Ref self(this);
    const auto isGone = [&] { return !view || view->Disposed; };
    // Time to look at the ruins is given only when everything is destroyed and no victory scene
    // follows. The cast comes before the division to keep the fraction: 2500 ms become 2.5
    // seconds, where whole numbers would give 2.
    const bool showsRuins = view->AllBuildingsDestroyed() && !view->HasVictoryScene();
    const float delay = showsRuins ? static_cast<float>(view->DelayBeforeFormWithResultsAppeared) / 1000 : 0;
    for (const Deadline end(delay, TimeKind::Real); !end.IsReached();) co_yield {};
    if (isGone()) co_return;

    // Read before the yield below, so that the attack marked as revenged is the one the command
    // was built for.
    const std::optional<RevengeT> revenge = view->Revenge();
    const auto action = _battleActionFactory.CreateAction(FinalParams(*view, view->BattleTimeElapsed()));
    // An empty text means success, but it also stands for a missing command, so the code below
    // tests the action as well.
    const std::string error = action ? Run(*action, /*dry=*/true) : "";
    // The watchers' last update has to go out before the subscribers and their data are cleared.
    StreamingTool::UpdateReplay(view->GetBattleLength());
    StreamingTool::ClearSubscribersAndAllData();
    co_yield {};
    if (isGone()) co_return;

    view->SendActions(/*notifyNow=*/false);
    // Only a trial without errors marks the revenge, while the results are taken even from one
    // that failed.
    if (action && error.empty()) view->MarkAttackAsRevenged(revenge);
    if (action)
        TakeResults(*view, *action);
    else // the player must still get home
        zoLog::Error(this, "The battle has no command: its results stay as they were last counted");
    view->OnBattleEnd();
    Clear();
}

void BattleViewHelper::TakeResults(BattleMapView& view, const BattleActionBase& action) {
    At = action.At;
    view.UpdateBattleResults(/*forceUpdate=*/true, &action);
}

// Can be called dry as often as the result screen needs, but for real only once. Both ways build
// the command afresh, so choices made since the last call are included.
void BattleViewHelper::SendBattleAction(BattleMapView& view, bool dry) {
    if (!dry && (_battleSent || IsReckoned())) return;
    const auto action = _battleActionFactory.CreateAction(FinalParams(view, view.GetBattleLength()));
    if (!action) return zoLog::Error(this, "The battle has no command: nothing is sent");
    const std::string error = Run(*action, dry);
    // A trial only refreshes the results: nothing is marked as sent, no statistics go out and no
    // victory is noted.
    if (dry) return TakeResults(view, *action);

    // An error is logged and the rest goes on. The battle counts as sent all the same, so the
    // final command is not tried again.
    if (!error.empty()) zoLog::Warn(this, "Error processing final battle modifier: " + error);
    // Set before the sending, so that SaveBattleImmediately refuses from now on and no save
    // follows the final command.
    _battleSent = true;
    view.SendActions(/*notifyNow=*/false);
    ReportFame(*action);
    if (view.SquadWarExp > 0) SquadWarV2Tool::ClaimedSquadExp = view.SquadWarExp;
    TakeResults(view, *action);
    NoteVictory(view);
}

void BattleViewHelper::ReportFame(const BattleActionBase& action) {
    // There is no change to read if the command left fame alone. A change from 1200 to 1200 is not
    // reported either, while 1200 to 1215 reports 1215 together with the player's level.
    const Ref<ChangeValue> fame = action.GetChange(WorldSections::User, "stats", "fame", /*dry=*/false);
    if (fame && fame->Value != fame->OldValue)
        _statSender.StatFameChange(fame->Value, _libModel.GetFromOurWorldNoDry(WorldSections::User, "stats", "level"));
}

void BattleViewHelper::NoteVictory(BattleMapView& view) {
    AskForReviewSupport& review = *StaticDependenciesHolder::AskForReviewSupport;
    // Without a star the flag is cleared explicitly, or it would still stand from an earlier
    // victory.
    if (view.Stars < 1) {
        review.JustFromBattleAndWon = false;
        return;
    }
    // The daily revenge needs all five stars; a revenge won with fewer counts only as a victory.
    if (view.Stars == 5 && _libModel.RevengeId != 0) New<SetDailyRevengeDone>()->ExecuteImmediatelyIfChanges();
    review.SetJustFromBattleAndWonFlag();
}

void BattleViewHelper::StartMusic(BattleMapView& view) {
    JobHelper::kill_job(_startMusicJob);
    _startMusicJob = Job::make(MusicRoutine(&view));
}

Routine BattleViewHelper::MusicRoutine(View view) {
    // The choice is made one frame later, by the stars the view has then. A view that has gone
    // meanwhile gets the music of defeat.
    co_yield {};
    if (view && view->Stars >= 1)
        MusicManager::instance()->StartVictoryMusic();
    else
        MusicManager::instance()->StartDefeatMusic();
}

// The end job is left out because EndBattleRoutine itself calls this as its last step.
void BattleViewHelper::Clear() {
    JobHelper::kill_job(_startMusicJob);
    JobHelper::kill_job(_battleSaveJob);
}

// A watcher gets the battle so far. The hub adds the two worlds.

void BattleViewHelper::NewReplaySubscriber(const Halvex::InstantReplaySubscribeFromUserRequest& request,
                                           BattleMapView& view) {
    // A campaign defence is not PVP either, so it has to be excluded by name.
    const bool isCampaign = !view.PVP && !_libModel.CampaignDefence;
    if (!StreamingTool::IdentIsOk(request.Ident.ToString(), view.IsSquadWarOpponent(), isCampaign)) return;
    const Ref<BattleActionBase> soFar = GetBattleAction(view, std::nullopt, /*forDryMode=*/false);
    // Until a unit is deployed there is nothing to replay, and the request is dropped without an
    // answer.
    if (!soFar || (*soFar->Parameters)["deployed_units"].IsNone()) return;

    BattleData data;
    DescribePlayers(data);
    // Tells the watcher whether the log is complete or further deploys may follow.
    data.full_log = view.BattleEnded();
    data.replay_length = view.BattleTimeElapsed();
    data.replay_fixed_collect = TimeForCollect;
    data.defender_world_id = _libModel.OpponentWorldId;
    data.is_squadwar = view.IsSquadWarOpponent();
    data.deploy_log = DictionaryUtils::ToZoJson((*soFar->Parameters)["deployed_units"]);
    data.deploy_log_size = StreamingTool::_lastUpdateDeploysCounter;
    data.battle_type = _libModel.BattleType;
    data.squadwar_id = _libModel.SquadWarId;
    data.scan_started_at = _libModel.ScanStartedAt;
    data.mission = view.MissionCode();
    data.asteroid_id = view.AsteroidId();
    data.squad_tournament = _libModel.SquadsTournamentsData();
    data.waypoints = New<Dictionary>();
    // Without a tracker this runs over an empty map, so the watcher gets an empty dictionary, not
    // null. value_or returns the map by value, so it lives as long as the loop.
    for (const auto& [time, waypoint] : GetWaypointsTracked().value_or(WaypointMap()))
        data.waypoints->Set(IntKey(time), waypoint.ToData());

    // There is no yield between building the log and this line, so no frame can add a deploy that
    // is in neither the log nor a later update.
    StreamingTool::AddSubscriber(request.FromUser.ToString(), request.Ident.ToString());
    _halvexGameInstantReplay
        .SendStartReplay(request, data, _libModel.OpponentWorldId, _libModel.OpponentWorldCreatedAt, data.replay_length)
        .Forget();
}

void BattleViewHelper::DescribePlayers(BattleData& data) const {
    data.attacker_name = _userInfo.userName();
    data.attacker_user_params = _userInfo.userParams;
    data.attacker_level = _userInfo.level;
    data.attacker_fame = _userInfo.fame;
    data.attacker_last_top_place = _libModel.LastTopPlace;
    // Outside a squad the three squad fields keep their defaults.
    if (const Ref<SquadBasicInfo> squad = _libModel.IsInSquad() ? _libModel.OurSquadBasicInfo() : nullptr) {
        data.attacker_squad_name = squad->name;
        data.attacker_squad_level = squad->lvl;
        data.attacker_badge = squad->badge;
    }
    data.defender_name = _userInfo.visitUserName;
    data.defender_user_params = _userInfo.visitUserParams;
    data.defender_level = _userInfo.visitUserLevel;
    // Unlike the attacker's, the defender's fame comes from his world and not from the user info.
    data.defender_fame = _libModel.GetFromOpponentWorldNoDry(WorldSections::User, "stats", "fame");
    data.defender_last_top_place = _libModel.OpponentLastTopPlace;
    if (!_userInfo.visitSquadName.empty()) data.defender_squad_name = _userInfo.visitSquadName;
    data.defender_squad_level = _userInfo.visitSquadLevel;
    data.defender_badge = _userInfo.visitSquadBadge;
}

} // namespace orvanta
