/*
 * Handles what takes the player away from the game: pause, lost focus, the back key, quitting, the
 * closing of the window or page, and a deleted account. Going to the background saves the status
 * and informs the services; coming back resumes the game. The first wish to quit is refused while
 * last commands are sent, and then Application::Quit is called. AppGlobalState holds flags shared
 * by these paths, while _exitTool is the one open exit question. Construct must run before the
 * handlers, since most use _s unchecked.
 */
#include "app/managers/PauseManager.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/CustomSupportManager.h"
#include "app/managers/FeedbackManager.h"
#include "app/managers/PopupsManager.h"
#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/AppSignals.h"
#include "app/signals/SyncSignals.h"
#include "battle/results/BattleResultHelper.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/Service.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Application.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Files.h"
#include "engine/ui/input/Input.h"
#include "features/story/ComicsHelper.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGame.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/ads/RewardedVideoManager.h"
#include "platform/device/AndroidPlatform.h"
#include "platform/device/DODAdevizuZezoror.h"
#include "platform/links/DeepLinkProcessor.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/pushes/GameNotificationsManager.h"
#include "platform/pushes/PushManager.h"
#include "platform/social/UwpHelper.h"
#include "platform/statistics/StatSender.h"
#include "render/managers/LostDeviceCheckerMgr.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/QualityManager.h"
#include "sync/commands/PlayerActions.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/Tools.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/layouts/BaseEditorTool.h"
#include "tools/settings/ExitTool.h"
#include "tools/story/DialogsTool.h"
#include "ui/forms/UIFormManager.h"
#include "ui/text/InputProxy.h"
#include "ui/widgets/ButtonsSetup.h"
#include "ui/widgets/UIButtonsMenu.h"
#include "views/battle/BattleMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using GlobalConstants::DialogStrings;

// The container must stay the first member: members are initialised in the order of their
// declaration, and each Service below is built from it.
struct PauseManager::Services {
    explicit Services(Container& container) : container(container) {}
    Container& container;
    Service<orvanta::AndroidPlatform> AndroidPlatform{container};
    Service<orvanta::App> App{container};
    Service<orvanta::AppGlobalState> AppGlobalState{container};
    Service<orvanta::AppViews> AppViews{container};
    Service<orvanta::BattleResultHelper> BattleResultHelper{container};
    Service<orvanta::ComicsHelper> ComicsHelper{container};
    Service<orvanta::CustomSupportManager> CustomSupportManager{container};
    Service<orvanta::DODAdevizuZezoror> DODAdevizuZezoror{container};
    Service<orvanta::DeepLinkProcessor> DeepLinkProcessor{container};
    Service<orvanta::FeedbackManager> FeedbackManager{container};
    Service<orvanta::GameNotificationsManager> GameNotificationsManager{container};
    Service<orvanta::HalvexGame> HalvexGame{container};
    Service<orvanta::LibModel> LibModel{container};
    Service<orvanta::PlayerPrefsManager> PlayerPrefsManager{container};
    Service<orvanta::PopupsManager> PopupsManager{container};
    Service<orvanta::PushManager> PushManager{container};
    Service<orvanta::QualityManager> QualityManager{container};
    Service<orvanta::RewardedVideoManager> RewardedVideoManager{container};
    Service<orvanta::SignalBus> SignalBus{container};
    Service<orvanta::StatSender> StatSender{container};
    Service<orvanta::SyncQueue> SyncQueue{container};
    Service<orvanta::Tools> Tools{container};
    Service<orvanta::UIFormManager> UIFormManager{container};
    Service<orvanta::UwpHelper> UwpHelper{container};
};

// Both are defined here because Services is complete in this file, which its owning pointer needs
// in order to destroy it.
PauseManager::PauseManager() = default;
PauseManager::~PauseManager() = default;

void PauseManager::Construct(Container& container) {
    // Comes first, as the subscriptions below already go through _s.
    _s = std::make_unique<Services>(container);
    Application::SetQuitGuard(Callback<bool()>(this, &PauseManager::OnApplicationWantToQuit));
    Application::SetCloseGuard(Callback<bool()>(this, &PauseManager::OnWindowClosing));
    _s->SignalBus->Subscribe<OnBeforeUnloadSignal>(this, &PauseManager::OnApplicationWebGLBeforeUnload);
    _s->SignalBus->Subscribe<AccountDeletedSignal>(this, &PauseManager::OnAccountDeletedSignalHandler);
    ZoIdWebGLLib::FocusChanged.Add(this, &PauseManager::OnZoIdWebFocusChanged);
}

