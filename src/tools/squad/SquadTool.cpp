/*
 * Keeps the squad screen in step with the model, and picks between the form for joining a squad
 * and the one for running it. InitSquadData makes that choice and asks the loader for the details;
 * when they arrive, SquadInfoLoaded closes the waiting box, fills the form through ShowSquad and
 * then loads the chat. Listen ties the model, queue, loader and chat events to the methods here,
 * and the forms' own events are subscribed as each form is set up. _isConnecting is shared between
 * them and marks a command whose answer is still awaited.
 */
#include "tools/squad/SquadTool.h"

#include "app/root/App.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/campaign/InvasionCampaignHelper.h"
#include "features/chat/ChatMuteHelper.h"
#include "features/chat/ChatsHelper.h"
#include "features/skins/SkinsHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "features/squad/SquadHelper.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexSquadRoom.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/DonationActions.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/ChatMessage.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/chat/FullScreenChatTool.h"
#include "tools/dialogs/BuyForSpiceTool.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/profile/UserProfileTool.h"
#include "tools/squad/InviteToSquadTool.h"
#include "tools/squad/SquadLevelsTool.h"
#include "ui/chat/UIChatMessageWidget.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/squad/SquadPlates.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = SquadTool;
using Texts = GlobalConstants::FormSquadControlConstants;

Ref<Tool> SquadTool::Create(MapView* view, MapObject* squadBuilding) {
    return Create(view, squadBuilding, {});
}

// The factory gets the view, the building and the options from here and supplies the two helpers
// that the constructor also takes.
Ref<Tool> SquadTool::Create(MapView* view, MapObject* squadBuilding, OptionalParams params) {
    return FactorySlot<Tool>().Create(view, Handle<MapObject>(squadBuilding), std::move(params));
}

// Reads back what Save wrote: an object id, with 0 standing for no building. Without a building
// the tool exists, but InitSquadData shows no form.
Ref<Tool> SquadTool::GetTool(MapView* view, const Value& data) {
    return Create(view, data.AsInt() ? view->GetObjOrAsteroidById(data.ToInt()) : nullptr);
}

SquadTool::SquadTool(MapView* view, Handle<MapObject> squad, OptionalParams params, ChatsHelper& chats,
                     SquadHelper& squadHelper)
    : ToolBase(view)
    , _squad(std::move(squad))
    , _optionalParams(std::move(params))
    , _chats(chats)
    , _squadHelper(squadHelper) {
    _supportOwnBackHandler = true;
}

SquadTool::~SquadTool() = default;

Value SquadTool::Save() {
    return _squad ? _squad->ObjectId() : 0;
}

// ---- Life

Task<> SquadTool::SetupTool(CancellationToken cancellationToken) {
    // The base has to be ready before any form is set up, and the tool may have been destroyed
    // during the wait, hence the check that follows.
    co_await ToolBase::SetupTool(cancellationToken);
    if (IsDestroying()) co_return;
    // InitSquadData does nothing until this is set, so calls that come in during the wait above
    // are harmless, and the flag must be raised before the call below.
    _initialized = true;
    InitSquadData(/*force=*/false);
    const std::string& player = Holder::UserInfo->userName();
    const bool hasEvent = SquadTasksHelper::SquadEventGuiIsVisible(player, SquadTasksHelper::GetEventSquadId(player));
    // The tournament table is loaded early for a player in a squad whose event is visible; the
    // building is tested because its code and id are needed.
    if (Holder::LibModel->IsInSquad() && hasEvent && _squad)
        SquadTasksHelper::LoadSquadTournamentTable(_squad->Code(), _squad->ObjectId());
}

void SquadTool::AddAllForms() {
    CreateFormProxy<ControlForm>();
    CreateFormProxy<JoinForm>();
}

// Connects or disconnects according to the flag, with one list for both, so an event added here is
// also let go again.
void SquadTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    // The building and the view are of general types; these two events exist on the squad building
    // and the builder view, so they are wired if the casts succeed.
    if (auto* hall = dynamic_cast<SquadBuilderMapObject*>(_squad.Get()))
        wire(hall->RequestExpiredCallback, &Tool::RequestExpired);
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) wire(base->InfoUnitDonated, &Tool::UnitDonated);
    wire(View()->StatsChanged, &Tool::StatsChanged);
    wire(Holder::LibModel->SquadEventTournamentDataRefreshed, &Tool::SetupEventPlate);
    wire(OnlineStateManager::Instance().NotifyOnlineChecked, &Tool::OnlineChecked);
    wire(Holder::SyncQueue->NotifyOnlyErrorsCallback, &Tool::ServerHasRefused);
    wire(Holder::App->ScanOrSquadCreateFailureCallback, &Tool::SquadIsNotCreated);
    wire(SquadHelper::OnUserOnlineStateChangedEvent, &Tool::OnUserChanged);
    // This is how the request made by InitSquadData comes back.
    wire(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &Tool::SquadInfoLoaded);
    if (listen)
        _chats.RegisterToSquadChat(*this);
    else
        _chats.DeregisterFromSquadChat(*this);
}

