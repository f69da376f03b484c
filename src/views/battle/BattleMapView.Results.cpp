/*
 * Turns the state of the battle into loot, stars and fame, decides who has won, and handles the
 * closing scene and pauses. The first UpdateBattleResults builds IntermediateBattleResults from a
 * battle action; later calls refresh it and copy its values, and once a finished action is passed
 * in, that action's values take precedence. The first star also starts the crystal and rubin jobs.
 * SaveResponseData must come earlier, because the rubin of a replay, the squad war test and the
 * asteroid questions rest on what it keeps.
 */
#include "views/battle/BattleMapView.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "assets/prewarm/PrewarmMakeList.h"
#include "assets/prewarm/SimulateBattleManager.h"
#include "battle/objects/ObjectStates.h"
#include "battle/results/BattleActionFactory.h"
#include "battle/results/IntermediateBattleResults.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/base/tasks/Frame.h"
#include "model/world/CrystalType.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/statistics/Stat.h"
#include "platform/statistics/StatSender.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Attack.h"
#include "sync/records/SquadTournament.h"
#include "tools/replay/StreamingTool.h"
#include "ui/forms/UIFormManager.h"
#include "views/battle/BattleViewHelperBase.h"
#include "visuals/camera/FlyBy.h"

namespace orvanta {

bool BattleMapView::IsStaged() {
    return PrewarmMakeList::Prewarm || SimulateBattleManager::Enabled;
}

// While the battle runs, the results come from an object that follows the damage. At its end they come from the
// battle command, which the rules have run.
void BattleMapView::UpdateBattleResults(bool forceUpdate, const BattleActionBase* battleAction) {
    if (IsStaged() || (!BattleInfoDirty && !forceUpdate)) return;
    // Cleared before the results are created, so after a failure the next attempt waits for new
    // damage or a forced update.
    BattleInfoDirty = false;
    if (!IntermediateBattleResults && !CreateIntermediateResults()) return;
    IntermediateBattleResults->Update();
    if (_libModel->TestBattle && !_libModel->CampaignDefence) PVP = true;
    TakeLoot(battleAction);
    TakeStarsAndFame(battleAction);

    const bool hasCrystal = Crystal != CrystalType::none || (_libModel->TestBattle && TestCrystal);
    // The flag is exchanged last, after both conditions hold. With no star it stays false, the
    // first star sets it and starts the job, and a second star starts nothing. The rubin below
    // works the same way.
    if (Stars > 0 && hasCrystal && !std::exchange(_crystalChecked, true)) BeginCrystalJob();
    if (Stars > 0 && Rubin >= 1 && !std::exchange(_rubinChecked, true)) BeginRubinJob();
    TotalDamage = battleAction ? battleAction->DamagePercent() : IntermediateBattleResults->damage_percent;
    // The shield is told only to a player attacking another, outside squad wars and streamed
    // invasions.
    if (PVP && !_isSquadWarOpponent && !StreamingTool::InvasionStreaming())
        UpdateAndNotifyShield(IntermediateBattleResults->shield_seconds);
    ResourcesUpdate();
}

// An id of 0 means that this attack avenges nothing.
std::optional<RevengeT> BattleMapView::Revenge() const {
    if (_libModel->RevengeId == 0) return std::nullopt;
    return RevengeT{_libModel->RevengeId, _libModel->RevengeDay};
}

// Builds the follower of the damage from an action in dry mode. A campaign defence skips the dry
// run and takes over just the time and the saved rubin. False leaves the caller without results,
// and it gives up for that update.
bool BattleMapView::CreateIntermediateResults() {
    const Ref<BattleActionBase> action = ViewHelper->GetBattleAction(*this, Revenge(), /*forDryMode=*/true);
    if (!action) return false;
    if (_libModel->CampaignDefence) {
        PVP = false;
        ViewHelper->At = action->At;
        Rubin = _rubinCode;
    } else {
        const std::string error = action->DryRun();
        // In a replay the values are taken even if the dry run reports an error. In a live battle
        // an error leaves the former values in place.
        if (error.empty() || IsReplay()) TakeBuffsOfDryRun(*action);
        if (!error.empty()) zoLog::Error(this, "Error while executing BattleAction for update: " + error);
    }
    try {
        // An exception is caught and logged, so the member stays null and the battle goes on
        // without results.
        IntermediateBattleResults = _battleActionFactory->CreateIntermediateBattleResults(action->Parameters);
    } catch (const std::exception& error) {
        zoLog::Error(this, Format("Error while creating IntermediateBattleResults: {0}", error));
    }
    return IntermediateBattleResults != nullptr;
}

void BattleMapView::TakeBuffsOfDryRun(const BattleActionBase& action) {
    PVP = action.PVP;
    ViewHelper->At = action.At;
    Crystal = action.Crystal();
    LootBuff = action.BuffLoot();
    BuffMinerals2 = action.MineralsBuff2();
    BuffUranium2 = action.UraniumBuff2();
    BuffGoldOre2 = action.GoldOreBuff2();
    DropChance = action.DropChance();
    HasCrystalBuff = action.CrystalBuff();
    // A replay shows the rubin that SaveResponseData kept, not the one from its own dry run.
    Rubin = IsReplay() ? _rubinCode : action.Rubin();
}

// The action is null while the battle runs. The buffs are then 0, and the other amounts come from
// the intermediate results.
void BattleMapView::TakeLoot(const BattleActionBase* action) {
    const IntermediateBattleResultsBase& results = *IntermediateBattleResults;
    if (action) Crystal = action->Crystal();
    MineralsBuff = action ? action->MineralsBuff() : 0;
    UraniumBuff = action ? action->UraniumBuff() : 0;
    GoldOreBuff = action ? action->GoldOreBuff() : 0;
    MineralsAvailable = action ? action->MineralsAvailable() : results.minerals_available;
    UraniumAvailable = action ? action->UraniumAvailable() : results.uranium_available;
    GoldOreAvailable = action ? action->GoldOreAvailable() : results.gold_ore_available;

    UserInfo& user = *_userInfo;
    user.minerals = results.attacker_minerals;
    user.uranium = results.attacker_uranium;
    user.gold_ore = results.attacker_gold_ore;
    // The user's record has taken the amounts as they are; the After values are what KeptIn leaves
    // of them under the three limits. MineralsFull and its siblings read the latter.
    const auto [minerals, uranium, goldOre] =
        results.KeptIn({user.mineralsLimit, user.uraniumLimit, user.goldOreLimit});
    MineralsAfter = minerals;
    UraniumAfter = uranium;
    GoldOreAfter = goldOre;
    // During the battle the gain is measured from the kept amount: with 900 at the start, 1300
    // reached and 1000 kept, 100 is earned and not 400.
    MineralsEarned = action ? action->MineralsEarned() : MineralsAfter - results.attacker_minerals_on_start;
    UraniumEarned = action ? action->UraniumEarned() : UraniumAfter - results.attacker_uranium_on_start;
    GoldOreEarned = action ? action->GoldOreEarned() : GoldOreAfter - results.attacker_gold_ore_on_start;
}

void BattleMapView::TakeStarsAndFame(const BattleActionBase* action) {
    Stars = action ? action->Stars() : IntermediateBattleResults->stars;
    Rewards = action ? action->Rewards() : nullptr;
    // The cast of a null action gives null, so the squad values change only when a squad war
    // action is passed in.
    if (const auto* war = dynamic_cast<const SquadWarBattleAction*>(action)) {
        SquadWarExp = war->SquadExp();
        SquadDamage = war->SquadDamage();
        SquadDamageBefore = war->SquadDamageBefore();
        SquadHealth = war->SquadHealth();
    }
    // Two stars read the entry "win_2". No star reads the loss and turns its sign: an entry of 12
    // makes the fame -12. Without trophies the fame keeps its value.
    if (const auto& trophies = _libModel->battle_trophies)
        Fame = Stars != 0 ? trophies->Get(Format("win_{0}", Stars), 0) : -trophies->Get("on_lose_attacker_lose", 0);
    const auto& tournament = _libModel->TournamentTrophies;
    TournamentScore = tournament ? std::optional(tournament->GetTournamentScore(Stars)) : std::nullopt;
}

// Victory

bool BattleMapView::Victory() const {
    const std::string& player = _userInfo->userName();
    // The player defends in a campaign defence, and also in a replay that names him as the
    // defender. A player without a name is not compared.
    const bool defends = _libModel->CampaignDefence || (!player.empty() && _libModel->ReplayDefenderName == player);
    // A defender wins when no star was taken, unless the battle was ended at once; an attacker
    // needs at least one star.
    return defends ? Stars == 0 && !_endBattleImmediatelyCalled : Stars > 0;
}

bool BattleMapView::HasVictoryScene() {
    if (!_battleBegan || !_appStateHelpers->IsPve() || IsRecapturing()) return false;
    // The two values differ when an attack is won or a defence is lost. A defence that holds and
    // an attack that fails have no scene.
    return _libModel->CampaignDefence != Victory() && !GetVictoryCutsceneName().empty();
}

// A picture of the battle stands in for it while the scene is exchanged.
Task<> BattleMapView::PlayMissionCutscene(Token token) {
    UIFormManager& forms = *StaticDependenciesHolder::UIFormManager;
    DestroyTool();
    if (co_await Frame::Delay(WAIT_SCENE_DELAY, TimeKind::Real, token).Quietly()) co_return;
    // Has to be taken before ClearScene, while there is still a battle to picture.
    co_await forms.MakeTopCanvasScreenshotAsync(/*blur=*/false, token);
    if (co_await Frame::Next(token).Quietly()) co_return;
    // The objects helper is spared here and disposed of after the scene has played.
    ClearScene(/*disposeObjectsHelper=*/false);
    co_await _flyBy->LoadCutscene(GetVictoryCutsceneName(), token);
    if (co_await Frame::Until([this] { return _flyBy->Initialized(); }, token).Quietly()) co_return;
    // The picture goes only when the cutscene is initialised, so the emptied map does not show in
    // between.
    forms.ReleaseTopCanvasScreenshoter();
    if (co_await Frame::Next(token).Quietly()) co_return;
    co_await _flyBy->PlayAsync(token);

    DisposeObjectsHelper();
    _app->SendNeedWorldRequest(/*loadActionsFromDisc=*/false, /*tellAboutSavedCommands=*/false).Forget();
    _appViews->DisableViews();
    StaticDependenciesHolder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::ReturningHome,
                                                               /*showButton=*/false, /*isScan=*/false);
}

