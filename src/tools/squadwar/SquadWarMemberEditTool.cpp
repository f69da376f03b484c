/*
 * Runs the window on one war member, where his units can be donated, requested or removed, and
 * where he can be attacked or a replay watched. RefreshForm waits for his request message from the
 * chat and fills the whole form; RefreshUnits and RefreshRequestButton redo only their parts,
 * without that wait. The events wired in Listen each pick the smallest of these that suffices. The
 * state they share is _data, whose member record SquadInfoChanged replaces when new squad data
 * comes.
 */
#include "tools/squadwar/SquadWarMemberEditTool.h"

#include "app/signals/ChatSignals.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSelectedMemberInfoConstants.h"
#include "config/texts/FormSelectedObjectConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "features/chat/ChatsHelper.h"
#include "features/squad/OnlineStateManager.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGameChat.h"
#include "net/messages/SquadWarMessages.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/commands/SquadActions.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/records/ChatMessage.h"
#include "sync/records/SquadInfo.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/donations/DonateUnitsTool.h"
#include "tools/squad/SquadRequestTool.h"
#include "ui/army/AvailableTechnologyItem.h"
#include "ui/dialogs/UIFormMessageInputYesNo.h"
#include "ui/replay/ReplayHelper.h"
#include "ui/squadwar/UIFormSelectedMemberInfo.h"
#include "ui/text/AsTyped.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = SquadWarMemberEditTool;
using Form = UIFormSelectedMemberInfo;
using Dialogs = GlobalConstants::DialogStrings;

// GetLastEnteredRequestMessage reads the key under which the form opened by SendRequestDonate
// saves its text; both must use the same one.
static constexpr std::string_view lastMessageKey = GlobalConstants::MESSAGE_INPUT_BOX_LAST_ENTERED_MESSAGE_SQUAD_WAR;

SquadWarMemberEditTool::SquadWarMemberEditTool(MapView* view, ToolSetupData data, ChatsHelper& chats,
                                               HalvexGameChat& chat, SignalBus& signalBus)
    : ToolBase(view)
    , _data(std::move(data))
    , _chats(chats)
    , _chat(chat)
    , _signalBus(signalBus) {}

SquadWarMemberEditTool::~SquadWarMemberEditTool() = default;

Ref<Tool> SquadWarMemberEditTool::Create(MapView* view, ToolSetupData data) {
    return FactorySlot<Tool>().Create(view, std::move(data));
}

namespace {
// Wraps the setup data in a counted object, so that a Value can carry it from Save to GetTool.
struct SavedData : RefCounted {
    explicit SavedData(Tool::ToolSetupData data) : Data(std::move(data)) {}
    Tool::ToolSetupData Data;
};
} // namespace

Value SquadWarMemberEditTool::Save() {
    return Value(New<SavedData>(_data));
}

Ref<Tool> SquadWarMemberEditTool::GetTool(MapView* view, const Value& data) {
    const auto* saved = data.AsObject<SavedData>();
    // Data that is not a SavedData gives no tool.
    return saved ? Create(view, saved->Data) : nullptr;
}

void SquadWarMemberEditTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(SquadDataLoaderHelper::Instance().SquadDataLoadingComplete, &Tool::SquadInfoChanged);
    wire.Signal<ChatNewSquadMessageSignal>(_signalBus, &Tool::NewMessageHandler);
    auto* base = dynamic_cast<BuilderMapView*>(View());
    // The timer, online and battle events exist only on a base's view. On another view the tool
    // still follows squad data and chat.
    if (!base) return;
    wire(base->OnlineUpdatedForUid, &Tool::OnlineUpdated);
    wire(base->BuilderTimer, &Tool::RefreshRequestButton);
    wire(base->SquadChanged, &Tool::SquadChanged);
    wire(base->SquadWarBattleCallback, &Tool::SquadWarBattle);
}

// ---- The form

