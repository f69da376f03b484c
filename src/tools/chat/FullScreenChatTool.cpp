/*
 * Runs the chat form, modal or as a panel, and stands between it and the chat service.
 * SetupFormChat connects the form's events; when the form changes its mode or chat, the handlers
 * first copy the change into _options and then ask the service to load or refresh. The service
 * answers through the ISquadChat and IGlobalChat methods, which pass messages and scroll orders
 * back to the form. Which chat is served, and whether any is, follows from _options, so it must be
 * up to date before a handler asks.
 */
#include "tools/chat/FullScreenChatTool.h"

#include "app/root/AppGlobalState.h"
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
#include "features/squad/OnlineStateManager.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "model/world/LibModel.h"
#include "sync/commands/SquadActions.h"
#include "sync/records/ChatMessage.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/profile/UserProfileTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "ui/chat/UIChatMessageWidget.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/FormUtility.h"
#include "ui/scroll/UIScrollList.h"
#include "views/map/MapView.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

using Tool = FullScreenChatTool;

Ref<Tool> FullScreenChatTool::Create(MapView* view, Options options) {
    return FactorySlot<Tool>().Create(view, std::move(options));
}

FullScreenChatTool::FullScreenChatTool(MapView* view, Options options, ChatsHelper& chats, GameCamera& camera)
    : ToolBase(view)
    , _options(std::move(options))
    , _chats(chats)
    , _camera(camera) {}

FullScreenChatTool::~FullScreenChatTool() = default;

// GetToolFromObject reads the same four keys, so the two must change together. The modes are
// stored as numbers, so reordering either enum changes the meaning of saved data. Just the draft
// of the current chat is kept; one begun in the other chat is not.
Value FullScreenChatTool::Save() {
    return New<Dictionary>(Dictionary{{"form_mode", static_cast<int32_t>(_options.Mode)},
                                      {"chat_mode", static_cast<int32_t>(_options.Chat)},
                                      {"modal", _options.IsModal},
                                      {"modal_init_message", GetInputMessage(_options.Chat)}});
}

// Without a view or a dictionary this logs an error and returns null, so the caller must be ready
// for no tool. The saved draft returns as ModalInitMessage, which SetupFormChat puts back into a
// modal form.
Ref<Tool> FullScreenChatTool::GetToolFromObject(MapView* view, const Value& data) {
    const Dictionary* saved = data.AsDictionary();
    if (view && saved) {
        return Create(view, {.Chat = ChatMode((*saved)["chat_mode"].ToInt()),
                             .ModalInitMessage = (*saved)["modal_init_message"].ToText(),
                             .Mode = FormMode((*saved)["form_mode"].ToInt()),
                             .IsModal = (*saved)["modal"].ToBool()});
    }
    zoLog::Error("FullScreenChatTool", "GetToolFromObject -> there is nothing to restore");
    return nullptr;
}

// ---- Life

Task<> FullScreenChatTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    // The tool may have been destroyed during the wait above. The squad's data is requested just
    // for a player who has a squad; its arrival leads to SquadInfoLoaded and so to the chat
    // history.
    if (!IsDestroying() && Holder::LibModel->OurSquadBasicInfo())
        SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/false, {});
}

// Runs with true to subscribe and with false to undo the same list. The tool registers with both
// chats whichever one is shown, and SquadChatIsAvailable and GlobalChatIsAvailable tell the
// service which is on display.
void FullScreenChatTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(OnlineStateManager::Instance().NotifyOnlineChecked, &Tool::OnlineChecked);
    wire(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &Tool::SquadInfoLoaded);
    wire(_camera.CameraModeChanged, &Tool::CameraModeChanged);
    if (listen)
        _chats.RegisterToGlobalChat(*this);
    else
        _chats.DeregisterFromGlobalChat(*this);
    if (listen)
        _chats.RegisterToSquadChat(*this);
    else
        _chats.DeregisterFromSquadChat(*this);
}

void FullScreenChatTool::SquadInfoLoaded() {
    _chats.LoadSquadChatHistory(/*forceLoadNextMessages=*/false).Forget();
}

void FullScreenChatTool::OnlineChecked() {
    // Tests the chosen chat and not SquadChatIsAvailable, so the form is told even while it is
    // hidden.
    if (_options.Chat == ChatMode::SquadChat) GetUIForm<Form>(&Form::UnlockLostRequestPointerAndStart);
}

void FullScreenChatTool::CameraModeChanged(CameraMode mode) {
    // The form is active just in the builder with the normal camera. In any other camera mode, or
    // outside the builder, its whole scene object is switched off.
    SetChatFormActivity(Holder::AppGlobalState->AppState == AppState::Builder && mode == CameraMode::Normal);
}

