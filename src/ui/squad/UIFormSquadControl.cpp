/*
 * Shows the player's squad: a plate with its figures, a sorted member list, context menus and the
 * chat. Squad data enters through UpdateSquadInfoData, which fills the plate, rebuilds the rows
 * and then sorts and refreshes the list. Clicks arrive with the widget that sent them, are traced
 * back to a row or a message, and leave as UI actions for others to carry out. The menus share one
 * ButtonsMenu, so ShowMenu replaces _entries and MenuItemClicked looks the choice up there.
 * ClearSelectedInfo has to run before a new menu opens, since it resets the shared menu and the
 * marked row.
 */
#include "ui/squad/UIFormSquadControl.h"

#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/SelectedItemMenuConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "features/squadevents/SquadEventHelper.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexGameChat.h"
#include "platform/account/UserInfo.h"
#include "sync/records/ChatMessage.h"
#include "sync/records/SquadType.h"
#include "sync/records/SyncData.h"
#include "tools/chain/Wiring.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/SquadMemberRows.h"
#include "ui/squad/SquadPlates.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using Form = UIFormSquadControl;
using Texts = GlobalConstants::FormSquadControlConstants;
using Role = SquadMemberRole;
using Alignment = UIButtonsMenu::VerticalAlingmentMode;

// Nothing reads this object; it is here for what its construction does, so it must not be dropped
// as unused.
static const Registered<UIFormSquadControl> registered;

UIFormSquadControl::~UIFormSquadControl() = default;

// The base class is enabled first and disabled last, so the listeners of this form are connected
// only while the base is enabled. ClearSelectedInfo drops a menu or a row mark left from an
// earlier showing.
void UIFormSquadControl::OnEnable() {
    UIChatFormBase::OnEnable();
    ClearSelectedInfo();
    SetShown(SquadLevelGroup, ConfigConstants::show_squads_level == 1);
    Listen(true);
}

void UIFormSquadControl::OnDisable() {
    Listen(false);
    UIChatFormBase::OnDisable();
}

// One list of pairs serves both directions: true connects them and false takes the same ones off,
// so a new event is added in one place. ActiveTaskInfoClickedEvent belongs to the row class and
// not to a single row; a form still connected after OnDisable would go on reacting to it.
void UIFormSquadControl::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(SquadMembersScrollList->ScrollPopulated, &Form::OnMembersPopulated);
    wire(SquadMembersScrollList->ScrollMoved, &Form::OnMembersMoved);
    wire(SquadMembersScrollList->MouseWheelHappend, &Form::OnListTouched);
    wire(UISquadControlMemberWidget::ActiveTaskInfoClickedEvent, &Form::OnActiveTaskClicked);
}

// ---- The plate

void UIFormSquadControl::ShowLoadingMessageAndHideContent() {
    ShowText(LoadingSprite, Texts::LoadingSquadInfo.Text());
    // Only the row data goes here. The list widget is emptied by the next
    // UpdateScrollSquadMembers, which clears it when it finds no rows.
    _squadMembersScrollItemData.clear();
}

