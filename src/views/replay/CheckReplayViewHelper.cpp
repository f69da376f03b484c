/*
 * Replays a battle by moving server time to its end, then compares the outcome with the recorded
 * one. FinishBattle builds the battle command, runs it dry, refreshes the results and hands any
 * error text to CheckReplay. There the outcome becomes one entry in the static
 * ReplayCheckDataList, and the statistics are sent whether or not the check succeeded.
 */
#include "views/replay/CheckReplayViewHelper.h"

#include "app/root/App.h"
#include "app/signals/SyncSignals.h"
#include "battle/results/BattleActionFactory.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/SignalBus.h"
#include "model/world/CrystalType.h"
#include "model/world/LibModel.h"
#include "platform/statistics/FluentSender.h"
#include "platform/support/SupportManager.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SystemResponse.h"
#include "views/battle/BattleMapView.h"
#include "views/replay/ReplayCheckStatistics.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace orvanta {

CheckReplayViewHelper::CheckReplayViewHelper(Container& container)
    : ReplayViewHelper(container.Get<LibModel>().CampaignDefence, container) {
    // The list is static and outlives each helper, so a new helper starts by dropping entries that
    // are still waiting.
    ReplayCheckDataList.clear();
}

// Everything that is planned up to the end is due at once.
void CheckReplayViewHelper::SkipToEnd(BattleMapView& view) {
    _container.Get<SyncQueue>().UpdateServerTime(view.EndBattleTime());
}

// The running results need an intermediate run: hidden towers come out by their share of destruction.
Ref<BattleActionBase> CheckReplayViewHelper::GetBattleAction(BattleMapView& view,
                                                             const std::optional<RevengeT>& revenge, bool forDryMode) {
    Ref<BattleActionBase> action = ReplayViewHelper::GetBattleAction(view, revenge, forDryMode);
    // Only the final command is marked as not intermediate. In dry mode the action stays as the
    // base class made it.
    if (action && !forDryMode) action->AddParameter("intermediate_run", false);
    return action;
}

// The order matters: heroes' damage is updated before the command is built from the view, and the
// results are refreshed before CheckReplay reads stars and loot from them. Without a command there
// is nothing to run, so the error text is set here and the check still goes on.
void CheckReplayViewHelper::FinishBattle(BattleMapView& view) {
    zoLog::Debug(this, "FinishBattle");
    view.UpdateHeroesDamage();
    const Ref<BattleActionBase> action = GetBattleAction(view, std::nullopt, /*forDryMode=*/false);
    const std::string error = action ? Run(*action, /*dry=*/true) : "The battle has no command";
    view.UpdateBattleResults(/*forceUpdate=*/true, action.get());
    CheckReplay(view, error);
    view.OnBattleEnd();
}

void CheckReplayViewHelper::CheckReplay(BattleMapView& view, const std::string& battleActionError) {
    if (PlatformHelper::IsReplayChecker) zoLog::Debug(this, "CheckReplay");
    if (!battleActionError.empty()) zoLog::Error(this, battleActionError);
    // The entry is filled in steps, since the verdict depends on whether a command could be
    // rebuilt. If RebuildBattleCommand returns null, the verdict falls back to the mission rule or
    // the comparison. An error text is sent along even where the entry counts as checked.
    SystemRequestReplayCheckDataOptions check = DescribeOutcome(view);
    if (_libModel.NeedBattleAction) check.Battle = RebuildBattleCommand(view);
    if (!battleActionError.empty()) check.BattleActionError = battleActionError;
    // The server judges a rebuilt command itself, and missions with several squads are not judged.
    check.IsChecked = check.Battle || (view.MissionCode() >= 1 && view.MissionMaxSquads() > 1) ||
                      (battleActionError.empty() && AreReplayBattleResultsEqualToReplayInfo(view));
    ReplayCheckDataList.push_back(check);
    zoLog::Info(this, Format("Battle checked! Result: {0}, Type: {1}, Attacker: {2}", check.IsChecked,
                             _libModel.BattleType, _libModel.ReplayAttackerName));

    const auto statistics = _container.Make<ReplayCheckStatistics>(&view);
    _container.Get<FluentSender>().AddEvents(FluentSender::Tags::ClientStatsBattle, statistics->CollectObjectsStat());
    statistics->ProcessAllUnitsCommonStats();
    // In test mode a failed check restarts the app but keeps its saved actions, and opens a
    // support message.
    if (App::TestCheckMode && !check.IsChecked) {
        _container.Get<SignalBus>().Fire(RestartAppSignal{.DropSavedActions = false});
        _container.Get<SupportManager>()
            .ComposeSupportMessage(/*withoutDialog=*/false, "", "", "", /*isModal=*/true)
            .Forget();
    }
    TouchBattleStartedFile();
}

// Loot counts only with at least one star: a battle with 0 stars and 500 minerals earned reports 0
// minerals and no crystal. Lost units are reported in both cases, with their codes turned into
// text because the map has string keys.
SystemRequestReplayCheckDataOptions CheckReplayViewHelper::DescribeOutcome(const BattleMapView& view) const {
    const bool isWon = view.Stars > 0;
    OrderedMap<std::string, int32_t> lost;
    for (const auto& [code, count] : view.LostUnits) lost.Set(std::to_string(code), count);
    return {.ReplayID = _libModel.ReplayId,
            .Stars = view.Stars,
            .Minerals = isWon ? view.MineralsEarned : 0,
            .Uranium = isWon ? view.UraniumEarned : 0,
            .GoldOre = isWon ? view.GoldOreEarned : 0,
            .Crystal = static_cast<int32_t>(isWon ? view.Crystal : CrystalType::none),
            .AttackInfoDestroyed = std::move(lost),
            .ReplayDay = _libModel.ReplayDay,
            .BattleID = _libModel.BattleId,
            .BattleUid = _libModel.BattleUid};
}

// Builds a separate command from the finished battle, apart from the one that FinishBattle ran.
// Null means that the factory made no action.
Ref<Dictionary> CheckReplayViewHelper::RebuildBattleCommand(BattleMapView& view) const {
    BattleActionBase::Params params = CommonParams(view, std::nullopt);
    params.IntermediateRun = true;
    params.BattleLength = view.BattleTimeElapsed();
    params.OneStar = false;
    const Ref<BattleActionBase> action = _container.Get<BattleActionFactory>().CreateAction(params);
    if (!action) return nullptr;
    if (Dictionary* deploys = (*action->Parameters)["deployed_units"].AsDictionary())
        deploys->Set(BattleActionBase::SAVE_BATTLE_KEY, New<List>(List{New<Dictionary>(Dictionary{{"saved", true}})}));
    // Only the parameters leave this method, so the command's name has to travel among them.
    action->AddParameter("cmd", action->ActionName());
    return action->Parameters;
}

void CheckReplayViewHelper::TouchBattleStartedFile() {
    if (!PlatformHelper::IsReplayChecker) return;
    zoLog::Info("AutoplayHelper/TouchBattleStartedFile", Format("Touching file: {0}", BattleStartedFilename));
    // Everybody may write to that folder, so the name could be a link or a pipe that somebody else has put there.
    const int file = open(BattleStartedFilename, O_RDWR | O_CREAT | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC, 0644);
    if (file < 0) return;
    // Opening an existing file does not renew its date, so this sets both times to now. It works
    // on the descriptor and therefore dates the file that was opened, even if the name points
    // elsewhere by then. A failed open is passed over, and the check goes on.
    futimens(file, nullptr);
    close(file);
}

} // namespace orvanta
