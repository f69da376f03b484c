/*
 * Ends a session and begins the next, and tells the player when the connection or the server makes
 * that necessary. Signals lead in: a restart signal goes to RestartApp, while failed sends and
 * forced disconnects end in a popup whose button carries the "restart" action. A restart waits a
 * frame, clears what belongs to the old session and fires SynchronizeSignal for the new one. The
 * handlers share _restartAppShown, which keeps further failures from putting up more forms, and
 * _life, which Dispose cancels to stop coroutines that still wait.
 */
#include "app/root/RestartAppManager.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/CrashReportHelper.h"
#include "app/managers/CustomSupportManager.h"
#include "app/managers/DeepIntegrationManager.h"
#include "app/managers/PopupsManager.h"
#include "app/managers/StreamingManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/AppSignals.h"
#include "app/signals/SyncSignals.h"
#include "app/start/Preloader.h"
#include "assets/bundles/AssetBundlesDownloadManager.h"
#include "core/log/zoLog.h"
#include "core/services/Service.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Enums.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "features/events/DeepIntegrationHelper.h"
#include "features/inventory/InventoryHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGame.h"
#include "net/hub/HalvexGameChat.h"
#include "platform/account/UserInfo.h"
#include "platform/statistics/AnalyticsHelpers.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/PopupParameters.h"
#include "sync/records/SyncData.h"
#include "tools/chain/Tools.h"
#include "ui/forms/UIFormManager.h"
#include "views/base/HomeMapView.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

// Not nested in the manager, so that the free function ShowInfo can take it. The container is kept
// by reference and must stay the first member, because the others are initialised from it in the
// order of declaration.
struct RestartServices {
    explicit RestartServices(Container& container) : container(container) {}
    Container& container;
    Service<orvanta::AnalyticsHelpers> AnalyticsHelpers{container};
    Service<orvanta::App> App{container};
    Service<orvanta::AppGlobalState> AppGlobalState{container};
    Service<orvanta::AppViews> AppViews{container};
    Service<orvanta::BlurScreenManager> BlurScreenManager{container};
    Service<orvanta::CrashReportHelper> CrashReportHelper{container};
    Service<orvanta::CustomSupportManager> CustomSupportManager{container};
    Service<orvanta::DeepIntegrationHelper> DeepIntegrationHelper{container};
    Service<orvanta::DeepIntegrationManager> DeepIntegrationManager{container};
    Service<orvanta::GameCamera> GameCamera{container};
    Service<orvanta::HalvexGame> HalvexGame{container};
    Service<orvanta::HalvexGameChat> HalvexGameChat{container};
    Service<orvanta::LibModel> LibModel{container};
    Service<orvanta::LibProcessor> LibProcessor{container};
    Service<orvanta::LocaleManager> LocaleManager{container};
    Service<orvanta::PopupsManager> PopupsManager{container};
    Service<orvanta::Preloader> Preloader{container};
    Service<orvanta::SignalBus> SignalBus{container};
    Service<orvanta::StreamingManager> StreamingManager{container};
    Service<orvanta::SyncQueue> SyncQueue{container};
    Service<orvanta::Tools> Tools{container};
    Service<orvanta::UIFormManager> UIFormManager{container};
    Service<orvanta::UserInfo> UserInfo{container};
};

RestartAppManager::RestartAppManager(Container& container) : _s(std::make_unique<RestartServices>(container)) {
    // Subscribed here and not in Initialize, so a forced disconnect is heard even before
    // Initialize has run. Dispose removes this subscription along with the others.
    _s->SignalBus->Subscribe<HalvexForceDisconnectSignal>(this,
                                                          &RestartAppManager::OnHalvexForceDisconnectSignalHandler);
}

RestartAppManager::~RestartAppManager() = default;

