/*
 * Runs the watcher's side of a live battle. SetupTool subscribes to the attacker's battle and
 * starts a watch for silence; the start signal then launches the replay, and update signals feed
 * the shared LibModel, from which the battle view plays on. Updates that come before the view is
 * running wait in a queue until ProcessUpdateQueue is called. An unreadable update or a gap in the
 * deploys makes watching start over, while silence or a refused subscription restarts the app.
 */
#include "tools/replay/StreamingTool.h"

#include "app/managers/MessagesManager.h"
#include "app/managers/StreamingManager.h"
#include "app/root/AppViews.h"
#include "app/signals/LiveReplaySignals.h"
#include "app/signals/SyncSignals.h"
#include "config/texts/DialogStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Int2.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/DictionaryConverter.h"
#include "features/squad/OnlineStateManager.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGameInstantReplay.h"
#include "platform/account/UserInfo.h"
#include "tools/chain/Wiring.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/BattleViewHelperBase.h"

namespace orvanta {

// A view that exists but whose battle has not begun counts as none, so updates are queued until
// then.
static BattleMapView* RunningView() {
    BattleMapView* view = Holder::AppViews->BattleMapView();
    return view && view->BattleBegan() ? view : nullptr;
}

// Turns unreadable JSON into an empty result, so each caller decides what a bad message means: a
// bad start is ignored, a bad update starts the watching over.
template <class Record> static std::optional<Record> RecordIn(const std::optional<std::string>& json) {
    try {
        return Json::ReadRecord<Record>(json.value_or(""));
    } catch (const JsonError&) {
        return std::nullopt;
    }
}

static Ref<Dictionary> DeploysIn(std::string_view log) {
    try {
        return DictionaryConverter::ReadJson(log);
    } catch (const JsonError&) {
        return nullptr;
    }
}

bool StreamingTool::InvasionStreaming() {
    return Holder::LibModel->StreamingReplay && Holder::StreamingManager->Campaign();
}

Task<> StreamingTool::SetupTool(CancellationToken token) {
    co_await ToolBase::SetupTool(token);
    co_await SwitchCameraToBaseMode(token);
    // The tool may have been cancelled or destroyed during the awaits above; going on would mark
    // the model as streaming for a tool that is ending.
    if (token.IsCancelled() || IsDestroying()) co_return;
    Holder::AppViews->DisablePreloaderAndBlur();
    Holder::LibModel->StreamingReplay = true;
    const Ref<OnlineAndVersion> attacker = OnlineStateManager::Instance().GetOnline(_uid);
    _campaign = attacker && attacker->IsLiveReplayAvailableForSection("cl");
    SubscribeToBattle().Forget();
    WatchForSilence(ToolCancellationToken()).Forget();
}

void StreamingTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    // Sent before the base class takes the tool down. The guard above keeps it to one farewell.
    Send({.Disconnect = true});
    ToolBase::Destroy(stopAllJobs);
}

void StreamingTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire.Signal<OnInstantReplayStartSignal>(*Holder::Signals, &StreamingTool::ReplayStartedHandler);
    wire.Signal<OnInstantReplayUpdateSignal>(*Holder::Signals, &StreamingTool::ReplayUpdatedHandler);
}

// A refusal undoes the streaming flag set in SetupTool and renews the session before the restart
// is fired. If the tool is already being destroyed, the answer is dropped.
Task<> StreamingTool::SubscribeToBattle() {
    const auto answer = co_await Holder::HalvexGameInstantReplay->SubscribeWatchLive(_uid, _ident);
    if (IsDestroying() || answer.IsValue()) co_return;
    zoLog::Error(this, "Error subscribing to instant replay", answer.GetError());
    LibModel& model = *Holder::LibModel;
    model.StreamingReplay = false;
    model.RequestSquadInfo = model.SquadWarReplay;
    model.ResetSessionIdToNewSession(/*sendLogin=*/false, /*needResetAttacks=*/false);
    Holder::Signals->Fire(RestartAppSignal{.DropSavedActions = true});
}

// Checks once a frame how long ago the last accepted update came. With the last one at 100
// seconds, it gives up once the clock is past 115. Before the replay has started the time counts
// as well, so a start that never comes also ends here. It stops quietly when the battle has ended
// or the full log has arrived.
Task<> StreamingTool::WatchForSilence(CancellationToken token) {
    _lastReplayUpdateAt = Time::Real();
    while (Time::Real() - _lastReplayUpdateAt <= MAX_WAITING_TIME) {
        co_await Frame::Next(token);
        const BattleMapView* view = RunningView();
        if (_replayStarted && !view) _lastReplayUpdateAt = Time::Real(); // The time of loading does not count.
        if (_replayStarted && view && (view->BattleEnded() || Holder::LibModel->FullLog)) co_return;
    }
    ShowMessage(GlobalConstants::DialogStrings::NetworkError, MessageDetailsType::Critical);
    Holder::Signals->Fire(RestartAppSignal{.DropSavedActions = true});
}

