// The ways to the squad, its chat and the inbox, and what waits there.
#include "tools/hud/MainBuilderTool.h"
#include "app/signals/ChatSignals.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSearchJoinCreateSquadConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/squad/SquadMembersHelper.h"
#include "features/squadevents/SquadTasksHelper.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGameChat.h"
#include "net/messages/SquadWarMessages.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/queue/ActionBase.h"
#include "sync/records/ChatMessage.h"
#include "sync/records/InboxMessage.h"
#include "sync/records/SquadInfo.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolForms.h"
#include "tools/chat/FullScreenChatTool.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/inbox/InboxTool.h"
#include "tools/squad/SquadTool.h"
#include "tools/squadwar/SquadWarResultsTool.h"
#include "tools/squadwar/SquadWarSearchingTool.h"
#include "tools/squadwar/StartSquadWarTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/hud/HudButtons.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = MainBuilderTool;
using Dialogs = GlobalConstants::DialogStrings;

// ---- The squad

void MainBuilderTool::OnSquadHandler() {
    // Leads to one of four ends: the squad tool if the hall has reached level one, a notice if the
    // hall stands but is not that far, and, with no hall at all, either an offer to build one or
    // an explanation of what prevents it.
    RemoveChildTool(false);
    MapObject* hall = View()->FindSquad();
    if (hall && SquadBuilderMapObject::AtLeastSquadLevelOneBuilt()) {
        if (!OpenLoginCheck()) return;
        // Opening the squad tool counts as reading, so the counter is cleared before the tool
        // appears.
        _newMessages = 0;
        UpdateSquadMessagesCounter();
        return AddChildTool(SquadTool::Create(View(), hall)).Forget();
    }
    View()->ResetHighlightClassAndAction();
    if (hall) return WaitForSquadMessage();
    const Ref<ActionBase> build = CheckSquadAvailability();
    const std::string error = ActionBase::ErrorCode(build->GetFirstError().get());
    // Too few resources or too little storage does not block the offer; the player still gets the
    // message about building. Any other error is explained through the highlight dialog.
    if (build->Result.empty() || error == GlobalConstants::ActionsErrorsCodes::InsufficientResource ||
        error == GlobalConstants::ActionsErrorsCodes::StoragesLimit)
        BuildSquadMessage({this, &Tool::OnOkMessageBoxHandler});
    else
        HighlightWithDialog(*build, GlobalConstants::FormSearchJoinCreateSquadConstants::SquadInformation.Text(),
                            /*showArrow=*/false, /*setupHelpDialog=*/true);
    BuilderTimerHandler();
}

// The box gets no Yes handler, so its answer starts nothing here; it only informs.
void MainBuilderTool::WaitForSquadMessage() {
    const auto setUp = [](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesClose, GlobalConstants::FormSearchJoinCreateSquadConstants::SquadInformation,
                        GlobalConstants::FormSquadControlConstants::NoSquad);
        form.SetupButtonsTexts(Dialogs::Ok, "");
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp}).Forget();
}

// The message boxes send their wish back as a string, and this is where it is turned into a call.
// A string that matches none of the three does nothing, which the war dialog relies on when it
// passes "none".
void MainBuilderTool::OnOkMessageBoxHandler(const UIEventArgs& args) {
    std::string wish;
    if (!UIEventArgsWithObj::GetParamString(args, wish)) return;
    if (wish == "OpenShopArmy") OpenShopCategory(ShopCategory::Army);
    if (wish == "stop_squad_war") StopSquadWar();
    if (wish == "start_squad_war") StartSquadWar();
}

// Yields 1 or 0, not a running count: with a target of 20, a progress of 19 gives 0 and 20 gives
// 1.
int32_t MainBuilderTool::GetSquadTasksCompleted() {
    const std::string& player = Holder::UserInfo->userName();
    int32_t code = 0;
    // The helper also fills in the code, which the config lookup below needs.
    if (!_libModel->IsInSquad() || !SquadTasksHelper::HasActiveNotExpiredTask(player, code)) return 0;
    const int32_t target =
        DictionaryUtils::GetIntOrDefault(Holder::ConfigQueryHelpers->GetSquadTaskByCode(code), "target", 0);
    // A target of 0 means the config gave none; without this test any progress would pass as
    // completed.
    return target != 0 && SquadTasksHelper::GetActiveTaskProgress(player) >= target ? 1 : 0;
}

// ---- Its war

void MainBuilderTool::SquadWarHandler() {
    const Ref<SquadBasicInfo> squad = _libModel->OurSquadBasicInfo();
    if (!_libModel->IsInSquad() || !squad) return;
    Placing::PutDownHeld(*this);
    const bool isFought =
        squad->squad_war_state == SquadWarState::preparing || squad->squad_war_state == SquadWarState::active;
    // With war version 2 the state no longer matters and the war opens at once. Otherwise each
    // state has its own way, and whatever is left over falls through to the offer of a new war.
    if (ConfigConstants::squad_war_version == 2 || isFought) return SwitchToSquadWar({});
    if (squad->squad_war_state == SquadWarState::searching) return AddSquadOpponentSearchingTool();
    if (squad->squad_war_state == SquadWarState::results)
        return AddChildTool(FactorySlot<SquadWarResultsTool>().Create(View())).Forget();
    // The mark is raised by war requests in the chat and is taken down here, when the player has
    // come to look.
    ShowExclamationOnSquadWarButton(false);
    // Only a role that may start a war gets the button that does so; other members see a
    // description whose "none" merely closes the box.
    if (SquadMembersHelper::CanStartSquadWar(SquadMemberRole(squad->role)))
        ShowMsgBoxForSquadWar(Dialogs::SquadwarStartDescrCommander, Dialogs::SquadwarStartBtn, "start_squad_war");
    else
        ShowMsgBoxForSquadWar(Dialogs::SquadwarStartDescr, Dialogs::Ok, "none");
}

