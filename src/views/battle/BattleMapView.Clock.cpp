/*
 * Runs the battle's clock, from the countdown through the start and the time limit to the retreat
 * and the end. BeginBattle fixes the start and the latest end as server times in milliseconds, and
 * most of the other methods measure against these two. EndBattleCheck decides when the fight is
 * over and latches _battleEnded. DoRetreat logs the end and may send the surviving units away one
 * by one, which moves the latest end to the last departure. EndBattle then stops the fight, and it
 * logs the end itself if no retreat has done so.
 */
#include "views/battle/BattleMapView.h"

#include "app/managers/AskForReviewSupport.h"
#include "app/managers/ScreenTimeout.h"
#include "app/managers/StreamingManager.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/BattleSignals.h"
#include "battle/ai/AI.h"
#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/combat/UnitParams.h"
#include "battle/perks/FriendlySplashPerk.h"
#include "battle/results/BattleLogBuilder.h"
#include "battle/units/Healer.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "features/deploy/CapsuleDeployHelper.h"
#include "features/deploy/PerksDeployHelper.h"
#include "features/deploy/ZergDeployHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/statistics/StatSender.h"
#include "render/pools/ObjectsCleanHelperBase.h"
#include "sync/queue/SyncQueue.h"
#include "tools/deploy/DeployTool.h"
#include "tools/replay/ReplayTool.h"
#include "views/battle/BattleViewHelperBase.h"
#include "visuals/audio/MusicManager.h"
#include "visuals/camera/TargetWatcher.h"
#include "visuals/ship/VuzovaveAnimationControllerHelper.h"

