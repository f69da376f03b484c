/*
 * Decides what a player can do in the chat that is shown: whether he sees it, whether he may
 * write, and what the menu of an entry offers. The derived form says which chat that is through
 * IsGlobalChat and NeedsSquad. Whoever changes the chat, the squad or the ban has to call
 * UpdateFormElementsActivity and ControlAvailableTimeToSendMessage again, since nothing here polls
 * for it. A tap on an entry stores its message, and a tap in the menu takes that message and sends
 * it out as an event.
 */
#include "ui/chat/UIGlobalChatForm.h"

#include "app/managers/MessagesManager.h"
#include "config/Feature.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormChatConstants.h"
#include "config/texts/FormInboxConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/SelectedItemMenuConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/chat/CanSendGlobalChatMessageHelper.h"
#include "features/chat/ChatMuteHelper.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGameChat.h"
#include "platform/account/UserInfo.h"
#include "sync/records/ChatMessage.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/InputProxy.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using Form = UIGlobalChatForm;
using Texts = GlobalConstants::FormChatConstants;
using SquadTexts = GlobalConstants::FormSquadControlConstants;
using Entries = GlobalConstants::SelectedItemMenuConstants;

static const Registered<UIGlobalChatForm> registered;

UIGlobalChatForm::~UIGlobalChatForm() = default;

void UIGlobalChatForm::OnEnable() {
    UIChatFormBase::OnEnable();
    ShowText(JoinOrCreateSquadSprite, Texts::JoinOrCreateSquad.Text());
    ShowText(JoinSquadProfitSprite, Texts::JoinSquadProfit.Text());
    JoinSquadButton->SetText(SquadTexts::SquadInfoJoinButton.Text());
    ZoText::TimeBecameInThePast.Add(this, &Form::OnTimePassed);
    ControlAvailableTimeToSendMessage();
}

void UIGlobalChatForm::OnDisable() {
    ZoText::TimeBecameInThePast.Remove(this, &Form::OnTimePassed);
    UIChatFormBase::OnDisable();
}

// TimeBecameInThePast is static and reports other texts as well, hence the comparison with this
// form's own label. The input is not unlocked here; that takes a new call of
// ControlAvailableTimeToSendMessage.
void UIGlobalChatForm::OnTimePassed(ZoText& text) {
    if (&text == CanSendMessageLabel.Get()) InvokeUIAction(CanSendMessageLabelBecameInThePastEvent);
}

bool UIGlobalChatForm::HistoryIsCompleted() const {
    return IsGlobalChat() ? Holder::HalvexGameChat->GlobalChatHistoryCompleted()
                          : Holder::HalvexGameChat->SquadHistoryCompleted();
}

// Exactly one of the two groups is shown. In a chat that needs no squad, a player without one
// still sees the main content.
void UIGlobalChatForm::UpdateFormElementsActivity() {
    const bool lacksSquad = NeedsSquad() && !Holder::LibModel->IsInSquad();
    SetShown(NotInSquadGroup, lacksSquad);
    SetShown(MainContentGroup, !lacksSquad);
}

void UIGlobalChatForm::SetJoinSquadButtonGrayscale(bool gray) {
    UIExtentions::SetGrayScale(JoinSquadButton.Get(), gray);
}

// ---- Who may write

static bool IsBanned() {
    return Holder::UserInfo->global_chat_banned || ChatMuteHelper::BannedByCCLevel();
}

// A missing squad bars a player just as a ban does. The chat that is shown plays no part here, so
// callers check IsGlobalChat themselves.
std::string UIGlobalChatForm::BanText() {
    return IsBanned() || !Holder::LibModel->IsInSquad() ? ChatMuteHelper::GetGlobalChatBannedText() : "";
}

bool UIGlobalChatForm::LacksOnlySquad() const {
    return IsGlobalChat() && !IsBanned() && !Holder::LibModel->IsInSquad();
}

// Writing to the squad is not limited here. For the global chat both the ban text must be empty
// and the helper must allow a message now.
bool UIGlobalChatForm::MayType() const {
    return !IsGlobalChat() || (BanText().empty() && CanSendGlobalChatMessageHelper::CanSendMessage());
}