void RestartAppManager::Initialize() {
    // When the main popup is gone, the flag has to fall, or ShouldPrompt would hold back every
    // later form.
    PopupsManager::MainPopupToolDestroyed.Add(this, &RestartAppManager::ResetRestartAppFormShown);
    SignalBus& signals = *_s->SignalBus;
    signals.Subscribe<ShowRestartAppFormSignal>(this, &RestartAppManager::OnShowRestartAppFormSignal);
    signals.Subscribe<RestartAppSignal>(this, &RestartAppManager::OnRestartAppSignal);
    signals.Subscribe<QueueResponseSignal>(this, &RestartAppManager::OnResponseHandler);
    signals.Subscribe<QueueFailedSignal>(this, &RestartAppManager::OnQueueFailedSignal);
    signals.Subscribe<ShowConnectionProblemFormSignal>(this, &RestartAppManager::OnShowConnectionProblemFormSignal);
}

void RestartAppManager::Dispose() {
    // Cancelled first, so that a coroutine that wakes up later returns instead of using the
    // services. Below, each subscription of the constructor and of Initialize has its counterpart;
    // a new handler needs both.
    _life.Cancel();
    PopupsManager::MainPopupToolDestroyed.Remove(this, &RestartAppManager::ResetRestartAppFormShown);
    SignalBus& signals = *_s->SignalBus;
    signals.TryUnsubscribe<ShowRestartAppFormSignal>(this, &RestartAppManager::OnShowRestartAppFormSignal);
    signals.TryUnsubscribe<RestartAppSignal>(this, &RestartAppManager::OnRestartAppSignal);
    signals.TryUnsubscribe<QueueResponseSignal>(this, &RestartAppManager::OnResponseHandler);
    signals.TryUnsubscribe<QueueFailedSignal>(this, &RestartAppManager::OnQueueFailedSignal);
    signals.TryUnsubscribe<ShowConnectionProblemFormSignal>(this,
                                                            &RestartAppManager::OnShowConnectionProblemFormSignal);
    signals.TryUnsubscribe<HalvexForceDisconnectSignal>(this, &RestartAppManager::OnHalvexForceDisconnectSignalHandler);
}

// Restart

void RestartAppManager::OnRestartAppSignal(const RestartAppSignal& signal) {
    RestartApp(signal.DropSavedActions).Forget();
}

Task<> RestartAppManager::RestartApp(bool dropSavedActions) {
    // A pending restart that already drops the saved actions keeps doing so: true followed by
    // false gives false || (true && true), which is true. With no restart pending, the value left
    // by an earlier one is ignored. This has to stand before the next line, which makes _restart
    // pending and would let that old value through.
    _dropSavedActions = dropSavedActions || (_restart.IsPending() && _dropSavedActions);
    // There is one restart at a time. A second caller gets the task of the first and waits for the
    // same end.
    if (!_restart.IsPending()) _restart = Restart();
    return _restart;
}

// The program may end while a restart waits: then nothing of this object is there any more.
Task<> RestartAppManager::Restart() {
    // A local copy, because after a wait the object and its _life may no longer exist.
    const CancellationToken life = _life.Token();
    // _restart is set before anything here can ask again.
    co_await Frame::Next(life);
    zoLog::Info(this, "Restarting app");
    try {
        co_await ClearBeforeRestart();
    } catch (const std::exception&) { // The new session begins all the same: there is no other way out of the old one.
        zoLog::Error(this, "Something of the old session can't be cleared", std::current_exception());
    }
    // ClearBeforeRestart also returns normally when it was cancelled, so its end doesn't show that
    // this object is still there.
    if (life.IsCancelled()) co_return;
    SynchronizeSignal signal;
    // Read at the last moment: a second call of RestartApp during the clearing may have turned it
    // to true.
    signal.DropSavedActions = _dropSavedActions;
    _s->SignalBus->Fire(signal);
}

