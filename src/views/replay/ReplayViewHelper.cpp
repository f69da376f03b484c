/*
 * Fights a recorded battle again from its deploy log and checks that it ends as recorded. The log
 * is read before the view is initialised, each record becoming a DeployData or a setting of the
 * view. BeginBattleInitUnits then requests all deploys, and ProcessDeployLog reads the log again
 * for a live replay and requests what is new. _lastAt links these readings: it keeps ordinary
 * deploys from being requested twice. FinishBattle compares the results and, for a defence
 * mission, sends the outcome.
 */
#include "views/replay/ReplayViewHelper.h"

#include "app/managers/MessagesManager.h"
#include "app/root/App.h"
#include "battle/heroes/Hero.h"
#include "battle/results/DefenceBattleActionFactory.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "features/deploy/CapsuleDeployHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/statistics/StatSender.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Badge.h"
#include "tools/replay/ReplayTool.h"
#include "views/battle/BattleMapView.h"
#include "views/map/MapLists.h"
#include "visuals/audio/MusicManager.h"
#include "visuals/camera/CameraTracks.h"
#include "visuals/camera/CinematicReplayCamera.h"

namespace orvanta {

namespace {

int32_t Number(const Dictionary& record, std::string_view key) { // A guess would send a unit somewhere else.
    return record[key].ToInt();
}

Ref<Badge> BadgeFrom(const Dictionary& record) {
    SquadBadge badge;
    for (const auto& [key, part] :
         {std::pair("b", &badge.Back), std::pair("d", &badge.Decor), std::pair("i", &badge.Image)}) {
        // A part that the record lacks keeps the default of SquadBadge.
        if (!record[key].IsNone()) *part = record[key].ToText();
    }
    badge.BackColor = Number(record, "bc");
    badge.DecorColor = Number(record, "dc");
    badge.ImageColor = Number(record, "ic");
    return New<Badge>(std::move(badge));
}

// The first match wins, so the order matters: a record with both squad and hero_id becomes Squad,
// not HeroPerk. Only deploys without any of these marks are told apart by their code.
DeployUnitType TypeOf(const ReplayViewHelper::DeployData& deploy) {
    if (deploy.ZergCellId >= 1) return DeployUnitType::Zerg;
    if (deploy.SquadUnit) return DeployUnitType::Squad;
    if (deploy.Hero) return DeployUnitType::Hero;
    if (deploy.HeroId >= 1) return DeployUnitType::HeroPerk;
    if (deploy.InvasionUnit) return DeployUnitType::InvasionPerk;
    const bool isPerk = BattleMapView::IsListedPerk(deploy.Code) ||
                        StaticDependenciesHolder::LibProcessor->IsSpecialPerkByCode(std::to_string(deploy.Code));
    return isPerk ? DeployUnitType::Perk : DeployUnitType::Unit;
}

} // namespace

ReplayViewHelper::DeployData ReplayViewHelper::DeployData::Create(const Dictionary& record, int32_t unitCode,
                                                                  bool invasionUnit) {
    // The target can stand under either key: target_id 0 with t_id 42 gives 42. If both are 0,
    // Request passes no target.
    const int32_t targetId = Number(record, "target_id");
    DeployData deploy{.Code = unitCode,
                      .DeployTime = Number(record, "at"),
                      .DeployPosition = {Number(record, "x"), Number(record, "y")},
                      .Hero = Number(record, "hero") == 1,
                      .HeroId = Number(record, "hero_id"),
                      .PerkUnitCode = Number(record, "perk_unit_code"),
                      .TargetId = targetId != 0 ? targetId : Number(record, "t_id"),
                      .SquadUnit = Number(record, "squad") == 1,
                      .Defender = Number(record, "defender") > 0,
                      .ZergCellId = Number(record, "zerg_cell_id"),
                      .InvasionUnit = invasionUnit};
    // This must come last, since TypeOf reads the fields filled above.
    deploy.Type = TypeOf(deploy);
    return deploy;
}

ReplayViewHelper::ReplayViewHelper(bool isDefenceMission, Container& container)
    : _container(container)
    , _libModel(container.Get<LibModel>())
    , _cinematicReplayCamera(container.Get<CinematicReplayCamera>())
    , _isDefenceMission(isDefenceMission) {
    // A replay takes the recorded time, while a defence mission is fought now and takes the
    // server's.
    TimeForCollect = isDefenceMission ? container.Get<SyncQueue>().ServerTimeSec() : _libModel.ReplayFixedCollect;
}

// The header only forward-declares CameraPlayer, so the destructor, which releases _player, is
// defined here where the camera headers are included.
ReplayViewHelper::~ReplayViewHelper() = default;

// Before the battle

void ReplayViewHelper::InitForBattleBeforeViewInitBase(BattleMapView& view, const World&, const World&) {
    FillDataFromDeployedUnits(view);
}

void ReplayViewHelper::InitForBattleAfterViewInitBase(BattleMapView& view, const World&, const World& unitsWorld) {
    view.TimeForBattle = _libModel.ReplayLength;
    view.SetAttackerSquadCode(unitsWorld);
    // This relies on _deployData, which the hook before the view's initialisation has filled.
    if (UsesCinematicCamera()) PrepareCinematicCamera(view);
    if (PlatformHelper::IsEditor() && BattleMapView::CompareReplayInTheEnd && !_isDefenceMission) {
        // The callback captures nothing, so it doesn't depend on how long this helper lives.
        BattleLogBuilder::Instance().CompareWith(_libModel.BattleLog, [] {
            StaticDependenciesHolder::MessagesManager->ShowMessage("BATTLE LOG MISMATCH", MessageDetailsType::Critical);
        });
    }
}

void ReplayViewHelper::BeforeBattleStartMusic(BattleMapView& view) {
    // While the tutorial runs with its intro enabled, neither track is started here.
    if (_libModel.TutorialCompleted())
        MusicManager::instance()->StartBattleMusic();
    else if (!Feature::TutorialIntro())
        MusicManager::instance()->StartScanMusic();
    view.SaveReplayLength();
}

void ReplayViewHelper::AfterViewInited(BattleMapView& view) {
    BattleViewHelperBase::AfterViewInited(view);
    const bool hasWaypoints = _libModel.CameraWaypoints && _libModel.CameraWaypoints->Count() > 0;
    // The zoom is only for a campaign defence without waypoints, as those would lead the camera
    // themselves.
    if (_libModel.CampaignDefence && !hasWaypoints) ZoomInOnCommandCenter(view);
}

Ref<ToolBase> ReplayViewHelper::GetTool(BattleMapView& view) {
    return _container.Get<Factory<ReplayTool, MapView*>>().Create(&view);
}

// The view waits this long before the battle, and PrepareCinematicCamera gets the same value in
// seconds, so 5000 becomes 5. An override changes both together.
int32_t ReplayViewHelper::GetDelayBeforeReplay() const {
    return CinematicReplayCamera::AutoReplayEnabled ? DELAY_BEFORE_REPLAY_BEGINS_CINEMATIC : DELAY_BEFORE_REPLAY_BEGINS;
}

// Reading the deploy log

void ReplayViewHelper::FillDataFromDeployedUnits(BattleMapView& view) {
    const bool isTutorialOver = _libModel.TutorialCompleted();
    // The list holds only the latest reading. Old entries left in it would be requested again by
    // ProcessDeployLog.
    _deployData.clear();
    view.TimeBeforeBattleBegins = isTutorialOver ? GetDelayBeforeReplay() : DELAY_BEFORE_REPLAY_BEGINS_TUTORIAL;
    if (!_libModel.DeployedUnits) return;
    // _lastAt must stay fixed during the whole reading, because the log is grouped by key and not
    // sorted by time. If it is 5000 and one key brings a deploy at 9000, another key's deploy at
    // 7000 is still new. Raising _lastAt at once would lose it.
    int32_t newestAt = _lastAt;
    for (const auto& [key, records] : *_libModel.DeployedUnits) {
        if (records.AsList()) ReadDeploys(view, key, *records.AsList(), newestAt);
    }
    if (!isTutorialOver) AddCapsulesForTutorial();
    _lastAt = newestAt;
}

// A record that can't be read is logged and the next one is tried, whereas a false from ReadDeploy
// ends the reading of this key.
void ReplayViewHelper::ReadDeploys(BattleMapView& view, std::string_view key, const List& records, int32_t& newestAt) {
    for (const Value& entry : records) {
        const Dictionary* record = entry.AsDictionary();
        if (!record) continue;
        try {
            if (!ReadDeploy(view, key, *record, newestAt)) return;
        } catch (const Error& error) { // Another player's client has written it.
            zoLog::Error(this, Format("A deploy of {0} can't be read: {1}", key, error.Message()));
        }
    }
}

// False: the battle brings these units by itself.
bool ReplayViewHelper::ReadDeploy(BattleMapView& view, std::string_view key, const Dictionary& record,
                                  int32_t& newestAt) {
    // Special records go first, since their keys are names and would fail the parsing of a unit
    // code below.
    if (ReadSpecialRecord(view, key, record)) return true;
    // _lastAt starts at -1, so a deploy at time 0 passes in the first reading.
    const int32_t at = Number(record, "at");
    // A live update repeats the deploy.
    if (at <= _lastAt) return true;
    // Squad effects and ignored records count here too, not only the deploys that are added to the
    // list.
    newestAt = std::max(newestAt, at);
    // Such a record stands for the landing effect of a squad, not for a unit, and adds nothing to
    // _deployData. Without a badge nothing is shown.
    if (Number(record, "this_is_squad") == 1) {
        if (const Dictionary* badge = record["badge"].AsDictionary())
            view.InstantiateSquadDeployEffect(at, BadgeFrom(*badge), Number(record, "period"),
                                              {Number(record, "x"), Number(record, "y")});
    } else {
        const std::optional<int32_t> unitCode = Strings::ParseInt(key);
        // Either case gives up the rest of the key's list, not just this record.
        if (!unitCode || Number(record, "ignore") == 1) return false;
        _deployData.push_back(DeployData::Create(record, *unitCode, /*invasionUnit=*/false));
    }
    return true;
}

// Returns true when the key was one of the special names, which tells ReadDeploy that the record
// is done with. Most of them set something on the view; the invasion help is a deploy and joins
// the list.
bool ReplayViewHelper::ReadSpecialRecord(BattleMapView& view, std::string_view key, const Dictionary& record) {
    if (key == BattleActionBase::SAVE_BATTLE_KEY) {
        view.NoRetreat(record["saved"].AsBool().value_or(false));
    } else if (key == "fake_battle") {
        // Only noted here. BeginBattleInitUnits acts on it once all deploys are known.
        _fakeBattle = true;
    } else if (key == BattleActionBase::INVASION_HELP_KEY) {
        // The key is a name here, so the unit code comes from the record itself.
        _deployData.push_back(DeployData::Create(record, Number(record, "code"), /*invasionUnit=*/true));
    } else if (key == BattleActionBase::RETREAT_AT_KEY) {
        view.RetreatWas(true);
        view.NoRetreat(true);
    } else if (key == BattleActionBase::MISSION_KEY) {
        view.SetAsteroidId(Number(record, "asteroid"));
    } else if (key == BattleActionBase::RUBIN_KEY) {
        view.SetRubinCode(Number(record, "code"));
    } else {
        return false;
    }
    return true;
}

void ReplayViewHelper::AddCapsulesForTutorial() const {
    Int2 lastCell;
    for (const DeployData& deploy : _deployData) {
        // Neighbours in the list on the same cell share one capsule, timed by the first of them.
        // Cells (3,4), (3,4), (7,2), (3,4) give three capsules, as only the previous cell is
        // remembered.
        if (Int2::Equals(std::exchange(lastCell, deploy.DeployPosition), deploy.DeployPosition)) continue;
        CapsuleDeployHelper::AddDeployData({deploy.DeployTime, deploy.DeployPosition, /*DeployLength=*/1});
    }
}

// All deploys are requested at once. Each waits in the queue of the fight until its time.

void ReplayViewHelper::BeginBattleInitUnits(BattleMapView& view) {
    // The cells must be moved before the loop, because each request is made with the cell it finds
    // in the list.
    if (_fakeBattle) MoveDeploysToFreeCells(view);
    for (const DeployData& deploy : _deployData) DeployUnit(view, deploy, /*replayCamera=*/true);
    // From here the replay leads the camera. StopCameraJobsOnTouch and Clear turn the check on
    // again.
    CheckOutback(false);
}

void ReplayViewHelper::ProcessDeployLog(BattleMapView& view) {
    FillDataFromDeployedUnits(view);
    // Only the deploys newly read are in the list now. They aren't handed to the cinematic camera.
    for (const DeployData& deploy : _deployData) DeployUnit(view, deploy, /*replayCamera=*/false);
    AddWaypoints();
}

void ReplayViewHelper::MoveDeploysToFreeCells(BattleMapView& view) {
    const LibProcessor& rules = _container.Get<LibProcessor>();
    view.FixSquadDeployDataPosition();
    for (DeployData& deploy : _deployData) {
        const IntKey code(deploy.Code);
        // Heroes and both kinds of perk keep their recorded cell; the view picks a new one for
        // other codes.
        if (!rules.IsHeroByCode(code) && !rules.IsPerkByCode(code) && !rules.IsSpecialPerkByCode(code))
            deploy.DeployPosition = view.GetFixedPos(deploy.DeployPosition.x, deploy.DeployPosition.y);
    }
}

void ReplayViewHelper::DeployUnit(BattleMapView& view, const DeployData& deploy, bool replayCamera) {
    const Ref<Unit> unit = Request(view, deploy);
    // Request gives null for an invasion perk, so the camera never follows one.
    if (unit && replayCamera && UsesCinematicCamera())
        _cinematicReplayCamera.AddUnitToReplay(*unit, deploy.DeployPosition.ToVector3_XZ(), deploy.DeployTime);
}

Ref<Unit> ReplayViewHelper::Request(BattleMapView& view, const DeployData& deploy) {
    // The log counts from the start of the battle, while the view wants the time on its own clock:
    // a start at 1000000 and a deploy at 2500 give 1002500.
    const int64_t time = view.BattleStartedTime() + deploy.DeployTime;
    const Int2 cell = deploy.DeployPosition;
    // Ids below 1 mean no target. Only the two perk requests below use it.
    const std::optional<int32_t> target = deploy.TargetId >= 1 ? std::optional(deploy.TargetId) : std::nullopt;
    switch (deploy.Type) {
    case DeployUnitType::Unit:
        return view.DeployCommonUnit(deploy.Code, cell, time);
    case DeployUnitType::Hero:
        return view.DeployHero(deploy.Code, cell, time);
    case DeployUnitType::Perk:
        return view.DeployPerk(deploy.Code, cell, time, target);
    case DeployUnitType::HeroPerk:
        // The perk belongs to a hero, who is looked up by HeroId among the attacker's heroes;
        // deploy.Code is the code of the perk.
        return view.DeployHeroPerk(deploy.Code, As<Hero>(WithId(view.AttackerHeroes, deploy.HeroId)), cell, time,
                                   target);
    case DeployUnitType::Zerg:
        return view.DeployZerg(deploy.Code, deploy.ZergCellId, cell, time);
    case DeployUnitType::Squad:
        return view.DeploySquadUnit(deploy.Code, cell, time);
    case DeployUnitType::InvasionPerk:
        view.AddInvasionPerk(deploy.Code, cell, time);
        return nullptr;
    default:
        return nullptr;
    }
}

// The end

void ReplayViewHelper::FinishBattle(BattleMapView& view) {
    // The results are brought up to date first, since both the comparison and the defence action
    // read them from the view.
    view.UpdateBattleResults(/*forceUpdate=*/true);
    // A mismatch is only reported; the battle still ends in the usual way.
    if (!AreReplayBattleResultsEqualToReplayInfo(view))
        _container.Get<StatSender>().SendReplayError(_libModel.ReplayIdent);
    if (_isDefenceMission) SendDefenceBattleAction(view);
    view.OnBattleEnd();
}

void ReplayViewHelper::SendDefenceBattleAction(BattleMapView& view) {
    // This has to precede the action, which takes DefenderHeroesDamage from the view.
    view.UpdateHeroesDamage();
    const auto action =
        _container.Get<DefenceBattleActionFactory>().CreateAction({.LostDefenders = view.DefendersLost,
                                                                   .DefenderHeroesDamage = view.DefenderHeroesDamage,
                                                                   .TowersWithLimitedShots = ShotsFired(view),
                                                                   .DamageDone = view.DamageReceived,
                                                                   .ModulesReceivedDamage = view.ModuleDamageReceived,
                                                                   .EndBattleCalled = view.EndBattleImmediatelyCalled(),
                                                                   .OneStar = view.IsOneStar(),
                                                                   .MissionCode = view.MissionCode(),
                                                                   .AsteroidId = view.AsteroidId()});
    // The factory may return no action. What the view has to send goes out either way.
    if (action) Run(*action, /*dry=*/false);
    view.SendActions(/*notifyNow=*/false);
}

bool ReplayViewHelper::AreReplayBattleResultsEqualToReplayInfo(const BattleMapView& view) {
    LibModel& record = *StaticDependenciesHolder::LibModel;
    // In these cases there is nothing fair to compare, so the results count as equal: the
    // tutorial, a battle still running, and one that was ended by a call.
    if (!record.TutorialCompleted() || !view.BattleEnded() || view.EndBattleImmediatelyCalled()) return true;
    if ((App::TestCheckMode && BattleLogBuilder::Instance().ErrorWas()) || view.Stars != record.ReplayEarnedStars)
        return false;
    const auto& recordedLosses = record.ReplayLostUnits;
    // Only extra losses count as a mismatch. With 10 recorded, 9 or 10 pass and 11 fails. A
    // missing record counts as 0, so then a single loss fails.
    if (GetLostUnitsCount(&view.LostUnits) > GetLostUnitsCount(recordedLosses ? &*recordedLosses : nullptr))
        return false;
    // Without a recorded star the resources aren't compared.
    if (record.ReplayEarnedStars < 1) return true;
    const int32_t allowance = ConfigConstants::check_replay_resources_allowed_difference;
    // The limits are inclusive: with an allowance of 5, a record of 100 accepts 95 to 105. Gold
    // ore has its own allowance, and crystal must match exactly.
    return std::abs(view.MineralsEarned - record.ReplayEarnedMinerals) <= allowance &&
           std::abs(view.UraniumEarned - record.ReplayEarnedUranium) <= allowance &&
           std::abs(view.GoldOreEarned - record.ReplayEarnedGoldOre) <=
               ConfigConstants::check_replay_gold_ore_allowed_difference &&
           view.Crystal == record.ReplayEarnedCrystal;
}

void ReplayViewHelper::Clear() {
    zoLog::Debug(this, "Clear()");
    // BeginBattleInitUnits turned the check off, and without a touch nothing else in this helper
    // would turn it on again.
    CheckOutback(true);
}

} // namespace orvanta
