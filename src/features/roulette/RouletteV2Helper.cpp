/*
 * Puts questions about roulettes to the scripts and runs the spin and reset commands. The button
 * list comes from a script, gets its notification flags here, and also feeds the open check and
 * the timers. A reset that shows up in the model's changes comes back through the model callback,
 * which renews the timers and fires a signal. BeginTurn holds resets back for as long as its token
 * lives; RouletteSpin ends that turn and makes up for a postponed reset.
 */
#include "features/roulette/RouletteV2Helper.h"

#include "app/root/AppViews.h"
#include "app/signals/EconomySignals.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/tasks/TillTimer.h"
#include "engine/base/text/Format.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "scripting/lua/AskScripts.h"
#include "sync/commands/PassActions.h"
#include "tools/chain/ToolBase.h"
#include "tools/dialogs/BuyForSpiceTool.h"
#include "ui/roulette/RouletteModels.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

using Helper = RouletteV2Helper;

// Requests are processed only after a command that left Result empty. A refusal is logged and
// returned as false, and callers must then not go on as if the model had changed.
static bool RunNow(ActionBase& command) {
    command.RealRun();
    if (command.Result.empty())
        Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    else
        zoLog::Error("RouletteV2Helper", command.Result);
    return command.Result.empty();
}

// Keyed by Class, so a later reset of the same roulette in one batch overwrites the earlier:
// values 500 and then 900 for "roulette|7" leave 900.
static std::map<std::string, int32_t> ResetsAmong(const Changes& changes) {
    std::map<std::string, int32_t> resets;
    for (const Ref<ChangeValue>& change : changes)
        if (change->Class.starts_with("roulette|") && change->Object == "stats" && change->Name == "last_reset_at")
            resets[change->Class] = change->Value;
    return resets;
}

RouletteV2Helper::RouletteV2Helper(LibModel& libModel, SignalBus& signalBus, ZoIdWebGLLibHelper& webPortal)
    : _signalBus(signalBus)
    , _webPortal(webPortal) {
    libModel.ModelChangedCallback.Add(this, &Helper::OnModelChanged);
}

bool RouletteV2Helper::AreOpen() const {
    return ConfigConstants::roulette_v2 == 1 && !_webPortal.GamesOfChanceDisabled() &&
           Holder::LibModel->TutorialCompleted();
}

// ---- What the scripts say

std::vector<Ref<RouletteButtonModel>> RouletteV2Helper::GetButtonModels() {
    if (!AreOpen()) return {};
    auto buttons = AskScripts<std::vector<Ref<RouletteButtonModel>>>("zo.getRouletteV2ButtonsData");
    if (!buttons) return {};
    UpdateButtonsNotifications(*buttons);
    return std::move(*buttons);
}

// The seen check comes first, which spares a script call for a roulette already seen this session.
void RouletteV2Helper::UpdateButtonsNotifications(const std::vector<Ref<RouletteButtonModel>>& buttons) {
    for (const Ref<RouletteButtonModel>& button : buttons)
        button->NotificationIsActive = !IsRouletteWasSeenThisSession(button->Code) && HasFreeSpin(button->Code);
}

bool RouletteV2Helper::IsOpen(int32_t rouletteCode) {
    // ActiveTill is exclusive: at server time 1000 a button with 1000 is closed and one with 1001
    // is open. RegisterTimers draws the same line.
    return std::ranges::any_of(GetButtonModels(), [rouletteCode](const Ref<RouletteButtonModel>& button) {
        return button->Code == rouletteCode && button->ActiveTill > Holder::SyncQueue->ServerTimeSec();
    });
}

bool RouletteV2Helper::HasFreeSpin(int32_t rouletteCode) {
    const Ref<RouletteModel> roulette = GetRouletteModel(rouletteCode);
    return roulette && roulette->SpinButton && roulette->SpinButton->NotificationEnabled;
}

Ref<RouletteModel> RouletteV2Helper::GetRouletteModel(int32_t rouletteCode) {
    return AskScripts<RouletteModel>("zo.getRouletteV2Data", {{"RouletteCode", rouletteCode}, {"canUseAds", true}});
}

RouletteSpinResult RouletteV2Helper::RouletteSpinPreview(int32_t rouletteCode, bool useAds) {
    const auto result = AskScripts<RouletteSpinResult>(
        "zo.rouletteSpinRandom", {{"RouletteCode", rouletteCode}, {"UseAds", int32_t(useAds)}, {"notStrict", true}});
    return result.value_or(RouletteSpinResult{.Error = {.Key = "roulette_spin_error"}});
}