// The popup and the arrow belong to the bare form, so they are cleared before another tool covers
// it.
Task<> SquadTool::AddChildTool(Ref<ToolBase> child) {
    GetUIForm<ControlForm>([](ControlForm& form) { form.HideDonateFragmentsInfoPopupInstantly(); });
    _arrow.Cancel();
    return ToolBase::AddChildTool(std::move(child));
}

// Called while the child still exists, which is why the text typed in the full-screen chat can be
// read from it and put into the small chat's input. The opposite way is in SubscribeToChat, where
// the text is handed to the full-screen chat.
void SquadTool::OnBeforeChildRemoved(ToolBase& child) {
    RefreshSquadEventTasksCounter();
    ControlRequestsButtonsTypeVisibility();
    const auto* chat = dynamic_cast<FullScreenChatTool*>(&child);
    if (!chat) return;
    GetUIForm<ControlForm>(
        [this, text = chat->GetInputMessage(UIFormChat::ChatScrollMode::SquadChat)](ControlForm& form) {
            ShowSquad(form); // Applicants may have been accepted there.
            form.ReinitFilters();
            form.RestoreMessage(text);
            form.HideDonateFragmentsInfoPopupInstantly();
        });
}

void SquadTool::Destroy(bool stopAllJobs) {
    // A second call returns here, so the clean-up runs once.
    if (IsDestroying()) return;
    KillAllJobs();
    _chatActions.HideInfo();
    // The view is held by a Ref taken before the base is destroyed, because the main tool's
    // counters are refreshed through it afterwards.
    const Ref<MapView> view(View());
    ToolBase::Destroy(stopAllJobs);
    const Ref<MainBuilderTool> root = view ? As<MainBuilderTool>(view->ActiveTool()) : nullptr;
    if (!root) return;
    root->UpdateNewMessagesCounter();
    root->UpdateSquadButton();
}

void SquadTool::ServerHasRefused() {
    // Closes a child if it is a message box, such as the waiting one; tools of another kind stay
    // open.
    if (dynamic_cast<MessageBoxTool*>(ChildTool().get())) RemoveChildTool(false);
    _isConnecting = false;
    KillAllJobs();
    LibModel& model = *Holder::LibModel;
    // A search still marked as loading would wait for an answer that the error has replaced, so
    // its results are reset. Finished results are kept.
    if (model.SquadsSearchRandomLoadingState == LoadingStateEnum::LOADING) model.ResetSquadsFindToJoinResults();
}

// Only a name that is taken is refused, and the form stays open for another one.
void SquadTool::SquadIsNotCreated() {
    // This must be read first, as ServerHasRefused clears _isConnecting. The squad test tells
    // creating apart from other commands: a promotion also waits with the flag set, but its sender
    // is in a squad.
    const bool wasCreating = _isConnecting && !Holder::LibModel->IsInSquad();
    ServerHasRefused();
    if (wasCreating) ShowMessage(L10N::GetLocalizedL10NInfo("squad_name_taken"));
}

void SquadTool::RequestExpired() {
    if (dynamic_cast<BuyForSpiceTool*>(ChildTool().get())) RemoveChildTool(false);
    UpdateRequestsButton();
}

// ---- Which form

void SquadTool::RefreshSquadData() {
    // A refresh may be asked for while the tool is closing or not yet attached to a parent; both
    // are ignored. Otherwise the loader is told to force the request.
    if (!IsDestroying() && ParentTool()) InitSquadData(/*force=*/true);
}