// Marks the attack in the local list, so it is no longer offered for revenge. Nothing happens
// without a revenge, without a list or if the attack is not in it.
void BattleMapView::MarkAttackAsRevenged(const std::optional<RevengeT>& revenge) {
    if (!revenge || !_libModel->Attacks()) return;
    const auto avenged = std::ranges::find(*_libModel->Attacks(), revenge->replay_id, &Attack::id);
    if (avenged != _libModel->Attacks()->end()) (*avenged)->can_revenge = false;
}

// What the server has told about this battle. Later answers change the model, so the view keeps it.

void BattleMapView::SaveResponseData() {
    _rubinCode = GetRubinCode();
    _rubinHash = _libModel->RubinHash;
    // The last asteroid is also written back into the model. SaveIsRecapturing reads _asteroidId,
    // so this line has to precede it.
    _asteroidId = _libModel->LastAsteroidId = _libModel->AsteroidId;
    _isSquadWarOpponent = _libModel->IsSquadWarOpponent;
    SaveIsRecapturing();
}

int32_t BattleMapView::GetRubinCode() const {
    // The server's code wins. The debug value serves only in its absence, and a negative one such
    // as -1 becomes 0, which means no rubin.
    return _libModel->RubinCode != 0 ? _libModel->RubinCode : std::max(0, DebugTool::DebugRubin);
}

