/*
 * Governs the life of the home base's root tool and decides what the player is told on arrival.
 * SetupTool runs its steps in sequence, giving up if it is cancelled on the way, then queues the
 * first notices, raises _initialized and starts whatever another screen has left to do. The child
 * hooks keep the HUD and the phone service's invitation in step as other tools open and close.
 * Destroy winds this down and hands unshown notices to the static Notifications list, where the
 * next tool's QueueFirstNotifications finds them.
 */
#include "tools/hud/MainBuilderTool.h"

#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/BaseSignals.h"
#include "app/signals/ScreenSignals.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "features/inbox/WhatsNewHelper.h"
#include "features/micropass/MicroPassHelper.h"
#include "features/offers/OffersHelper.h"
#include "features/settings/PrivacyPolicyHelper.h"
#include "features/skins/LandSkinsHelper.h"
#include "features/zerg/RuzozHelper.h"
#include "model/world/LibModel.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/SocialConnectionHelper.h"
#include "platform/social/SocialStatusEndpoint.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolForms.h"
#include "tools/notifications/FormNotifications.h"
#include "tools/port/OrvantaPortTool.h"
#include "tools/profile/AccountSelectTool.h"
#include "tools/profile/SocialConnectTool.h"
#include "tools/roulette/RouletteTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/squadwar/SquadWarTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/micropass/MicroPassesButtonsViewModel.h"
#include "ui/roulette/UIFormRouletteButtonsViewModel.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "views/base/HomeMapView.h"
#include "visuals/camera/CameraMode.h"