void SquadWarMemberEditTool::AddAllForms() {
    ShowFormModal<Form>(std::bind_front(&Tool::SetupForm, this));
}

void SquadWarMemberEditTool::SetupForm(Form& form) {
    Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(/*stopAllJobs=*/false); });
    Subscribe(form.RemoveEvent, &Tool::AskToRemove);
    Subscribe(form.RequestEvent, [this](const UIEventArgs&) { AskForUnits(); });
    Subscribe(form.DonateEvent, [this](const UIEventArgs&) { ShowDonateUnitsForm().Forget(); });
    Subscribe(form.AttackEvent, [this](const Ref<SquadWarMember>& target) { SquadWarAttack(*target); });
    Subscribe(form.ReplayEvent, [this](const Ref<orvanta::SquadWarAttack>& attack) {
        // The attack comes by reference and may go away with the form, so its ident is copied
        // before Destroy.
        const std::string ident = attack->ident;
        Destroy(/*stopAllJobs=*/false);
        ReplayHelper::instance().PlayReplay(ident, /*squadWar=*/true, /*skipAiVersionCheck=*/false);
    });
    // The loading state covers the wait for the chat history; RefreshForm ends it.
    form.SetLoadingState(true);
    RefreshForm().Forget();
}

Task<> SquadWarMemberEditTool::RefreshForm() {
    const Ref<ChatMessage> request = co_await GetRequestMessage();
    // The tool may have been closed during the wait. _data is read only after it, so a member
    // record replaced meanwhile is the one shown.
    if (IsDestroying()) co_return;
    GetUIForm<Form>([&](Form& form) {
        form.SetLoadingState(false);
        form.Setup(_data.MemberData, _data.Enemy, _data.Type, AsTyped(request ? request->message : ""));
    });
    RefreshUnits();
}

void SquadWarMemberEditTool::RefreshUnits() {
    const SquadWarMember& member = *_data.MemberData;
    const Ref<OnlineAndVersion> online = OnlineStateManager::Instance().GetOnlineByNameOrUid(member.name, member.uid);
    GetUIForm<Form>([&](Form& form) {
        // The flag is true when there is no online record or no room left for donations. Without a
        // record the list of units stays as it was.
        form.CheckDonateButton(!online || online->GetLimitLeft(/*squadWar=*/true) <= 0);
        if (online) form.UpdateDonatedUnitsScroll(GetUnits());
    });
    RefreshRequestButton();
}

void SquadWarMemberEditTool::RefreshRequestButton() {
    // Despite its name, LastDonateRequest is compared as a moment to wait for. At server time 1000
    // with a value of 1300 the form gets 1300; from 1300 on it gets 0.
    const bool isWaiting = SquadBuilderMapObject::LastDonateRequest() > objects::ServerTimeSec();
    GetUIForm<Form>([&](Form& form) {
        form.ShowRequest(SquadBuilderMapObject::FullSquadWar(),
                         isWaiting ? SquadBuilderMapObject::LastDonateRequest() : 0);
    });
}

// Needs an online record for the member, which RefreshUnits checks before it calls.
SquadWarMemberEditTool::Units SquadWarMemberEditTool::GetUnits() const {
    const SquadWarMember& member = *_data.MemberData;
    const Ref<OnlineAndVersion> online = OnlineStateManager::Instance().GetOnlineByNameOrUid(member.name, member.uid);
    Units units;
    for (const auto& [code, count] : online->GetUnits(/*squadWar=*/true)) {
        // Units with a count of zero or less, or with a code the configuration does not know, are
        // left out.
        const Dictionary* unit = count > 0 ? Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code) : nullptr;
        if (!unit) continue;
        const auto item = New<AvailableTechnologyItem>();
        item->class_id = DictionaryUtils::GetIntOrDefault(unit, "class_id", 0);
        item->level = DictionaryUtils::GetIntOrDefault(unit, "level", -1);
        item->code = Strings::ParseInt(code).value_or(0);
        item->SetText(std::to_string(count));
        item->HideInfo = true;
        // Units can be removed only where the window was opened for requesting.
        item->RemoveMode = _data.Type == ActionType::request;
        units.push_back(item);
    }
    return units;
}

