/*
 * Looks up the modifier list of an item's command, carries it out on the shared world model and
 * then keeps or undoes the result. Exec chooses class and state, and ApplyModifiers runs the list
 * and decides by its errors. A real run without errors goes on to FinishRealRun and FollowUp, one
 * with errors to FailRealRun if it was to be committed. The request is filled before the commit,
 * while the model still holds the changes as pending.
 */
#include "model/rules/LibProcessor.h"

#include "app/root/AppGlobalState.h"
#include "app/signals/SyncSignals.h"
#include "battle/results/BattleActionFactory.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/ObjectCopy.h"
#include "core/log/Guarded.h"
#include "core/log/LogSecrets.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Error.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "model/modifiers/LibModifiers.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/DialogData.h"
#include "model/world/LibModel.h"
#include "net/messages/SystemRequest.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/ProductionActions.h"

// One command: its modifier list is found and carried out. Queue, quests and queries stand in files of their own.
namespace orvanta {
namespace {

constexpr std::string_view doNotCheckQuestsCommands[] = {"order", "cancel_unit"}; // once the tutorial is completed
// These mark their request as immediate, unless the parameter ignore_immediate_send is true.
constexpr std::string_view immediateSendCommands[] = {"process_url", "skip_tutorial", "clear_mode",
                                                      "gpgs_quest_reward_request"};
bool IsOneOf(std::string_view cmd, std::span<const std::string_view> commands) {
    return std::ranges::find(commands, cmd) != commands.end();
}

// A refusal before any modifier has run, so the key 1 is no modifier's place here.
Ref<Dictionary> Refusal(std::string_view code) {
    return rules::Record({{"1", rules::Failure(code)}});
}

} // namespace

// What the steps of one ApplyModifiers call share. It refers to the caller's item, class and
// command name without owning them, so it must not outlive that call. An empty result means that
// nothing has failed so far.
struct LibProcessor::Run {
    const Dictionary& item;
    std::string_view class_;
    int32_t state;
    std::string_view cmd;
    Ref<Dictionary> parameters;
    Ref<SystemRequest> request;
    bool sendRequestAndCommit;
    Ref<ActionBase> action;
    Ref<Dictionary> result;
    // Stays 0 until FillRequest draws a number.
    int32_t counter = 0;