// What comes from another player may be anything. A start that cannot be read ends as silence does.
void StreamingTool::ReplayStartedHandler(const OnInstantReplayStartSignal& signal) {
    if (_replayStarted || !signal.Res.BattleData) return;
    std::optional<BattleData> data = RecordIn<BattleData>(signal.Res.BattleData->BattleDataJson);
    if (!data) return;
    // The two worlds travel beside the battle's JSON and are put into the record before the replay
    // starts.
    data->defender_world_stringified = signal.Res.OpponentWorldJson;
    data->attacker_world_stringified = signal.Res.WorldJson;
    // If the start does not succeed this stays false, and a later start signal may try again.
    _replayStarted = Holder::StreamingManager->StartStreamingReplay(*data);
}

void StreamingTool::ReplayUpdatedHandler(const OnInstantReplayUpdateSignal& signal) {
    const auto update = RecordIn<BattleUpdateData>(signal.Res.BattleDataJson);
    if (!update) return StartOver();
    // The queue must be empty too: otherwise a fresh update would overtake older ones that still
    // wait.
    if (_replayStarted && _updateQueue.empty() && RunningView())
        Apply(*update);
    else
        _updateQueue.push_back(*update);
}

// The queue is emptied before the loop, so updates arriving later go into a new one. Those shorter
// than what the model already has are skipped, and the IsDestroying test stops the rest if one of
// them ends the tool.
void StreamingTool::ProcessUpdateQueue() {
    for (const BattleUpdateData& update : std::exchange(_updateQueue, {}))
        if (!IsDestroying() && update.replay_length >= Holder::LibModel->ReplayLength) Apply(update);
}

// Nothing is taken after the full log. Deploys must join exactly: with 10 in the model and 2 new
// ones, a total of 12 is applied, 11 is dropped as old, and 14 means that some were missed, so
// watching starts over.
void StreamingTool::Apply(const BattleUpdateData& data) {
    LibModel& model = *Holder::LibModel;
    BattleMapView* view = Holder::AppViews->BattleMapView();
    if (model.FullLog || !view) return;
    const bool hasDeploys = !data.new_deploy_log.value_or("").empty();
    if (hasDeploys) {
        const int32_t expected = model.DeployLogSize + data.new_deploy_log_size;
        if (data.deploy_log_size < expected) return; // It is stale.
        const Ref<Dictionary> deploys = DeploysIn(*data.new_deploy_log);
        if (!deploys || data.deploy_log_size > expected) return StartOver();
        model.DeployedUnits = deploys;
        model.DeployLogSize = expected;
    }
    // Set only after the deploys have been accepted, so stale updates do not put off the silence
    // limit.
    _lastReplayUpdateAt = Time::Real();
    if (!data.waypoint.IsNone() && model.CameraWaypoints) {
        // The waypoint is stored under the battle's length at that update, written as text.
        model.CameraWaypoints->Set(std::to_string(data.replay_length), data.waypoint);
        if (!hasDeploys) view->ViewHelper->AddWaypoints();
    }
    model.ReplayLength = data.replay_length;
    model.FullLog = data.full_log;
    model.ReplayFixedCollect = data.replay_fixed_collect;
    model.IsSquadWarOpponent = data.is_squadwar;
    model.ReplayAttackerEarnedFame = data.fame;
    model.ReplayAttackerEarnedTournamentScore = data.tournament_score;
    // Comes last, when the model holds the whole update for the view to read.
    view->ProcessNewReplayData();
}

void StreamingTool::StartOver() {
    zoLog::Warn(this, "An update of the live battle was lost, so watching starts over");
    Holder::StreamingManager->DestroyStreamingTool();
    Holder::StreamingManager->CreateStreamingToolAndBlur(_uid, _ident, {}).Forget();
}

void StreamingTool::SendInBattleMessage(int32_t emotions) {
    Send({.Emoji = Halvex::GameEmojiId(emotions)});
}

void StreamingTool::SendInBattleMessage(const Int2& hit, int32_t code) {
    Send({.Hit = Halvex::PointInt2D{hit.x, hit.y}, .UnitCode = Halvex::UnitCode(code)});
}

// Addresses the attacker alone and adds the sender's name and the battle's ident, the two things
// IsFromWatcher checks at the other end. A failure while building or starting the message is only
// logged, so it cannot break off Destroy.
void StreamingTool::Send(Halvex::InstantReplayBattleMessageData message) {
    try {
        message.FromUser = Halvex::UserName(Holder::UserInfo->userName());
        message.Ident = Halvex::InstantReplayIdent(_ident);
        message.SquadId = Halvex::SquadId(message.Disconnect ? 0 : Holder::LibModel->squadId);
        Holder::HalvexGameInstantReplay->SendInBattleMessage({Halvex::UserName(_uid)}, std::move(message)).Forget();
    } catch (const std::exception&) {
        zoLog::Error(this, "A message to the attacker was not sent", std::current_exception());
    }
}

} // namespace orvanta