// Null data hides the content group and, through the last two calls, empties the member list. The
// texts of the former squad stay in their hidden labels until new data overwrites them.
void UIFormSquadControl::UpdateSquadInfoData(const Ref<SquadInfo>& data) {
    _squadInfoData = data;
    SetShown(SquadInfoContentGroup, data != nullptr);
    if (data) {
        ShowText(SquadNameText, data->name);
        ShowText(SquadLevelCircleCounter, std::to_string(data->lvl));
        // With 12 members and a limit of 50 this reads 12/50, the 12 drawn at 125% size.
        ShowText(SquadInfoCountersMembersSprite,
                 Format("<size=125%>{0}</size>/{1}", TextHelper::ToDigitNumber(data->members_count),
                        TextHelper::ToDigitNumber(ConfigConstants::squad_max_members)));
        ShowText(SquadInfoCountersFameSprite, TextHelper::ToDigitNumber(data->total_fame));
        ShowText(SquadInfoCountersRequiredFameSprite,
                 Format("{0}<size=120%>+</size>", TextHelper::ToDigitNumber(data->min_fame)));
        const auto type = SquadType(data->type);
        // A type that is neither closed nor invite_only ends at the icon of an open squad.
        FormUtility::SetImageFromAtlas(SquadTypeSprite.Get(), type == SquadType::closed        ? ClosedSquadSpriteId
                                                              : type == SquadType::invite_only ? InviteOnlySquadSpriteId
                                                                                               : OpenedSquadSpriteId);
        if (ChatPanelBadge && data->badge)
            BadgeWidgetHelper::SetupBadge(data->badge, ConfigConstants::badge_scroll_scale, *ChatPanelBadge);
        ShowText(TournamentScoreCounter, TextHelper::ToDigitNumber(data->tournament_score.value_or(0)));
    }
    // The two conditions are opposites, so one of the two groups is shown. Testing data first also
    // keeps the tournament helper from being asked when there is no squad.
    SetShown(TournamentModeGroup, data && ShowsTournament());
    SetShown(DefaultModeGroup, !data || !ShowsTournament());
    // The rows are rebuilt before the refresh, because the refresh only sorts and hands over what
    // _squadMembersScrollItemData holds.
    UpdateScrollMembersData(data);
    UpdateScrollSquadMembers();
}

// ---- The members. Applicants stand at the end, below a line that says so.

void UIFormSquadControl::UpdateScrollMembersData(const Ref<SquadInfo>& data) {
    _squadMembersScrollItemData.clear();
    if (!data) return;
    data->SetSquadForMembers();
    // The list is copied but the members in it are shared. The separator and the sorting leave the
    // order in the record alone, while a rank written in SortRows lands in the record's own
    // members.
    _squadMembersScrollItemData = data->members;
    const auto isApplicant = [](const Ref<SquadMember>& member) { return Role(member->type) == Role::apprentice; };
    const auto first = std::ranges::find_if(_squadMembersScrollItemData, isApplicant);
    if (first == _squadMembersScrollItemData.end()) return;
    // The header line is itself a SquadMember, so that it can travel in the same list as the real
    // ones. Code that acts on a row has to test is_separator, as SquadMemberItemClicked does.
    const auto separator = New<SquadMember>();
    separator->is_separator = true;
    separator->separator_text = Texts::ApplicationsHeader.Text();
    // Members A and B followed by applicant C become A, B, header, C. Without an applicant the
    // method has already returned and no header appears.
    _squadMembersScrollItemData.insert(first, separator);
}

void UIFormSquadControl::UpdateScrollSquadMembers() {
    // An empty list is cleared instead of refreshed, and this leaves _firstRefresh unspent for the
    // first real rows.
    if (_squadMembersScrollItemData.empty()) return SquadMembersScrollList->Clear();
    SortRows();
    // A special mode asks for a jump to the top at each refresh; without one only the first
    // refresh does, so later updates do not pull the reader away. While a special mode is set, the
    // || stops before the exchange and _firstRefresh is not used up.
    _jumpsToTop = _sortingSpecialMode != SortSpecialMode::None || std::exchange(_firstRefresh, false);
    SquadMembersScrollList->Refresh(
        ScrollItems(_squadMembersScrollItemData.begin(), _squadMembersScrollItemData.end()));
}

// The jump waits for this event, when the rows are in place. Reading and resetting the flag in one
// step gives at most one jump for a refresh.
void UIFormSquadControl::OnMembersPopulated(UIScrollList& list) {
    SetShown(LoadingSprite, false);
    if (std::exchange(_jumpsToTop, false)) list.JumpTo(0);
}

void UIFormSquadControl::OnMembersMoved(UIScrollList& list) {
    // Only a drag counts as a touch; a list that moves for another reason leaves the menu and the
    // input alone.
    if (list.Dragging()) OnListTouched();
}

void UIFormSquadControl::OnListTouched() {
    ClearSelectedInfo();
    BreakInput();
}

void UIFormSquadControl::SetSortingSpecialMode(SortSpecialMode mode) {
    _sortingSpecialMode = mode;
    UpdateScrollSquadMembers();
}

bool UIFormSquadControl::ShowsTournament() const {
    return _squadEventHelper->ShouldShowTournamentScoreGuiInfo(nullptr, /*evenIfNotParticipatesInTournament=*/false,
                                                               /*onlyForCurrentTournament=*/true);
}