// An exception skips the steps that remain, and Restart still fires its signal afterwards. So the
// order matters: a step that the new session can't do without belongs near the top.
Task<> RestartAppManager::ClearBeforeRestart() {
    const CancellationToken life = _life.Token();
    _s->UIFormManager->ReleaseTopCanvasScreenshoter();
    MasterAudioHelper::DisableSounds();
    AssetBundlesDownloadManager::ReleaseManifest();
    // Loading, maps and tools stop before the queue, the processor and the model are reset, so
    // that none of them goes on working with data that is being cleared.
    StopAll();
    // The new session begins without a form, and its first failures must be able to show one.
    _restartAppShown = false;
    // The old session is over: the server would refuse what still belongs to it.
    _s->SyncQueue->WaitForSession();
    _s->LibProcessor->ProcessRequests(true);
    _s->LibProcessor->ClearQuestsHash();
    _s->LibProcessor->ResetCommandCounter();
    zoLog::Info(this, "APP is restarting! All queues are cleared");
    _s->LibModel->ResetSessionIdToNewSession(true, true);
    InventoryHelper::ResetInventoryData();
    OnlineStateManager::Instance().Forget();
    HomeMapView::UntoldNews.clear(); // Another player may come.
    // This is the first wait: the steps above run in one go, with no frame between them. The
    // argument false leaves the connection unlocked, since the new session has to connect again.
    co_await _s->HalvexGame->DisconnectAsync(false);
    // The services belong to this object, so they may be used after a wait only if it still lives.
    // The same check follows the second wait below.
    if (life.IsCancelled()) co_return;
    _s->HalvexGameChat->ClearSquadChatHistory();
    _s->HalvexGameChat->ClearGlobalChatHistory();
    _s->BlurScreenManager->Destroy();
    _s->Preloader->ReloadData();
    _s->Tools->ResetHierarchy();
    // Kept until the end because it waits: by now the rest of the old session is cleared, and just
    // the crash report's user data depends on the answer.
    const AnalyticsUserPlatform platform = co_await _s->AnalyticsHelpers->GetAnalyticsUserPlatform();
    if (life.IsCancelled()) co_return;
    _s->CrashReportHelper->SetUserMetadata(*_s->UserInfo, platform);
}

void RestartAppManager::StopAll() {
    zoLog::Info(this, "Stopping all");
    // Comes before DisableViews. Otherwise a load still under way could put up its map after the
    // old ones were removed.
    _s->App->StopLoadingView();
    _s->AppViews->DisableViews();
    _s->StreamingManager->DestroyStreamingTool();
    _s->PopupsManager->DestroyMainPopupTool();
    _s->CustomSupportManager->DestroyCustomSupportTool();
    _s->DeepIntegrationManager->DestroyFormDeepIntegration();
    // The queue stops last, after DisableViews has fired its ProcessRequestsSignal.
    _s->SyncQueue->StopAll(false, false);
}

// Forms

// A button begins the game anew. Without one the player has to wait.
static void ShowInfo(RestartServices& services, std::string title, std::string description,
                     std::optional<std::string> button, bool isError) {
    const Ref<PopupParameters> popup = New<PopupParameters>();
    popup->popup_type = "info";
    popup->title = std::move(title);
    popup->description = std::move(description);
    // The player can't close the popup, so the button, if there is one, is the way out that it
    // offers.
    popup->no_close = true;
    popup->error = isError;
    // The optional decides, not the text in it: an empty string still makes a button, one without
    // a label.
    if (button) {
        const Ref<PopupButton> restart = New<PopupButton>();
        restart->text = *std::move(button);
        // This names what the button does and is not its label. It stays the same whatever text
        // the caller chose.
        restart->action = "restart";
        popup->buttons = {restart};
    }
    services.PopupsManager->ShowPopups({popup}).Forget();
}