// The texts are taken by value and copied into the lambda, since the tool is started without being
// awaited and the setup may run after this call has returned.
void MainBuilderTool::ShowMsgBoxForSquadWar(std::string message, std::string button, std::string yesParam) {
    const auto setUp = [=](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesClose, Dialogs::AreYouReady, message, yesParam);
        form.SetupButtonsTexts(button, "");
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp, .Yes = {this, &Tool::OnOkMessageBoxHandler}}).Forget();
}

void MainBuilderTool::StartSquadWar() {
    AddChildTool(FactorySlot<StartSquadWarTool>().Create(View())).Forget();
}

void MainBuilderTool::AddSquadOpponentSearchingTool() {
    AddChildTool(FactorySlot<SquadWarSearchingTool>().Create(View())).Forget();
}

void MainBuilderTool::SquadWarBattle(const Halvex::SquadWarBattleResponse& battleData) {
    ShowMessage(FormatOrAsIs(Dialogs::SquadwarBattle.Text(), battleData.AttackerName.ToString(),
                             battleData.AttackerSquadName.ToString(), battleData.DefenderName.ToString(),
                             battleData.DefenderSquadName.ToString()));
}

// ---- New messages of the squad. While a window shows them, they count as read.

bool MainBuilderTool::HasSquadTool() {
    return FindToolInHierarchy<SquadTool>() != nullptr;
}

// An open squad tool is enough on its own, while the full-screen chat counts only if its squad
// chat is available.
bool MainBuilderTool::ShowsSquadChat() {
    const auto* chat = FindToolInHierarchy<FullScreenChatTool>();
    return HasSquadTool() || (chat && chat->SquadChatIsAvailable());
}

// Recounts from the stored messages. The zero has to come first because GetNewMessages adds to the
// counter and does not set it.
void MainBuilderTool::UpdateAllMessages() {
    _newMessages = 0;
    if (_libModel->IsInSquad()) GetNewMessages();
    UpdateNewMessagesCounter();
}

// Without a stored time the limit is the largest int32, so on a first start no old message shows
// up as new. With 1000 stored, a message from 1000 counts as read and one from 1001 as new.
void MainBuilderTool::GetNewMessages() {
    const int32_t lastSeen = Holder::StoredPrefsManager->GetInt(GlobalConstants::CHAT_LAST_MSG_TIMESTAMP_KEY,
                                                                std::numeric_limits<int32_t>::max());
    for (const auto& [entry, message] : Holder::HalvexGameChat->SquadMessagesParsed()) {
        // War requests are left out because they raise the mark on the war button instead.
        const bool isWarRequest = message->type == ChatMessageMode::DonateMessage && message->is_squad_war;
        // A donation request with nothing left to give needs no attention. The remaining limit is
        // looked at only if its online data has been loaded.
        const bool isAnswered =
            message->type == ChatMessageMode::DonateMessage && message->OnlineLoaded() && message->limit_left() == 0;
        if (message->timestamp > lastSeen && !isWarRequest && !isAnswered) ++_newMessages;
    }
}

// While the squad tool is open the number still changes, but the display is left alone.
void MainBuilderTool::UpdateNewMessagesCounter() {
    if (!_libModel->IsInSquad()) _newMessages = 0;
    if (!HasSquadTool()) UpdateSquadMessagesCounter();
}

// Takes one message as it arrives and sorts it by the same rule as the recount: war requests go to
// the war button and not into the counter.
void MainBuilderTool::NewChatMessageHandler(const ChatNewSquadMessageSignal& signal) {
    const Ref<ChatMessage> message = signal.Message ? signal.Message->ToSyncDataChatMessage() : nullptr;
    if (!message) return;
    if (message->type == ChatMessageMode::DonateMessage && message->is_squad_war)
        return ShowExclamationOnSquadWarButton(true);
    // A message the player wrote himself or can already see is saved as the last one seen and not
    // counted.
    if (ShowsSquadChat() || message->IsItOurs()) return message->SaveLastSquadChatMessageTimestamp();
    ++_newMessages;
    UpdateNewMessagesCounter();
}

void MainBuilderTool::ResetNewSquadMessages() {
    _newMessages = 0;
    UpdateSquadMessagesCounter();
}

void MainBuilderTool::OnChat() {
    AddChildTool(FullScreenChatTool::Create(View(), {})).Forget();
}

void MainBuilderTool::UpdateChatToolJoinSquadButton() {
    if (auto* chat = FindToolInHierarchy<FullScreenChatTool>()) chat->UpdateJoinSquadButton();
}

// ---- The inbox

void MainBuilderTool::OnInboxHandler() {
    if (OpenLoginCheck()) AddChildTool(InboxTool::Create(View())).Forget();
}

// Marks the inbox as read up to its newest message: with applied_at values of 300, 500 and 400 it
// stores 500.
void MainBuilderTool::ResetInboxCounterAndSave() {
    int64_t newest = 0;
    for (const Ref<InboxMessage>& message : _libModel->InboxActions()) newest = std::max(newest, message->applied_at);
    // An empty inbox keeps the earlier mark. The time is 64 bits wide, so it is stored as text and
    // not through the integer preference.
    if (newest > 0)
        Holder::StoredPrefsManager->SetString(GlobalConstants::INBOX_LAST_MSG_TIMESTAMP_KEY, std::to_string(newest));
    // Comes after the write, so that the counter is worked out against the new mark.
    UpdateInboxCounter();
}

} // namespace orvanta
