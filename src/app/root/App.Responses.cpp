// What each answer of the server does.
#include "app/root/App.h"
#include "app/managers/BlurScreenManager.h"
#include "app/managers/MessagesManager.h"
#include "app/managers/PopupsManager.h"
#include "app/managers/StreamingManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppServices.h"
#include "app/root/AppViews.h"
#include "app/root/RestartAppManager.h"
#include "app/signals/AppSignals.h"
#include "app/signals/SyncSignals.h"
#include "assets/resources/LoadingProgressState.h"
#include "config/ConfigLoader.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "config/texts/FormConnectMessageStrings.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/collections/FixedSizeQueue.h"
#include "core/log/zoLog.h"
#include "debug/benchmarks/BenchmarkManager.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Enums.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/squad/OnlineStateManager.h"
#include "model/modifiers/LibModifiers.h"
#include "model/world/LibModel.h"
#include "net/storage/TavikHolder.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/Attack.h"
#include "sync/records/PopupParameters.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "tools/chain/ToolBase.h"
#include "ui/forms/UIFormManager.h"
#include "views/battle/BattleMapView.h"
#include "visuals/audio/MusicManager.h"
#include "visuals/camera/CameraModeChangeHelper.h"

namespace orvanta {

// Decides what a server response leads to. OnResponse first settles the cases that need no map,
// hands the first response to whoever waits for it, and sends the others to ApplyBattle, ApplyBase
// or ApplyRest. When one of these returns false, because a view didn't load or was cancelled or a
// restart was asked for, nothing more happens. Otherwise FinishResponse handles popups, online
// state, squads and delayed actions, and ResponseReceived closes the response. ApplyResponse takes
// plain text down the same path; a standard exception there is logged and goes no further.
Task<> App::ApplyResponse(std::string response) {
    try {
        _s->RestartAppManager->StopAll();
        const Ref<SyncData> parsed = SyncData::DeserializeFromString(response);
        zoLog::Debug(this, "Processing response");
        co_await OnResponse(parsed, EQueueState::Waiting);
    } catch (const std::exception&) {
        zoLog::Error(this, "ApplyResponse", std::current_exception());
    }
}

void App::OnError(const std::string& message) {
    ServerResponseErrorCallback(message);
}

void App::ReportStatus(EQueueState status) {
    if (status == EQueueState::Error)
        OnError(FormatOrAsIs(GlobalConstants::FormConnectMessageStrings::ResponseStatus.Text(), NameOf(status)));
}

// True when the response needs nothing more.
bool App::AnswersAtOnce(const Ref<SyncData>& response, EQueueState status) {
    // Without a response there is nothing to apply. An Error is reported and the sync flag
    // cleared; either way ResponseReceived follows, as it does for a short response. A deleted
    // account skips it.
    if (!response) {
        ReportStatus(status);
        if (status == EQueueState::Error) _s->AppGlobalState->SetIsSyncInProgress(false);
    } else if (response->account_deleted) {
        _s->SignalBus->Fire<AccountDeletedSignal>();
        return true;
    } else if (!response->short_response) {
        return false;
    }
    ResponseReceived(status);
    return true;
}

// Errors instead of the world that a new session has asked for
bool App::RefusesSession(const SyncData& response) const {
    // An instant replay counts as a world. SessionId is replaced by the server's id in
    // TakeSession, so errors in a running session don't count as a refusal.
    const bool hasWorld = response.world || response.opponent || response.visit_world || response.instant_replay;
    return !hasWorld && response.system && !response.system->errors.empty() &&
           _s->LibModel->SessionId == LibModel::NEW_SESSION_ID;
}

// The last session may have left a token that the server does not accept.
void App::BeginWithLoginToken() {
    zoLog::Error(this, "The server refuses a new session");
    // The exchange puts the login token in and yields the one used so far. With B in use and A as
    // login token, A is stored and the app restarts; if A is refused too, the two are equal and
    // the connection counts as lost. So it can't go on restarting.
    if (std::exchange(_s->LibModel->uid_token, _loginToken) == _loginToken) return ShowConnectionLost();
    _s->SignalBus->Fire(RestartAppSignal{});
}

Task<> App::OnResponse(Ref<SyncData> response, EQueueState status) {
    zoLog::Debug(
        this, Format("In OnResponse. Response present: {0}. Queue status: {1}", response != nullptr, NameOf(status)));
    if (AnswersAtOnce(response, status)) co_return;
    // Comes before LastResponse is set, so a refused response doesn't become the last one.
    if (RefusesSession(*response)) co_return BeginWithLoginToken();
    // FillModel reads remote_config through LastResponse, so this must come before it.
    _s->AppGlobalState->LastResponse = response;
    if (response->opponent) _s->LibModel->ResponseWithOpponent = response;
    // The first synchronisation goes on from there.
    if (_loadingState == LoadingState::FirstSync) {
        _firstResponseCompletion.TrySetResult(response);
        co_return;
    }
    co_await TakeNewRules(response);
    _s->TavikHolder->UpdateWebAuth(response->tokens ? response->tokens->zoid : "");
    SendStatsIfWorldInResponseAndActionsInQueue(*response);
    _s->BenchmarkManager->RememberBenchmarkPerfSettings(response);

    LibModel& model = *_s->LibModel;
    // The filling comes later, so model.world is still the one from before this response.
    model.ReceivedSquadInfo = model.world && response->full_squad_info;
    model.SetOnlineTime(response->online_time);
    // An instant replay ends here, without FinishResponse and ResponseReceived.
    if (response->instant_replay) co_return co_await ApplyInstantReplay(response);
    const bool hasWorld = response->opponent || response->world || response->visit_world;
    // A battle response may carry a world as well, so the opponent is asked for first.
    const bool goesOn = response->opponent ? co_await ApplyBattle(response, status)
                        : hasWorld         ? co_await ApplyBase(response)
                                           : co_await ApplyRest(response, status);
    if (!goesOn) co_return;
    try {
        // hasWorld tells FinishResponse that FillModel has already dealt with the delayed actions.
        FinishResponse(response, hasWorld);
    } catch (const std::exception&) { // the map is there, and does without the rest
        zoLog::Error(this, "A part of the answer can't be used", std::current_exception());
    }
    ResponseReceived(status);
}

Task<> App::ApplyInstantReplay(Ref<SyncData> response) {
    // While a replay is streaming, a further one is ignored.
    if (_s->LibModel->StreamingReplay) co_return;
    _s->RestartAppManager->StopAll();
    co_await _s->StreamingManager->CreateStreamingToolAndBlur(response->instant_replay->opponent_uid,
                                                              response->instant_replay->ident, {});
}

// The model is filled before the view loads. False means that the view didn't load or that its
// token was cancelled on the way.
Task<bool> App::ApplyBattle(Ref<SyncData> response, EQueueState status) {
    zoLog::Debug(this, "Got opponent in response");
    _s->AppViews->ResetTimers();
    const Ref<SystemResponse> system = response->system;
    FillModel(response, system && system->has_replay ? AppState::Replay : AppState::Battle);
    const std::string opponent = system ? system->opponent_uid : "";
    // Bots, missions and empty ids are not remembered. ReturnHomeAfterFailure empties the list.
    if (!response->opponent_is_bot && !opponent.empty() && response->mission_code == 0 &&
        _s->LibModel->LastOppenentsIDs) {
        _s->LibModel->LastOppenentsIDs->Enqueue(opponent);
    }
    RefreshOurWorlsOnlineByResponseOnline(*response);

    const CancellationToken token = CreateTokenForView();
    const View view = co_await LoadBattle(token);
    // The token may be cancelled during a wait, so it is checked after both of them.
    if (!view || token.IsCancelled()) co_return false;
    co_await view->PrepareFirstTool(token);
    if (token.IsCancelled()) co_return false;
    _s->UIFormManager->ReleaseTopCanvasScreenshoter();
    // The battle is up by now, so an Error is reported but doesn't stop it.
    ReportStatus(status);
    co_return true;
}

Task<bool> App::ApplyBase(Ref<SyncData> response) {
    if (DebugTool::MapSectionDebugData.ReplaceMapSection() && response->world) {
        response->world->Set("map", DebugTool::MapSectionDebugData.MapSection);
        response->world->Remove("heroes");
    }
    // The flag holds once: a false spares the queue for one world, and the exchange turns it on
    // again. The queue is stopped before FillModel, whose delayed actions may bring new commands.
    if (std::exchange(_clearQueueWhenWorldInResponse, true)) _s->SyncQueue->StopAll(true, true);
    _s->AppViews->ResetTimers();
    // FillModel overwrites DemoBattle, so the old value is kept here.
    const bool wasDemo = _s->LibModel->DemoBattle;
    FillModel(response, response->visit_world ? AppState::Visit : AppState::Builder);

    const CancellationToken token = CreateTokenForView();
    if (wasDemo) {
        co_await ShowScreenshotWithLoadingText(token);
        if (token.IsCancelled()) co_return false;
    } else if (_s->BlurScreenManager->IsBlurScreenOrPreloaderNotActive()) {
        _s->BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, false, false);
    }
    // FinishResponse takes attacks_by_us only when the model has none, so the old ones are reset
    // first.
    _s->LibModel->ResetByUsAttacks();
    const View view = co_await LoadBuilder(token);
    if (!view || token.IsCancelled()) co_return false;
    const PrepareFirstToolResult result = co_await view->PrepareFirstTool(token);
    zoLog::Info(this, "ReleaseTopCanvasScreenshoter");
    // Done before the check below, so it happens even if the token was cancelled during the
    // preparation.
    _s->UIFormManager->ReleaseTopCanvasScreenshoter();
    if (!view || token.IsCancelled()) co_return false; // A restart has come in between.
    if (result != PrepareFirstToolResult::RestoredByHierarchy) view->FocusCommandCenter(true).Forget();
    MusicManager::instance()->StartBuilderMusic();
    _s->LoadingProgressState->SetState(PreloaderState::Final);
    co_return true;
}