// The event order wins over a chosen mode. ByFame has no branch of its own: it falls through to
// the usual order, by tournament score or by the plain list sort, and so differs from None only in
// the jump to the top.
void UIFormSquadControl::SortRows() {
    Rows& rows = _squadMembersScrollItemData;
    if (SquadInfo::SortSquadMembersByEvent(rows)) return;
    if (_sortingSpecialMode == SortSpecialMode::ByDonate)
        return SquadInfo::SortSquadMembersListByDonate(rows, ShowsTournament());
    if (_sortingSpecialMode == SortSpecialMode::ByActivity)
        return SquadInfo::SortSquadMembersListByActivity(rows, ShowsTournament());
    if (ShowsTournament())
        SquadInfo::SortSquadMembersByTournamentScore(rows);
    else
        SquadInfo::SortSquadMembersList(rows);
    // Ranks are written only for the usual order and count from 1: places 0, 1 and 2 get 1, 2 and
    // 3. A separator among the rows uses up a number as well. The event, donate and activity
    // orders return before this loop.
    for (size_t place = 0; place < rows.size(); ++place) rows[place]->rank = static_cast<int32_t>(place) + 1;
}

void UIFormSquadControl::OnActiveTaskClicked(UISquadControlMemberWidget& row) {
    if (const SquadMember* member = row.SquadMemberInfo()) InvokeUIAction(ActiveTaskShowInfoEvent, member->name);
}

void UIFormSquadControl::SquadMemberItemWatch(Component* sender) {
    // The button sits somewhere inside a row, so the row is found by going up from the sender. A
    // click without a row or a member is dropped.
    const auto* row = FormUtility::FindParentObject<UISquadControlMemberWidget>(sender);
    if (row && row->SquadMemberInfo()) InvokeUIAction(OnWatchLiveReplay, Ref(row->SquadMemberInfo()));
}

// The rectangle of the sender goes along with the action, so that the listener knows where to
// place its answer. The sender must not be null.
void UIFormSquadControl::TellBeside(Component* sender, const UIAction<RectTransform*>& action) {
    ClearSelectedInfo();
    InvokeUIAction(action, sender->GetSceneObject().GetComponent<RectTransform>());
}

void UIFormSquadControl::SquadEventGroupTasksClicked() {
    InvokeUIAction(SquadEventGroupTasksClickedEvent, EventPlate->EventIsActive());
}

// ---- Menus. What an entry does stands beside its text.

void UIFormSquadControl::ClearSelectedInfo() {
    HideButtonsMenu(/*animation=*/true);
    SetShown(FiltersPanel, false);
    if (_selectedSquadMemberWidget) _selectedSquadMemberWidget->SetSelected(false);
    _selectedSquadMemberWidget = nullptr;
}

// With a list the menu aligns itself and alignment is ignored; without one, alignment decides. The
// entries are kept because a click brings back only the text of its button.
void UIFormSquadControl::ShowMenu(Entries entries, RectTransform& beside, UIScrollList* list, Alignment alignment) {
    _entries = std::move(entries);
    // Without entries no menu opens. A row marked just before loses its mark in OnLateFrame, which
    // finds the menu gone.
    if (_entries.empty()) return;
    UIButtonsMenu::Texts texts;
    UIButtonsMenu::ButtonsSetup setups;
    for (const Entry& entry : _entries) {
        const std::string text(entry.Text);
        texts.push_back(text);
        // Setups are keyed by text, and MenuItemClicked searches by text too, so two entries of
        // one menu must not have the same wording.
        setups[text] = {.Gray = entry.IsGray, .Selected = entry.IsSelected};
    }
    if (list)
        ButtonsMenu->SetupButtonsWithAutoAlignmentCustomButtonsSetup(&beside, list, setups, /*pinToEdges=*/true, texts);
    else
        ButtonsMenu->SetupButtonsWithoutAutoAlignment(&beside, texts, setups, alignment);
    ButtonsMenu->Show();
}

