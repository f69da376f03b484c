/*
 * Runs the messages of the player's inbox: a click on a row's button turns the message's action
 * into a command, executes it, and takes the row away or redraws the list. InboxMessagesTool holds
 * these steps and reaches the rows through virtual methods, which InboxTool implements with a view
 * model and its widgets. The ways of carrying out a message meet in FinishAction once the command
 * has run, while a new message or a finished pack leads to a redraw. Rows can vanish while a
 * dialog is open, so later steps hold them by Handle and the message by Ref.
 */
#include "tools/inbox/InboxTool.h"

#include "app/managers/MessagesManager.h"
#include "app/root/App.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "features/inbox/InboxHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "model/world/PassRewardData.h"
#include "platform/friends/FriendsManager.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/commands/BasicAction.h"
#include "sync/records/InboxMessage.h"
#include "tools/boxes/PackInfoTool.h"
#include "tools/boxes/UniversalBoxTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/chat/FullScreenChatTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "ui/inbox/UIFormMVVMInbox.h"
#include "ui/inbox/UIInboxMVVMItemWidget.h"
#include "views/map/MapView.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using Tool = InboxMessagesTool;
using Form = UIFormMVVMInbox;
using Row = UIScrollItem;

InboxMessagesTool::~InboxMessagesTool() = default;

void InboxMessagesTool::Listen(bool listen) {
    // The flag decides between subscribing and unsubscribing, so one list of events serves both.
    const Wiring wire(this, listen);
    wire(Holder::LibModel->InboxMessageAdded, &Tool::InboxMessageAddedHandler);
}

void InboxMessagesTool::Destroy(bool stopAllJobs) {
    // A second call finds the tool already being destroyed and leaves the counters and the save
    // alone.
    if (IsDestroying()) return;
    if (const auto home = View() ? As<MainBuilderTool>(View()->ActiveTool()) : nullptr)
        home->ResetInboxCounterAndSave();
    // The reset precedes Save, so anything it changes in the preferences is written too.
    Holder::MessagesManager->ResetInboxMessageNotifications();
    Holder::StoredPrefsManager->Save();
    ToolBase::Destroy(stopAllJobs);
}

void InboxMessagesTool::InboxMessageAddedHandler() {
    // The list is redrawn twice: at once with what is known, and again when the friends have been
    // bound.
    ResetInboxScrollPosition();
    UpdateInboxMessages();
    RebindFriendsAndRefreshInboxMessagesScroll().Forget();
}

Task<> InboxMessagesTool::RebindFriendsAndRefreshInboxMessagesScroll() {
    // Cancellation comes back as a result to be tested. The tool may also have begun to close
    // during the wait, hence the second test before the list is touched.
    const auto bound = co_await Holder::FriendsManager->BindFriendsWithTimeout(ToolCancellationToken()).Quietly();
    if (!bound.Cancelled && !IsDestroying()) UpdateInboxMessages();
}

void InboxMessagesTool::RemoveOutdated(const Row& row) {
    const Ref<InboxMessage> message = As<InboxMessage>(row.ScrollItemData);
    bool hidesTimes = false;
    // The call needs a flag to fill, but its answer is not used here. A message whose time has not
    // passed stays in the inbox.
    if (!message || !message->HasTimeParameterAndInThePast(hidesTimes)) return;
    Holder::LibModel->RemoveInboxMessage(message);
    UpdateInboxMessages();
}

// ---- A message's button runs its command. What a command would open is known from a dry run.

void InboxMessagesTool::RunMessage(Row& row) {
    // A row without a message, or a message without an action, gives no command, and the click
    // does nothing.
    const Ref<InboxMessage> message = As<InboxMessage>(row.ScrollItemData);
    const Ref<ActionBase> command =
        message && message->action ? Holder::App->CreateFromParams(message->action, /*executeAtCmd=*/false) : nullptr;
    if (!command) return;
    // The box is tested before the dry run, so a message with a box reward goes this way even if
    // it has a pass_reward as well.
    if (message->reward && message->reward->type == PassRewardType::box) return OpenBox(row, message, command);
    // ContainerOpened and ContainerAdded below depend on what this run finds out, so it has to
    // come before them.
    command->DryRun();
    if (message->pass_reward && message->pass_reward->type == PassRewardType::cards_chest)
        return OpenChest(row, message, command);
    if (command->ContainerOpened() || command->ContainerAdded()) return OpenContainer(row, message, *command);
    // The player may take his time to answer. The Refs keep the tool and the message alive until
    // then, while the Handle lets FinishAction notice that the row is gone.
    ExecuteClaimResourcesWithPrompt(
        *command, [self = Ref(this), row = Handle(&row), message] { self->ExecuteInboxAction(row, message); });
}