bool BattleMapView::SaveIsRecapturing() {
    // Returns without storing an answer, so IsRecapturing asks again once the asteroid is known.
    if (!_appStateHelpers->IsPve() || _asteroidId == 0) return false;
    _isRecapturing = _libModel->GetFromOurWorldNoDry(WorldSections::Map, IntKey(_asteroidId), "state") ==
                     ObjectStates::PiratesAsteroid;
    return *_isRecapturing;
}

bool BattleMapView::IsRecapturing() {
    return _isRecapturing ? *_isRecapturing : SaveIsRecapturing();
}

std::string BattleMapView::GetAsteroidCode() const {
    return std::to_string(_libModel->GetFromOurWorldNoDry(WorldSections::Map, IntKey(_asteroidId), "code"));
}

bool BattleMapView::IsRuzozCampaign() {
    if (_asteroidId == 0) return false;
    if (_zergCampaign) return *_zergCampaign;
    const std::vector<std::string> classes =
        DictionaryUtils::GetListOrEmpty(_configQueryHelpers->GetConfigItemByCode(GetAsteroidCode()), "classes");
    // The answer is remembered only if the config lists any classes. With an empty list the result
    // is false for now, and the next call looks again.
    if (!classes.empty()) _zergCampaign = std::ranges::count(classes, "zerg_asteroid") > 0;
    return _zergCampaign.value_or(false);
}