// ---- What he has asked for

bool SquadWarMemberEditTool::IsOwnRequest(const ChatMessage& message) const {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    const auto isFrom = [&](const std::string& name) {
        return message.IsItSameRequest(name, /*forSquadWar=*/true, squad->squad_war_id);
    };
    // The squad is tested before isFrom runs, since the lambda reads its war id. A request may
    // carry the member's name or his uid as sender.
    return squad && (isFrom(_data.MemberData->name) || isFrom(_data.MemberData->uid));
}

// The newest one in the squad's chat, or what it would be.
Task<Ref<ChatMessage>> SquadWarMemberEditTool::GetRequestMessage() {
    // Without a squad there is no request, and callers must handle the null.
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    if (!squad) co_return nullptr;
    co_await _chats.LoadSquadChatHistory(/*forceLoadNextMessages=*/false);
    Ref<ChatMessage> newest;
    // Each match replaces the one before, so the last in the chat's order is taken.
    for (const auto& [entry, message] : _chat.SquadMessagesParsed())
        if (message && IsOwnRequest(*message)) newest = message;
    if (newest) co_return newest;
    const SquadWarMember& member = *_data.MemberData;
    // When he has asked for nothing, a message is made up in his name and not sent here. It gives
    // the form a text and lets others donate all the same.
    const Ref<ChatMessage> message =
        ChatMessage::CreateChatMessageForUser(member.name, /*squadWar=*/true, squad->squad_war_id);
    message->sender_uid = member.uid;
    message->sender_user_params = New<UserParams>();
    message->sender_user_params->ccLevel = member.cc_level;
    message->message = GetLastEnteredRequestMessage();
    co_return message;
}

std::string SquadWarMemberEditTool::GetLastEnteredRequestMessage() const {
    // The stored text is the player's own, so it is used only on his own entry opened for
    // requesting. Others, and an empty store, get the standard sentence.
    const bool isOwn = _data.Type == ActionType::request && _data.MemberData->name == Holder::UserInfo->userName();
    const std::string last = isOwn ? Holder::StoredPrefsManager->GetString(std::string(lastMessageKey)) : "";
    return last.empty() ? std::string(Dialogs::NeedsReinforcementUnits) : last;
}

// ---- Giving, asking, removing

Task<> SquadWarMemberEditTool::ShowDonateUnitsForm() {
    const Ref<ChatMessage> request = co_await GetRequestMessage();
    // The chat history was awaited, and the tool may be closing by now.
    if (IsDestroying()) co_return;
    if (!request || !request->CanDonate()) co_return ShowMessage(Dialogs::SquadIsFull.Text());
    AddChildTool(Holder::DonateUnitsToolFactory.Create(View(), request)).Forget();
}

// Until the next free request he can pay for one, as for his army.
void SquadWarMemberEditTool::AskForUnits() {
    const auto* hall = dynamic_cast<const SquadBuilderMapObject*>(View()->FindSquad());
    // A full hall is reported before any payment is offered.
    if (SquadBuilderMapObject::FullSquadWar())
        return ShowMessage(GlobalConstants::FormSelectedObjectConstants::ButtonFull);
    // With no earlier request on record, or no hall on this view, the form for the message opens
    // straight away. Otherwise the player is asked to pay first, and SendRequestDonate follows as
    // the Done step.
    if (!hall || hall->GetLastRequestTime() < 1) return SendRequestDonate({});
    ExecuteRequestNowWithPrompt(CommandOn<RequestNowAction>(*hall), {.Done = {this, &Tool::SendRequestDonate}});
}