void InboxMessagesTool::OpenBox(Row& row, const Ref<InboxMessage>& message, const Ref<ActionBase>& command) {
    // ExecuteAction is asked to show the error itself, so on failure nothing is left to do and the
    // message stays in the inbox.
    if (!ExecuteAction(command, /*showMessage=*/true)) return;
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    // Removed before FinishAction, which looks for the message in the inbox to choose between
    // hiding its row and redrawing the list.
    Holder::LibModel->RemoveInboxMessage(message);
    FinishAction(Handle(&row), *message, "");
    AddChildTool(UniversalBoxTool::Create(View(), {.BoxId = message->reward->code,
                                                   .PreviewMode = UniversalBox::PreviewMode::OpenBoxWithoutPreview}))
        .Forget();
}

Vector2 InboxMessagesTool::PixelOf(const Row& row) {
    const Vector3 pixel = Holder::UICamera->CameraComponent->WorldToScreen(GetIconWorldPosition(row));
    return {pixel.x, pixel.y};
}

void InboxMessagesTool::OpenChest(Row& row, const Ref<InboxMessage>& message, const Ref<ActionBase>& command) {
    // Taken before FinishAction, which may hide the row whose icon gives this point.
    const Vector2 from = PixelOf(row);
    const std::string error = command->Execute(/*dry=*/false, /*sendAndCommit=*/true, /*doNotLogGets=*/true,
                                               /*clearDryWorld=*/true);
    if (error.empty()) Holder::LibModel->RemoveInboxMessage(message);
    FinishAction(Handle(&row), *message, error);
    if (!error.empty()) return;
    // The count of this reward serves as the code of the pack, not as an amount. The command
    // handed over as Opening has already been executed.
    AddChildTool(
        PackInfoTool::Create(View(), {.OpenMode = PackOpenModeType::OpenContent,
                                      .PackCode = message->pass_reward->count,
                                      .FromScreenPoint = from,
                                      .Completed = {this, &Tool::CheckInboxSubscriptionsAndUpdateInboxMessages},
                                      .Opening = command}))
        .Forget();
}

// Covers two cases. A command that adds a container is carried out now: with "container" 12 in its
// parameters, the message is executed, its row is finished and pack 12 opens. One that merely
// opens a container is not executed here: with "code" 7 in the message's action, pack 7 is shown
// and the list is brought up to date through Completed. A missing key gives code 0.
void InboxMessagesTool::OpenContainer(Row& row, const Ref<InboxMessage>& message, ActionBase& command) {
    const Vector2 from = PixelOf(row);
    int32_t code = DictionaryUtils::GetIntOrDefault(message->action.get(), "code", 0);
    if (command.ContainerAdded()) {
        code = DictionaryUtils::GetIntOrDefault(command.Parameters.get(), "container", 0);
        const std::string error = Holder::LibModel->ExecuteInboxMessage(message, /*executeAtCmd=*/false);
        FinishAction(Handle(&row), *message, error);
        if (!error.empty()) return;
    }
    AddChildTool(
        PackInfoTool::Create(View(), {.OpenMode = PackOpenModeType::OpenWithRestpoints,
                                      .PackCode = code,
                                      .FromScreenPoint = from,
                                      .Completed = {this, &Tool::CheckInboxSubscriptionsAndUpdateInboxMessages}}))
        .Forget();
}

void InboxMessagesTool::ExecuteInboxAction(Handle<Row> row, const Ref<InboxMessage>& message) {
    FinishAction(row, *message, Holder::LibModel->ExecuteInboxMessage(message, /*executeAtCmd=*/false));
}