// Pauses

void BattleMapView::PausedHandler(bool pause) {
    if (PlatformHelper::IsEditor()) return;
    if (IsReplay()) {
        // This pause belongs to the missing data. Coming back to the application must not resume a
        // replay that has nothing left to show.
        if (_waitingForNextDeployLog) return;
        if (pause) return PauseReplay();
        return ResumeReplay();
    }
    if (!IsLiveBattle()) return;
    const bool warGoesOn = _isSquadWarOpponent && ConfigConstants::squad_war_version == 2;
    // Leaving the application holds back a battle that has not begun, and returning releases it.
    // In a squad war of version 2 the flag is left alone.
    if (!_battleBegan && !warGoesOn) DontBeginBattle = pause;
    if (!pause || !BattleIsRunning()) return;
    StaticDependenciesHolder::StatSender->SendOne(
        Stat("system", "app", "battle", "saved_on_pause", 1, "battle action saved on pause", {StatFlag::HttpSync}));
    // The system may end an application in the background, so a running battle is saved at once.
    ViewHelper->SaveBattleImmediately(*this);
}

// Switches the player's own pause on and off. While it is on, PauseReplay and ResumeReplay do
// nothing.
void BattleMapView::UserReplayPause() {
    _replayPausedByUser = !_replayPausedByUser;
    // Saves the speed on the way into the pause: from speed 4 the first tap stores 4 and sets 0,
    // and the second brings 4 back. If none has been stored, the present speed is used.
    if (_replayPausedByUser || !_speedBeforePause) _speedBeforePause = _appGlobalState->Speed();
    _appGlobalState->SetSpeed(_replayPausedByUser ? 0 : *_speedBeforePause);
    if (_replayPausedByUser)
        MasterAudioHelper::PauseGlobalSFX();
    else
        MasterAudioHelper::ResumeGlobalSFX();
}

// Moves only the flag and the remembered time, without touching the time scale or the sound.
void BattleMapView::PauseReplayTESTONLY() {
    if (!IsReplay()) return;
    _replayPausedTime = _syncQueue->ServerTime();
    _replayPaused = true;
}

void BattleMapView::ResumeReplayTESTONLY() {
    if (!IsReplay()) return;
    _replayPaused = false;
    _syncQueue->UpdateServerTimeTESTONLY(_replayPausedTime);
}

} // namespace orvanta