namespace orvanta {

// Applies to replays whose exact end isn't known. Within this span before the latest end,
// EndBattleCheck lets the clock alone finish them.
static constexpr int64_t LongestRecordedOverrun = 15000; // milliseconds

namespace {

// Half of the largest value leaves room to add ordinary times without overflow. As an end time it
// keeps TimeLeft far above zero.
constexpr int64_t Never = std::numeric_limits<int64_t>::max() / 2;

// Milliseconds from the start that the log holds, negative for an earlier moment. The narrow type
// is enough for about 24 days.
int32_t SinceLogBegan(int64_t time) {
    return static_cast<int32_t>(time - BattleLogBuilder::Instance().BattleStartedTime());
}

int32_t HousingSpaceOf(const std::vector<Ref<Unit>>& units) {
    int32_t space = 0;
    for (const Ref<Unit>& unit : units) space += unit->GetBuffedProperty("HousingSpace");
    return space;
}

} // namespace

// The countdown and the beginning

int64_t BattleMapView::TimeLeftBeforeBattleBegins() const {
    // During a pause the stored value stands still. Afterwards the start has moved back by the
    // whole paused time: with a countdown of 30000, a scene loaded at 100000 and 5000 paused, the
    // start is 135000, so at 120000 there are 15000 left.
    if (_pauseTimeMeter.Paused()) return _timeLeftBeforeBattleBeginsOnPause;
    const int64_t begin = TimeBeforeBattleBegins + _sceneLoadedTime + _pauseTimeMeter.PauseTime();
    return std::max<int64_t>(0, begin - _syncQueue->ServerTime());
}

void BattleMapView::PauseTime() {
    // Must be read before the meter pauses, because from then on TimeLeftBeforeBattleBegins just
    // returns this field. Until the view is ready the full countdown is stored.
    _timeLeftBeforeBattleBeginsOnPause = IsReady() ? TimeLeftBeforeBattleBegins() : TimeBeforeBattleBegins;
    _pauseTimeMeter.Pause();
}

void BattleMapView::ResumeTime() {
    _pauseTimeMeter.Resume();
}

// DeployUnit calls this after the first deploy was accepted, so that deploy is already scheduled,
// with a time no later than the start.
void BattleMapView::BeginBattle() {
    SendActions(/*notifyNow=*/true);
    ViewHelper->SaveDataBeforeBattle(*this);
    _battleBeganThisFrame = true;
    ClearDamageStats();
    _battleStartedTime = _syncQueue->ServerTime();
    _askForReviewSupport->JustFromBattleAndWon = false;
    OriginalFame = _userInfo->fame;
    if (!_libModel->CampaignDefence) StaticDependenciesHolder::TargetWatcher->ResetTarget();
    if (!_libModel->TutorialCompleted()) StopWatcher();
    _battleBegan = true;
    ViewHelper->BeginBattleInitUnits(*this);
    // Without a time limit the clock never ends the battle, and EndBattleCheck has to find another
    // reason.
    _endBattleTime = TimeLimitedBattle() ? _battleStartedTime + TimeForBattle : Never;
    // Walks a copy, so a state change that alters Freezables can't upset the loop. Objects that
    // are frozen already are passed over and don't enter the state a second time.
    for (const Ref<MapObject>& obj : MapObjectList(Freezables)) {
        if (!obj->ActiveInBattle() && !obj->ObjStateIs<FreezeState>()) obj->SetState(New<FreezeState>(*obj));
    }
    _battleTimer = _syncQueue->ServerTimeSec();
    // The log gets the very time kept in _battleStartedTime, before OnBattleBegin tells the
    // listeners.
    BattleLogBuilder::Instance().AddBattleEntry(_battleStartedTime, BattleLogAction::S);
    OnBattleBegin();

    MusicManager::instance()->StartBattleMusic();
    ViewHelper->StartCameraJobs(*this, _anyTouchHappend);
    ViewHelper->BeginBattleSaveJob(*this);
    ViewHelper->AfterBattleBegan(*this);
    if (_libModel->StreamingReplay) StaticDependenciesHolder::StreamingManager->ProcessUpdateQueue();
    InitHeroSkinsInfo();
    if (ObjectsCleanHelper) ObjectsCleanHelper->SubscribeToAskForBudget();
}

// The view's own event comes first and the signal on the bus second, so direct listeners have
// reacted before the rest of the app hears of it.
void BattleMapView::OnBattleBegin() {
    zoLog::Info(this, "Battle began");
    BattleBegin();
    _signalBus->Fire<OnBattleStartedSignal>();
}

// While it runs

void BattleMapView::OnBattleTimer() {
    // Before the battle the ticks are counted to pulse the map border: with a MapBorderLoopCount
    // of 3 it pulses on ticks 3, 6 and 9. The tutorial replay doesn't even count, since the test
    // stops before the increment.
    if (_battleBegan) {
        UpdateBattleResults(/*forceUpdate=*/false);
    } else if (!InReplayTutorial() && ++_mapBorderLoopCounter >= MapBorderLoopCount) {
        _mapBorderLoopCounter = 0;
        SetMapBorderState(VISUAL_STATE::PULSE);
    }
    BattleTimer();
}

int32_t BattleMapView::SecondsOnTimer() const {
    // The division below drops the fraction, so 59999 milliseconds show as 59 seconds.
    const int64_t countdown = IsReady() ? TimeLeftBeforeBattleBegins() : TimeBeforeBattleBegins;
    return static_cast<int32_t>((_battleBegan ? TimeLeft() : countdown) / 1000);
}

// Once the battle has ended this is zero, however much of the limit was left. Callers therefore
// can't use it to learn how early the end came.
int64_t BattleMapView::TimeLeft() const {
    return _battleEnded ? 0 : std::max<int64_t>(0, _endBattleTime - _syncQueue->ServerTime());
}

int32_t BattleMapView::GetBattleLength() const {
    return SinceLogBegan(BattleLogBuilder::Instance().BattleEndTime());
}

int32_t BattleMapView::BattleTimeElapsed() const {
    // A last action from before the logged start belongs to no moment of this battle and counts as
    // zero, as does a missing AI.
    if (!AI || AI->LastPerformedActionTime < BattleLogBuilder::Instance().BattleStartedTime()) return 0;
    return SinceLogBegan(AI->LastPerformedActionTime);
}

int32_t BattleMapView::BattleTimeElapsedNow() const {
    return std::max(0, SinceLogBegan(_syncQueue->ServerTime()));
}

// Is it over?

void BattleMapView::EndBattleCheck() {
    // The result is a latch: once _battleEnded is true this method no longer touches it.
    if (IsStaged() || _battleEnded) return;
    const bool logIsIncomplete = IsReplay() && !_libModel->FullLog;
    // More of a streamed log may still arrive, so nothing is decided yet. An incomplete log that
    // isn't streamed can still end through a spent attacker or a destroyed base, but not through
    // the clock.
    if (logIsIncomplete && _libModel->StreamingReplay) return;
    // The player's battle ended with some frame after it was decided, on a slow device half a minute later. Its replay
    // plays on to the same moment. Streams and the computer's raids only name the longest time that a battle may take,
    // and what the tutorial shows has none.
    const bool endIsKnown =
        TimeLimitedBattle() && !_libModel->CampaignDefence && _libModel->ReplayLength < ConfigConstants::battle_time;
    // With no known end, a complete replay that has 20000 left may still end with its last
    // building. With 12000 left it waits for the clock to reach zero.
    const bool endIsRecorded = IsReplay() && !logIsIncomplete && (endIsKnown || TimeLeft() <= LongestRecordedOverrun);
    // A retreat always ends with its last unit: the record only tells when it began.
    const bool endsLater = endIsRecorded || _retreatingCalled;
    _battleEnded =
        (TimeLeft() == 0 && !logIsIncomplete) || (!endsLater && (AttackerIsSpent() || AllBuildingsDestroyed()));
}

// The attacker is spent when nothing he has, on the map or in reserve, can still do damage. Units
// that were not deployed yet stay in the tables and so keep the battle going.
bool BattleMapView::AttackerIsSpent() {
    const ArmyState army = CheckUnits(UnitsGeneral), squad = CheckUnits(SquadUnitsGeneral);
    if (army == ArmyState::Fighting || squad == ArmyState::Fighting) return false;
    if (army == ArmyState::OnlyHealers || squad == ArmyState::OnlyHealers) {
        // Healers alone can't win, but the battle waits until the whole army was sent and
        // DestroyingObjects is empty.
        const bool allWereDeployed = _deployedUnitsCounter == _totalAvailableUnitsAtStart || CampaignDefenceCheck();
        if (!allWereDeployed || !DestroyingObjects.empty()) return false;
    }
    // Even without troops, a perk ready for use, a hero not destroyed or a zerg that can be paid
    // for keeps the battle open.
    return !HasAttackPerks() && CheckHeroes(AttackerHeroes) && !HasAvailableRuzoz();
}

// The first group that counts decides.
BattleMapView::ArmyState BattleMapView::CheckUnits(const UnitTable& units) const {
    // A group holds one unit code, so its first unit speaks for it. Four healers with _aliveUnits
    // at 4 give OnlyHealers, but with 6 somebody else is alive and the answer is Fighting.
    for (const auto& [code, group] : units) {
        if (group.empty() || As<AreaHealingPerk>(group.front().get())) continue;
        const auto* healer = As<Healer>(group.front().get());
        const bool onlyHealers = healer && !healer->IgnoreOnlyHealersCheck() && _aliveUnits == std::ssize(group);
        return onlyHealers ? ArmyState::OnlyHealers : ArmyState::Fighting;
    }
    return ArmyState::Gone;
}

bool BattleMapView::CheckHeroes(const MapObjectList& heroes) {
    // An empty list gives true, so an army without heroes doesn't hold up the end.
    return std::ranges::all_of(heroes, [](const Ref<MapObject>& hero) { return hero->IsDestroyed(); });
}

bool BattleMapView::HasAttackPerks() {
    if (DisablePerks() || _libModel->CampaignDefence) return false;
    // The exchange stores the current energy and returns the previous one. While the two are equal
    // the last answer is reused, which spares the search through the perks at each check.
    if (std::exchange(_lastEnergyCheck, _userInfo->energy) == _userInfo->energy) return _hasPerks;
    const auto canBeDeployed = [&](const std::string& perkClass) {
        return std::ranges::count(AvailablePerks, perkClass) > 0 &&
               PerksDeployHelper::get_available_for_deploy(Strings::ParseInt(perkClass).value_or(0)) > 0;
    };
    const auto& attackPerks = ConfigConstants::attack_perks_classes;
    // An empty list in the configuration gives true, and then AttackerIsSpent can't return true
    // through this path.
    return _hasPerks = attackPerks.empty() || std::ranges::any_of(attackPerks, canBeDeployed);
}

bool BattleMapView::HasAvailableRuzoz() const {
    return std::ranges::any_of(_availableDeployRuzoz,
                               [&](const ZergData& zerg) { return ZergDeployHelper->CanDeploy(zerg.CellId); });
}

bool BattleMapView::AllBuildingsDestroyed() const {
    // Walls and bombs never reach the counter of destroyed buildings, so the total must leave them
    // out too or the two would not meet. A total of zero also counts as destroyed.
    return _totalBuildingsCount == 0 || _totalBuildingsCount == _destroyedBuildingsCount;
}

// The retreat

void BattleMapView::EndBattleImmediately() {
    // A replay is stopped directly, while a live battle asks for a retreat, which logs the end.
    // The flag also makes a replay skip the walk home in DoRetreat.
    _endBattleImmediatelyCalled = true;
    (IsReplay() ? _endBattle : _needCallRetreat) = true;
}

bool BattleMapView::ReplayAndImmediateEndBattle() const {
    return IsReplay() && _endBattleImmediatelyCalled;
}

void BattleMapView::RetreatWas(bool retreatWas) {
    _retreatWas = retreatWas;
    _retreatAt = 1;
}

void BattleMapView::DoRetreat() {
    zoLog::Info(this, "DoRetreat");
    // Set first, because it makes DeployUnit refuse further taps, keeps EndBattleCheck waiting for
    // the clock and stops OnBattleFinished from logging the end again.
    _retreatingCalled = true;
    if (auto* tool = RootToolAs<DeployTool>()) tool->BlockGUI();
    if (auto* tool = RootToolAs<ReplayTool>()) tool->BlockGUI();
    zoLog::Info(this, "Before log end battle");
    const int64_t time = LogEndBattle();
    zoLog::Info(this, "After log end battle");

    if (AllBuildingsDestroyed()) _retreatWas = false;
    const int32_t retreatTime = AllBuildingsDestroyed() ? 0 : ConfigConstants::retreat_time;
    // Without time to retreat, or where none is allowed, the battle ends here and the units stay
    // where they are.
    if (retreatTime < 1 || (_noRetreat && !_retreatWas)) {
        _endBattle = true;
        return CamerasControl(DelayBeforeFormWithResultsAppeared + retreatTime);
    }
    // This also calls off deploys that are still waiting, so nobody lands after the retreat has
    // begun.
    CollectDeployedUnits(_unitsForRetreat, /*setWaitingState=*/true);
    StatsBeforeDoRetreat(_unitsForRetreat);
    if (!_unitsForRetreat.empty() && !ReplayAndImmediateEndBattle() && !HasVictoryScene())
        return RetreatUnits(time, retreatTime);
    CameraControlsWithSceneCheck();
    _endBattle = true;
}

// They leave one after the other, the healthiest first. The battle ends with the last.
void BattleMapView::RetreatUnits(int64_t time, int32_t retreatTime) {
    _retreatAt = SinceLogBegan(time);
    // HP is negated to sort downwards, and equal HP falls back on the unit index. Units 7, 2 and 4
    // with 300, 500 and 300 HP leave as 2, 4, 7.
    std::ranges::stable_sort(_unitsForRetreat, {},
                             [](const Ref<Unit>& unit) { return std::pair(-unit->HP(), unit->UnitIndex); });
    const int64_t count = std::ssize(_unitsForRetreat);
    // With a retreat_time of 5000 and an interval of 300, ten units take 3000 and leave 300 apart,
    // while fifty are held to 5000 and leave 100 apart. The division below needs a list that isn't
    // empty, which DoRetreat has checked.
    const int64_t duration = std::min<int64_t>(retreatTime, count * ConfigConstants::max_retreat_interval);
    _endBattleTime = time + duration;
    // A copy again: AttackerDestroyed removes fallen units from _unitsForRetreat, which may happen
    // while the states change.
    for (const Ref<Unit>& unit : ListOf<Unit>(_unitsForRetreat)) {
        time += duration / count;
        unit->SetState(New<ReadyToRetreatState>(*unit, time));
        unit->FixPosition();
    }
    ViewHelper->Retreat(*this);
    CamerasControl(duration + DelayBeforeFormWithResultsAppeared);
}

void BattleMapView::StatsBeforeDoRetreat(const ListOf<Unit>& units) {
    if (!IsLiveBattle()) return;
    StaticDependenciesHolder::StatSender->SendUnitsBeforeDoRetreat(static_cast<int32_t>(units.size()));
    StaticDependenciesHolder::StatSender->SendHousingBeforeDoRetreat(HousingSpaceOf(units));
}

// Units killed on the way out have left the list by now, so the difference from the numbers sent
// before is what the retreat cost.
void BattleMapView::StatsAfterDoRetreat(const ListOf<Unit>& units) {
    if (!IsLiveBattle()) return;
    StaticDependenciesHolder::StatSender->SendUnitsAfterDoRetreat(static_cast<int32_t>(units.size()));
    StaticDependenciesHolder::StatSender->SendHousingAfterDoRetreat(HousingSpaceOf(units));
}

// The end

void BattleMapView::EndBattle() {
    _endBattleCalled = _battleEnded = true;
    // Each way through DoRetreat has already taken care of the camera.
    if (!_retreatingCalled) CameraControlsWithSceneCheck();
    if (!PlatformHelper::IsDemoOrReplayChecker) _appGlobalState->SetSpeed(1);
    OnBattleFinished();
}

void BattleMapView::CameraControlsWithSceneCheck() {
    // The victory scene takes the place of the camera flight, so the results need no delay.
    if (HasVictoryScene())
        DelayBeforeFormWithResultsAppeared = 0;
    else
        CamerasControl(DelayBeforeFormWithResultsAppeared);
}

void BattleMapView::CamerasControl(int64_t awayTime) {
    ViewHelper->StopCameraJobs();
    ViewHelper->FlyAway(static_cast<float>(awayTime) / 1000);
}

void BattleMapView::OnBattleFinished() {
    // Holding out against a campaign raid is not remembered as a won battle.
    _libModel->LastBattleWon = Victory() && !_libModel->CampaignDefence;
    CapsuleDeployHelper::Clear();
    // Each capsule has drawn the camera to the ground where it landed. The end is seen at the base.
    if (_libModel->CampaignDefence) StaticDependenciesHolder::TargetWatcher->SetTarget(CommandCenterPoint());
    StopShipAndjoltEffects();
    zoLog::Info(this, Format("Battle finished. AppState is {0}", _appGlobalState->AppState));
    if (!_retreatingCalled) LogEndBattle();
    StatsAfterDoRetreat(_unitsForRetreat);
    if (orvanta::AI* ai = orvanta::AI::Instance()) ai->ClearQueue();
    FreezeAllObjects(/*skipFrames=*/!ReplayAndImmediateEndBattle() && !HasVictoryScene());
    ViewHelper->FinishBattle(*this);
    _skipSendActionsOneFrame = true;
}

int64_t BattleMapView::LogEndBattle() {
    if (PlatformHelper::IsReplayChecker) zoLog::Info(this, "LogEndBattle");
    // The end is the last thing that happened, a refused deploy included. No replay has those, but it knows the end.
    const bool isPlayedOut = IsReplay() && _syncQueue->ServerTime() >= _endBattleTime;
    // If nothing happened since the start, the start is also the end and the battle has length
    // zero.
    const int64_t time = isPlayedOut ? _endBattleTime : std::max(AI->LastPerformedActionTime, _battleStartedTime);
    zoLog::Info(this, Format("Battle end log. TS: {0}", time));
    BattleLogBuilder::Instance().AddBattleEntry(time, BattleLogAction::E);
    zoLog::Info(this, "Battle end log OK!");
    return time;
}

void BattleMapView::OnBattleEnd() {
    // Holds the view while listeners run, in case one of them lets go of the last other reference.
    const Ref self(this);
    zoLog::Info(this, "OnBattleEnd");
    StaticDependenciesHolder::ScreenTimeout->BattleEnded();
    if (PlatformHelper::IsEditor() || PlatformHelper::IsReplayChecker || !PlatformHelper::IsProductionBuild)
        zoLog::Debug(this, BattleLogBuilder::Instance().ToString());
    _libModel->TestBattle = false;
    VuzovaveAnimationControllerHelper::ClearAllAnimationsOnBattleEnd();
    BattleEnd();
    _signalBus->Fire<OnBattleEndedSignal>();
}

void BattleMapView::SendBattleAction(bool dry) {
    // A dry run leaves the flag alone, so CanAutoSendBattle still allows the real sending
    // afterwards.
    if (!dry) _battleWasSent = true;
    ViewHelper->SendBattleAction(*this, dry);
    BattleSentEvent();
}

bool BattleMapView::CanAutoSendBattle() const {
    return !_battleWasSent && _battleEnded && IsLiveBattle() && PVP && !_libModel->StreamingReplay &&
           !_isSquadWarOpponent;
}

} // namespace orvanta