// An empty error means success. With any other the player sees the text, and the message, its row
// and its sound are left alone.
void InboxMessagesTool::FinishAction(Handle<Row> row, const InboxMessage& message, const std::string& error) {
    if (!error.empty()) return ShowMessage(error, MessageDetailsType::Critical);
    if (!message.dont_remove) Holder::MessagesManager->ForgetTakenInboxMessage(message);
    if (!message.sound_id.empty()) MasterAudioHelper::Play2DSound(message.sound_id);
    if (IsDestroying()) return; // The message led to another screen.
    View()->SendActions(/*notifyNow=*/true);
    const auto left = InboxHelper::GetInboxMessages();
    // The search is for this very message object, so another message with the same content does
    // not count.
    const bool stays = std::ranges::any_of(left, [&](const Ref<InboxMessage>& other) { return other == &message; });
    // A message that stays, or whose row has been lost, needs a redraw at once. Otherwise the row
    // is hidden first, and HideWidget sees to the redraw afterwards.
    if (stays || !row) return CheckInboxSubscriptionsAndUpdateInboxMessages();
    HideWidget(*row);
}

void InboxMessagesTool::CheckInboxSubscriptionsAndUpdateInboxMessages() {
    const int32_t active = Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "subscriptions", "active");
    // With 0 there is no active subscription to put into the inbox, and the list is just redrawn.
    if (active != 0) Holder::LibModel->CheckAndAddSubscriptionToInbox(active, /*raiseEvent=*/true);
    UpdateInboxMessages();
}

// ---- The inbox

Ref<InboxTool> InboxTool::Create(MapView* view) {
    return FactorySlot<InboxTool>().Create(view);
}

// The saved value is not read, so a restored tool starts like a new one.
Ref<InboxTool> InboxTool::GetTool(MapView* view, const Value&) {
    return Create(view);
}

// The view model is made together with the tool, so a redraw or a scroll reset has something to
// act on even before the form is set up.
InboxTool::InboxTool(MapView* view) : InboxMessagesTool(view), _viewModel(New<FormMVVMInboxViewModel>()) {}
InboxTool::~InboxTool() = default;

void InboxTool::AddAllForms() {
    ShowFormModal<Form>(std::bind_front(&InboxTool::SetupFormInbox, this));
}

void InboxTool::SetupFormInbox(Form& form) {
    Subscribe(form.OnOpenedEvent, &InboxTool::UpdateInboxMessages);
    Subscribe(_viewModel->OnCloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(_viewModel->OnCommunicationEvent,
              [this](const UIEventArgs&) { AddChildTool(FullScreenChatTool::Create(View(), {})).Forget(); });
    // The static data is filled in before the form receives the view model. The messages follow
    // when the form reports that it has opened.
    _viewModel->UpdateStaticData();
    form.SetViewModel(_viewModel);
}

void InboxTool::Listen(bool listen) {
    // The base class listens for new messages; without this call they would not reach the open
    // list.
    InboxMessagesTool::Listen(listen);
    const Wiring wire(this, listen);
    // These events belong to the widget class, not to one widget, so a single subscription serves
    // all its rows.
    wire(UIInboxMVVMItemWidget::OnOptionButtonClickedEvent, &InboxTool::OnOptionButtonClickedEventHandler);
    wire(UIInboxMVVMItemWidget::OnShouldActivateScrollLockerEvent,
         &InboxTool::OnShouldActivateScrollLockerEventHandler);
    wire(UIInboxMVVMItemWidget::OnTimeBecameInThePastEvent, &InboxTool::OnTimeBecameInThePastEventHandler);
}

void InboxTool::OnOptionButtonClickedEventHandler(UIInboxMVVMItemWidget& row) {
    RunMessage(row);
}

void InboxTool::OnShouldActivateScrollLockerEventHandler(UIInboxMVVMItemWidget&, bool locked) {
    _viewModel->ActivateScrollLocker(locked);
}

void InboxTool::OnTimeBecameInThePastEventHandler(UIInboxMVVMItemWidget& row) {
    RemoveOutdated(row);
}

void InboxTool::UpdateInboxMessages() {
    _viewModel->RefreshInboxScroll();
}

void InboxTool::ResetInboxScrollPosition() {
    _viewModel->ResetInboxScrollPosition();
}

void InboxTool::HideWidget(UIScrollItem& row) {
    // The cast holds because the rows handed to RunMessage come from this widget type's own event.
    // The redraw is passed along as the step after hiding.
    static_cast<UIInboxMVVMItemWidget&>(row).HideWidget({this, &InboxTool::UpdateInboxMessages});
}

Vector3 InboxTool::GetIconWorldPosition(const UIScrollItem& row) {
    return static_cast<const UIInboxMVVMItemWidget&>(row).GetIconWorldPosition();
}

} // namespace orvanta