namespace orvanta {

// Nothing refers to this object by name; constructing it at program start is its whole use.
static const Registered<MainBuilderTool> registered;

// The container is kept as a bare pointer, so it has to outlive the tool.
MainBuilderTool::MainBuilderTool(MapView* view, Container& container)
    : ToolBase(view)
    , _container(&container)
    , _rouletteButtonsViewModel(New<UIFormRouletteButtonsViewModel>()) {
    SquadWarTool::ResetLastWaypoint();
    view->Mode = BuilderMode::builder;
}

MainBuilderTool::~MainBuilderTool() = default;

// Null when the view is of another kind. The notification code dereferences the result at once, so
// the tool has to be built on a HomeMapView.
HomeMapView* MainBuilderTool::Home() const {
    return dynamic_cast<HomeMapView*>(View());
}

Ref<SelectObjectTool> MainBuilderTool::Selection() const {
    return As<SelectObjectTool>(ChildTool());
}

// The tool may end during a wait, so isOver is asked after the later ones and, if true, the rest
// is skipped: no notice is queued and no signal fired. The view model and CheckAndExecuteData get
// the tool's own token instead of the parameter, since they go on after this call has returned.
Task<> MainBuilderTool::SetupTool(CancellationToken cancellationToken) {
    const auto isOver = [&] { return cancellationToken.IsCancelled() || IsDestroying(); };
    _microPassesButtonsViewModel = New<MicroPassesButtonsViewModel>(ToolCancellationToken());
    zoLog::Info(this, "SetupTool");
    co_await ToolBase::SetupTool(cancellationToken);
    InitCollectors();
    co_await CheckCollectorsAsync(cancellationToken);
    if (isOver()) co_return;
    co_await View()->UpdateShopCounters(cancellationToken);
    if (isOver()) co_return;
    View()->SendActions(/*notifyNow=*/true);
    zoLog::Info(this, "SwitchCameraToBaseMode");
    co_await SwitchCameraToBaseMode(cancellationToken);
    if (isOver()) co_return;

    // Nothing is awaited from here on, so the remaining steps run through in one go; the two calls
    // with Forget finish in their own time.
    _appViews->DisablePreloaderAndBlur();
    HistoryLoadedHandler();
    UpdateUnitsReinforceIndicatorAndButton();
    UpdateShipReinforceIndicatorAndButton();
    BadgeWidgetHelper::Prewarm();
    TryShowTutorialNotification(cancellationToken).Forget();
    _libModel->ExecuteBuilderDelayedActions();
    QueueFirstNotifications();
    // Raised after the first notices are queued: until then the camera handler ignores mode
    // changes, so a switch during setup can't put the queue away. It also comes before the signal,
    // so a listener that asks Initialized() gets true.
    _initialized = true;
    _signalBus->Fire(MainBuilderToolInitializedSignal{.Tool = this});
    CheckAndExecuteData(ToolCancellationToken()).Forget();
}

// A second call, or one while the program quits, goes straight to the base and skips the clean-up
// below.
void MainBuilderTool::Destroy(bool stopAllJobs) {
    if (IsDestroying() || Holder::AppGlobalState->Quitting) return ToolBase::Destroy(stopAllJobs);
    _messagesManager->ResetPlannedToShowInboxNotifications();
    CursorMarkerTool::Clear();
    _ruzozHelper->StopZergBaseTutor();
    // The map is emptied before the loop starts, so a job that reacts to its end by touching
    // _resourceCollectionJobs can't disturb the iteration.
    for (const auto& [resource, job] : std::exchange(_resourceCollectionJobs, {})) job->kill();
    if (View()) View()->ResetHighlightClassAndAction();
    Holder::SocialConnectionHelper->Reset();
    ClearAllMessages();
    UnsubscribeToHitsEvents();
    if (const auto buttons = std::exchange(_microPassesButtonsViewModel, nullptr)) buttons->Dispose();
    ToolBase::Destroy(stopAllJobs);
    ResetNotifications(); // with those that its children have left
}

// ---- Notifications

static bool IsSameKind(const INotification& one, const INotification& other) {
    // Compares the classes of the objects and not their contents, so two offers notices match
    // whatever they hold.
    return typeid(one) == typeid(other);
}

void MainBuilderTool::QueueFirstNotifications() {
    // Who sees that goods are missing is told why before the news of an absence have had their turn, one by one.
    std::vector<Ref<INotification>> first{
        New<LastAttacksFormNotification>(*_libModel), New<PresaleMicroPassNotification>(*_microPassHelper),
        New<OffersFormNotification>(*_offersHelper, *_libModel), New<WhatsNewFormNotification>(*_whatsNewHelper),
        _privacyPolicyHelper->AsNotification()};
    if (Home()->DemoExpiredSkinId) first.push_back(MakeSkinDemoExpired());
    first.push_back(New<ZergStoryNotification>(*_ruzozHelper));

    // Of these, a hurried visit has left its own. All would gather from visit to visit.
    std::vector<Ref<INotification>> waiting = std::exchange(Notifications, {});
    // The exchange has emptied the shared list, so nothing is queued twice. Where old and new are
    // of one kind, the new one stays.
    std::erase_if(waiting, [&](const Ref<INotification>& old) {
        return std::ranges::any_of(first, [&](const auto& one) { return IsSameKind(*one, *old); });
    });
    // With waiting = [offers, X], the old offers notice has just been dropped, and the result is
    // [attacks, X, presale, offers, ...]. The attacks notice goes in unconditionally, so begin() +
    // 1 is a valid position.
    first.insert(first.begin() + 1, waiting.begin(), waiting.end());
    for (const Ref<INotification>& notice : first) SetLastNotification(notice);
}

// The land goes only with the restart that follows, so the player may look at it until he has read of its end.
Ref<INotification> MainBuilderTool::MakeSkinDemoExpired() {
    const bool isStillThere = _landSkinsHelper->DemoExpired(_libModel->world.get());
    return New<SkinDemoExpiredNotification>(Home()->DemoExpiredSkinId.value_or(""), /*restartOnCancel=*/isStillThere,
                                            *_landSkinsHelper);
}

void MainBuilderTool::LandSkinDemoTimeOutSignalHandler() {
    // This serves a demo that ends during the visit; an expiry the view already knows at setup is
    // queued by QueueFirstNotifications.
    if (Home()->NoteExpiredLand()) SetLastNotification(MakeSkinDemoExpired());
}

void MainBuilderTool::AppOnTutorialCompleted() {
    ResourcesChangedHandler(); // Some of their buttons have waited for this.
    if (Ref<INotification> notice = _privacyPolicyHelper->AsNotification()) SetLastNotification(std::move(notice));
}

void MainBuilderTool::OnGameCameraSwitchCameraSignalHandler(const GameCameraSwitchCameraSignal& signal) {
    if (_initialized && signal.GameCameraSwitchCameraType != CameraMode::Normal) ResetNotifications();
}

// ---- Children

Task<> MainBuilderTool::AddChildTool(Ref<ToolBase> child) {
    // The base gets a copy of the reference, so child can still be tested after the wait. Closing
    // the invitation also clears its restore flag, so it won't return when this child goes.
    co_await ToolBase::AddChildTool(child);
    if (As<AccountSelectTool>(child) || As<SocialConnectTool>(child)) CloseGPConnectionForm();
}

// Whatever takes the place of a selection comes by here, but neither "refuse" nor the back key does.
void MainBuilderTool::RemoveChildTool(bool stopAllJobs) {
    if (!IsDestroying()) Placing::PutDownHeld(*this);
    ToolBase::RemoveChildTool(stopAllJobs);
}

// A selection closes all above it when its object's work ends, so the window takes its place.
void MainBuilderTool::OpenAbove(Ref<ToolBase> window) {
    // If a selection is on top, this tool takes the window itself; otherwise the topmost tool
    // becomes its parent and stays open beneath it.
    const Ref<ToolBase> last = GetLatestChildOrOurself();
    (As<SelectObjectTool>(last) ? this : last.get())->AddChildTool(std::move(window)).Forget();
}

void MainBuilderTool::OnBeforeChildRemoved(ToolBase& child) {
    if (IsDestroying()) return;
    if (dynamic_cast<OrvantaPortTool*>(&child) && ShouldShowOrvantaPassButton())
        UpdateOrvantaPassButtonCounters(ToolCancellationToken(), /*waitTime=*/1000).Forget();
    if (dynamic_cast<RouletteTool*>(&child)) UpdateRouletteButtons();
}

void MainBuilderTool::OnChildRemoved() {
    if (IsDestroying()) return;
    // True if the invitation was put up and nothing has called CloseGPConnectionForm since.
    if (_shouldRestoreGPConnectionForm) ShowGPConnectionForm();
    ResetNextTimeToCheckVideoAds();
    UpdateSquadMessagesCounter();
    ShowHideSquadButton(true);
    ShowHideBuilderBattleScanButton(true);
    _signalBus->Fire(MainBuilderToolChildRemovedSignal{.Tool = this});
    TryShowNextNotification();
    UpdateRouletteButtonsNotifications();
}

// ---- The invitation of the phone's game service

void MainBuilderTool::ShowGPConnectionForm() {
    // Only the presence of the key counts, not its value. Leaving here also leaves the restore
    // flag as it was.
    if (Holder::StoredPrefsManager->HasKey("GPShowed")) return;
    _shouldRestoreGPConnectionForm = true;
    Holder::SocialConnectionHelper->CheckConnection(SocialType::gc_invite);
    Holder::SocialConnectionHelper->ShowConnectionDialogIfNeeded();
}

void MainBuilderTool::SocialAPIOnAccountSelect(const std::vector<Ref<UserData>>& userData) {
    if (userData.empty()) return zoLog::Warn(this, "No user data for account select");
    if (SocialStatusPrefs::IsAccountChosen()) return zoLog::Debug(this, "Account already chosen");
    // The open child has to go first, since the account tool takes its place directly under this
    // one. AddChildTool then closes the invitation.
    RemoveChildTool(false);
    AddChildTool(Holder::AccountSelectToolFactory.Create(View(), userData)).Forget();
}

void MainBuilderTool::CloseGPConnectionForm() {
    _shouldRestoreGPConnectionForm = false;
    Holder::SocialConnectionHelper->Reset();
}

} // namespace orvanta