void PauseManager::OnRemoved() {
    // Construct may not have run; then there is nothing to unsubscribe.
    if (!_s) return;
    _s->SignalBus->TryUnsubscribe<OnBeforeUnloadSignal>(this, &PauseManager::OnApplicationWebGLBeforeUnload);
    _s->SignalBus->TryUnsubscribe<AccountDeletedSignal>(this, &PauseManager::OnAccountDeletedSignalHandler);
}

// Pause and focus

void PauseManager::OnApplicationPause(bool paused) {
    if (PlatformHelper::IsReplayChecker) return;
    // Not awaited, so the signal does not wait for the game to be resumed. It is fired even when
    // the internal handler ignores the change.
    OnApplicationPauseInternal(paused).Forget();
    _s->SignalBus->Fire(OnPauseChangedSignal{paused});
}

// In the editor a lost focus stands in for a pause and takes the whole path. Elsewhere the window
// may stay visible, so besides the signal just the quality manager is told.
void PauseManager::OnApplicationFocus(bool hasFocus) {
    if (PlatformHelper::IsReplayChecker) return;
    _s->SignalBus->Fire(OnPauseChangedSignal{!hasFocus});
    if (PlatformHelper::IsEditor()) {
        OnApplicationPause(!hasFocus);
    } else {
        _s->QualityManager->SetApplicationPauseStatus(!hasFocus);
    }
}

Task<> PauseManager::OnApplicationPauseInternal(bool pause) {
    AppGlobalState& state = *_s->AppGlobalState;
    // Nothing is recorded this early. If the game is paused before the start completes and comes
    // back after it, WasInPause is still false, and the return is ignored below.
    if (!state.StartCompleted) {
        zoLog::Info(this, "OnApplicationPause called before StartCompleted completed. Ignore it!");
        co_return;
    }
    zoLog::Debug(this, Format("Game is paused: {0}", pause));
    state.WasInPause |= pause;
    // A return without an earlier pause is no return. In the editor the first focus looks like
    // one, so there _timePaused, which OnBackground sets, must also differ from 0.
    const bool wasNeverAway = !state.WasInPause || (PlatformHelper::IsEditor() && !pause && _timePaused == 0);
    if (wasNeverAway || IsRepeated(pause)) co_return;
    if (pause) {
        OnBackground();
    } else {
        co_await OnForeground();
    }
    // On a return these two run after ResumeGame has ended, or right after OnForeground gave up
    // early.
    _s->RewardedVideoManager->OnApplicationPause(pause);
    OnPaused(pause);
}

bool PauseManager::IsRepeated(bool pause) {
    const Platforms platform = PlatformHelper::currentPlatform();
    const bool isWeb = platform == Platforms::canvas || platform == Platforms::zoid;
    // The exchange stands on the left so that _paused is updated on every platform. Repeats are
    // dropped on the web alone, where the page and the engine can both report one change: of two
    // pauses in a row the second ends here.
    return std::exchange(_paused, pause) == pause && isWeb;
}

void PauseManager::OnBackground() {
    zoLog::Info(this, "ApplicationPause - pause");
    _s->StatSender->SendAppDeactivated();
    _s->DeepLinkProcessor->Reset();
    // Cleared while the game is away; OnForeground works it out again from what is really on
    // screen.
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(false);
    const AppState state = _s->AppGlobalState->AppState;
    if (state == AppState::Builder) ObjectsPool::instance().save_loaded_objects_info();
    _s->AppGlobalState->WasInPauseInThisSession = true;
    _timePaused = Time::Real();
    SaveStatus();
    const bool isPlaying = state == AppState::Builder || state == AppState::Battle;
    if (isPlaying && _s->SyncQueue->LastResponseTime() > 0) _s->SyncQueue->OnPause();
    _s->AppViews->ResetTimers();
    _s->PushManager->ProcessPushes();
    // Saved at the end, so that preferences changed by the steps above are included.
    _s->PlayerPrefsManager->Save();
}