// Takes responses without a world or an opponent. An Error asks for a restart but returns true, so
// FinishResponse and ResponseReceived still run. A response without a failure flag passes straight
// through.
Task<bool> App::ApplyRest(Ref<SyncData> response, EQueueState status) {
    _s->AppGlobalState->SetIsSyncInProgress(false);
    if (status == EQueueState::Error) {
        ReportStatus(status);
        _s->SignalBus->Fire(RestartAppSignal{});
        co_return true;
    }
    if (!response->scan_failure && !response->squad_create_failure && !response->replay_failure) co_return true;
    RestoreAfterFailure(*response);
    // In a battle the base has to be asked for again; elsewhere the current tool can go on.
    co_return _s->AppGlobalState->AppState == AppState::Battle ? ReturnHomeAfterFailure()
                                                               : co_await ReturnToToolAfterFailure();
}

void App::RestoreAfterFailure(const SyncData& response) {
    LibModel& model = *_s->LibModel;
    if (response.replay_failure) model.SquadWarReplay = false;
    // Names missing in resources keep their amounts: with minerals at 500 and nothing else,
    // uranium and spice stay. The shield is written along with resources and otherwise isn't
    // touched.
    if (response.resources) {
        for (const std::string_view name : {"minerals", "uranium", "spice"}) {
            if (const int32_t* amount = response.resources->Find(name))
                model.Set(WorldSections::User, "resources", name, *amount);
        }
        model.Set(WorldSections::User, "other", "shield", response.shield);
    }
    _s->LibModifiers->PingCallback();
    model.Commit(true, true);
}

