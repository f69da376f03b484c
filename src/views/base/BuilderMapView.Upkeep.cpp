// Commands that the base gives by itself: for many objects in turn, when obstacles grow, and when a new day begins.
#include "views/base/BuilderMapView.h"

#include "app/managers/AskForReviewSupport.h"
#include "app/root/AppGlobalState.h"
#include "battle/ai/BuildingStates.h"
#include "battle/asteroids/Asteroid.h"
#include "battle/defences/TowerWithLimitedShots.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/values/MersenneTwister.h"
#include "features/offers/OffersHelper.h"
#include "features/pass/OrvantaPassHelper.h"
#include "features/shop/ShopSupplyHelper.h"
#include "features/shop/StoreSubscriptionsHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "model/world/WorldHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/Social.h"
#include "platform/social/SocialConnectionHelper.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/DefenceActions.h"
#include "sync/commands/DonationActions.h"
#include "sync/commands/PassActions.h"
#include "sync/commands/PlayerActions.h"
#include "sync/commands/ProductionActions.h"
#include "sync/commands/ShopActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/shop/ShopTool.h"
#include "views/map/MapLists.h"

namespace orvanta {
namespace {

constexpr std::string_view ObstaclesKey = "91100"; // under it the world counts them, and a command center limits them
constexpr int32_t SecondsAfterFailedDay = 60;

// The codes of obstacles by the running total of their weights.
std::map<int32_t, int32_t> ObstacleWeights() {
    // The key of each entry is the total reached with its own weight included. Weights of 5, 0 and
    // 3 give the keys 5 and 8: the code with 0 adds nothing and is left out. The highest key is
    // therefore the sum of all weights, and an empty map means that there is nothing to choose
    // from.
    std::map<int32_t, int32_t> table;
    const auto* codes = Holder::ConfigLoader->ClassToCode.Find(ObjectClasses::Obstacle);
    if (!codes) return table;
    for (int32_t total = 0; const std::string& code : *codes) {
        const int32_t weight =
            DictionaryUtils::GetIntOrDefault(Holder::ConfigQueryHelpers->GetConfigItemByCode(code), "can_spawn", 0);
        if (weight >= 1) table[total += weight] = Strings::ParseInt(code).value_or(0);
    }
    return table;
}

} // namespace

// ---- One object in every few frames

bool BuilderMapView::PassIsDue(bool requested, int32_t& framesWaited) {
    // The counter grows only while a pass is requested, and each caller hands in its own, so
    // rearming and reloading keep separate paces. With an interval of N, N calls return false and
    // the next one is due. Queued commands are passed on before the caller adds a new one.
    if (!requested || ++framesWaited <= REARM_INTERVAL) return false;
    framesWaited = 0;
    SendActions(/*notifyNow=*/false);
    return true;
}

// Gives at most one command per due pass. The request stays set only while a broken bomb outside
// ModulesMapObjects is found and the command succeeds. When none is left, or the command is
// refused with a message, the flag drops and the passes end.
void BuilderMapView::ProcessRearmAll() {
    if (!PassIsDue(_rearmAllBombs, _lastRearm)) return;
    const MapObject* spent = FirstOf(Bombs, [this](const MapObject& bomb) {
        return bomb.ObjStateIs<BrokenState>() && !ModulesMapObjects.Contains(bomb.ObjectId());
    });
    _rearmAllBombs = spent && RunOrTell(*New<RearmAllAction>());
}

// Reloads one tower per due pass, the first that has limited shots, is not full and is in its
// normal state. The flag doubles as the result: it stays true after a reload, so the next pass
// looks for another tower, and turns false when none is found or the command is refused.
void BuilderMapView::ProcessReloadAll() {
    if (!PassIsDue(_reloadAllTowers, _lastReload)) return;
    const Ref<TowerWithLimitedShots> tower = As<TowerWithLimitedShots>(FirstOf(Turrets, [](MapObject& turret) {
        const auto* limited = As<TowerWithLimitedShots>(&turret);
        return limited && !limited->Full() && limited->RealStateIsNormal();
    }));
    _reloadAllTowers = tower && RunOrTell(*New<ReloadAction>(tower->Code(), tower->State(), tower->ObjectId()));
    if (!_reloadAllTowers) return;
    SendActions(/*notifyNow=*/true);
    // The fill level is redrawn after the command, when the tower holds its new shots.
    tower->UpdateFillLevelBySelectTool();
}

bool BuilderMapView::ResumeProduction() {
    bool resumed = false;
    for (const Ref<MapObject>& factory : Factories) {
        // The world's own record decides which factories are taken, and those not marked with
        // "stopped" equal to 1 are passed over.
        if (_libModel->Get(WorldSections::Map, IntKey(factory->ObjectId()), "stopped") != 1) continue;
        const auto action = New<ResumeProductionAction>(factory->Code(), factory->State(), factory->ObjectId(),
                                                        _syncQueue->ServerTimeSec());
        // The dry run comes first and leaves two reasons to skip a factory: a non-empty text,
        // which is a refusal, or an empty DryChanges, which means that resuming would alter
        // nothing. Only then is the command run for real and counted as resumed.
        if (!action->DryRun().empty() || action->DryChanges.empty()) continue;
        action->RealRun();
        resumed = true;
    }
    // The queue is sent once, after the loop, and also when no factory was resumed.
    SendActions(/*notifyNow=*/true);
    return resumed;
}

// ---- Obstacles

void BuilderMapView::SyncAllProcessesAndGenerateObstacles() {
    // Production resumes even during the tutorial. Obstacles have to wait until it is completed.
    ResumeProduction();
    if (!_libModel->TutorialCompleted()) return;
    GenerateObstacles();
    // With the list empty, FillFreeRandomPosition finds no place, so no further obstacle can be
    // put down until the free cells are collected again.
    _freeCellsForObstacles.clear();
}

void BuilderMapView::GenerateObstacles() {
    if (DoNotGenerateObstaclesTESTONLY || !_libModel->TutorialCompleted() || _freeCellsForObstaclesHash.Count() == 0)
        return;
    const Dictionary* center =
        _configQueryHelpers->GetConfigItemByCode(_libModel->Get(WorldSections::User, "upgrades", "40100"));
    const int32_t interval = DictionaryUtils::GetIntOrDefault(center, "obst_gen_interval", 0);
    // The room left is the limit of the command center less the obstacles counted in the world. It
    // falls below zero if there are more than the limit, and then the test of due stops the
    // method.
    const int32_t room = DictionaryUtils::GetIntOrDefault(center, ObstaclesKey, 0) -
                         _libModel->Get(WorldSections::User, "buildings", ObstaclesKey);
    const int32_t now = _syncQueue->ServerTimeSec(), lastGen = _libModel->Get(WorldSections::User, "obst", "last_gen");
    // One obstacle is due for each full interval since the last generation, up to the room left.
    // With an interval of 3600 and 10000 seconds gone, 2 are due, or 1 if there is room for only
    // one. A missing interval reads as 0, and the test keeps it out of the division.
    int32_t due = interval > 0 ? std::min((now - lastGen) / interval, room) : 0;
    // Without an earlier generation the elapsed time is the whole server time, which would fill
    // all the room at once. The first round is held to one obstacle.
    if (lastGen == 0) due = std::min(due, 1);
    const std::map<int32_t, int32_t> weights = ObstacleWeights();
    if (due < 1 || weights.empty()) return;

    // Seeding with the server second makes the sequence of kinds repeatable for that second. The
    // cells are drawn from a different source, Random.
    MersenneTwister dice(now);
    bool atLeastOneCmdSucceeded = false;
    for (; due > 0; --due) {
        // upper_bound takes the first total above the roll. With the keys 5 and 8, rolls of 0 to 4
        // pick the first code and 5 to 7 the second. A roll must stay below the highest key, as
        // there is no entry beyond it. The |= does not stop at a success, so every obstacle due is
        // tried.
        atLeastOneCmdSucceeded |= GenerateObstacle(weights.upper_bound(dice.Next(weights.rbegin()->first))->second);
    }
    if (!atLeastOneCmdSucceeded) return;
    // The closing command is given once for the whole round, and only if at least one obstacle was
    // really placed.
    New<FinishGenerationAction>()->RealRun();
    SendActions(/*notifyNow=*/true);
}

bool BuilderMapView::GenerateObstacle(int32_t code) {
    const Dictionary* item = _configQueryHelpers->GetConfigItemByCode(code);
    if (!item) {
        zoLog::Warn(this, Format("Bad obstacle code {0}", code));
        return false;
    }
    Int2 cell;
    if (!FillFreeRandomPosition(cell, (*item)["Width"].ToInt(), (*item)["Height"].ToInt())) return false;
    // The id is only proposed here. _objectId moves up after the command has succeeded, so a
    // refused obstacle does not use up a number, and the max keeps the counter from ever going
    // back.
    const int32_t id = LastObjectId() + 1;
    if (!New<BuildObstAction>(code, id, cell.x, cell.y, _syncQueue->ServerTimeSec())->ExecuteAction()) return false;
    SendActions(/*notifyNow=*/true);
    _objectId = std::max(_objectId, id);
    return true;
}

// Tries random free cells and writes to position only on success. A rejected cell stays in the
// list, so it may be drawn again, and each rejection uses up one attempt. An empty list ends the
// search at once.
bool BuilderMapView::FillFreeRandomPosition(Int2& position, int32_t width, int32_t height) const {
    for (int32_t attempt = 0; attempt < _attemptsToFindPos && !_freeCellsForObstacles.empty(); ++attempt) {
        const Int2 cell = _freeCellsForObstacles[Random::Range(0, static_cast<int32_t>(_freeCellsForObstacles.size()))];
        const Footprint cells(cell, width, height);
        if (!PositionIsInsideMap(cells.low) || !PositionIsInsideMap(cells.high)) continue;
        // Placing an obstacle takes no cells off the list, so a cell listed as free may have been
        // covered since. The objects now under the footprint have the last word.
        if (!FindObjectsForRect(cells.low, cells.high).empty()) continue;
        position = cell;
        return true;
    }
    return false;
}

// ---- A new day

void BuilderMapView::UpdateDailyActivity() {
    // Asteroids are reset even when the day itself cannot be counted yet.
    ResetAsteroidsIfNeeeded();
    const Ref<SetDaysInRowCounterAction> action = UpdateUserActivity();
    // Null comes back while the server has not answered or the player's world is not loaded.
    // Nothing below runs then, the timer included.
    if (!action) return zoLog::Info(this, "action is null in UpdateDailyActivity");
    // The timer is set ahead of the other steps and also after a refused command, whose Result
    // leads to the short retry.
    SetTimerForDaysUpdate(*action);
    WorldHelper::CheckLaboratoryUnits();
    SendActions(/*notifyNow=*/true);
    _libModel->AddClientInboxMessages();

    // The outcome of this command is ignored, so a refusal does not hold up the shop, pass and
    // offers that follow.
    New<RefreshDonateLimitAction>()->ExecuteAction();
    _shopSupplyHelper->UpdateShopContainers(/*processRequests=*/false);
    _shopSupplyHelper->UpdateShopDailyOffers(/*processRequests=*/false);
    New<GenerateEmbassyItemsAction>(/*forSpice=*/false)->ExecuteAction();
    _container->Get<OrvantaPassHelper>().TryStartPassSeason(*this);
    UpdateOrvantaPassBubble();
    _offersHelper->TryStartOffers();
    UpdateDailyActivityCustomMapView();
    ShopTool::RefreshOpenShop(ActiveTool().get());
    OnUpdateDailyActivityEvent();
}

void BuilderMapView::ResetAsteroidsIfNeeeded() {
    // The loop walks a list of its own, so a command that alters Asteroids cannot disturb it.
    for (const Ref<MapObject>& obj : MapObjectList(Asteroids)) {
        const auto* asteroid = As<Asteroid>(obj.get());
        if (!asteroid || !asteroid->ShouldResetAsteroidByAvailability()) continue;
        if (!New<ResetAsteroidBecameAvailableAction>(obj->Code(), obj->ObjectId())->ExecuteAction()) continue;
        SendActions(/*notifyNow=*/true);
        obj->UpdateAsteroidBubble();
    }
}

// Returns the command even when it was refused, since SetTimerForDaysUpdate has to read its
// Result. The message about a subscription is added only after a success.
Ref<SetDaysInRowCounterAction> BuilderMapView::UpdateUserActivity() {
    if (_syncQueue->LastResponseTime() <= 0 || !_libModel->our_world) return nullptr;
    Ref<SetDaysInRowCounterAction> action;
    // The command runs against the player's own world, whichever world is current at the time.
    _libModel->ExecuteOnWorld(_libModel->our_world, [&] {
        action = New<SetDaysInRowCounterAction>();
        if (!action->ExecuteAction()) return;
        if (const Dictionary* subscription = Holder::StoreSubscriptionsHelper->GetActiveSubscriptionConfig()) {
            _libModel->AddStoreSubscriptionDeduvaReceivedInboxMessage(*subscription);
        }
    });
    return action;
}

// When the rules have named no next day, all of this must not be tried again every second.
void BuilderMapView::SetTimerForDaysUpdate(SetDaysInRowCounterAction& action) {
    const int32_t nextDay = DictionaryUtils::GetIntOrDefault(action.Parameters.get(), "begin_of_the_next_day", 0);
    const bool isKnown = nextDay != 0 && action.Result.empty();
    // If the next day begins at 90000 and the command ran at 86500, the wait is 3500 seconds. A
    // start already in the past gives 0 instead of a negative wait, and an unknown one gives the
    // retry delay.
    const int32_t delay = isKnown ? std::max(nextDay - action.At, 0) : SecondsAfterFailedDay;
    // The wait becomes a moment on the real-time clock, rounded up so that it does not end early:
    // at 12.3 seconds, a delay of 3500 ends at 3513.
    RunInstead(_daysUpdateJob, TimerRoutine(static_cast<float>(delay) + std::ceil(Time::Real())));
}

// It yields at least once before looking at the clock, so even a delay of 0 does not enter
// UpdateDailyActivity again within the same step.
Routine BuilderMapView::TimerRoutine(float atRealTime) {
    do co_yield Step();
    while (Time::Real() < atRealTime);
    UpdateDailyActivity();
}

// ---- Campaigns

void BuilderMapView::CheckAsteroidCampaign(int32_t objectId, int32_t code, int32_t state,
                                           const Callback<void(int32_t)>& waitingAction) {
    const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
    if (!item || Holder::AppGlobalState->AppState == AppState::Visit) return;
    const int32_t now = Holder::SyncQueue->ServerTimeSec();
    // The start belongs to the campaign and the end does not. With a start of 100 and an end of
    // 200, a call at 99 hands 100 to waitingAction, calls from 100 to 199 run the command, and at
    // 200 nothing happens. A missing end reads as 0, which counts as over.
    if (const int32_t start = DictionaryUtils::GetIntOrDefault(item, "campaign_start", 0); now < start) {
        return waitingAction(start);
    }
    if (now >= DictionaryUtils::GetIntOrDefault(item, "campaign_end", 0)) return;
    // Inside the class the plain name means this method, so the command of the same name needs its
    // namespace.
    if (New<orvanta::CheckAsteroidCampaign>(code, state, objectId)->ExecuteAction()) {
        Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    }
}

// Only the start of one campaign is waited for: the one that was asked about last.
void BuilderMapView::StartAsteroidCampaignIfNeeded(int32_t objectId, int32_t code, int32_t state) {
    // Capturing by reference is enough, because the callback is called before this method returns.
    // The waiting job outlives the call and takes its arguments by value.
    CheckAsteroidCampaign(objectId, code, state, [&](int32_t start) {
        RunInstead(_startAsteroidCampaignJob, AsteroidCampaignStartWaitingJob(objectId, code, state, start));
    });
}

Routine BuilderMapView::AsteroidCampaignStartWaitingJob(int32_t objectId, int32_t code, int32_t state,
                                                        int32_t campaignStart) {
    while (_syncQueue->ServerTimeSec() < campaignStart) co_yield Step();
    co_yield Step();
    // Going back through the full check lets the end and the app state be tested again after the
    // wait. If the start still lies ahead, a new wait begins.
    StartAsteroidCampaignIfNeeded(objectId, code, state);
}

bool BuilderMapView::UpdateZergCampaignState() {
    const bool ran = New<UpdateZergCampaignStateAction>()->ExecuteAction();
    if (ran) SendActions(/*notifyNow=*/true);
    return ran;
}

// ---- The account

void BuilderMapView::UpdateInboxCounter() {
    // Other root tools have no such counter, and nothing is done for them.
    if (auto* home = RootToolAs<MainBuilderTool>()) home->UpdateInboxCounter();
}

void BuilderMapView::CheckFBConnection() {
    SocialConnectionHelper& connections = *Holder::SocialConnectionHelper;
    // An account that is already linked is marked as shown, which also answers the HasKey test on
    // later calls.
    if (const Ref<User> user = Holder::Social->GetUser(); user && user->HasFacebook()) return connections.SetFbShowed();
    if (!PlatformHelper::IPhonePlayer() || Holder::StoredPrefsManager->HasKey("FBShowed")) return;
    if (!_askForReviewSupport->JustFromBattleAndWon) return;
    // The number of wins needed comes from the rules and is 1 when they do not give it. It is
    // tested last, after the won battle that must have come just before.
    if (_userInfo->win_attacks < _libProcessor->GetReviewOpts("wins_for_fb", 1)) return;
    connections.CheckConnection(SocialType::fb_invite);
    connections.ShowConnectionDialogIfNeeded();
}

void BuilderMapView::CheckHasName() {
    // The empty name is tested first, so the command runs only for a player who has one. The
    // bubble is redrawn after a success, if his asteroid is on the map.
    if (_userInfo->userName().empty() || !New<SetHasNameAction>()->ExecuteAction()) return;
    if (OurAsteroid()) OurAsteroid()->UpdateAsteroidBubble();
}

} // namespace orvanta