void RestartAppManager::ShowRestartAppForm(const std::string& message, const std::string& title,
                                           const std::string& button, bool noButton, bool lockConnection) {
    zoLog::Debug(this, Format("Showing restart app form. {0}: {1}, {2}: {3}, {4}: {5}, {6}: {7}", "message", message,
                              "title", title, "button", button, "noButton", noButton));
    // Returns before the flag is raised, as no form appears. The argument false asks to keep the
    // saved actions, but a pending restart that drops them still wins in RestartApp.
    if (PlatformHelper::IsReplayChecker) return RestartApp(false).Forget(); // Nobody is there to press the button.
    // Raised before the popup is requested, so that a failure arriving in the meantime finds it
    // set. If the request removes an older popup, ResetRestartAppFormShown lowers it again.
    _restartAppShown = true;
    ShowInfo(*_s, title, message, noButton ? std::nullopt : std::optional(button), true);
    _s->BlurScreenManager->DisableBlurScreen3DModelAndHideText();
    _s->GameCamera->UnlockCamera();
    // Not waited for: the form is requested whether or not the disconnect succeeds. With
    // lockConnection false the connection may come back while the form is open.
    _s->HalvexGame->DisconnectAsync(lockConnection).Forget();
}

void RestartAppManager::ShowConnectionProblemsForm(bool maintenance, bool noButtons) {
    const auto text = [](std::string_view key) { return L10N::GetLocalizedL10NInfo(key); };
    // Maintenance changes the message, the title and the label: "try_again" instead of "restart".
    // Either button still carries the same "restart" action.
    ShowConnectionProblemsFormDetailed(text(maintenance ? "maintenance_message" : "network_error_message"),
                                       text(maintenance ? "maintenance_title" : "network_error_title"),
                                       text(maintenance ? "try_again" : "restart"), noButtons);
}

void RestartAppManager::ShowConnectionProblemsFormDetailed(const std::string& message, const std::string& title,
                                                           const std::string& button, bool noButtons) {
    // The last argument locks the connection, unlike in OnShowConnectionProblemFormSignal, which
    // needs it to come back.
    ShowRestartAppForm(message, title, button, noButtons, true);
    // An older popup that made room has cleared it.
    _restartAppShown = true;
}

void RestartAppManager::OnShowRestartAppFormSignal(const ShowRestartAppFormSignal& signal) {
    ShowRestartAppForm(signal.Message, signal.Title, signal.Button, signal.NoButton, false);
}

void RestartAppManager::OnShowConnectionProblemFormSignal(const ShowConnectionProblemFormSignal& signal) {
    // The battle goes on and its saves are tried again: the connection has to come back under the form.
    ShowRestartAppForm(signal.Message, signal.Title, signal.Button, signal.NoButtons, /*lockConnection=*/false);
    // An older popup that made room has cleared it.
    _restartAppShown = true;
}

// All tries of a server that takes the connection and never answers last several minutes.
Task<> RestartAppManager::TellOfSilence() {
    constexpr float longestSilence = 60; // seconds
    // Ends an earlier wait and starts the time anew, so two calls 20 seconds apart lead to one
    // report, 60 seconds after the second. The new token also ends with _life.
    const CancellationToken token = _silence.Restart({_life.Token()});
    // Quietly() gives true when the wait was cancelled, by an answer, a newer call or Dispose;
    // then there is nothing to report. Unscaled time keeps running when the game is slowed or
    // paused.
    if (co_await Frame::Delay(longestSilence, TimeKind::Unscaled, token).Quietly()) co_return;
    QueueFailedSignal failure;
    // Made to pass ShouldPrompt: the count equals the limit, which its >= accepts, and
    // WaitingForWorld lifts the condition of being at home. DoNotShowInfoForm or a form already
    // shown still holds it back.
    failure.FailedAttempts = MaxAttemptsBeforePromptToRestart;
    failure.WaitingForWorld = true;
    OnQueueFailedSignal(failure);
}

