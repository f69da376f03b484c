#include "tools/chat/FullScreenChatTool.h"

#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormInboxConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/chat/CanSendGlobalChatMessageHelper.h"
#include "features/chat/ChatMuteHelper.h"
#include "features/chat/ChatsHelper.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "model/world/LibModel.h"
#include "sync/records/ChatMessage.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/profile/UserProfileTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "ui/chat/UIChatMessageWidget.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/scroll/UIScrollList.h"
#include "views/map/MapView.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;
using Tool = FullScreenChatTool;
using Dialogs = GlobalConstants::DialogStrings;
using Rules = GlobalConstants::FormInboxConstants;

Ref<Tool> Tool::Create(MapView* view, ChatMode mode, std::string modalInitMessage) {
    return FactorySlot<Tool>().Create(view, mode, std::move(modalInitMessage));
}

Tool::FullScreenChatTool(MapView* view, ChatMode mode, std::string modalInitMessage, ChatsHelper& chats)
    : ToolBase(view)
    , _chatMode(mode)
    , _modalInitMessage(std::move(modalInitMessage))
    , _chats(chats) {}

Tool::~FullScreenChatTool() = default;

Value Tool::Save() {
    return New<Dictionary>(
        Dictionary{{"chat_mode", static_cast<int32_t>(_chatMode)}, {"modal_init_message", GetInputMessage()}});
}

Ref<Tool> Tool::GetToolFromObject(MapView* view, const Value& data) {
    const Dictionary* saved = data.AsDictionary();
    if (view && saved)
        return Create(view, ChatMode((*saved)["chat_mode"].ToInt()), (*saved)["modal_init_message"].ToText());
    zoLog::Error("FullScreenChatTool", "GetToolFromObject -> there is nothing to restore");
    return nullptr;
}

// ---- Life

Task<> Tool::SetupTool(CancellationToken cancellationToken) {
    const Ref self(this);
    co_await ToolBase::SetupTool(cancellationToken);
    if (!IsDestroying() && Holder::LibModel->OurSquadBasicInfo())
        SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/false, {});
}

void Tool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &Tool::SquadInfoLoaded);
    listen ? _chats.RegisterToGlobalChat(*this) : _chats.DeregisterFromGlobalChat(*this);
    listen ? _chats.RegisterToSquadChat(*this) : _chats.DeregisterFromSquadChat(*this);
}

void Tool::SquadInfoLoaded() {
    if (_chatMode == ChatMode::SquadChat) LoadChatHistory(/*forceLoadNextMessages=*/false);
}

Task<> Tool::AddChildTool(Ref<ToolBase> child) {
    GetUIForm<Form>([](Form& form) { form.HideDonateFragmentsInfoPopupInstantly(); });
    return ToolBase::AddChildTool(std::move(child));
}

void Tool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    _chatActions.HideInfo();
    ToolBase::Destroy(stopAllJobs);
}

void Tool::SetChatFormActivity(bool active) {
    GetUIForm<Form>([active](Form& form) {
        form.MarkSquadChatScrollsNeedToRefresh();
        form.MarkGlobalChatScrollsNeedToRefresh();
        form.GetSceneObject().SetActive(active);
    });
}

std::string Tool::GetInputMessage() const {
    const Form* form = GetForm<Form>();
    return form ? form->InputText() : "";
}

void Tool::UpdateJoinSquadButton() {
    const Ref<MainBuilderTool> root = As<MainBuilderTool>(View()->ActiveTool());
    if (root) GetUIForm<Form>([&](Form& form) { form.SetJoinSquadButtonGrayscale(!root->SquadIsAvailable()); });
}

// ---- The form

void Tool::AddAllForms() {
    ShowFormModal<Form>(std::bind_front(&Tool::SetupFormChat, this));
}

void Tool::SetupFormChat(Form& form) {
    using Message = Ref<ChatMessage>;
    Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(form.RulesEvent, &Tool::ShowRules);
    Subscribe(form.ChatModeChangedEvent, &Tool::ChatModeChanged);
    Subscribe(form.CanSendMessageLabelBecameInThePastEvent, &Tool::ControlCanSendMessage);
    Subscribe(form.OnSendMessageEvent, [this](std::string text) { Send(std::move(text)).Forget(); });
    Subscribe(form.LoadNextMessagesEvent, [this](const UIEventArgs&) { LoadChatHistory(true); });
    Subscribe(form.OnDonateChatMessageEvent, [this](Message message) { ChatActions::Donate(*this, message); });
    Subscribe(form.ReplayClickedEvent, [this](Message message) { ChatActions::PlayReplay(*this, *message); });
    Subscribe(form.DonateCardFragmentInfoEvent,
              [this](UIChatMessageWidget* row) { _chatActions.ShowDonationInfo(*this, *GetForm<Form>(), *row); });
    Subscribe(form.FadeoutCompletedEvent, [this](Message message) {
        message ? _chats.RemoveSquadChatMessageAfterFadeout(message) : _chats.RefreshSquadChat();
    });
    Subscribe(form.TranslateMessageClickedEvent, [this](Message message) {
        (GlobalChatIsAvailable() ? _chats.TranslateGlobalChatMessage(message)
                                 : _chats.TranslateSquadChatMessage(message))
            .Forget();
    });
    Subscribe(form.JoinSquadEvent, [this](const UIEventArgs&) {
        if (const auto root = As<MainBuilderTool>(View()->ActiveTool())) root->OnSquadHandler();
    });
    Subscribe(form.OnVisitEvent, [this](std::string name) {
        Visit(name, name, /*isBot=*/false, /*squadwarBase=*/false, /*squad_id=*/-1);
    });
    Subscribe(form.OnProfileEvent,
              [this](std::string name) { AddProfileTool(std::move(name), "", /*showViewSquadButton=*/true); });
    Subscribe(form.OnViewSquadEvent, &Tool::ViewSquad);
    Subscribe(form.OnMuteEvent, &Tool::AskToMute);
    Subscribe(form.OnReportEvent, &Tool::AskToReport);
    if (!_modalInitMessage.empty()) form.RestoreMessage(_modalInitMessage);
    UpdateJoinSquadButton();
    form.SetChatMode(_chatMode);
}