Task<> PauseManager::OnForeground() {
    zoLog::Info(this, "ApplicationPause - restore");
    // A second check besides StartCompleted: without the critical steps there is no game to
    // resume, and the services below are left alone.
    if (!_s->AppGlobalState->AppStartDoneCriticalSteps) {
        zoLog::Warn(this, "App not done it Start(); doing nothing");
        co_return;
    }
    BlurScreenManager& blur = _s->container.Get<BlurScreenManager>();
    // A preloader or blur that is still showing keeps the flag false, so coming back does not
    // claim a free screen.
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(!blur.ShowingPreloaderOrBlurScreen());
    _s->StatSender->SendAppActivated();
    LostDeviceCheckerMgr::instance().MarkWhatCouldBeLostDevice();
    _s->HalvexGame->Ping();
    if (!PlatformHelper::IsDemoOrReplayChecker) co_await _s->App->ResumeGame();
}

// Shared by pausing and quitting. The action runs before the signal, so that the processing of
// requests can already find it.
void PauseManager::SaveStatus() {
    New<SaveStatusAction>()->RealRun();
    _s->SignalBus->Fire(ProcessRequestsSignal{true});
}

// The back key

void PauseManager::OnFrame() {
    if (Input::KeyDown(KeyCode::Escape)) EscPressed();
    // Follows the key check, so a question opened by Escape is brought to the top in the same
    // frame.
    if (_exitTool) _exitTool->StayOnTop();
}

// True when each form of the tool is the very same proxy that its parent holds under the same key.
// A tool without forms passes too, as all_of is true for an empty range. The tool must have a
// parent.
static bool ShowsNothingOfItsOwn(const ToolBase& tool) { // A page of the shop fills the shop's own window.
    return std::ranges::all_of(tool.FormProxies(), [&tool](const auto& form) {
        const Ref<UIFormProxy>* openers = tool.ParentTool()->FormProxies().Find(form.first);
        return openers && *openers == form.second;
    });
}

// Such a tool goes with the one that opened it: each press closes something.
static void CloseTopWindow(ToolBase& root) {
    // A tool with its own back handler decides for itself. Otherwise the climb starts at the
    // latest child: if the map's tool opened a shop and that a page inside the same window, the
    // page shows nothing of its own, so top becomes the shop, and the shop is removed from the
    // root. The climb stops at the root's direct child, so the root itself stays.
    const Ref<ToolBase> last = root.GetLatestChildOrOurself();
    if (last->SupportsOwnBackHandler()) return last->BackHandler();
    const ToolBase* top = last.get();
    while (top->ParentTool() != &root && ShowsNothingOfItsOwn(*top)) top = top->ParentTool();
    top->ParentTool()->RemoveChildTool(false);
}

// The order of the checks is the order of what lies on top: the exit question, overlays, a comic,
// menus, child windows and at last the tool of the map. Each press is used up by the first that
// applies.
void PauseManager::EscPressed() {
    if (_exitTool) return HideExitWindow(/*quit=*/false); // It closes the question, too.
    if (!_s->LibModel->TutorialCompleted()) {
        // One question at a time.
        if (const auto question = As<MessageBoxTool>(_s->Tools->TopTool())) return question->BackHandler();
        zoLog::Info(this, "Tutorial running. Showing window without checks");
        return ShowExitWindow(ButtonsSetup::YesNo, "", "");
    }
    // These overlays swallow the key: nothing beneath them may react to it.
    const bool isCovered = _s->FeedbackManager->IsToolActive() ||
                           _s->CustomSupportManager->CustomSupportToolIsActive() ||
                           _s->PopupsManager->AnyPopupIsActive();
    if (isCovered) return;
    const MapView* view = _s->AppViews->GetCurrentMapView();
    if (!view) return zoLog::Warn(this, "No current map view. Doing nothing");
    const Ref<ToolBase> tool = view->ActiveTool();
    if (!tool) return zoLog::Warn(this, "No active tool in current map view. Doing nothing");
    // Asked before anything is closed, so a tool that ignores the key also keeps its comics, menus
    // and child windows open.
    if (tool->CheckIgnoreAndroidBackButton()) return;
    // A comic covers the window from which it was opened, and belongs to no tool of the map.
    if (_s->ComicsHelper->IsComicsActive()) return _s->ComicsHelper->CloseComics();
    if (UIButtonsMenu::HideOpenOne()) return;
    if (tool->ChildTool()) return CloseTopWindow(*tool);
    // Here the key may close windows, as above, but does not lead from the map to the exit
    // question.
    if (PlatformHelper::IsWsaMobilePlatform() || PlatformHelper::IsWebGl) return;
    if (DialogsTool::AnybodySpeaks()) return; // The key is meant for what he says.
    if (tool->SupportsOwnBackHandler()) return tool->BackHandler();
    ShowExitWindow(ButtonsSetup::YesNo, "", "");
}

