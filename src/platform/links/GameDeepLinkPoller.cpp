/*
 * Waits in a loop until the player is idle at home, then carries out the actions the link
 * processor has collected in its `DeepLink`. A pass goes through debug flags, then a change of
 * player or server, then what the game server has to hear. A change of player or server ends the
 * pass with a restart signal, a benchmark or a replay also cuts it short, and what is left stays
 * in the set for a later pass. Each action is removed from the set before it is carried out, so a
 * failure doesn't repeat it and links that arrive in the meantime aren't lost.
 */
#include "platform/links/GameDeepLinkPoller.h"

#include "app/managers/CrashReportHelper.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/AppSignals.h"
#include "config/Feature.h"
#include "core/log/LogManager.h"
#include "core/services/Service.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "debug/console/DebugInfo.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGame.h"
#include "platform/account/UserInfo.h"
#include "platform/links/DeepLinkProcessor.h"
#include "platform/links/LaunchOptions.h"
#include "platform/links/LinkSecrets.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/commands/PlayerActions.h"
#include "sync/commands/SquadActions.h"
#include "sync/queue/SyncQueue.h"
#include "ui/replay/ReplayHelper.h"

namespace orvanta {
namespace {

using enum DeepLinkData::ActionType;

// Messages here contain user ids and server addresses taken from links, so they go through the
// mask before they reach the logger. Log through this function rather than the logger itself.
void Say(LogLevel level, std::string_view message, std::exception_ptr error = nullptr) {
    LogManager::GetLogger<GameDeepLinkPoller>().Write(level, LinkSecrets::Masked(message), std::move(error));
}

void Run(const Ref<ActionBase>& command) {
    command->RealRun();
}

} // namespace

// The members bear the names of their types, hence the `orvanta::` before each type. The container
// reference has to stay first, because the initializers below it use it and members are
// initialized in order of declaration.
struct GameDeepLinkPoller::Services {
    explicit Services(Container& container) : container(container) {}
    Container& container;
    Service<orvanta::AppGlobalState> AppGlobalState{container};
    Service<orvanta::BenchmarkManager> BenchmarkManager{container};
    Service<orvanta::CrashReportHelper> CrashReportHelper{container};
    Service<orvanta::DebugInfo> DebugInfo{container};
    Service<orvanta::DeepLinkProcessor> DeepLinkProcessor{container};
    Service<orvanta::HalvexGame> HalvexGame{container};
    Service<orvanta::LaunchOptions> LaunchOptions{container};
    Service<orvanta::LibModel> LibModel{container};
    Service<orvanta::LibProcessor> LibProcessor{container};
    Service<orvanta::PlayerPrefsManager> PlayerPrefsManager{container};
    Service<orvanta::SignalBus> SignalBus{container};
    Service<orvanta::SyncQueue> SyncQueue{container};
    Service<orvanta::UserInfo> UserInfo{container};
};

GameDeepLinkPoller::GameDeepLinkPoller(Container& container) : _s(std::make_unique<Services>(container)) {}
// Defined here, after Services is complete, because the unique_ptr needs the full type to delete
// it.
GameDeepLinkPoller::~GameDeepLinkPoller() = default;

// The loop

Task<> GameDeepLinkPoller::StartDeepLinkPoller() {
    Say(LogLevel::Information, "Starting deep link game state poller");
    while (true) {
        // Both conditions are checked again after each delay. Actions that arrive during a battle
        // or a sync simply stay in the set until the player is home.
        while (!IsIdleAtHome() || _s->DeepLinkProcessor->DeepLink->Actions.empty()) {
            co_await Frame::Delay(_deepLinkPollerInterval, TimeKind::Game);
        }
        try {
            co_await Pass();
        } catch (const CancelledError&) {
            // Cancellation has to leave the loop, so it is caught ahead of the general handler,
            // which logs and carries on.
            throw;
        } catch (const std::exception&) {
            // One bad link must not stop the poller. Actions already taken from the set are not
            // tried again; those still in it get another pass.
            Say(LogLevel::Error, "Failed to process deep link data", std::current_exception());
        }
        // It waits until the restart or the replay has begun.
        co_await Frame::Delay(_deepLinkPollerInterval, TimeKind::Game);
    }
}

// A restart keeps the old base on the screen for a while: no session, no home.
bool GameDeepLinkPoller::IsIdleAtHome() const {
    // A player still in the tutorial isn't counted as idle, so a link that brought them here waits
    // until it is completed.
    LibModel& model = *_s->LibModel;
    return !_s->AppGlobalState->IsSyncInProgress() && _s->AppGlobalState->AppState == AppState::Builder &&
           model.SessionId != LibModel::NEW_SESSION_ID && model.TutorialCompleted();
}

Task<> GameDeepLinkPoller::Pass() {
    Say(LogLevel::Information, "Starting to process deep link data");
    const Ref<DeepLinkData> deepLink = _s->DeepLinkProcessor->DeepLink;
    // Goes first because a flag may switch on LaunchOptions->Benchmark, which is tested further
    // down in the same pass.
    ProcessDeepLinkFlags(deepLink);
    const ProcessDeepLinkResult result = co_await ProcessDeepLinkAdminUidAndServer(deepLink);
    if (result.Result) {
        // Ends the pass with the other actions untouched. With {SetAdminUid, ProcessUrl} the set
        // still holds ProcessUrl, which is then sent after the switch and not for the player who
        // leaves.
        _s->SignalBus->Fire(RestartOnAdminUrlHandledSignal{result.SetAdminServerUrl});
    } else if (_s->LaunchOptions->Benchmark) {
        co_await StartBenchmark();
    } else {
        ProcessDeepLinkOther(deepLink);
    }
}

Task<> GameDeepLinkPoller::StartBenchmark() {
    Say(LogLevel::Information, "Starting benchmark ignoring everything else");
    // The loop after this call holds the whole poller until something else clears the Benchmark
    // option. No action is taken meanwhile; they gather in the set.
    _s->BenchmarkManager->StartBenchmark(true);
    while (_s->LaunchOptions->Benchmark) co_await Frame::Delay(_deepLinkPollerInterval, TimeKind::Game);
}

// Debug flags

void GameDeepLinkPoller::ProcessDeepLinkFlags(const Ref<DeepLinkData>& deepLinkData) {
    Say(LogLevel::Information, "ProcessDeepLinkFlags");
    // erase returns how many elements it removed, 0 or 1 for a set, so the test and the removal
    // are one step.
    if (deepLinkData->Actions.erase(Flags) > 0) ProcessFlags(deepLinkData->Flags);
}

// Flags can switch things on but not off: a false one leaves the present state as it is, even if
// an earlier link had enabled it.
void GameDeepLinkPoller::ProcessFlags(const DataUrlParamsFlags& flags) {
    if (flags.DebugInfoPanel) {
        Say(LogLevel::Information, "Enabling debug panel");
        _s->DebugInfo->Init();
        DebugTool::AllowedOnProd = true;
        LogManager::EnableConsolePassthrough();
    }
    if (flags.MemInLogs) Say(LogLevel::Information, "Enabling memory in log");
    if (flags.AllLogsToConsole) {
        Say(LogLevel::Information, "Enabling all logs to console");
        LogManager::EnableConsolePassthrough();
    }
    if (flags.UnitsBenchmark) {
        Say(LogLevel::Information, "Enabling units benchmark");
        _s->LaunchOptions->UnitsBenchmark = true;
    }
    if (flags.Benchmark) {
        Say(LogLevel::Information, "Enabling benchmark mode");
        // Starts nothing yet. Pass reads the option after the check for a change of player or
        // server, so a link that asks for both restarts first.
        _s->LaunchOptions->Benchmark = true;
    }
}

// Another player, another server

Task<GameDeepLinkPoller::ProcessDeepLinkResult>
GameDeepLinkPoller::ProcessDeepLinkAdminUidAndServer(Ref<DeepLinkData> deepLinkData) {
    Say(LogLevel::Information, "ProcessDeepLinkAdminUidAndServer");
    // All four kinds are taken before the first co_await. An action added while the connection is
    // being closed therefore remains in the set instead of being mixed into this request.
    const auto take = [&](DeepLinkData::ActionType type) { return deepLinkData->Actions.erase(type) > 0; };
    ProcessDeepLinkResult asked;
    asked.SetAdminUid = take(SetAdminUid);
    asked.SetAdminServerUrl = take(SetAdminServerUrl);
    asked.SetAdminMoServerUrl = take(SetAdminMoServerUrl);
    asked.SetUid = take(OnlyInternalUseSetUid);
    // An admin request also drops the queue and the stored preferences; a plain SetUid request
    // changes the preferred id and leaves those two alone.
    const bool isAdmin = asked.SetAdminUid || asked.SetAdminServerUrl || asked.SetAdminMoServerUrl;
    asked.Result = isAdmin || asked.SetUid;
    if (!asked.Result) co_return asked;

    Say(LogLevel::Information,
        Format("Found {0} {1} / {2} {3} / {4} {5}", "SetAdminUid", asked.SetAdminUid, "SetAdminServerUrl",
               asked.SetAdminServerUrl, "SetAdminMoServerUrl", asked.SetAdminMoServerUrl));
    if (isAdmin) _s->SyncQueue->ResetActionsQueue(true); // of the player who leaves
    // Runs before the first suspension, while the values still belong to the actions just taken. A
    // later link could overwrite them during the disconnect, which is also why the id is copied
    // next.
    SetAdminValues(*deepLinkData, asked);
    // A later one is for the next pass.
    const std::string id = deepLinkData->OnlyInternalUseSetUid;
    // Depends on what was asked, not on whether a value was new: a link naming the server already
    // in use still wipes the preferences, disconnects and leads to a restart.
    if (isAdmin) {
        Feature::ResetIsItStageFlag();
        _s->PlayerPrefsManager->DeleteAllAndSave();
        co_await _s->HalvexGame->DisconnectAsync(false);
    }
    // An empty id or the present one changes nothing here, but Result stays true and the restart
    // follows all the same.
    if (asked.SetUid && !id.empty() && id != _s->UserInfo->uniqueIdentifier()) co_await SetPreferredId(id);
    co_return asked;
}

void GameDeepLinkPoller::SetAdminValues(const DeepLinkData& deepLinkData, const ProcessDeepLinkResult& asked) {
    // Passes just a requested, non-empty value that differs from the present one. With "u1"
    // present, "u1" and "" are refused and "u2" is logged and accepted.
    const auto isNew = [](bool isAsked, const std::string& value, const std::string& present, std::string_view name) {
        if (!isAsked || value.empty() || value == present) return false;
        Say(LogLevel::Warning, Format("Settings {0} {1}", name, value));
        return true;
    };
    LaunchOptions& options = *_s->LaunchOptions;
    if (isNew(asked.SetAdminUid, deepLinkData.AdminUid, _s->UserInfo->uniqueIdentifier(), "AdminUid")) {
        _s->UserInfo->Set_admin_id(deepLinkData.AdminUid);
        // Happens only together with a change of id, so a link naming the present player keeps the
        // token.
        _s->LibModel->uid_token.clear(); // it is the former player's
    }
    // Compares with the address now in force, as ServerUrl() gives it, and not with an earlier
    // forced one alone; the override goes into a field of its own.
    if (isNew(asked.SetAdminServerUrl, deepLinkData.ServerUrl, options.ServerUrl(), "ServerUrl")) {
        options.ForcedServerUrl = deepLinkData.ServerUrl;
    }
    if (isNew(asked.SetAdminMoServerUrl, deepLinkData.MoServerUrl, options.MoServerUrl(), "MoServerUrl")) {
        options.ForcedMoServerUrl = deepLinkData.MoServerUrl;
    }
}

// Takes the id by value, so the coroutine has its own copy across both awaits whatever happens to
// the link data.
Task<> GameDeepLinkPoller::SetPreferredId(std::string id) {
    Say(LogLevel::Warning, "Found OnlyInternalUseSetUid: " + id);
    Say(LogLevel::Debug, "Setting new preferred user_id to " + id + " and reconnecting");
    _s->CrashReportHelper->LeaveBreadcrumb(LogLevel::Warning, "setNewPreferedIdAndRestart: " + id);
    // Disconnects here as well, because a request with nothing but a uid has not passed through
    // the admin branch. The old connection is closed before the id changes.
    co_await _s->HalvexGame->DisconnectAsync(false);
    co_await _s->UserInfo->setPreferedUserIdAsync(id);
}

// What the game server has to hear

void GameDeepLinkPoller::ProcessDeepLinkOther(const Ref<DeepLinkData>& deepLinkData) {
    // A reference to the live set, so removals here are seen by the loop and by the link
    // processor. The exchange at the end moves the content out before the first command runs; an
    // action added by a command lands in the emptied set and starts the next pass.
    std::set<DeepLinkData::ActionType>& actions = deepLinkData->Actions;
    // Reached when flags were all there was: {Flags} passes the loop's test, then
    // ProcessDeepLinkFlags empties the set.
    if (actions.empty()) return Say(LogLevel::Information, "Deep link data is empty");
    // What else there is has to wait until the player is back.
    if (actions.erase(PlayReplay) > 0) {
        // Returns at once: {PlayReplay, ProcessUrl} becomes {ProcessUrl}, and the rest is found
        // again by a later pass.
        return ReplayHelper::instance().PlayReplay(deepLinkData->ReplayIdent, false, false);
    }
    // A command may ask for another account, which is a new action.
    for (const DeepLinkData::ActionType type : std::exchange(actions, {})) Execute(*deepLinkData, type);
}

// Called in the order of the enum, since the actions come from a std::set. Flags, replays and
// changes of player or server have no branch here, because earlier steps of the pass have already
// taken them.
void GameDeepLinkPoller::Execute(const DeepLinkData& data, DeepLinkData::ActionType type) {
    LibProcessor& processor = *_s->LibProcessor;
    if (type == ProcessUrl) {
        Run(New<ProcessUrlAction>(data.Link, data.QueryString, false));
        processor.ProcessRequests(true);
    } else if (type == SetAfName) {
        New<SetReferrerAction>(data.AfName)->ExecuteAction();
        processor.ProcessRequests(true);
        // Sends the queue at once instead of leaving the referrer for the next regular send; the
        // other branches don't do this.
        _s->SyncQueue->SendAllRequestsImmediately();
    } else if (type == SetAfSquad) {
        // The names are bound by position, so reordering the members of AfSquad would swap id and
        // invite without an error if their types match.
        const auto& [id, invite] = data.AfSquad;
        Say(LogLevel::Information, "Sending join squad by link action. squad: " + id);
        Run(New<JoinSquadByLinkAction>(id, invite));
        processor.ProcessRequests(false);
    } else if (type == ExternalUid) {
        const ExternalUidParams& player = data.ExternalUidParams;
        Run(New<ExternalUidAction>(player.Uid, player.Game, player.Info));
        processor.ProcessRequests(true);
    }
}

static const RegisteredService<GameDeepLinkPoller> service;

} // namespace orvanta
