/*
 * Runs a form with a scrolling list bound to the player's inbox, and a second small tool around a
 * form that sends its own close event. For the list, the view model fills its texts and messages
 * from the model; its actions reach the tool, which scrolls to a random message or shows one as a
 * notification. SetupForm subscribes before it binds, so the handlers are in place when the form
 * gets its view model.
 */
#include "debug/screens/TestScrollMvvcTool.h"

#include "app/managers/MessagesManager.h"
#include "config/texts/FormInboxConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/UIFormMVVMTest.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "model/world/LibModel.h"
#include "platform/social/Social.h"
#include "platform/social/User.h"
#include "sync/records/InboxMessage.h"
#include "tools/chain/ToolForms.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/scroll/UIScrollList.h"

namespace orvanta {

static const Registered<UIFormMVVMTestScroll> registered;
static const Registered<UIFormMvvmTestScrollViewModelHolder> registeredHolder;
static const BindableViewModel<FormMVVMTestScrollViewModel> registeredModel;

std::vector<Ref<InboxMessage>> FormMVVMTestScrollData::GetInboxMessages() const {
    // A local vector, so leaving out messages below does not remove them from LibModel; the
    // messages themselves are shared through Ref.
    std::vector<Ref<InboxMessage>> messages = Holder::LibModel->InboxActions();
    if (!Holder::Social->GetUser()->HasGameCenterOrGooglePlayGameServices())
        std::erase_if(messages, [](const Ref<InboxMessage>& message) { return message->google_quest; });
    return messages;
}

// InboxMessage is a complete type here, while the header only forward declares it.
FormMVVMTestScrollViewModel::~FormMVVMTestScrollViewModel() = default;

void FormMVVMTestScrollViewModel::UpdateStaticData() {
    Title.SetValue(Model.FormTitle);
    RandomScrollToButtonText.SetValue(Model.RandomScrollToButtonText);
    NotifyText.SetValue(Model.NotifyButtonText);
    // Clearing first keeps a second run from adding the messages twice.
    InboxMessages.Clear();
    InboxMessages.AddRange(Model.GetInboxMessages());
}

void FormMVVMTestScrollViewModel::Tell(UIAction<>& action) {
    action.ActionReference()(UIEventArgs(this));
}

void FormMVVMTestScrollViewModel::OnScrollPopulated(UIScrollList& sender) {
    OnScrollPopulatedEvent.ActionReference()(UIEventArgsWithObj(this, Value(Ref(&sender))));
}

TestScrollMvvcTool::TestScrollMvvcTool(MapView* view) : ToolBase(view), _viewModel(New<FormMVVMTestScrollViewModel>()) {
    // The button texts keep the defaults from the struct; only the title is set.
    _viewModel->SetModel({.FormTitle = GlobalConstants::FormInboxConstants::TitleText});
}

TestScrollMvvcTool::~TestScrollMvvcTool() = default;

void TestScrollMvvcTool::AddAllForms() {
    ShowFormModal<UIFormMVVMTestScroll>([this](UIFormMVVMTestScroll& form) { SetupForm(form); });
}

void TestScrollMvvcTool::SetupForm(UIFormMVVMTestScroll& form) {
    Subscribe(_viewModel->OnCloseEvent, [this](const UIEventArgs&) { Destroy(false); });
    Subscribe(_viewModel->OnRandomScrollToEvent, &TestScrollMvvcTool::RandomScrollTo);
    Subscribe(_viewModel->OnShowRandomInboxNotificationEvent, &TestScrollMvvcTool::ShowRandomInboxNotification);
    form.SetViewModel(_viewModel);
}

void TestScrollMvvcTool::RandomScrollTo() {
    auto& messages = _viewModel->InboxMessages;
    // An empty list has no index to draw, so the press does nothing.
    if (messages.Count() > 0) messages.FocusItem(Random::Range(0, messages.Count()), /*smooth=*/true);
}

void TestScrollMvvcTool::ShowRandomInboxNotification() {
    const auto& messages = _viewModel->InboxMessages;
    if (messages.Count() == 0) return;
    Holder::MessagesManager->AddInboxMessageNotification(
        {messages[Random::Range(0, messages.Count())], InboxMessagePositionType::Bottom, InboxMessageStyle::Green});
}

TestMvvcTool::~TestMvvcTool() = default;

void TestMvvcTool::AddAllForms() {
    // No view model is made: the form raises OnCloseEvent itself, and the tool only has to
    // subscribe.
    ShowFormModal<UIFormMVVMTest>(
        [this](UIFormMVVMTest& form) { Subscribe(form.OnCloseEvent, [this](const UIEventArgs&) { Destroy(false); }); });
}

} // namespace orvanta