Task<bool> App::ReturnToToolAfterFailure() {
    const MapView* view = _s->AppViews->GetCurrentMapView();
    const Ref<ToolBase> tool = view ? view->ActiveTool() : nullptr;
    // Without a tool there is nothing to go back to, hence the restart. False then keeps
    // OnResponse from finishing the response.
    if (!tool) {
        _s->SignalBus->Fire(RestartAppSignal{});
        co_return false;
    }
    co_await _s->CameraModeChangeHelper->SwitchGameCameraMode(tool->GetToolCameraMode(), {});
    _s->BlurScreenManager->DisableBlurScreen();
    MusicManager::instance()->StartBuilderMusic();
    ScanOrSquadCreateFailureCallback();
    co_return true;
}

bool App::ReturnHomeAfterFailure() {
    if (_s->LibModel->LastOppenentsIDs) _s->LibModel->LastOppenentsIDs->Clear();
    _s->AppViews->DisableViews();
    const std::string text = GlobalConstants::ActionsErrorsCodes::GetLocalizedValue(
        GlobalConstants::ActionsErrorsCodes::ScanFailureReturningHome);
    _s->BlurScreenManager->SetBlurScreen(text, false, false);
    // The queue is stopped before the request for the world goes out, which might otherwise be
    // stopped with it. The world comes with a later response and goes through ApplyBase.
    _s->SyncQueue->StopAll(true, false);
    SendNeedWorldRequest(true, true).Forget();
    MusicManager::instance()->StartBuilderMusic();
    ScanOrSquadCreateFailureCallback();
    return true;
}

