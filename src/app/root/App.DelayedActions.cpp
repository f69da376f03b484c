// Commands and inbox messages that come with a response. The same command never runs twice within one of them.
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppServices.h"
#include "app/root/AppViews.h"
#include "app/signals/SyncSignals.h"
#include "battle/results/BattleActionFactory.h"
#include "config/ConfigConstants.h"
#include "core/log/Guarded.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "features/pass/OrvantaPassHelper.h"
#include "model/world/LibModel.h"
#include "sync/commands/BasicAction.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/zerg/RuzozBaseTool.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

namespace {

// Runs the commands that the server attaches to a response and puts its messages into the inbox.
// AddDelayedActions sends a record one of four ways: to the inbox, to OrvantaPassHelper, to
// LibModel for later, or to ExecuteDelayedAction. The ids of commands that have run stay in
// ProcessedDelayedActions until AddResponseDelayedActions clears them, and a known id is skipped.
// An id of 0 means no id and is not checked for repeats.
int32_t Number(const Dictionary& record, std::string_view key, int32_t missing) {
    const Value* found = record.Find(key);
    return found ? Strings::ParseInt(found->ToText()).value_or(missing) : missing;
}

bool Flag(const Dictionary& record, std::string_view key) {
    return Strings::ParseBool(record[key].ToText()).value_or(false);
}

} // namespace

// The inbox and the ids are cleared in whatever state, while records are added only in Builder.
void App::AddResponseDelayedActions(const SyncData& response, AppState state) {
    _s->LibModel->ClearInboxMessages();
    _s->LibModel->ProcessedDelayedActions.clear();
    if (state == AppState::Builder) AddDelayedActions(response);
}

void App::ReInitDelayedActions(const SyncData& response) {
    AddResponseDelayedActions(response, _s->AppGlobalState->AppState);
    _s->LibModel->AddClientInboxMessages();
}

void App::AddDelayedActions(const SyncData& response) {
    if (!response.actions_to_execute) return;
    LibModel& model = *_s->LibModel;
    bool hasMessage = false;
    const auto add = [&](const Ref<Dictionary>& record, int32_t actionID) {
        // The inbox flag wins: a record that has both it and a cmd is not run here.
        if (Flag(*record, "inbox")) {
            model.AddInboxMessage(record, false, true);
            hasMessage = true;
            return;
        }
        const std::string cmd = (*record)["cmd"].ToText();
        if (cmd == "__golden_pass_token_accepted") {
            OrvantaPassHelper::TokenAcceptedDelayedActionData = record;
        } else if (!CheckBuilderDelayedActions(cmd, actionID, record)) {
            ExecuteDelayedAction(record, false);
        }
    };
    // The loop walks a copy, so a command that changes the response's list can't upset it.
    for (const Ref<Dictionary>& record : std::vector(*response.actions_to_execute)) {
        if (!record) continue;
        const int32_t actionID = Number(*record, "action_id", 0);
        // With ids 7, 0, 7, 0 and commands that run at once, the second 7 is skipped and both
        // zeros run.
        if (actionID != 0 && std::ranges::count(model.ProcessedDelayedActions, actionID) > 0) continue;
        Guarded(this, "The server's action " + std::to_string(actionID), [&] { add(record, actionID); });
    }
    _s->SignalBus->Fire(ProcessRequestsSignal{true});
    model.SortInboxActions();
    if (hasMessage) UpdateInboxCounter();
}

// True: it waits for the base's main tool.
bool App::CheckBuilderDelayedActions(const std::string& cmd, int32_t actionID, const Ref<Dictionary>& record) {
    if (std::ranges::count(ConfigConstants::builder_delayed_actions, cmd) == 0) return false;
    if (_s->AppGlobalState->AppState == AppState::Builder) {
        const BuilderMapView* city = _s->AppViews->CityMapView();
        const Ref<ToolBase> tool = city ? city->ActiveTool() : nullptr;
        // Without a city view the tool is null, both casts fail and the record waits.
        if (dynamic_cast<MainBuilderTool*>(tool.get()) || dynamic_cast<RuzozBaseTool*>(tool.get())) return false;
    }
    _s->LibModel->AddBuilderDelayedActions(actionID, record);
    return true;
}

// Null means there is nothing to run: no command name, an object_code of 0 or none, or a battle
// action. Otherwise the server time is written into the caller's own record.
Ref<BasicAction> App::CreateFromParams(Ref<Dictionary> record, bool executeAtCmd) {
    const std::string cmd = (*record)[executeAtCmd ? "execute_at_cmd" : "cmd"].ToText();
    const int32_t id = Number(*record, "object_id", 1), code = Number(*record, "object_code", 0);
    if (cmd.empty() || code == 0 || _s->BattleActionFactory->IsBattleAction(cmd)) return nullptr;
    record->Set("at", _s->SyncQueue->ServerTimeSec());
    return New<BasicAction>(code, id, -1, record, cmd);
}

// Gives back the error of the dry run. An empty text covers success, a repeat and a record without
// a usable command alike.
std::string App::ExecuteDelayedAction(Ref<Dictionary> record, bool executeAtCmd) {
    const Ref<BasicAction> command = CreateFromParams(record, executeAtCmd);
    if (!command) return "";
    if (std::string error = command->DryRun(); !error.empty()) return error;

    std::vector<int32_t>& processed = _s->LibModel->ProcessedDelayedActions;
    const int32_t actionID = Number(*record, "action_id", 0);
    if (actionID == 0 || std::ranges::count(processed, actionID) == 0) {
        // The id is noted before the run, so a command that leads back here can't start itself
        // again. A failed dry run has returned by then and leaves the id free for another try.
        if (actionID != 0) processed.push_back(actionID);
        command->RealRun();
    }
    // The batch in AddDelayedActions fires this signal once at its end; a single command has to do
    // it here.
    if (executeAtCmd) {
        _s->SignalBus->Fire(ProcessRequestsSignal{true});
        _s->SyncQueue->SendAllRequestsImmediately();
    }
    return "";
}

void App::UpdateInboxCounter() {
    BuilderMapView* city = _s->AppViews->CityMapView();
    if (city && _s->AppGlobalState->AppState == AppState::Builder) city->UpdateInboxCounter();
}

} // namespace orvanta