void PauseManager::ShowExitWindow(ButtonsSetup buttonSetup, std::string_view title, std::string_view message) {
    if (_exitTool) {
        zoLog::Warn(this, "Trying to show exit window while another is active. This should no happen! Check logic!");
        return;
    }
    // What he types now would still go there, and Enter would send it.
    if (InputField* field = InputField::Focused()) field->Deactivate(false);
    // Texts given by the caller win. With both empty, a changed base layout brings a warning about
    // unsaved work; otherwise the tool gets empty texts.
    if (title.empty() && message.empty() && ArrangesBase()) {
        title = DialogStrings::ExitWithoutSavingTitle.Text();
        message = DialogStrings::ExitWithoutSavingMessage.Text();
    }
    using ExitTools = Factory<ExitTool, MapView*, ButtonsSetup, std::string, std::string>;
    // The tool gets its own copies, since the views may point to text that does not outlive this
    // call.
    _exitTool = _s->container.Get<ExitTools>().Create(nullptr, buttonSetup, std::string(title), std::string(message));
    _exitTool->SetupTool(DestroyToken()).Forget();
    // The player's answer comes back through this event as the quit argument of HideExitWindow.
    _exitTool->DestroySelf.Add(this, &PauseManager::HideExitWindow);
}

void PauseManager::HideExitWindow(bool quit) {
    // The field is emptied and the handler removed before Destroy, so destroying the tool can't
    // lead back into this method with the same tool.
    if (const Ref<ExitTool> tool = std::exchange(_exitTool, nullptr)) {
        tool->DestroySelf.Remove(this, &PauseManager::HideExitWindow);
        tool->Destroy(false);
    }
    // Written on each answer, so a "no" also takes back an earlier "yes".
    QuittingByExitDialog = quit;
    if (quit) {
        QuitApplication().Forget();
    } else {
        // Without this, the next wish to quit would count as a second one and skip the question.
        _s->AppGlobalState->QuitRequested = false;
    }
}

// Quitting: the first wish is refused and starts the work; when that is done, the engine is asked again.

bool PauseManager::OnApplicationWantToQuit() {
    AppGlobalState& state = *_s->AppGlobalState;
    // The account's data is already dropped, so there is nothing to save or ask.
    if (state.QuitOnAccountDeletedRequested) {
        zoLog::Debug(this, "OnApplicationWantToQuit() -> QuitOnAccountDeletedRequested == true");
        return true;
    }
    // A second wish while the first is pending skips the question. It is refused as well until
    // _allQuitDone is set, because the last commands still have to go out.
    if (state.QuitRequested) {
        if (_allQuitDone) return true;
        zoLog::Info(this, "Quit already requested. Quiting app.");
        QuitApplication().Forget();
        return false;
    }
    // Set before the work starts: in the editor and on Android QuitApplication clears it, and a
    // later write here could undo that.
    state.QuitRequested = true;
    OnApplicationQuitInternal();
    return false;
}

// What the next start would not bring back
bool PauseManager::HasSomethingToLose() const {
    if (InputProxy::AnyDraft() || _s->container.Get<BlurScreenManager>().ShowsSearch()) return true;
    MapView* view = _s->AppViews->GetCurrentMapView();
    // Outside a battle just a changed base layout counts, and without a map view ArrangesBase
    // answers false.
    if (!view || !_s->AppGlobalState->BattleOrReplay()) return ArrangesBase();
    // Even a search is paid for. The defence of a mission plays like a replay, but is his.
    auto& battle = static_cast<BattleMapView&>(*view);
    const bool isAttack = _s->AppGlobalState->AppState == AppState::Battle;
    // While the fight runs, an attack or a campaign defence would be lost, but a plain replay
    // would not. After its end an attack still counts if the result offers a rest point.
    if (!battle.BattleEnded()) return isAttack || _s->LibModel->CampaignDefence;
    return isAttack && _s->BattleResultHelper->OffersRestPoint(battle);
}

bool PauseManager::ArrangesBase() const {
    const MapView* view = _s->AppViews->GetCurrentMapView();
    const auto editor = view ? As<BaseEditorTool>(view->ActiveTool()) : nullptr;
    // An open editor is not enough; something in it must have changed.
    return editor && editor->IsChanged();
}