void UIGlobalChatForm::RefuseInput() {
    UIChatFormBase::RefuseInput();
    if (LacksOnlySquad())
        Holder::MessagesManager->ShowMessage(GlobalConstants::DialogStrings::EnterSqToChat, MessageDetailsType::Normal);
}

// Sets all parts of the input from one look at the rules. Example: a squad member without a ban
// who must still wait has an empty ban and mayType false, so the input group is hidden, the button
// is gray and the label with the time appears. With a ban, its text appears instead of that label.
void UIGlobalChatForm::ControlAvailableTimeToSendMessage() {
    const std::string ban = IsGlobalChat() ? BanText() : "";
    const bool mayType = MayType();
    ShowText(ChatBannedTextSprite, ban, !ban.empty());
    SetShown(InputGroup, mayType || LacksOnlySquad()); // A tap on it tells him to join one.
    input->SetPrompt(ban.empty() ? SquadTexts::ClickToTypeMessage.Text() : "");
    // Typing that was already under way has to end too, as hiding the group or graying the button
    // comes from separate calls.
    if (!mayType) BreakInput();
    ChatMessageSendButton->SetInteractable(mayType);
    UIExtentions::SetGrayScale(ChatMessageSendButton.Get(), !mayType);
    ShowText(CanSendMessageLabel,
             FormatOrAsIs(GlobalConstants::FormInboxConstants::CanSendMessageInLabel.Text(),
                          CanSendGlobalChatMessageHelper::GetAvailableToSendMessageTime()),
             !mayType && ban.empty());
}

// ---- The menu of an entry

void UIGlobalChatForm::TellApplicant(const UIAction<std::string>& action, Component* sender) {
    HideButtonsMenu(/*animation=*/true);
    if (const Ref<ChatMessage> message = MessageOf(sender)) InvokeUIAction(action, message->sender_name);
}

// Stores the message even if no menu follows, so an earlier choice cannot linger. Fragments,
// special events and the player's own messages get no menu.
void UIGlobalChatForm::ChatMessageWidgetMenuButtonClicked(Component* sender) {
    HideButtonsMenu(/*animation=*/false);
    BreakInput();
    _selectedMessageData = MessageOf(sender);
    const Ref<ChatMessage> message = _selectedMessageData;
    if (!message || message->fragment || message->special_event || message->IsItOurs()) return;
    UIButtonsMenu::Texts entries;
    // Mute is offered in both chats, the other entries only in the global one. An entry added here
    // also needs its branch in MenuItemClicked, or a tap on it does nothing.
    if (IsGlobalChat()) {
        entries.push_back(Entries::Visit);
        if (Feature::UserProfile()) entries.push_back(SquadTexts::Profile);
        if (message->squad_id != 0) entries.push_back(Entries::ViewSquad);
        entries.push_back(Entries::Report);
    }
    entries.push_back(Entries::Mute);
    ButtonsMenu->SetupButtonsWithAutoAlignment(sender->GetSceneObject().GetComponent<RectTransform>(),
                                               ActiveChatScroll(), entries, /*pinToEdges=*/true);
    ButtonsMenu->Show();
}

void UIGlobalChatForm::MenuItemClicked(Component* sender) {
    const auto* button = dynamic_cast<ZO_Btn*>(sender);
    if (!button || !_selectedMessageData) return;
    // The button is recognised by its displayed text, so no two entries may read the same in a
    // language; the first match would win.
    const std::string entry = button->ContentString;
    // Taking the message out makes a second tap on the menu end at the check above, and the local
    // reference keeps it alive while the events run.
    const Ref<ChatMessage> message = std::exchange(_selectedMessageData, nullptr);
    HideButtonsMenu(/*animation=*/false);
    const Sender who{message->sender_name, message->message};
    if (entry == Entries::Visit.Text()) return InvokeUIAction(OnVisitEvent, who.Name);
    if (entry == SquadTexts::Profile.Text()) return InvokeUIAction(OnProfileEvent, who.Name);
    if (entry == Entries::ViewSquad.Text()) return InvokeUIAction(OnViewSquadEvent, message->squad_id);
    if (entry == Entries::Mute.Text()) return InvokeUIAction(OnMuteEvent, who);
    if (entry == Entries::Report.Text()) InvokeUIAction(OnReportEvent, who);
}

} // namespace orvanta