// ---- Commands

void RouletteV2Helper::CheckRouletteSpin(ToolBase& tool, int32_t rouletteCode, Callback<void()> success) {
    if (tool.IsDestroying()) return;
    tool.ExecuteActionWithChecksAndPrompts(New<RouletteV2SpinAction>(rouletteCode, /*useAds=*/false),
                                           {.Done = [success](const Value&) { success(); }}, {.OnlyDryMode = true});
}

// Only the token's lifetime matters, not the char in it. The service keeps just a weak pointer, so
// a tool that goes away with its token cannot block later resets. A new turn replaces the one
// before.
std::shared_ptr<const void> RouletteV2Helper::BeginTurn() {
    const auto turn = std::make_shared<const char>();
    _turn = turn;
    return turn;
}

std::optional<Changes> RouletteV2Helper::RouletteSpin(int32_t rouletteCode, bool useAds) {
    const auto spin = New<RouletteV2SpinAction>(rouletteCode, useAds);
    const bool hasWon = RunNow(*spin);
    // The turn must end before CheckRoulettes, or PutOffReset would find it alive and postpone the
    // reset again. This also happens after a refused spin.
    _turn.reset();
    if (std::exchange(_hasPutOffReset, false)) CheckRoulettes();
    if (!hasWon || !spin->Changes()) return {};
    return *spin->Changes();
}

void RouletteV2Helper::ResetRouletteRewards(ToolBase& tool, int32_t rouletteCode, Callback<void()> success,
                                            bool withChecks) {
    if (tool.IsDestroying()) return;
    const auto reset = New<ResetRouletteV2RewardsAction>(rouletteCode);
    if (!withChecks) {
        // While a wheel turns, success is not called and not kept for later; the catch-up reset
        // goes through CheckRoulettes, which names no single roulette.
        if (!PutOffReset() && RunNow(*reset)) success();
        return;
    }
    const auto renewed = [success](const Value&) {
        Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
        success();
    };
    tool.AddBuyForSpiceTool()->ExecutePurchaseWithPromptInternal(reset, L10N::GetLocalizedL10NInfo("roulette_renewal"),
                                                                 {.Done = renewed});
}

bool RouletteV2Helper::PutOffReset() {
    // The assignment also clears the flag when no turn is alive, so a reset that goes ahead leaves
    // nothing to make up for.
    return _hasPutOffReset = !_turn.expired();
}

bool RouletteV2Helper::CheckRoulettes() {
    if (!AreOpen()) return false;
    if (PutOffReset()) return false;
    const auto reset = New<ResetRouletteV2RewardsAction>(std::nullopt);
    if (!RunNow(*reset)) return false;
    if (reset->Changes() && !ResetsAmong(*reset->Changes()).empty()) return true; // The change registers the timers.
    // With no reset among the changes, OnModelChanged has no cause to renew the timers, so it is
    // done here.
    RegisterTimers();
    return false;
}

// ---- Timers

void RouletteV2Helper::OnModelChanged(const Changes& changes) {
    if (!Holder::AppViews || !dynamic_cast<HomeMapView*>(Holder::AppViews->CityMapView())) return;
    const auto resets = ResetsAmong(changes);
    if (resets.empty()) return;
    RegisterTimers();
    _signalBus.Fire(RouletteRewardsResetSignal{.ResetAt = resets});
}

void RouletteV2Helper::RegisterTimers() {
    using End = TillTimerWithParam<RouletteLifeTimeElapsedSignal, int32_t>;
    using Reset = TillTimerWithParam<RouletteRewardsResetTimeByCooldownHasComeSignal, int32_t>;
    MapView* view = Holder::AppViews->GetCurrentMapView();
    if (!view) return;
    std::vector<Ref<End>> ends;
    std::vector<Ref<Reset>> resets;
    // The list is empty while the feature is closed, so no timers are made then. A roulette
    // without ResetRewardsTime gets only its end timer.
    for (const Ref<RouletteButtonModel>& button : GetButtonModels()) {
        if (button->ActiveTill <= Holder::SyncQueue->ServerTimeSec()) continue;
        ends.push_back(New<End>(button->ActiveTill, button->Code));
        if (button->ResetRewardsTime) resets.push_back(New<Reset>(*button->ResetRewardsTime, button->Code));
    }
    view->RegisterTimers(ends);
    view->RegisterTimers(resets);
}

} // namespace orvanta
