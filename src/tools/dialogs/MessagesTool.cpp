/*
 * Drives the one form on the top canvas that carries short messages, spinners, fades, the sign of
 * a lost connection and inbox news. Most methods pass SetupUIForm a function to run on that form;
 * the downloads spinner and the inbox news need the form to exist already and otherwise do
 * nothing. Initialize subscribes to three events, which lead to the delayed connection sign, to
 * notices planned on the current map view and to the advice to take a break.
 */
#include "tools/dialogs/MessagesTool.h"

#include "app/managers/BlurScreenManager.h"
#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "app/signals/AppSignals.h"
#include "config/AbTestHelper.h"
#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/tasks/Job.h"
#include "engine/base/Enums.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Transform.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "features/inbox/InboxHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "net/hub/IHalvexConnection.h"
#include "tools/chain/ProjectExtentions.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageFormNotification.h"
#include "tools/story/EngineerTool.h"
#include "ui/dialogs/UIFormMessages.h"
#include "ui/forms/UIFormManager.h"
#include "ui/story/EngineerItems.h"

namespace orvanta {

MessagesTool::MessagesTool(MapView* view, BlurScreenManager& blurScreenManager, LibModel& libModel,
                           AppGlobalState& appGlobalState, InboxHelper& inboxHelper, SignalBus& signalBus,
                           Lazy<AppViews>& appViews, EngineerToolFactory& engineerTools, AbTestHelper& abTests)
    : ToolBase(view, true)
    , _blurScreenManager(blurScreenManager)
    , _libModel(libModel)
    , _appGlobalState(appGlobalState)
    , _inboxHelper(inboxHelper)
    , _signalBus(signalBus)
    , _appViews(appViews)
    , _engineerTools(engineerTools)
    , _abTests(abTests) {}

MessagesTool::~MessagesTool() = default;

void MessagesTool::AddAllForms() {
    AddForm(ClassInfo::Of<UIFormMessages>().Name());
}

void MessagesTool::AddForm(std::string_view name) {
    if (name == ClassInfo::Of<UIFormMessages>().Name())
        CreateFormProxy<UIFormMessages>()->Show(UIFormManager::TOP_CANVAS);
}

void MessagesTool::Initialize() {
    _signalBus.Subscribe<HalvexConnectionStateChangedSignal>(this, &MessagesTool::OnConnectionStateChanged);
    _libModel.OnlineTimeChangedEvent.Add(this, &MessagesTool::OnOnlineTimeChanged);
    _libModel.InboxMessageAdded.Add(this, &MessagesTool::OnInboxMessageAdded);
}

// Must mirror Initialize: a handler added there and not removed here would still be called.
void MessagesTool::UnsubscribeToEvents() {
    _signalBus.TryUnsubscribe<HalvexConnectionStateChangedSignal>(this, &MessagesTool::OnConnectionStateChanged);
    _libModel.OnlineTimeChangedEvent.Remove(this, &MessagesTool::OnOnlineTimeChanged);
    _libModel.InboxMessageAdded.Remove(this, &MessagesTool::OnInboxMessageAdded);
}

void MessagesTool::Destroy(bool stopAllJobs) {
    ToolBase::Destroy(stopAllJobs);
    // Ends a countdown that still runs, and empties the field so that it does not keep a killed
    // job.
    JobHelper::kill_job(std::exchange(_connectionLostJob, nullptr));
}

// ---- Messages and signs

void MessagesTool::AddMessage(std::string_view msg, MessageDetailsType type,
                              const Callback<void(Text&)>& setupCallback) {
    // The text is copied into a string, because a view could dangle by the time the function runs.
    SetupUIForm<UIFormMessages>([msg = std::string(msg), type, setupCallback](UIFormMessages& form) {
        form.GetTransform().SetLastSibling();
        form.AddMessage(msg, type, setupCallback);
    });
}

void MessagesTool::ClearMessages() {
    SetupUIForm<UIFormMessages>([](UIFormMessages& form) { form.ClearAllMessages(); });
}

void MessagesTool::ShowSpinner() {
    SetupUIForm<UIFormMessages>([](UIFormMessages& form) { form.ShowSpinner(); });
}

void MessagesTool::HideSpinner() {
    SetupUIForm<UIFormMessages>([](UIFormMessages& form) { form.HideSpinner(); });
}

void MessagesTool::FadeIn(float duration) {
    SetupUIForm<UIFormMessages>([duration](UIFormMessages& form) { form.FadeIn(duration); });
}

void MessagesTool::FadeOut(float duration) {
    SetupUIForm<UIFormMessages>([duration](UIFormMessages& form) { form.FadeOut(duration); });
}

void MessagesTool::ShowDownloadsSpinner(const DownloadStatus& status) {
    // Status is only borrowed for this call, so it is used at once or not at all.
    UIFormMessages* form = GetForm<UIFormMessages>();
    if (!form) return;
    form->ShowDownloadSpinner();
    form->UpdateDownloadsCounter(status);
}

void MessagesTool::UpdateDownloadsSpinner(const DownloadStatus& status) {
    if (UIFormMessages* form = GetForm<UIFormMessages>()) form->UpdateDownloadsCounter(status);
}

void MessagesTool::HideDownloadsSpinner() {
    if (UIFormMessages* form = GetForm<UIFormMessages>()) form->HideDownloadSpinner();
}

// ---- The connection. One that is back within three seconds was never lost.

void MessagesTool::OnConnectionStateChanged(const HalvexConnectionStateChangedSignal& signal) {
    zoLog::Debug(this, Format("OnConnectionStateChangedEventHandler: {0}", signal.ConnectionState));
    // Also stops the countdown: with a drop at 0 s and a return at 2 s, the icon never appears.
    if (signal.ConnectionState == ConnectionState::Connected) return SetActiveToConnectionLostIcon(false);
    if (!AllowedToShowDisconnectIcon()) return;
    // Every further state other than Connected starts the count anew: with signals at 0 s and 2 s
    // the icon is due at 5 s, not at 3 s.
    JobHelper::kill_job(_connectionLostJob);
    _connectionLostJob = Job::make(ShowConnectionLostIconLater(this));
}

// Holds a handle rather than the tool itself, and tests it after the wait, as the tool may be gone
// by then.
Routine MessagesTool::ShowConnectionLostIconLater(Handle<MessagesTool> self) {
    co_yield Step::Seconds(3, TimeKind::Real);
    if (self) self->SetActiveToConnectionLostIcon(true);
}

bool MessagesTool::AllowedToShowDisconnectIcon() const {
    // All three must hold: the config value is not zero, no blur screen or preloader is up, and
    // the tutorial is over.
    return ConfigConstants::show_disconnect_icon != 0 && BlurScreenManager::IsBlurScreenOrPreloaderNotActive() &&
           _libModel.TutorialCompleted();
}

void MessagesTool::SetActiveToConnectionLostIcon(bool active) {
    // Whichever way the icon goes, the countdown ends here; an old one could otherwise switch on
    // an icon that was just switched off.
    JobHelper::kill_job(std::exchange(_connectionLostJob, nullptr));
    // Asked again because things may have changed during the three seconds. A refusal hides the
    // icon instead of leaving it as it was.
    if (active && !AllowedToShowDisconnectIcon()) {
        zoLog::Debug(this, "SetActiveToConnectionLostIcon -> (!AllowedToShowDisconnectIcon() && active): True");
        active = false;
    }
    zoLog::Debug(this, Format("SetActiveToConnectionLostIcon -> active: {0}", active));
    SetupUIForm<UIFormMessages>([active](UIFormMessages& form) { form.SetActiveConnectionLostIcon(active); });
}

// ---- The inbox

void MessagesTool::OnInboxMessageAdded() {
    // One added message leads through the whole list of those not shown, so the same item can turn
    // up here repeatedly; AddInboxMessageNotification skips those already planned.
    for (InboxItemNotificationData& data : _inboxHelper.GetNotShownInboxItemsNotifications())
        AddInboxMessageNotification(std::move(data));
}

void MessagesTool::AddInboxMessageNotification(InboxItemNotificationData data) {
    UIFormMessages* form = GetForm<UIFormMessages>();
    // The id is taken before data is moved into the notice. The 0 is never used as a key, since
    // the next line turns away data without a message.
    const int32_t id = data.Message ? data.Message->GetIdWithGoods() : 0;
    if (!form || !data.Message || _plannedInboxMessages.contains(id)) return;
    // The test overrides whatever position and style the item brought along.
    if (_abTests.HasKey("always_dark_top_style")) {
        data.PositionType = InboxMessagePositionType::Top;
        data.Style = InboxMessageStyle::Dark;
    }
    const auto notice = New<MessageFormNotification>(*form, std::move(data), _inboxHelper);
    // The map remembers the notice by id, both to refuse duplicates and to ask later whether it
    // still waits.
    _plannedInboxMessages.emplace(id, notice);
    ProjectExtentions::AddNotification(_appViews.Get().GetCurrentMapView(), notice);
}

// Those that still wait do so in the next home base, too.
void MessagesTool::ResetPlannedToShowInboxNotifications() {
    // A notice that has begun to show is dropped, so its id no longer blocks a new one. One that
    // waits stays and is not planned twice.
    std::erase_if(_plannedInboxMessages, [](const auto& one) { return !one.second || !one.second->IsWaiting(); });
}

void MessagesTool::ResetInboxNotifications() {
    // Done even while the tool is being destroyed; only the work on the form is left out then.
    _inboxHelper.SetAllInboxNotificationsAsShown();
    if (!IsDestroying()) SetupUIForm<UIFormMessages>([](UIFormMessages& form) { form.ResetInboxNotifications(); });
}

void MessagesTool::ForgetTakenInboxMessage(const InboxMessage& message) {
    // The key must be the one used for planning, or the entry would stay and block a later message
    // with the same id.
    _plannedInboxMessages.erase(message.GetIdWithGoods());
    _inboxHelper.ForgetTakenMessage(message);
}

void MessagesTool::StopCurrentInboxNotification() {
    if (!IsDestroying()) SetupUIForm<UIFormMessages>([](UIFormMessages& form) { form.StopCurrentNotification(); });
}

// ---- The time online: after too much of it the base can be attacked

void MessagesTool::OnOnlineTimeChanged(int32_t seconds) {
    const int32_t minutes = ConfigConstants::minutes_before_online_time_message;
    // Zero minutes turn the advice off, and the flag keeps it from coming twice.
    if (minutes == 0 || _wasBreakAdvised) return;
    // The flag is not set here, so a later change of the time tries again as long as the span
    // below is open.
    if (_appGlobalState.AppState != AppState::Builder || _appGlobalState.IsSyncInProgress() ||
        _blurScreenManager.ShowingPreloaderOrBlurScreen())
        return;
    const int32_t left = ConfigConstants::attack_after_long_online - seconds;
    // The advice fits only the last minutes before the limit. With a limit of 3600 s and 5
    // minutes, it can come from 3300 s to 3599 s; at 3600 s nothing is left and it is too late.
    if (left <= 0 || left > minutes * 60) return;
    _wasBreakAdvised = true;
    AdviseBreak();
}

void MessagesTool::AdviseBreak() {
    const auto message = New<EngineerMessageItemViewModel>();
    // The text names the configured minutes, not the time that is really left.
    const std::string minutes = std::to_string(ConfigConstants::minutes_before_online_time_message);
    message->MessageProperty.SetValue(
        L10N::GetPluralized(GlobalConstants::DialogStrings::TimeToPersonalBreak, {minutes}));
    message->Avatar = Avatars::EngineerWithoutDroneAvatarSetup;
    constexpr bool isModal = true, staysAfterLastItem = false;
    AddChildTool(_engineerTools.Create(View(), {New<EngineerData>(message)}, isModal, staysAfterLastItem)).Forget();
}

} // namespace orvanta
