/*
 * Reports the events of a player's first battles to analytics, from deployment being ready to the
 * end of the battle or the application. Initialize subscribes the handlers, but nothing is sent
 * until the deploy tool's ready signal passes the checks and raises _sendStats. That signal also
 * counts the battle and fixes the number, start time and type which Send attaches to each event.
 * Battle end or quit sends one last event and lowers the flag, and the handlers are unsubscribed
 * once the stored counter reaches the configured limit.
 */
#include "views/battle/BattleStatsHelper.h"

#include "app/managers/PauseManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/AppSignals.h"
#include "app/signals/BattleSignals.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Time.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/AnalyticsEvents.h"
#include "sync/commands/BasicAction.h"
#include "tools/deploy/DeployTool.h"
#include "ui/deploy/DeployUnitsInfo.h"
#include "views/battle/BattleMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"

namespace orvanta {

void BattleStatsHelper::Initialize() {
    if (std::exchange(_initialized, true)) return;
    const int32_t counter = GetBattleCounter();
    // A zero counter counts as an old player only when the tutorial is done; with a counter of 2
    // the tutorial no longer matters, just the limit.
    const bool isOldPlayer = counter == 0 && _libModel.TutorialCompleted();
    if (!isOldPlayer && counter < ConfigConstants::battles_count_stats) Listen(true);
}

void BattleStatsHelper::Listen(bool listen) {
    // Asking for the current state does nothing, so handlers are not added twice and stopping may
    // be requested repeatedly.
    if (std::exchange(_isListening, listen) == listen) return;
    const auto signal = [&]<class Signal>(auto method) {
        if (listen)
            _signalBus.Subscribe<Signal>(this, method);
        else
            _signalBus.TryUnsubscribe<Signal>(this, method);
    };
    const auto event = [&](Event<bool>& source, auto method) {
        if (listen)
            source.Add(this, method);
        else
            source.Remove(this, method);
    };
    // One list serves both directions, so a handler added here is also removed.
    signal.operator()<OnBattleStartedSignal>(&BattleStatsHelper::OnBattleStarted);
    signal.operator()<OnBattleEndedSignal>(&BattleStatsHelper::OnBattleEnded);
    signal.operator()<OnDeployToolIsReadySignal>(&BattleStatsHelper::OnDeployToolIsReady);
    signal.operator()<OnDeployUnitSignal>(&BattleStatsHelper::OnDeployUnit);
    signal.operator()<OnDeployGuiItemClickedSignal>(&BattleStatsHelper::OnItemClicked);
    signal.operator()<OnApplicationQuitSignal>(&BattleStatsHelper::OnQuit);
    signal.operator()<OnBeforeUnloadSignal>(&BattleStatsHelper::OnQuit);
    event(PauseManager::Paused, &BattleStatsHelper::OnPause);
    event(CameraDragControl::OnDragEvent, &BattleStatsHelper::OnDrag);
    event(CameraHeightControl::OnZoomEvent, &BattleStatsHelper::OnZoom);
}

int32_t BattleStatsHelper::GetBattleCounter() const {
    return _libModel.Get("client_values", "battles", "count");
}

void BattleStatsHelper::SetNextBattleCounter() {
    // Executed at once because OnDeployToolIsReady reads the counter back as the battle number
    // right after this call.
    New<SaveValToModelAction>("battles", "count", GetBattleCounter() + 1)->ExecuteImmediate();
    _libProcessor.ProcessRequests(true);
}

// Replays, checks and visits are not reported.
bool BattleStatsHelper::CheckStatsAvailable() {
    return _appGlobalState.AppState == AppState::Battle && !CheckNotSendStatsAnymore();
}

// Not a pure query: at the limit it also drops the subscriptions. With a limit of 5, a counter of
// 4 still lets a battle in; that battle raises it to 5, and its last report then ends the
// listening.
bool BattleStatsHelper::CheckNotSendStatsAnymore() {
    if (GetBattleCounter() < ConfigConstants::battles_count_stats) return false;
    Listen(false);
    return true;
}

// The first match wins, so a squad war view that also has PVP set is reported as SquadWar.
std::string BattleStatsHelper::GetBattleType() const {
    const BattleMapView* view = _appViews.BattleMapView();
    if (!view) return "";
    if (view->IsSquadWarOpponent()) return "SquadWar";
    if (view->PVP) return "PVP";
    if (view->Invasion()) return "Invasion";
    return _libModel.CampaignDefence ? "PVE Defence" : "PVE";
}

BattleStatsHelper::Details BattleStatsHelper::GetSelectedData() const {
    const MapView* view = _appViews.GetCurrentMapView();
    const auto* tool = view ? As<DeployTool>(view->ActiveTool().get()) : nullptr;
    const DeployUnitsInfo* slot = tool ? tool->GetSelectedData() : nullptr;
    if (!slot || slot->Disabled || slot->State != DeployWidgetState::Selected || slot->Count == 0) return {};
    return {.ClassId = slot->ClassId, .CellId = slot->CellId};
}

int32_t BattleStatsHelper::GetDeployedUnitsCount() const {
    int32_t deployed = 0;
    if (const BattleMapView* view = _appViews.BattleMapView())
        for (const auto& [code, count] : view->DeployedUnits) deployed += count;
    return deployed;
}

int32_t BattleStatsHelper::GetBattleResult() const {
    const BattleMapView* view = _appViews.BattleMapView();
    // Gives 1 for a victory and 0 otherwise, also without a view; Send replaces it with -1 for the
    // two opening events.
    return view && view->Victory();
}

int32_t BattleStatsHelper::GetBattleDamageDone() const {
    const BattleMapView* view = _appViews.BattleMapView();
    return view ? view->TotalDamage : 0;
}

int64_t BattleStatsHelper::GetEventTime() const {
    // Clamped at 0 and cut, not rounded: 12.9 becomes 12.
    return static_cast<int64_t>(std::max(Time::Real() - _battleStartTime, 0.0));
}

void BattleStatsHelper::Send(Kind kind, const Details& details) const {
    // The ready event carries 0 units, result -1 and damage 0; BattleStarted adds the unit count,
    // and the other kinds read all three from the view.
    const bool isReady = kind == Kind::BattleLoadedAndGuiReadyForPlayer;
    const bool hasResult = !isReady && kind != Kind::BattleStarted;
    _analyticsEvents
        .SendFirstBattlesStats(kind, _battleNumber, GetEventTime(), details.ClassId, details.CellId,
                               static_cast<AnalyticsEventFirstBattlesStatsDeployFailedReason>(details.FailedReason),
                               isReady ? 0 : GetDeployedUnitsCount(), hasResult ? GetBattleResult() : -1,
                               hasResult ? GetBattleDamageDone() : 0, details.NewUnitSelection, _battleType,
                               details.DeployType)
        .Forget();
}

void BattleStatsHelper::Report(Kind kind) const {
    if (_sendStats) Send(kind, GetSelectedData());
}

void BattleStatsHelper::ReportLast(Kind kind) {
    // The flag falls before sending, so a quit after the battle's end, or the second of the two
    // quit signals, sends nothing more.
    if (!std::exchange(_sendStats, false)) return;
    Send(kind, GetSelectedData());
    CheckNotSendStatsAnymore();
}

void BattleStatsHelper::OnDeployToolIsReady() {
    _sendStats = CheckStatsAvailable();
    if (!_sendStats) return;
    // Counting comes after the check, or the last allowed battle would be shut out by its own
    // increment. Number, time and type must be set before Report, since Send reads them.
    SetNextBattleCounter();
    _battleNumber = GetBattleCounter();
    _battleStartTime = Time::Real();
    _battleType = GetBattleType();
    Report(Kind::BattleLoadedAndGuiReadyForPlayer);
}

void BattleStatsHelper::OnBattleStarted() {
    Report(Kind::BattleStarted);
}

void BattleStatsHelper::OnBattleEnded() {
    ReportLast(Kind::BattleEnded);
}

void BattleStatsHelper::OnItemClicked(const OnDeployGuiItemClickedSignal& signal) {
    if (!_sendStats) return;
    const bool selects =
        signal.StateAfterClick == DeployWidgetState::Selected && signal.StateBeforeClick != DeployWidgetState::Selected;
    Send(Kind::GuiUnitWidgetClicked, {.ClassId = signal.ClassId, .CellId = signal.CellId, .NewUnitSelection = selects});
}

void BattleStatsHelper::OnDeployUnit(const OnDeployUnitSignal& signal) {
    if (!_sendStats) return;
    const bool succeeded = signal.Result == DeployUnitResult::Success;
    // A failure carries the numeric value of its result as the reason, a success -1.
    Send(succeeded ? Kind::UnitDeployed : Kind::UnitDeployedFailed,
         {.ClassId = signal.UnitClassId,
          .CellId = signal.CellId,
          .FailedReason = succeeded ? -1 : static_cast<int32_t>(signal.Result),
          .DeployType = signal.AutoDeploy ? "auto" : "manually"});
}

void BattleStatsHelper::OnDrag(bool isDragging) {
    if (isDragging) Report(Kind::CameraDrag);
}

void BattleStatsHelper::OnZoom(bool isZooming) {
    // Dropped zooms do not extend the interval: if it were 5, after a report at 10 a zoom at 13 is
    // skipped and one at 15 is sent. Testing _sendStats here keeps an unreported zoom from
    // starting the interval.
    if (!isZooming || !_sendStats || Time::Real() - _lastZoomStatsTime < MinDragZoomEventStatsInterval) return;
    _lastZoomStatsTime = Time::Real();
    Report(Kind::CameraZoom);
}

void BattleStatsHelper::OnPause(bool isPaused) {
    Report(isPaused ? Kind::BattlePaused : Kind::BattleUnpaused);
}

void BattleStatsHelper::OnQuit() try {
    ReportLast(Kind::QuitApplication);
} catch (const std::exception& error) { // Statistics must not keep the program from ending.
    zoLog::Warn(this, error.what());
}

} // namespace orvanta