// Closes the child tool and shows the form that fits the player now. The basic info decides, not
// the details, because those may still be on their way.
void SquadTool::InitSquadData(bool force) {
    if (!_squad || !_initialized) return;
    _isConnecting = false;
    RemoveChildTool(false);
    if (!Holder::LibModel->OurSquadBasicInfo()) {
        SetupUIForm<JoinForm>(std::bind_front(&Tool::SetupFormSearchJoinCreateSquad, this));
        return GetFormProxy<JoinForm>()->ShowModal();
    }
    SetupUIForm<ControlForm>(std::bind_front(&Tool::SetupFormSquadControl, this));
    GetFormProxy<ControlForm>()->ShowModal();
    // The join form is hidden after the control form has been shown, for a player who has just got
    // into a squad.
    GetFormProxy<JoinForm>()->Hide();
    // Asked for last, when the form is set up and can receive the answer.
    SquadDataLoaderHelper::Instance().GetSquadInfo(force, {});
}

// Subscribes first and then puts the form into its waiting state. The details may be null or old
// here; ShowSquad fills in the real ones when SquadInfoLoaded runs.
void SquadTool::SetupFormSquadControl(ControlForm& form) {
    Subscribe(form.OnCloseEvent, &Tool::CloseSquadHandler);
    Subscribe(form.OnSquadInfoEvent, &Tool::OurSquadInfo);
    Subscribe(form.OnSquadLevelEvent,
              [this](const UIEventArgs&) { AddSquadLevelsTool(Holder::LibModel->OurSquadInfo()); });
    Subscribe(form.OnInviteToSquad,
              [this](const UIEventArgs&) { AddChildTool(FactorySlot<InviteToSquadTool>().Create(View())).Forget(); });
    Subscribe(form.OnProfileEvent,
              [this](std::string name) { AddProfileTool(std::move(name), "", /*showViewSquadButton=*/true); });
    Subscribe(form.OnVisitEvent, &Tool::VisitHandler);
    Subscribe(form.OnCommanderMessageEvent, &Tool::CommanderMessageHandler);
    Subscribe(form.OnMessageEvent, &Tool::CommanderMessageHandler);
    SubscribeToEventPlate(form);
    Subscribe(form.OnPlayersInSquadShowInfoEvent, [this](RectTransform* beside) {
        _chatActions.ShowText(*this, *GetForm<ControlForm>(), Texts::PlayersInSquadPopupInfo, beside,
                              /*fromAbove=*/true);
    });
    Subscribe(form.OnSquadNeedFameShowInfoEvent, [this](RectTransform* beside) {
        _chatActions.ShowText(*this, *GetForm<ControlForm>(), Texts::SquadNeedFamePopupInfo, beside,
                              /*fromAbove=*/true);
    });
    SubscribeToMembers(form);
    SubscribeToChat(form);

    form.ClearChatScroll();
    form.ShowLoadingMessageAndHideContent();
    form.UpdateSquadInfoData(Holder::LibModel->OurSquadInfo());
    form.ShowLoadingMessage();
    form.LostApprenticeRequestsPointer->UnlockAndStart();
    form.LostLiveReplaysPointer->UnlockAndStart();
    RefreshSquadEventTasksCounter();
    ControlRequestsButtonsTypeVisibility();
    UpdateRequestsButton();
    UpdateRequestReinforcementTime();
    // The arrow appears if whoever opened the tool asked for it in the options.
    if (_optionalParams.PointArrowToFragmentsButton) CheckHighlights().Forget();
}

void SquadTool::SubscribeToMembers(ControlForm& form) {
    Subscribe(form.OnLeaveSquadEvent, &Tool::SquadLeaveHandler);
    Subscribe(form.OnChangeRoleEvent, &Tool::AskAboutRole);
    Subscribe(form.OnKickEvent, &Tool::AskToKick);
    // The single and the all events share their handlers by pairs; the flag alone tells accepting
    // from rejecting.
    Subscribe(form.OnAcceptMenuEvent, [this](std::string name) { AskAboutApplicant(name, /*accept=*/true); });
    Subscribe(form.OnRejectMenuEvent, [this](std::string name) { AskAboutApplicant(name, /*accept=*/false); });
    Subscribe(form.OnAcceptAllEvent, [this](const UIEventArgs&) { AskAboutAllApplicants(true); });
    Subscribe(form.OnRejectAllEvent, [this](const UIEventArgs&) { AskAboutAllApplicants(false); });
    Subscribe(form.OnSquadWarSetup, &Tool::SquadWarSetupHandler);
    Subscribe(form.OnSquadRequestEvent, &Tool::SquadRequestHandler);
    Subscribe(form.OnSquadCardsFragmentsRequestEvent, &Tool::OnSquadCardsFragmentsRequestEventHandler);
}