// The value is unused; the parameter is there so that the method can serve as the Done handler in
// AskForUnits.
void SquadWarMemberEditTool::SendRequestDonate(const Value&) {
    const auto setUp = [](UIFormMessageInputYesNo& form) {
        form.SetupForm({.TitleText = GlobalConstants::FormSelectedObjectConstants::RequestNowTitle,
                        .ApplyButtonText = Dialogs::Ok,
                        .CancelButtonText = Dialogs::Cancel,
                        .PromptText = Dialogs::NeedsReinforcementUnits,
                        .SetupPromptTextAsMessageIfMessageIsEmpty = true,
                        .RememberOutMessageAndShowOnStartNextTime = true,
                        .MaxMessageSymbolsCount = ConfigConstants::chat_message_max_chars,
                        .PlayersPrefKeyToSaveLastInputedMessage = std::string(lastMessageKey)});
    };
    AddSquadDonateRequestTool(/*squadWar=*/true, {.SetUp = setUp});
}

void SquadWarMemberEditTool::AskToRemove(Units units) {
    using Texts = GlobalConstants::FormSelectedMemberInfoConstants;
    // The units are captured by value, as the answer comes after this method has returned.
    AskBeforeLoss(*this, Texts::DeleteMilitaryUnits, Texts::DeleteMilitaryUnitsQuestion,
                  Owned(this, [this, units] { PerformRemoveUnits(units); }));
}

void SquadWarMemberEditTool::PerformRemoveUnits(const Units& units) {
    const MapObject* hall = View()->FindSquad();
    if (!hall || units.empty()) return;
    for (const Ref<AvailableTechnologyItem>& unit : units) {
        // The list can hold units of which none were picked for removal; they need no action.
        if (unit->ItemsToRemoveCount() == 0) continue;
        ExecuteAction(
            New<RemoveUnitFromSquadSwAction>(hall->Code(), hall->ObjectId(), unit->code, unit->ItemsToRemoveCount()),
            /*showMessage=*/true);
    }
    GetUIForm<Form>([](Form& form) { form.OnCancel(); });
    // The removals are queued one by one above and sent together here, before the form is filled
    // again.
    View()->SendActions(/*notifyNow=*/true);
    RefreshForm().Forget();
}

// ---- What changes meanwhile

void SquadWarMemberEditTool::SquadInfoChanged() {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    if (!squad) return;
    // The member is looked for on his own side, by name. If he is no longer there, the window
    // closes.
    const SquadInfo::WarMembers& members = _data.Enemy ? squad->squad_war_enemy : squad->squad_war;
    const auto found = std::ranges::find(members, _data.MemberData->name, &SquadWarMember::name);
    if (found == members.end()) return Destroy(/*stopAllJobs=*/false);
    // The loaded list may hold new objects, so the old record is exchanged before the refresh.
    _data.MemberData = *found;
    RefreshForm().Forget();
}

void SquadWarMemberEditTool::SquadChanged() {
    RefreshForm().Forget();
}

void SquadWarMemberEditTool::NewMessageHandler(const ChatNewSquadMessageSignal& signal) {
    const Ref<ChatMessage> message = signal.Message ? signal.Message->ToSyncDataChatMessage() : nullptr;
    // Other members' messages are ignored, which spares a refresh for each line of chat.
    if (message && IsOwnRequest(*message)) RefreshForm().Forget();
}

void SquadWarMemberEditTool::OnlineUpdated(const std::string& uid) {
    // The id that comes in may be a name or a uid. His request has not changed, so the units alone
    // are redrawn.
    if (uid == _data.MemberData->name || uid == _data.MemberData->uid) RefreshUnits();
}

void SquadWarMemberEditTool::SquadWarBattle(const Halvex::SquadWarBattleResponse& battle) {
    // Only a battle in which this member was the defender changes what the window shows.
    if (battle.DefenderName.ToString() == _data.MemberData->name) RefreshForm().Forget();
}

} // namespace orvanta