void RestartAppManager::OnResponseHandler(const QueueResponseSignal& signal) {
    // The response may be null, and then the wait for an answer goes on. It also goes on after an
    // answer with none of the contents listed below, because the player is still without what was
    // asked for.
    const SyncData* answer = signal.Response.get();
    if (answer &&
        (answer->world || answer->opponent || answer->visit_world || answer->instant_replay || answer->account_deleted))
        _silence.Cancel();
    // The end of a failed send is told, too: it would let every further failure put a form on top of this one.
    if (signal.Status != EQueueState::Error) ResetRestartAppFormShown();
}

void RestartAppManager::OnQueueFailedSignal(const QueueFailedSignal& signal) {
    zoLog::Info(this, Format("Received OnQueueFailedSignal {0}", signal));
    if (ShouldPrompt(signal)) OnQueueFailedSignalInternal(signal).Forget();
}

// Maintenance prompts at the first failure, other failures only from
// MaxAttemptsBeforePromptToRestart on. Away from home, as in a battle, a failed send stays silent
// however often it is tried, unless a world is being waited for. It is asked twice, before and
// after the wait in OnQueueFailedSignalInternal.
bool RestartAppManager::ShouldPrompt(const QueueFailedSignal& signal) const {
    const bool isAtHome = _s->AppGlobalState->AppState == AppState::Builder;
    return !DoNotShowInfoForm && (isAtHome || signal.WaitingForWorld) &&
           (signal.Maintenance || signal.FailedAttempts >= MaxAttemptsBeforePromptToRestart) && !_restartAppShown;
}

// The signal is taken by value: this coroutine outlasts the handler that started it, and a
// reference would be left dangling at the first wait.
Task<> RestartAppManager::OnQueueFailedSignalInternal(QueueFailedSignal signal) {
    const CancellationToken life = _life.Token();
    const bool hasPartner = co_await _s->DeepIntegrationHelper->ConnectInMaintenance(
        _s->LocaleManager->GetPrefsOrCurrentSystemLanguage(), _s->UserInfo->uniqueIdentifier());
    // Another failure was faster.
    if (life.IsCancelled() || !ShouldPrompt(signal)) co_return;
    if (hasPartner) {
        // Raised before the next wait. ShowConnectionProblemsForm raises it too, but during the
        // preloader another failure would still pass ShouldPrompt and open a second form.
        _restartAppShown = true;
        co_await _s->Preloader->ShowFormPreloader(true);
        if (life.IsCancelled()) co_return;
        _s->DeepIntegrationManager->ShowDeepIntegrationFormInMaintenanceMode();
    }
    // Shown with or without a partner; with one, it follows the partner's form. The argument false
    // keeps the button, so the player can restart.
    ShowConnectionProblemsForm(signal.Maintenance, false);
}

void RestartAppManager::OnHalvexForceDisconnectSignalHandler(const HalvexForceDisconnectSignal& signal) {
    const std::string reason = NameOf(signal.Response.ForceDisconnectReason);
    zoLog::Warn(this, Format("Halvex force disconnected us: {0}", reason));
    if (signal.Response.ForceDisconnectReason == Halvex::ForceDisconnectReason::LoggedInFromAnotherDevice) {
        // This case goes round ShowRestartAppForm: the popup isn't marked as an error, and the
        // blur screen and the camera stay as they are. The flag therefore has to be raised here,
        // or failed sends after the disconnect could add their own form.
        _restartAppShown = true;
        ShowInfo(*_s, "server_popup_game_is_running_on_another_device_title",
                 "server_popup_game_is_running_on_another_device_desc", "ds_restart", false);
        // Our next command would throw the other device out.
        _s->HalvexGame->DisconnectAsync(true).Forget();
        return;
    }
    // For the other reasons the name of the enum value itself is the message. The last two
    // arguments give the form its button and lock the connection, so that it doesn't come back
    // under the form.
    ShowRestartAppForm(reason, L10N::GetLocalizedL10NInfo("network_error_title"), L10N::GetLocalizedL10NInfo("restart"),
                       false, true);
}

} // namespace orvanta