Task<> FullScreenChatTool::AddChildTool(Ref<ToolBase> child) {
    // The popup is taken away before the child comes on top, or it would stay open beneath it.
    GetUIForm<Form>([](Form& form) { form.HideDonateFragmentsInfoPopupInstantly(); });
    return ToolBase::AddChildTool(std::move(child));
}

void FullScreenChatTool::Destroy(bool stopAllJobs) {
    // A second call does nothing. On the first, a bubble still loading is cancelled before the
    // base class takes the tool down.
    if (IsDestroying()) return;
    _chatActions.HideInfo();
    ToolBase::Destroy(stopAllJobs);
}

void FullScreenChatTool::SetChatFormActivity(bool active) {
    GetUIForm<Form>([active](Form& form) {
        // Marked on hiding as well as on showing, so the lists are not taken as current after a
        // time in which the form was inactive.
        form.MarkAllScrollsNeedToRefresh();
        form.GetSceneObject().SetActive(active);
    });
}

std::string FullScreenChatTool::GetInputMessage(ChatMode chat) const {
    const Form* form = GetForm<Form>();
    // Before the form exists, the draft is still the text the tool was created with. A save at
    // that moment therefore keeps it.
    return form ? form->DraftFor(chat) : _options.ModalInitMessage;
}

void FullScreenChatTool::UpdateJoinSquadButton() {
    const Ref<MainBuilderTool> root = As<MainBuilderTool>(View()->ActiveTool());
    // The button is grey while the main tool says that the squad is not available. When another
    // tool is active there is nobody to ask, and the button stays as it was.
    if (root) GetUIForm<Form>([&](Form& form) { form.SetJoinSquadButtonGrayscale(!root->SquadIsAvailable()); });
}

// ---- The form

void FullScreenChatTool::AddAllForms() {
    const Ref<UIFormProxy> proxy = RegisterProxy<Form>(std::bind_front(&Tool::SetupFormChat, this));
    if (_options.IsModal)
        proxy->ShowModal();
    else
        proxy->Show("MainCanvas");
}

// Events are connected before the starting modes are applied, so the form's own reports of those
// modes already reach ChatModeChanged and FormModeChanged.
void FullScreenChatTool::SetupFormChat(Form& form) {
    using Message = Ref<ChatMessage>;
    ChatActions::Serve(*this, form);
    Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(form.ChatModeChangedEvent, &Tool::ChatModeChanged);
    Subscribe(form.FormModeChangedEvent, &Tool::FormModeChanged);
    Subscribe(form.FullScreenButtonClickedEvent, &Tool::FullScreenButtonClicked);
    Subscribe(form.ShowHideFormButtonClickedEvent, &Tool::ShowOrHide);
    Subscribe(form.JumpToChatStartEvent,
              [this](const UIEventArgs&) { GetForm<Form>()->ActiveChatScroll()->JumpTo(0); });
    Subscribe(form.OnSendMessageEvent, [this](std::string text) { Send(std::move(text)).Forget(); });
    Subscribe(form.LoadNextMessagesEvent, [this](const UIEventArgs&) { LoadChatHistory(true); });
    Subscribe(form.OnDonateChatMessageEvent, [this](Message message) { ChatActions::Donate(*this, message); });
    Subscribe(form.ReplayClickedEvent, [this](Message message) { ChatActions::PlayReplay(*this, *message); });
    Subscribe(form.DonateCardFragmentInfoEvent,
              [this](UIChatMessageWidget* row) { _chatActions.ShowDonationInfo(*this, *GetForm<Form>(), *row); });
    // An event without a message asks for a plain refresh of the squad chat, since there is no
    // single entry to remove.
    Subscribe(form.FadeoutCompletedEvent, [this](Message message) {
        if (message)
            _chats.RemoveSquadChatMessageAfterFadeout(message);
        else
            _chats.RefreshSquadChat();
    });
    Subscribe(form.TranslateMessageClickedEvent, [this](Message message) {
        (GlobalChatIsAvailable() ? _chats.TranslateGlobalChatMessage(message)
                                 : _chats.TranslateSquadChatMessage(message))
            .Forget();
    });
    Subscribe(form.JoinSquadEvent, [this](const UIEventArgs&) {
        if (const auto root = As<MainBuilderTool>(View()->ActiveTool())) root->OnSquadHandler();
    });
    Subscribe(form.OnAcceptMenuEvent, [this](std::string name) { AskAboutApplicant(name, /*accept=*/true); });
    Subscribe(form.OnRejectMenuEvent, [this](std::string name) { AskAboutApplicant(name, /*accept=*/false); });
    Subscribe(form.OnMuteEvent, &Tool::AskToMute);
    // Applying _options directly would let a report raised by one setter change a value that the
    // next setter still has to apply.
    const Options options = _options; // Each change of the form is told back.
    // Comes before the modes are set, because ChatModeChanged loads nothing when the scroll does
    // not need a refresh.
    form.MarkAllScrollsNeedToRefresh();
    form.SetIsModal(options.IsModal);
    form.SetMode(options.Mode);
    form.SetChatMode(options.Chat);
    // A panel ignores the starting draft even when one is given.
    if (options.IsModal && !options.ModalInitMessage.empty()) form.RestoreMessage(options.ModalInitMessage);
    UpdateJoinSquadButton();
    if (options.IsModal)
        form.SetAnchorsNoStretch(FormUtility::GetNormalizedScreenSize());
    else
        form.RemoveAnimator();
}