void App::FinishResponse(const Ref<SyncData>& response, bool delayedAdded) {
    LibModel& model = *_s->LibModel;
    // Read after the maps have loaded, so it is the state now and not the one passed to FillModel.
    const AppState state = _s->AppGlobalState->AppState;
    if (response->system && !response->system->popups.empty()) {
        if (state == AppState::Battle) {
            ShowPopupMessageInBattle(response->system->popups);
        } else {
            _s->PopupsManager->ShowPopups(response->system->popups).Forget();
        }
    }
    if (!model.Attacks() && response->attacks) model.SetAttacks(response->attacks);
    if (!model.AttacksByUs() && response->attacks_by_us) model.SetAttacksByUs(response->attacks_by_us);
    if (response->remote_config) model.RemoteConfig = *response->remote_config;
    RefreshOnline(*response);
    FillSquadInfo(response, state);
    // Skipped after a world, whose filling has dealt with them. A forced reload clears the
    // processed ids first, so old commands may run again; the other way skips ids that have
    // already run.
    if (!delayedAdded && state == AppState::Builder) {
        if (response->force_reload_delayed_actions)
            ReInitDelayedActions(*response);
        else
            AddDelayedActions(*response);
    }
}

void App::RefreshOnline(const SyncData& response) {
    // With a world, FillModel looks after the online section. Outside the base a response counts
    // only if it has an opponent.
    if (response.world || !response.online) return;
    if (_s->AppGlobalState->AppState != AppState::Builder && !response.opponent) return;
    const Value& version = (*response.online)["version"];
    const std::string name = GetOurOnlineKey();
    OnlineStateManager::Instance().UpdateOnlineState(name, response.online, version.IsNone() ? 0 : version.ToInt(),
                                                     false);
    _s->LibModel->CheckOnlineSection(name, _s->LibModel->our_world.get(), false);
}

// Needs the opponent, our_world and the online section together; if one is missing, nothing
// changes.
void App::RefreshOurWorlsOnlineByResponseOnline(const SyncData& response) {
    const Ref<Dictionary>& world = _s->LibModel->our_world;
    if (response.opponent && world && response.online) world->Set("online", response.online);
}

// Shows the first popup alone and drops the others. Nothing appears unless the battle has an
// active tool. A localized popup's description is used as it stands.
void App::ShowPopupMessageInBattle(const std::vector<Ref<PopupParameters>>& popups) {
    const BattleMapView* battle = _s->AppViews->BattleMapView();
    if (popups.empty() || !battle || !battle->ActiveTool()) return;
    const PopupParameters& first = *popups.front();
    _s->MessagesManager->ShowMessage(first.localized ? first.description : first.GetDescription(),
                                     MessageDetailsType::Normal);
}

} // namespace orvanta