void SquadTool::SubscribeToChat(ControlForm& form) {
    using Message = Ref<ChatMessage>;
    Subscribe(form.OnSendMessageEvent,
              [this](std::string text) { _chats.SendMessageToSquadChat(std::move(text), {}).Forget(); });
    Subscribe(form.LoadNextMessagesEvent,
              [this](const UIEventArgs&) { _chats.LoadSquadChatHistory(/*forceLoadNextMessages=*/true).Forget(); });
    Subscribe(form.TranslateMessageClickedEvent,
              [this](Message message) { _chats.TranslateSquadChatMessage(message).Forget(); });
    // A message that has faded out is removed by itself; without a message the whole chat is
    // refreshed.
    Subscribe(form.FadeoutCompletedEvent, [this](Message message) {
        if (message)
            _chats.RemoveSquadChatMessageAfterFadeout(message);
        else
            _chats.RefreshSquadChat();
    });
    Subscribe(form.OnMuteEvent, &Tool::AskToMute);
    Subscribe(form.OnDonateChatMessageEvent, [this](Message message) { ChatActions::Donate(*this, message); });
    Subscribe(form.ReplayClickedEvent, [this](Message message) { ChatActions::PlayReplay(*this, *message); });
    Subscribe(form.DonateCardFragmentInfoEvent, [this](UIChatMessageWidget* row) {
        _chatActions.ShowDonationInfo(*this, *GetForm<ControlForm>(), *row);
    });
    Subscribe(form.OnWatchLiveReplay,
              [](Ref<SquadMember> member) { ChatActions::WatchLive(member->name, member->uid); });
    Subscribe(form.ChatFullScreenEvent, [this](const UIEventArgs&) {
        AddChildTool(FullScreenChatTool::Create(View(), {.Chat = UIFormChat::ChatScrollMode::SquadChat,
                                                         .ModalInitMessage = GetForm<ControlForm>()->InputText()}))
            .Forget();
    });
}

// ---- The details are there.

void SquadTool::SquadInfoLoaded() {
    // Under the full-screen chat the form is left alone; OnBeforeChildRemoved calls ShowSquad when
    // that chat closes. The player may also have left the squad before the answer came.
    if (dynamic_cast<FullScreenChatTool*>(ChildTool().get()) || !Holder::LibModel->IsInSquad()) return;
    if (New<RefreshDonateLimitAction>()->ExecuteAction()) View()->SendActions(/*notifyNow=*/true);
    // The exchange reads and clears the flag in one step, so a second report finds it false.
    if (std::exchange(_isConnecting, false)) RemoveChildTool(false); // What the player has opened himself stays.
    if (!Holder::LibModel->OurSquadInfo()) return;
    SetupUIForm<ControlForm>([this](ControlForm& form) { // The chat fills the form, so it waits for it.
        ShowSquad(form);
        _chats.LoadSquadChatHistory(/*forceLoadNextMessages=*/false).Forget();
    });
}

// Online states and order are written into the squad before the form reads it; done later, they
// would not show until the next refresh.
void SquadTool::ShowSquad(ControlForm& form) {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    if (!squad) return;
    form.EventPlate->SetupSquadPlateVisualStyle(InvasionCampaignHelper::GetSquadRewardProgress());
    UpdateSquadMembersStatus();
    squad->SortSquadMembers();
    form.UpdateSquadInfoData(squad);
    UpdateRequestsButton();
    SetupEventPlate();
}

void SquadTool::UpdateSquadMembersStatus() {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    if (!squad) return;
    const auto& present = Holder::HalvexSquadRoom->UsersRepository();
    // The room may know a member by name or by uid, so either counts. The player himself is online
    // whether or not the room lists him.
    for (const Ref<SquadMember>& member : squad->members)
        member->online_status = present.contains(member->name) || present.contains(member->uid) ||
                                Holder::UserInfo->CheckOurNameOrUid(member->name);
}

void SquadTool::StatsChanged() {
    const int32_t level = Holder::UserInfo->level;
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    // The new level is stored within the test. If it goes from 30 to 31, the exchange returns 30
    // and the list is sorted again; the next call gets 31 back and stops. Without a squad the
    // exchange is not reached, so the change is still noticed once the squad is there.
    if (!squad || std::exchange(_ownLevel, level) == level) return;
    squad->SortSquadMembers(); // This also notes his new level.
    UpdateUserStatus();
}