    void Failed(const std::optional<std::string>& error) const {
        if (action) action->OnClientExecutionFailed(error);
    }
};

// Keeps references to both Lazy objects, which therefore have to outlive the processor.
LibProcessor::LibProcessor(Lazy<PushManager>& pushManager, Lazy<GameDeepLinkProcessorHelpers>& deepLinks)
    : _pushManager(pushManager)
    , _deepLinks(deepLinks) {}

// The last class of the item that knows the command, in the object's state or in any, decides.
Ref<Dictionary> LibProcessor::Exec(LibModifiers& libModifiers, int32_t code, std::string_view method, int32_t state,
                                   Ref<Dictionary> parameters, bool sendRequestAndCommit, Ref<SystemRequest> request,
                                   Ref<ActionBase> action) {
    const bool loaded = Holder::ConfigLoader->ConfigLoaded();
    if (!loaded) zoLog::Error(this, "Trying to exec LibProcessor before config loaded! Doing nothing!");
    // Without a configuration the item is null as well, so both cases end in the same refusal.
    const Ref<Dictionary> item = loaded ? Holder::ConfigQueryHelpers->GetConfigItemByCode(code) : nullptr;
    if (!item) {
        const std::string error = Format("Item is null. code = {0}", code);
        zoLog::Error(this, error);
        return Refusal(error);
    }
    try {
        // An item without usable classes ends in the catch below, whose key is "1:" with a colon.
        const List* classes = rules::Required(*item, "classes").AsListOf(ValueKind::Text);
        if (classes == nullptr) throw ConversionError("The item's classes are no list of texts");
        const Dictionary* actions = Holder::ConfigLoader->Section({"actions"});
        for (int32_t place = classes->Count() - 1; place >= 0 && actions != nullptr; --place) {
            const std::string& name = *(*classes)[place].AsText();
            const Dictionary* states = (*actions)[name].AsDictionary();
            if (states == nullptr) continue;
            // The object's own state goes before -1, but only within one class: a later class with
            // -1 beats an earlier one with the exact state. For classes building and mine, where
            // only building knows "sell", state 3 takes the list of 3 and state 2 falls back to
            // -1.
            for (int32_t candidate : {state, -1}) {
                if (!TryFindCommandForState(method, candidate, *states)) continue;
                // The state handed on is the one where the command was found, not the object's,
                // because RunModifiers reads the list from there.
                return ApplyModifiers(libModifiers, *item, name, candidate, method, parameters, request,
                                      sendRequestAndCommit, action);
            }
        }
        return Refusal(GlobalConstants::ActionsErrorsCodes::BadAction);
    } catch (...) {
        zoLog::Error(this,
                     Format("code: {0} method: {1} state: {2} parameters: {3}", code, method, state,
                            LogSecrets::ToLogText(parameters)),
                     std::current_exception());
        return rules::Record({{"1:", rules::Record({{"exception", ErrorMessage(std::current_exception())}})}});
    }
}

bool LibProcessor::TryFindCommandForState(std::string_view cmd, int32_t state, const Dictionary& states) {
    const Dictionary* commands = states[IntKey(state)].AsDictionary();
    // An empty list counts as knowing the command.
    return commands != nullptr && commands->Contains(cmd);
}

Ref<Dictionary> LibProcessor::ApplyModifiers(LibModifiers& libModifiers, const Dictionary& item,
                                             std::string_view class_, int32_t state, std::string_view cmd,
                                             Ref<Dictionary> parameters, Ref<SystemRequest> request,
                                             bool sendRequestAndCommit, Ref<ActionBase> actionObj) {
    Run run{item,
            class_,
            state,
            cmd,
            std::move(parameters),
            std::move(request),
            sendRequestAndCommit,
            std::move(actionObj),
            New<Dictionary>()};
    // Read once, so that all branches below agree on the kind of run.
    const bool isDry = Holder::LibModel->DryMode;
    try {
        RunModifiers(libModifiers, run);
        // Dry and failed runs get no request and use up no command number. An error in filling it
        // still lands in the catch and refuses the command.
        if (!isDry && run.result->Count() == 0) FillRequest(run);
    } catch (...) { // Half a command must not stay, so this is a refusal like any other.
        zoLog::Error(std::current_exception());
        run.result->Set("exception", rules::Failure(GlobalConstants::ActionsErrorsCodes::BadAction,
                                                    {{"exception", ErrorMessage(std::current_exception())}}));
    }
    if (run.result->Count() == 0) {
        // Success is an empty dictionary for a dry run and null for a real one.
        if (isDry) return run.result;
        FinishRealRun(run);
        return nullptr;
    }
    // A real run with errors but without sendRequestAndCommit is neither rolled back here nor
    // reported to the action; the caller learns of it from the result.
    if (isDry)
        run.Failed(GetFirstError(run.result.get()));
    else if (sendRequestAndCommit)
        FailRealRun(run);
    return run.result;
}

void LibProcessor::RunModifiers(LibModifiers& libModifiers, Run& run) {
    // Otherwise values read by an earlier command would go into this one's record.
    Holder::LibModel->RemoteConfigCacheClear();
    // Written into the caller's own dictionary before the modifiers run, so they can read both
    // values, and the record copied later contains them.
    run.parameters->Set("cmd", run.cmd);
    run.parameters->Set("object_code", rules::Required(run.item, "code").ToInt());
    const Value modifiers = Holder::ConfigLoader->Value({"actions", run.class_, IntKey(run.state), run.cmd});
    const List* list = modifiers.AsList();
    if (list == nullptr || list->Count() == 0) {
        zoLog::Warn(this,
                    Format("Action without modifiers class={0}, state={1}, cmd={2}", run.class_, run.state, run.cmd));
    }
    // An error stops nothing.
    for (int32_t place = 0; list != nullptr && place < list->Count(); ++place) {
        const Ref<Dictionary> error =
            libModifiers.ExecuteModifier((*list)[place].AsDictionary(), *run.parameters, &run.item);
        // Keys are places counted from 0. If the first and third modifiers of four fail, the keys
        // are 0 and 2, and the fourth has still run.
        if (error) run.result->Set(IntKey(place), error);
    }
}

// What the server gets of a command.
void LibProcessor::FillRequest(Run& run) {
    LibModel& model = *Holder::LibModel;
    if (!run.request) run.request = New<SystemRequest>();
    SystemRequest& request = *run.request;
    // Moves from the parameters to the request; removed before the copy, it does not show up in
    // the record.
    request.NeedWorld = rules::Int(*run.parameters, "need_world", 0);
    run.parameters->Remove("need_world");
    // The replay checker has no player.
    if (const UserInfo* player = Holder::UserInfo.Get()) {
        request.UserId = player->uniqueIdentifier();
        if (!player->userName().empty()) request.Name = player->userName();
    }
    // A copy, so that what is added below does not appear in the caller's parameters.
    const Ref<Dictionary> record = run.parameters->Copy();
    // Changes supplied by the caller win over those of the model.
    if (!record->Contains("changes")) record->Set("changes", model.GetChangesForServer());
    if (model.RemoteConfigReadCache.Count() > 0) {
        const auto read = New<Dictionary>();
        for (const auto& [key, value] : model.RemoteConfigReadCache) read->Set(key, value);
        record->Set("remote_config", read);
        model.RemoteConfigCacheClear();
    }
    // The same number goes to the server and, through FollowUp, to the action.
    record->Set("_command_counter", run.counter = NextCommandCounter());
    request.Actions = {record};
}

void LibProcessor::FinishRealRun(Run& run) {
    LibModel& model = *Holder::LibModel;
    const Ref<Dictionary> record = run.request->Actions.front();
    // Taken before the commit, because the quest check needs to know what this command changed.
    const Changes changes = model.GetChangesForView();
    if (run.sendRequestAndCommit) {
        if (IsOneOf(run.cmd, immediateSendCommands) && (*run.parameters)["ignore_immediate_send"].AsBool() != true) {
            run.request->ImmediateRequest = true;
        }
        // Only queued here; ProcessRequests sends it.
        AddRequest(run.request, GetActionType(run.cmd));
        const Changes committed = model.Commit(true, true);
        if (run.action) run.action->SetChanges(committed);
    }
    FollowUp(run, changes, *record);
}

static int32_t LastCommandCounter() {
    return Holder::LibModel->Get(WorldSections::User, "other", "last_command_counter");
}

void LibProcessor::InitCommandCounter() {
    // Further calls do nothing until ResetCommandCounter lowers the flag.
    if (!std::exchange(_commandCounterInited, true)) _commandCounter = LastCommandCounter();
}

int32_t LibProcessor::NextCommandCounter() {
    InitCommandCounter();
    // The larger of both counters goes on. With 41 in the world and 0 here the next number is 42,
    // then 43 even if the world still says 41; if the world moves to 50, it is 51.
    return _commandCounter = std::max(_commandCounter, LastCommandCounter()) + 1;
}

// The command stands by now, so an error in what follows it costs only itself.
void LibProcessor::FollowUp(Run& run, const Changes& changes, const Dictionary& record) {
    const auto then = [](const auto& step) { Guarded("LibProcessor", "What follows a command", step); };
    if (run.action) then([&] { run.action->OnClientExecutionSuccess(run.counter); });
    then([&] { Filter(); });
    then([&] { OnShowGUI(); });
    // Needs no guard of its own, as each reminder is guarded inside.
    OnRegisterPush(true);
    if (Holder::AppGlobalState->AppState == AppState::Builder && run.sendRequestAndCommit) {
        then([&] {
            const int32_t at = rules::Int(record, "at");
            // Once the tutorial is completed, "order" and "cancel_unit" skip the quests but not
            // the level-up.
            if (!IsOneOf(run.cmd, doNotCheckQuestsCommands) || !Holder::LibModel->TutorialCompleted())
                CheckQuests(&changes, at, true);
            TryLevelUpForChanges(changes, at);
        });
    }
    // Last, so that the quests and level-up of this command are dealt with before the user is
    // switched.
    then([&] { CheckNewUserId(); });
}

// Drops the filter event and messages the command asked for, keeps only forced reminders, and
// undoes its changes.
void LibProcessor::FailRealRun(Run& run) {
    ResetConnectionFlag();
    _raiseFilterEvent = false;
    _showMessageParams.clear();
    OnRegisterPush(false);
    // Has to come before the stop command below, which would otherwise start on top of the failed
    // command's changes.
    Holder::LibModel->Rollback();

    // The state is the one where the command was found, so a list found under -1 does not count.
    if (run.cmd == "on_finish" && run.state == 3 && rules::Lists(run.item["classes"], "factory")) {
        // A factory that cannot give its unit away stops; nobody is told of a failure.
        New<StopProductionAction>(rules::Int(run.item, "code"), 3, rules::Int(*run.parameters, "object_id"),
                                  rules::Int(*run.parameters, "at"))
            ->ExecuteImmediate();
    } else {
        zoLog::Debug(this, "Error during action executing. Action is " + std::string(run.cmd));
        for (const auto& [place, error] : *run.result) {
            zoLog::Debug(this, "Error is " + (error.AsDictionary() ? LogSecrets::ToLogText(error) : std::string()));
        }
        run.Failed(GetFirstError(run.result.get()));
    }
    // Checked after either branch; without a factory no restart is asked for.
    if (Holder::BattleActionFactory && Holder::BattleActionFactory->IsBattleAction(run.cmd)) {
        Holder::Signals->Fire(RestartAppSignal(false)); // the server's battle and ours have parted
    }
}

ActionType LibProcessor::GetActionType(std::string_view cmd) const {
    return Holder::ConfigQueryHelpers->GetActionType(cmd);
}

std::optional<std::string> LibProcessor::GetFirstError(const Dictionary* result) {
    if (result == nullptr || result->Count() == 0) return std::nullopt;
    // Errors are entered in the order of the modifiers, so this is the earliest one. An error that
    // is no dictionary yields no text.
    const Value& first = result->begin()->second;
    return first.AsDictionary() != nullptr ? std::optional(Json::Write(first)) : std::nullopt;
}

} // namespace orvanta