void UIFormSquadControl::MenuItemClicked(Component* sender) {
    const auto* button = dynamic_cast<ZO_Btn*>(sender);
    if (!button) return;
    const std::string text = button->ContentString;
    const auto entry = std::ranges::find(_entries, text, &Entry::Text);
    // The callback is copied out first, because it may open another menu and replace _entries
    // while it runs. A text that matches no entry gives an empty callback, and the click merely
    // closes the menu.
    const auto choose = entry == _entries.end() ? Callback<void()>() : entry->Choose;
    ButtonsMenu->Hide(/*animation=*/false);
    ClearSelectedInfo();
    if (choose) choose();
}

// The menu can disappear without an entry being chosen. Checking here takes the mark off the row
// in that case too.
void UIFormSquadControl::OnLateFrame() {
    if (_selectedSquadMemberWidget && ButtonsMenu->IsGone()) ClearSelectedInfo();
}

void UIFormSquadControl::SquadMemberItemClicked(Component* sender) {
    auto* row = FormUtility::FindParentObject<UISquadControlMemberWidget>(sender);
    const SquadMember* member = row ? row->SquadMemberInfo() : nullptr;
    // This is asked before ClearSelectedInfo resets the handle. A second click on the marked row
    // therefore closes its menu and does not open it again.
    const bool isSelected = row && row == _selectedSquadMemberWidget.Get();
    ClearSelectedInfo();
    if (!member || member->is_separator || isSelected) return;
    _selectedSquadMemberWidget = row;
    row->SetSelected(true);
    const bool isPlayer = Holder::UserInfo->CheckOurNameOrUid(member->name);
    ShowMenu(isPlayer ? EntriesForPlayer(*member) : EntriesFor(*member), row->rectTransform(),
             SquadMembersScrollList.Get());
}

UIFormSquadControl::Entries UIFormSquadControl::EntriesForPlayer(const SquadMember& member) {
    // Being at war takes both: the player has member data in the squad's war, and that war is
    // active or in preparation. The entry is then gray but keeps its callback.
    const bool isAtWar = Holder::LibModel->GetOurSquadWarMemberData() &&
                         SyncData::WarStateIsActiveOrPreparing(Holder::LibModel->GetWarState());
    // The war entry exists only while squad_war_setup is 1 and squad_war_version is not 2.
    // Otherwise the empty result means that the player's own row opens no menu.
    if (ConfigConstants::squad_war_version == 2 || ConfigConstants::squad_war_setup != 1) return {};
    return {{member.participate_in_wars ? Texts::SquadWarExit.Text() : Texts::SquadWarEnter.Text(),
             Owned(this, [this, name = member.name] { InvokeUIAction(OnSquadWarSetup, name); }), /*IsGray=*/isAtWar}};
}

UIFormSquadControl::Entries UIFormSquadControl::EntriesFor(const SquadMember& member) {
    Entries entries;
    const std::string name = member.name;
    // Makes a callback that sends the member's name with the given action. The name is captured by
    // value, because the callback runs later, when the member may have been replaced by new data.
    const auto tells = [this, name](const UIAction<std::string>& action) -> Callback<void()> {
        return Owned(this, [this, name, action] { InvokeUIAction(action, name); });
    };
    // Without squad data there is no role to judge by, and only visiting and, where enabled, the
    // profile remain.
    if (const Ref<SquadBasicInfo> squad = Holder::LibModel->OurSquadBasicInfo()) {
        const auto own = Role(squad->role), role = Role(member.type);
        AddRoleEntries(entries, name, own, role);
        if (SquadMembersHelper::CanAcceptApprentices(own) && role == Role::apprentice) {
            entries.push_back({Texts::AcceptMenu.Text(), tells(OnAcceptMenuEvent)});
            entries.push_back({Texts::RejectMenu.Text(), tells(OnRejectMenuEvent)});
        }
        if (SquadMembersHelper::CanPrivateMessageToMember(own) && ConfigConstants::commander_private_msg == 1) {
            // The flag is read when the menu is built and travels with the event, so it tells the
            // state of that moment and not of the click.
            const bool mustWait = Holder::LibModel->CommanderSquadMessageAvailable(name);
            const auto write = [this, name, mustWait] {
                // The three values are told apart by position: the flag, then the name twice. The
                // message to the whole squad keeps the same three places and leaves the last two
                // empty.
                InvokeUIAction(OnMessageEvent,
                               New<UIEventArgsWithObjects>(this, std::vector<Value>{mustWait, name, name}));
            };
            entries.push_back({Texts::PrivateMessage.Text(), Owned(this, write), /*IsGray=*/mustWait});
        }
    }
    entries.push_back({Texts::VisitCommand.Text(), tells(OnVisitEvent)});
    if (Feature::UserProfile()) entries.push_back({Texts::Profile.Text(), tells(OnProfileEvent)});
    return entries;
}