// Who closes it over the question means it. A double click and a held Alt+F4 are one wish.
bool PauseManager::OnWindowClosing() {
    const double now = Time::RealExact();
    // The time is renewed on each call, so a held key stays one wish. If the question opens at
    // 10.0, calls at 10.5 and 11.2 are refused, each less than a second after the one before; a
    // call at 12.5 closes the window.
    const bool isRepeated = now - std::exchange(_closedAt, now) < 1;
    // Once QuitApplication has begun its final work, or if nothing would be lost, the window may
    // close without a question.
    if (_s->AppGlobalState->Quitting || !HasSomethingToLose()) return true;
    if (_exitTool) return !isRepeated;
    ShowExitWindow(ButtonsSetup::YesNo, "", "");
    return false;
}

void PauseManager::OnApplicationQuitInternal() {
    zoLog::Debug(this, "Quit requested. Preparing for quitting");
    // Runs before the question, so the status is saved even if the player then stays.
    PrepareForQuit();
    // On desktops the player is asked, unless the exit window has already been answered with yes.
    if (PlatformHelper::IsStandaloneDefine && !PlatformHelper::IsEditor() && !QuittingByExitDialog) {
        ShowExitWindow(ButtonsSetup::YesNo, "", "");
    } else {
        QuitApplication().Forget();
    }
}

void PauseManager::PrepareForQuit() {
    zoLog::Info(this, "Preparing for quit");
    try {
        _s->PlayerPrefsManager->Save();
    } catch (const FileError& error) { // a full disk must not keep the player in the game
        zoLog::Error(this, error.Message());
    }
    // Reached even after a failed save, so the status is still sent on.
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(false);
    SaveStatus();
}

void PauseManager::InvokeOnApplicationQuitSignal() {
    // An error in a listener is logged and goes no further, or it would stop the quitting at its
    // first step.
    try {
        _s->SignalBus->Fire<OnApplicationQuitSignal>();
    } catch (...) {
        zoLog::Error(this, ErrorText(std::current_exception()));
    }
}

Task<> PauseManager::QuitApplication() {
    AppGlobalState& state = *_s->AppGlobalState;
    // Fired ahead of the platform checks, so listeners hear it in the editor and on Android too,
    // where the process lives on.
    InvokeOnApplicationQuitSignal();
    if (PlatformHelper::IsEditor()) {
        zoLog::Warn(this, "Doing nothing in editor");
        state.QuitRequested = false;
        co_await _s->HalvexGame->DisconnectAsync(false);
        co_return;
    }
    // The app just moves to the background here. The cleared flag lets a later wish start from the
    // beginning.
    if (Application::Player() == PlayerKind::Android) {
        _s->AndroidPlatform->MoveToBackground();
        state.QuitRequested = false;
        co_return;
    }
    state.Quitting = true;
    try {
        co_await SendLastCommands();
    } catch (...) {
        zoLog::Error(this, "Error while quitting", std::current_exception());
    }
    // Must be set before Quit, which asks OnApplicationWantToQuit again. It is set after an error
    // as well, so a failed last send can't keep the game open.
    _allQuitDone = true;
    Application::Quit();
}

Task<> PauseManager::SendLastCommands() {
    _s->UIFormManager->MakeTopCanvasScreenshotAsync(true, {}).Forget();
    _s->PushManager->ProcessPushes();
    // A quit does not bring this call by itself.
    _s->GameNotificationsManager->OnApplicationPause(true);
    // The order matters: the connection is closed first, then the queue is told to pause and gets
    // limited time to finish, and the forced end is armed after that, so its countdown does not
    // cut into the sending.
    co_await _s->HalvexGame->DisconnectAsync(false);
    _s->SyncQueue->OnPause();
    co_await WaitForActionsDone(MaxSendWaitingTime);
    LostDeviceCheckerMgr::instance().ShutDown();
    StopProcessIfStillRunning().Forget();
    _s->UwpHelper->SetAllActionsBeforeExitAppDone();
}