void Tool::ChatModeChanged() {
    Form& form = *GetForm<Form>();
    _chatMode = form.ChatMode();
    if (!form.NeedToRefreshScroll()) return;
    form.ShowRefreshMessagesChatScroll();
    LoadChatHistory(/*forceLoadNextMessages=*/false);
}

void Tool::LoadChatHistory(bool forceLoadNextMessages) {
    (GlobalChatIsAvailable() ? _chats.LoadGlobalChatHistory(forceLoadNextMessages)
                             : _chats.LoadSquadChatHistory(forceLoadNextMessages))
        .Forget();
}

void Tool::ControlCanSendMessage() {
    GetUIForm<Form>([](Form& form) { form.ControlAvailableTimeToSendMessage(); });
}

Task<> Tool::Send(std::string text) {
    const Ref self(this);
    if (SquadChatIsAvailable()) co_return co_await _chats.SendMessageToSquadChat(std::move(text), {});
    CanSendGlobalChatMessageHelper::SendMsgGlobalChatUpdateState();
    co_await _chats.SendMessageToGlobalChat(std::move(text), {});
    ControlCanSendMessage();
}

void Tool::ViewSquad(int32_t squadId) {
    if (squadId != 0 && OpenLoginCheck()) AddChildTool(SquadInfoTool::Create(View(), squadId)).Forget();
}

// ---- Mutes, reports and rules

void Tool::Ask(std::string title, std::string text, Callback<void()> yes) {
    const auto setUp = [=](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, title, text);
        form.SetupButtonsTexts(Dialogs::Yes, Dialogs::No);
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp, .Yes = [yes](const UIEventArgs&) { yes(); }}).Forget();
}

void Tool::AskToMute(Form::Sender sender) {
    const auto& text = Feature::SaveToPrefMutedPlayersInChat() ? Dialogs::MutePlayerDialogMessage
                                                               : Dialogs::MutePlayerThisSessionDialogMessage;
    Ask(Dialogs::MutePlayerDialogTitle, FormatOrAsIs(text.Text(), sender.Name), [this, name = sender.Name] {
        GlobalChatIsAvailable() ? ChatMuteHelper::Mute(name) : ChatMuteHelper::MuteInSquadChat(name);
        GetUIForm<Form>([](Form& form) { form.ShowRefreshMessagesChatScroll(); });
        LoadChatHistory(/*forceLoadNextMessages=*/false);
    });
}

void Tool::AskToReport(Form::Sender sender) {
    Ask(Dialogs::ReportPlayerDialogTitle, FormatOrAsIs(Dialogs::ReportPlayerDialogMessage.Text(), sender.Name),
        [sender] { ChatMuteHelper::Report(sender.Name, sender.Message); });
}

void Tool::ShowRules() {
    const auto setUp = [](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesClose, Rules::CommunicationRulesTitle, Rules::CommunicationRulesMessage, {},
                        {}, UIFormMessageBox::WindowMode::Normal, ResourceType::none, {}, /*redNoButtonStyle=*/false,
                        TextAnchor::MiddleLeft);
        form.SetupButtonsTexts(Rules::CommunicationRulesConfirmButtonText, "");
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp}).Forget();
}

// ---- What the chat service asks for

void Tool::SquadChatMarkNeedToRefresh() {
    GetUIForm<Form>([](Form& form) { form.MarkSquadChatScrollsNeedToRefresh(); });
}

void Tool::GlobalChatMarkNeedToRefresh() {
    GetUIForm<Form>([](Form& form) { form.MarkGlobalChatScrollsNeedToRefresh(); });
}

bool Tool::SquadChatMessageAllowedBuyFilters(const ChatMessage& msg) const {
    const Form* form = GetForm<Form>();
    return form && form->AllowedByChatFilters(msg);
}

void Tool::SquadChatMessageFadeout(const Ref<ChatMessage>& msg) {
    GetUIForm<Form>([&msg](Form& form) { form.FadeoutChatMessage(msg); });
}

void Tool::JumpTo(int32_t index) const {
    GetUIForm<Form>([index](Form& form) { form.ActiveChatScroll()->JumpTo(index); });
}

void Tool::ScrollTo(int32_t index) const {
    GetUIForm<Form>([index](Form& form) { form.ActiveChatScroll()->ScrollTo(index, /*smooth=*/true); });
}

void Tool::StepUp() const {
    GetUIForm<Form>([](Form& form) { form.ActiveChatScroll()->StepUp(); });
}

void Tool::RefreshSquadChat(ISquadChat::Messages messages, Callback<void()> callback) {
    GetUIForm<Form>([&](Form& form) { form.UpdateActiveChatScrollList(messages, std::move(callback)); });
}

void Tool::RefreshGlobalChat(IGlobalChat::Messages messages, Callback<void()> callback) {
    GetUIForm<Form>([&](Form& form) { form.UpdateActiveChatScrollList(messages, std::move(callback)); });
}

} // namespace orvanta