void SquadTool::OnlineChecked() {
    GetUIForm<ControlForm>([](ControlForm& form) { form.LostRequestPointer->UnlockAndStart(); });
    UpdateUserStatus();
}

// The states are renewed in the model first, then the list takes its data from there and redraws.
void SquadTool::UpdateUserStatus() {
    GetUIForm<ControlForm>([this](ControlForm& form) {
        UpdateSquadMembersStatus();
        form.UpdateScrollMembersData(Holder::LibModel->OurSquadInfo());
        form.UpdateScrollSquadMembers();
    });
}

// ---- Where it leads

void SquadTool::OurSquadInfo() {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    const Ref<SquadBasicInfo> own = Holder::LibModel->OurSquadBasicInfo();
    // Details that are absent, or that belong to another squad than the basic info names, are not
    // shown; the form is set up again, which also asks the loader.
    if (!squad || !own || squad->id != own->id) return InitSquadData(/*force=*/false);
    RemoveChildTool(false);
    if (OpenLoginCheck()) AddSquadInfoTool(squad);
}

void SquadTool::VisitHandler(std::string name) {
    // The first click sets the flag and goes on; further clicks find it set and return, so a
    // double click starts one visit.
    if (std::exchange(_visitClicked, true)) return;
    Visit(name, name, /*isBot=*/false, /*squadwarBase=*/false, /*squad_id=*/-1);
}

void SquadTool::AskToMute(std::string name) {
    ChatActions::AskToMute(*this, name, /*forGood=*/Feature::SaveToPrefMutedPlayersInSquadChat(),
                           Owned(this, [this, name] {
                               // The mute is stored before the history is loaded again, so that
                               // the reload already finds it. In between, the form shows that it
                               // is loading.
                               ChatMuteHelper::MuteInSquadChat(name);
                               GetUIForm<ControlForm>([](ControlForm& form) {
                                   form.ClearChatScroll();
                                   form.ShowLoadingMessage();
                               });
                               _chats.LoadSquadChatHistory(/*forceLoadNextMessages=*/false).Forget();
                           }));
}

// ---- The chat

bool SquadTool::SquadChatMessageAllowedBuyFilters(const ChatMessage& msg) const {
    const ControlForm* form = GetForm<ControlForm>();
    return form && form->AllowedByChatFilters(msg);
}

void SquadTool::SquadChatJumpTo(int32_t index) {
    GetUIForm<ControlForm>([index](ControlForm& form) { form.ChatScrollList->JumpTo(index); });
}

void SquadTool::SquadChatScrollTo(int32_t index) {
    GetUIForm<ControlForm>([index](ControlForm& form) { form.ChatScrollList->ScrollTo(index, /*smooth=*/true); });
}

void SquadTool::SquadChatStepUp() {
    GetUIForm<ControlForm>([](ControlForm& form) { form.ChatScrollList->StepUp(); });
}

void SquadTool::SquadChatMessageFadeout(const Ref<ChatMessage>& msg) {
    GetUIForm<ControlForm>([&msg](ControlForm& form) { form.FadeoutChatMessage(msg); });
}

void SquadTool::OnlineUpdated(const std::string&, bool ourMessageHandled) {
    // A message of our own may have been a request, so the button's cost and state are worked out
    // again.
    if (ourMessageHandled) UpdateRequestsButton();
    GetUIForm<ControlForm>([](ControlForm& form) {
        form.EventPlate->SetupSquadPlateVisualStyle(InvasionCampaignHelper::GetSquadRewardProgress());
        form.UpdateScrollSquadMembers();
    });
    SetupEventPlate();
}

// Renews the members' states and hands the messages to the list, passing along what must wait
// until the list has been updated.
void SquadTool::RefreshSquadChat(ISquadChat::Messages messages, Callback<void()> callback) {
    UpdateUserStatus();
    const auto shown = [this, told = std::move(callback)] {
        // The list may finish after the tool has begun to close; the caller's callback is then not
        // called.
        if (IsDestroying()) return;
        told();
        // The pointer to lost requests starts once the online states are settled; while they are
        // dirty, OnlineChecked starts it later.
        if (!OnlineStateManager::Instance().Dirty)
            GetUIForm<ControlForm>([](ControlForm& form) { form.LostRequestPointer->UnlockAndStart(); });
    };
    GetUIForm<ControlForm>([&](ControlForm& form) { form.UpdateChatScrollList(messages, Owned(this, shown)); });
}

} // namespace orvanta