// Who may lead whom: a commander all others, a general those below him, and so on.
void UIFormSquadControl::AddRoleEntries(Entries& entries, const std::string& name, Role own, Role role) {
    // Take a commander who opens the menu of a major. With extended roles the entries are promote
    // to general, demote to sergeant and kick; without them promote to commander takes the first
    // place and the rest stays.
    const bool isExtended = Feature::ExtendedSquadMemberRoles();
    // This lambda borrows entries and name by reference, since it does not outlive the call. The
    // one inside copies what it needs, because it runs when the entry is chosen.
    const auto change = [&](const LocalizedText& text, Role to, bool isPromotion) {
        entries.push_back({text.Text(), Owned(this, [this, name, to, isPromotion] {
                               InvokeUIAction(OnChangeRoleEvent, RoleChange{name, to, isPromotion});
                           })});
    };
    const auto kick = [&] {
        entries.push_back(
            {Texts::KickFromSquad.Text(), Owned(this, [this, name] { InvokeUIAction(OnKickEvent, name); })});
    };
    if (own == Role::commander) {
        // With extended roles only a general can be made commander, so members rise step by step.
        // Without them anyone but an applicant can.
        if (role != Role::apprentice && (!isExtended || role == Role::general))
            change(Texts::PromoteToCommander, Role::commander, true);
        if (role == Role::major && isExtended) change(Texts::PromoteToGeneral, Role::general, true);
        if (role == Role::sergeant && isExtended) change(Texts::PromoteToMajor, Role::major, true);
        if (role == Role::recruit) change(Texts::PromoteToSergeant, Role::sergeant, true);
        if (role == Role::general) change(Texts::DemoteToMajor, Role::major, false);
        if (role == Role::major) change(Texts::DemoteToSergeant, Role::sergeant, false);
        if (role == Role::sergeant) change(Texts::DemoteToRecruit, Role::recruit, false);
        if (role != Role::apprentice) kick(); // An applicant is rejected.
        return;
    }
    const bool isGeneral = own == Role::general, isMajor = own == Role::major;
    if (!isGeneral && !isMajor && own != Role::sergeant) return;
    // A general acts on majors, sergeants and recruits, a major on the last two, a sergeant on
    // recruits alone. Equals match no branch: a general who opens the menu of another general gets
    // no role entries.
    if (role == Role::major && isGeneral) {
        change(Texts::DemoteToSergeant, Role::sergeant, false);
        kick();
    } else if (role == Role::sergeant && (isGeneral || isMajor)) {
        if (isGeneral) change(Texts::PromoteToMajor, Role::major, true);
        change(Texts::DemoteToRecruit, Role::recruit, false);
        kick();
    } else if (role == Role::recruit) {
        change(Texts::PromoteToSergeant, Role::sergeant, true);
        kick();
    }
}