void FullScreenChatTool::ChatModeChanged() {
    Form& form = *GetForm<Form>();
    // Stored first, since the availability checks below and in the methods called here read
    // _options and not the form.
    _options.Chat = form.ChatMode();
    ControlCanSendMessage();
    // A hidden form loads nothing. The mark stays behind and makes the scroll refresh when it is
    // next needed.
    if (ChatFormIsHidden()) return form.MarkAllScrollsNeedToRefresh();
    if (!form.NeedToRefreshScroll()) return;
    form.ShowRefreshMessagesChatScroll();
    // Turning to the global chat asks for its history, while the squad chat is just refreshed; its
    // history is requested when the squad's data arrives.
    if (GlobalChatIsAvailable())
        LoadChatHistory(/*forceLoadNextMessages=*/false);
    else
        RefreshChat();
}

// Handles each change of size or visibility. For example, ShowOrHide on a Normal form sets Hidden;
// this stores Hidden, finds the form hidden and marks the scrolls. The next press sets Normal, and
// then the chat is refreshed.
void FullScreenChatTool::FormModeChanged() {
    Form& form = *GetForm<Form>();
    // A panel shares its canvas with other forms, so it is moved to the end of its siblings, which
    // draws it over them.
    if (!_options.IsModal) form.GetTransform().SetLastSibling();
    _options.Mode = form.Mode();
    if (ChatFormIsHidden())
        form.MarkAllScrollsNeedToRefresh();
    else
        RefreshChat();
}

void FullScreenChatTool::FullScreenButtonClicked() {
    Form& form = *GetForm<Form>();
    if (_options.Mode == FormMode::None || !form.NeedToRefreshScroll()) return;
    form.ShowRefreshMessagesChatScroll();
    RefreshChat();
}

// Switches between Normal and Hidden. In FullScreen or None a press changes nothing, and without
// the login check passed the mode is not even looked at.
void FullScreenChatTool::ShowOrHide() {
    if (!OpenLoginCheck()) return;
    Form& form = *GetForm<Form>();
    if (form.Mode() == FormMode::Normal)
        form.SetMode(FormMode::Hidden);
    else if (form.Mode() == FormMode::Hidden)
        form.SetMode(FormMode::Normal);
}

void FullScreenChatTool::LoadChatHistory(bool forceLoadNextMessages) {
    // Once the form is known to be on display, a chat that is not the global one is served as the
    // squad's. Without this test a hidden form would fall to the squad chat too.
    if (ChatFormIsHidden()) return;
    GetUIForm<Form>(&Form::UpdateFormElementsActivity);
    (GlobalChatIsAvailable() ? _chats.LoadGlobalChatHistory(forceLoadNextMessages)
                             : _chats.LoadSquadChatHistory(forceLoadNextMessages))
        .Forget();
}

void FullScreenChatTool::RefreshChat() {
    if (ChatFormIsHidden()) return;
    GetUIForm<Form>(&Form::UpdateFormElementsActivity);
    if (GlobalChatIsAvailable())
        _chats.RefreshGlobalChat();
    else
        _chats.RefreshSquadChat();
}

void FullScreenChatTool::ControlCanSendMessage() {
    GetUIForm<Form>([](Form& form) { form.ControlAvailableTimeToSendMessage(); });
}

// The squad chat has no limit on sending here. For the global chat the sending state is updated
// before the message leaves, and the form's control follows once sending has finished.
Task<> FullScreenChatTool::Send(std::string text) {
    if (SquadChatIsAvailable()) co_return co_await _chats.SendMessageToSquadChat(std::move(text), {});
    CanSendGlobalChatMessageHelper::SendMsgGlobalChatUpdateState();
    co_await _chats.SendMessageToGlobalChat(std::move(text), {});
    ControlCanSendMessage();
}