Task<> PauseManager::WaitForActionsDone(float waitingTime) {
    zoLog::Info(this, "=== Wait for sending actions ===");
    const Deadline limit(waitingTime, TimeKind::Real);
    // Ends when the queue is no longer syncing or the time is up, whichever comes first. The state
    // is therefore read again below to tell the two apart.
    co_await Frame::Until(
        [this, limit] { return _s->SyncQueue->QueueState() != EQueueState::Syncing || limit.IsReached(); });
    if (_s->SyncQueue->QueueState() == EQueueState::Syncing) {
        // Leaving the syncing state does not mean that the queue is empty: with 3 actions left the
        // next branch logs them as kept, with 0 the last one reports success.
        zoLog::Warn(this, "Timeout while waiting for actions to send");
    } else if (const int32_t left = _s->SyncQueue->ActionQueueCount(); left > 0) {
        zoLog::Info(this, Format("Actions kept for the next start: {0}", left));
    } else {
        zoLog::Info(this, "Actions sent successfully");
    }
}

Task<> PauseManager::StopProcessIfStillRunning() {
    zoLog::Debug(this, Format("Kill process after {0}ms if still running",
                              static_cast<int32_t>(ProcessTerminationGracePeriod * 1000)));
    co_await Frame::Delay(ProcessTerminationGracePeriod, TimeKind::Real);
    // Logged under a plain name instead of this: after the wait no member of the manager is
    // touched, so it may be gone by then.
    zoLog::Debug("PauseManager", "Kill process...");
    Application::Kill();
}

void PauseManager::OnApplicationQuit() {
    // The engine may quit before Construct has run.
    if (!_s) return;
    _s->SignalBus->Fire<OnQuitSignal>();
    // Services take a moment to end. A tool that is still being set up would go on then, without its map.
    _s->Tools->ChangeRootTool(nullptr, {}).Forget();
}

// The web page around the game

void PauseManager::OnApplicationWebGLBeforeUnload() {
    // The page can vanish as soon as this handler returns, so nothing here is awaited. The status
    // is saved first, and then the requests are sent at once.
    PrepareForQuit();
    _s->SyncQueue->SendAllRequestsImmediately();
}

void PauseManager::OnZoIdWebFocusChanged(const FocusChangedEventArgs& args) {
    zoLog::Info(this, Format("OnZoIdWebFocusChanged -> focused: {0}, reason: {1}", args.Dto.Focused, args.Dto.Reason));
    // Takes the same path as the engine's own pause, where IsRepeated drops the second report of
    // one change on the web.
    OnApplicationPause(!args.Dto.Focused);
}

// A deleted account

void PauseManager::OnAccountDeletedSignalHandler() {
    OnAccountDeletedSignalHandlerAsync().Forget();
}

Task<> PauseManager::OnAccountDeletedSignalHandlerAsync() {
    zoLog::Debug(this, "OnAccountDeletedSignalHandler");
    // An error while forgetting is logged, and the game is still restarted, reloaded or ended
    // below.
    try {
        co_await ForgetAccount();
    } catch (...) {
        zoLog::Error(this, "Error while quitting on OnAccountDeletedSignalHandler", std::current_exception());
    }
    if (PlatformHelper::IsEditor()) {
        zoLog::Debug(this, "OnAccountDeletedSignalHandler -> IsEditor -> Restarting ...");
        _s->SignalBus->Fire(RestartAppSignal{true});
    } else if (PlatformHelper::IsWebGl) {
        _s->DODAdevizuZezoror->ReloadPageWebGl();
    } else {
        zoLog::Debug(this, "OnAccountDeletedSignalHandler -> Application.Quit()");
        // ForgetAccount has set QuitOnAccountDeletedRequested by now, so the quit guard agrees at
        // once, without a question or last commands.
        Application::Quit();
    }
}

Task<> PauseManager::ForgetAccount() {
    _s->PlayerPrefsManager->DeleteAll();
    // Saving after the deletion makes the emptied preferences the stored ones.
    _s->PlayerPrefsManager->Save();
    _s->PushManager->CancelAllScheduledNotifications();
    co_await _s->HalvexGame->DisconnectAsync(false);
    _s->SyncQueue->StopAll(true, true);
    // The editor restarts the app instead of quitting, so it must get neither the quit flag nor
    // the timer that kills the process.
    if (PlatformHelper::IsEditor()) co_return;
    _s->AppGlobalState->QuitOnAccountDeletedRequested = true;
    LostDeviceCheckerMgr::instance().ShutDown();
    StopProcessIfStillRunning().Forget();
}

static const Registered<PauseManager> registered;

} // namespace orvanta