void UIFormSquadControl::SquadInfoPlateMenuButtonClicked(Component* sender) {
    ClearSelectedInfo();
    const Ref<SquadBasicInfo> squad = Holder::LibModel->OurSquadBasicInfo();
    if (!squad) return;
    const auto tells = [this](const UIAction<>& action) -> Callback<void()> {
        return Owned(this, [this, action] { InvokeUIAction(action); });
    };
    Entries entries{{Texts::ViewSettings.Text(), tells(OnSquadInfoEvent)}};
    if (ConfigConstants::show_squads_level == 1)
        entries.push_back({Texts::SquadLevelButtonText.Text(), tells(OnSquadLevelEvent)});
    if (SquadMembersHelper::CanMessageToSquad(Role(squad->role))) {
        const bool mustWait = Holder::LibModel->CommanderSquadMessageAvailable("");
        const auto write = [this, mustWait] {
            InvokeUIAction(OnCommanderMessageEvent,
                           New<UIEventArgsWithObjects>(this, std::vector<Value>{mustWait, Value(), Value()}));
        };
        entries.push_back({Texts::CommanderMessage.Text(), Owned(this, write), /*IsGray=*/mustWait});
    }
    if (SquadMembersHelper::CanInviteToSquad())
        entries.push_back({Texts::InviteToSquad.Text(), tells(OnInviteToSquad)});
    entries.push_back({Texts::LeaveButton.Text(), Owned(this, [this] {
                           BreakInput();
                           InvokeUIAction(OnLeaveSquadEvent);
                       })});
    // No list is given, so the menu stands beside the button with the default Bottom alignment.
    ShowMenu(std::move(entries), *sender->GetSceneObject().GetComponent<RectTransform>(), nullptr);
}

void UIFormSquadControl::OnSortSquadMembersButtonClicked() {
    using Sort = SortSpecialMode;
    ClearSelectedInfo();
    if (!Holder::LibModel->OurSquadBasicInfo()) return;
    const auto entry = [this](const LocalizedText& text, Sort mode) {
        // None is not offered as an entry but sorts like ByFame, so the fame entry is marked for
        // both. With ByDonate set, only the donate entry is marked.
        const bool isUsual = mode == Sort::ByFame && _sortingSpecialMode == Sort::None;
        return Entry{.Text = text.Text(),
                     .Choose = Owned(this, [this, mode] { SetSortingSpecialMode(mode); }),
                     .IsSelected = isUsual || _sortingSpecialMode == mode};
    };
    ShowMenu({entry(Texts::SortByFame, Sort::ByFame), entry(Texts::SortByActivity, Sort::ByActivity),
              entry(Texts::SortByDonate, Sort::ByDonate)},
             SortSquadMembersButton->rectTransform(), nullptr, Alignment::Center);
}

void UIFormSquadControl::ChatMessageWidgetMenuButtonClicked(Component* sender) {
    ClearSelectedInfo();
    const Ref<ChatMessage> message = MessageOf(sender);
    // A message without a sender has nobody to mute and opens no menu.
    if (!message || message->sender_name.empty()) return;
    ShowMenu({{GlobalConstants::SelectedItemMenuConstants::Mute.Text(),
               Owned(this, [this, name = message->sender_name] { InvokeUIAction(OnMuteEvent, name); })}},
             *sender->GetSceneObject().GetComponent<RectTransform>(), ChatScrollList.Get());
}

// ---- The chat

void UIFormSquadControl::OnFiltersClicked() {
    // The state is read before ClearSelectedInfo hides the panel. Read afterwards, it would say
    // closed each time, and a second click could not close the panel.
    const bool opens = FiltersPanel && !FiltersPanel->ActiveSelf();
    ClearSelectedInfo();
    SetShown(FiltersPanel, opens);
}

bool UIFormSquadControl::HistoryIsCompleted() const {
    return Holder::HalvexGameChat->SquadHistoryCompleted();
}

void UIFormSquadControl::UpdateChatScrollList(const Messages& messages, Callback<void()> callback) {
    FillChat(*ChatScrollList, messages, std::move(callback));
}

void UIFormSquadControl::ShowLoadingMessage() {
    ShowLoading(Texts::LoadingMessagesHistory.Text());
}

// Raises the same event as the accept entry in a member's menu; here the applicant is the sender
// of the chat message. NoButtonClicked does the same for rejecting.
void UIFormSquadControl::YesButtonClicked(Component* sender) {
    ClearSelectedInfo();
    if (const Ref<ChatMessage> message = MessageOf(sender)) InvokeUIAction(OnAcceptMenuEvent, message->sender_name);
}

void UIFormSquadControl::NoButtonClicked(Component* sender) {
    ClearSelectedInfo();
    if (const Ref<ChatMessage> message = MessageOf(sender)) InvokeUIAction(OnRejectMenuEvent, message->sender_name);
}

} // namespace orvanta