void FullScreenChatTool::AskAboutApplicant(const std::string& name, bool accept) {
    // The name is copied into the callback, as the reference ends long before the player answers.
    // Owned ties the callback to this tool.
    ChatActions::AskAboutApplicant(*this, name, accept,
                                   Owned(this, [this, name, accept] { AnswerApplicant(name, accept); }));
}

void FullScreenChatTool::AnswerApplicant(const std::string& name, bool accept) {
    const MapObject* hall = View()->FindSquad();
    // The command is given to the squad's building, so without one on the map no answer can be
    // sent.
    if (!hall) return;
    const std::vector<std::string> names{name};
    const Ref<ActionBase> answer = accept ? Ref<ActionBase>(CommandOn<SquadAcceptInviteAction>(*hall, names))
                                          : Ref<ActionBase>(CommandOn<SquadRejectInviteAction>(*hall, names));
    // When the action is refused the player sees a message, and nothing is sent or reloaded.
    if (!ExecuteAction(answer, /*showMessage=*/true)) return;
    // The answer goes out at once, ahead of the forced reload, or the reload could bring the
    // applicant back.
    View()->SendActions(/*notifyNow=*/true);
    SquadDataLoaderHelper::Instance().GetSquadInfo(/*force=*/true, {}); // Without the applicant, his entry goes.
}

void FullScreenChatTool::AskToMute(Form::Sender sender) {
    const std::string name = sender.Name;
    ChatActions::AskToMute(*this, name, /*forGood=*/Feature::SaveToPrefMutedPlayersInChat(), Owned(this, [this, name] {
        // The chat is looked up when the player confirms, not when the question was asked. Each
        // chat has its own way to mute, and the history is then loaded again so that the list
        // takes the mute into account.
        if (GlobalChatIsAvailable())
            ChatMuteHelper::Mute(name);
        else
            ChatMuteHelper::MuteInSquadChat(name);
        GetUIForm<Form>(&Form::ShowRefreshMessagesChatScroll);
        LoadChatHistory(/*forceLoadNextMessages=*/false);
    }));
}

// ---- What the chat service asks for

void FullScreenChatTool::SquadChatMarkNeedToRefresh() {
    GetUIForm<Form>([](Form& form) { form.MarkSquadChatScrollsNeedToRefresh(); });
}

void FullScreenChatTool::GlobalChatMarkNeedToRefresh() {
    GetUIForm<Form>([](Form& form) { form.MarkGlobalChatScrollsNeedToRefresh(); });
}

bool FullScreenChatTool::SquadChatMessageAllowedBuyFilters(const ChatMessage& msg) const {
    const Form* form = GetForm<Form>();
    // Without a form there are no filters to ask, and the message counts as not allowed.
    return form && form->AllowedByChatFilters(msg);
}

void FullScreenChatTool::SquadChatMessageFadeout(const Ref<ChatMessage>& msg) {
    // Skipped just when the form is hidden and the squad chat is not chosen. A hidden form set to
    // the squad chat still gets the fadeout, and so does a visible one showing the global chat.
    if (ChatFormIsHidden() && _options.Chat != ChatMode::SquadChat) return;
    GetUIForm<Form>([&msg](Form& form) { form.FadeoutChatMessage(msg); });
}

// Like the two methods below, this addresses the scroll of the named chat, even if the other chat
// is on display.
void FullScreenChatTool::JumpTo(ChatMode chat, int32_t index) const {
    GetUIForm<Form>([=](Form& form) { form.ChatScroll(chat)->JumpTo(index); });
}

void FullScreenChatTool::ScrollTo(ChatMode chat, int32_t index) const {
    GetUIForm<Form>([=](Form& form) { form.ChatScroll(chat)->ScrollTo(index, /*smooth=*/true); });
}

void FullScreenChatTool::StepUp(ChatMode chat) const {
    GetUIForm<Form>([=](Form& form) { form.ChatScroll(chat)->StepUp(); });
}

// The messages go to the active scroll, whichever chat it belongs to, so this is meant for the
// time when SquadChatIsAvailable is true. The callback is handed on to the form, not called here.
void FullScreenChatTool::RefreshSquadChat(ISquadChat::Messages messages, Callback<void()> callback) {
    GetUIForm<Form>([&](Form& form) { form.UpdateActiveChatScrollList(messages, std::move(callback)); });
}

void FullScreenChatTool::RefreshGlobalChat(IGlobalChat::Messages messages, Callback<void()> callback) {
    GetUIForm<Form>([&](Form& form) { form.UpdateActiveChatScrollList(messages, std::move(callback)); });
}

} // namespace orvanta
