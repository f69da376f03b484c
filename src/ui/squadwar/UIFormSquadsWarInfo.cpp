/*
 * Fills and drives the squad war window: one sheet is current, and the tabs, lists, plate and menu
 * follow it. A tab click or an outside call ends in SetCurrentSheet, which rearranges the widgets
 * and raises CurrentSheetChangedEvent but brings no data. Content comes with UpdateSquadInfoData,
 * which stores our record and the enemy record inside it, then fills either the attack list or the
 * plate and a list of fighters. Menus are built as entries of text and callback, and a click finds
 * its entry by text. What differs between the kinds of war goes through virtual methods.
 */
#include "ui/squadwar/UIFormSquadsWarInfo.h"

#include "config/ConfigConstants.h"
#include "config/texts/FormSquadControlConstants.h"
#include "config/texts/FormSquadsWarInfoConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/ui/RectTransform.h"
#include "features/squadevents/SquadEventHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/records/SquadType.h"
#include "tools/chain/Wiring.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/squadwar/SquadWarRows.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"
#include "ui/widgets/UIUniversalPopupWidget.h"

namespace orvanta {

using Form = UIFormSquadsWarInfo;
using FormV2 = UIFormSquadsWarV2Info;
using Texts = GlobalConstants::FormSquadControlConstants;
using WarTexts = GlobalConstants::FormSquadsWarInfoConstants;
using enum UIFormSquadsWarInfo::SheetType;

static const Registered<Form> form;
static const Registered<FormV2> formV2;

UIFormSquadsWarInfo::~UIFormSquadsWarInfo() = default;

void UIFormSquadsWarInfo::OnCreate() {
    UIForm::OnCreate();
    // The loading text stays until RefreshWarEvents or RefreshScrollSquadInfo hides it with the
    // first data.
    ShowText(LoadingText, L10N::GetLocalizedL10NInfo("ftc_loading"));
}

// The labels are written each time the form is enabled, not once in OnCreate. GetMembersLabel is
// virtual, so the V2 form gets its own wording here.
void UIFormSquadsWarInfo::OnEnable() {
    UIForm::OnEnable();
    ShowText(MembersSpriteLabel, GetMembersLabel());
    ShowText(RequiredFameSpriteLabel, Texts::SquadMinFameLable.Text());
    ShowText(TypeSpriteLabel, Texts::SquadInfoTitlesType.Text());
    WarEventsButton->SetText(WarTexts::WarEventsButtonText.Text());
    MySquadInfoButton->SetText(WarTexts::OurSquadInfoButtonText.Text());
    EnemySquadInfoButton->SetText(WarTexts::EnemySquadInfoButtonText.Text());
    Listen(true);
}

// One set of pairs serves both directions, because Wiring takes the flag: a pair added here is
// connected in OnEnable and disconnected in OnDisable, with no second set to keep in step.
void UIFormSquadsWarInfo::Listen(bool listen) {
    const Wiring wire(this, listen);
    for (const Handle<UIScrollList>& list : {WarEventsScroll, MySquadInfoScroll, EnemySquadInfoScroll}) {
        wire(list->ScrollMoved, &Form::OnListMoved);
        wire(list->MouseWheelHappend, &Form::OnListTouched);
    }
}

// The lists are disconnected first, so their movements no longer reach a form that is closing.
// Then the menu and the marked row are reset, so that the form does not come back with either.
void UIFormSquadsWarInfo::OnDisable() {
    Listen(false);
    HideButtonsMenu(/*animated=*/true);
    UIForm::OnDisable();
}

// ---- Sheets

void UIFormSquadsWarInfo::ChooseSheet(SheetType sheet) {
    // A click on the tab that is already open does nothing, so its list and menu stay as they are
    // and no event is raised.
    if (_currentSheet != sheet) SetCurrentSheet(sheet);
}

// Asking for WarEvents while _warEventsIsVisible is false gives MySquadInfo. Unlike ChooseSheet
// this does not stop when the sheet is unchanged: it lays out the form and raises the event again.
// Listeners are told last, when CurrentSheet and the widgets already agree.
void UIFormSquadsWarInfo::SetCurrentSheet(SheetType sheet) {
    _currentSheet = sheet == WarEvents && !_warEventsIsVisible ? MySquadInfo : sheet;
    SetupSheets();
    InvokeUIAction(CurrentSheetChangedEvent);
}

void UIFormSquadsWarInfo::SetWarEventsIsVisible(bool visible) {
    _warEventsIsVisible = visible;
    SetShown(WarEventsButton, visible);
    if (_currentSheet == WarEvents) SetCurrentSheet(MySquadInfo);
}

void UIFormSquadsWarInfo::SetupSheets() {
    // Each tab travels with its sheet and its list, so the matching tab alone gets ChosenTabStyle
    // and only its list is shown. With None nothing matches and the three lists are hidden.
    for (const auto& [sheet, tab, list] : {std::tuple(WarEvents, WarEventsButton, WarEventsScroll),
                                           std::tuple(MySquadInfo, MySquadInfoButton, MySquadInfoScroll),
                                           std::tuple(EnemySquadInfo, EnemySquadInfoButton, EnemySquadInfoScroll)}) {
        tab->SetStyle(sheet == _currentSheet ? ChosenTabStyle : OtherTabStyle);
        SetShown(list, sheet == _currentSheet);
    }
    // The plate describes one squad, so it is hidden for the attacks and for None. After a switch
    // between the squads it keeps the former values until the next UpdateSquadInfoData.
    SetShown(SquadInfoPlate, _currentSheet == MySquadInfo || _currentSheet == EnemySquadInfo);
    SetShown(SquadLevelGroup, ConfigConstants::show_squads_level == 1);
    // Only RefreshWarEvents knows whether there are attacks, so the note is hidden until it has
    // looked.
    SetShown(NoEventsText, false);
    HideButtonsMenu(/*animated=*/true);
}

// A null record is ignored, and so is one without enemy_squad while our sheet is open; what was
// shown stays. On the other sheets such a record is stored. With the enemy sheet open both buttons
// are then hidden and the method stops before the plate, as there is no enemy to describe.
void UIFormSquadsWarInfo::UpdateSquadInfoData(const Ref<SquadInfo>& ourSquad) {
    if (!ourSquad || (_currentSheet == MySquadInfo && !ourSquad->enemy_squad)) return;
    _squadMySquadData = ourSquad;
    _squadEnemySquadData = ourSquad->enemy_squad;
    if (_currentSheet == WarEvents) return RefreshWarEvents();
    const bool isOurs = _currentSheet == MySquadInfo, hasMenu = isOurs && IsCommander();
    // At most one of the two buttons is shown: a commander on our sheet gets the menu, and in the
    // other cases the info button opens the squad directly. Without a record to open there is
    // neither.
    SetShown(MenuButton, hasMenu && ShownSquad());
    SetShown(InfoButton, !hasMenu && ShownSquad());
    if (!ShownSquad()) return;
    FillPlate(*ShownSquad());
    RefreshScrollSquadInfo(isOurs);
}

void UIFormSquadsWarInfo::FillPlate(const SquadInfo& squad) {
    const auto digits = [](int32_t number) { return TextHelper::ToDigitNumber(number); };
    ShowText(SquadLevelCounter, std::to_string(squad.lvl));
    ShowText(SquadNameCounter, squad.name);
    ShowText(MembersCounter, GetMembersText(squad));
    ShowText(FameCounter, GetFameText(squad));
    ShowText(RequiredFameCounter, digits(squad.min_fame));
    ShowText(TypeCounter, L10N::GetLocalizedEnumTypeValueSquadType(SquadType(squad.type)));
    if (Badge) BadgeWidgetHelper::SetupBadge(squad.badge, ConfigConstants::badge_scroll_scale, *Badge);
    // The helper is asked only about a squad that is registered for a tournament. One flag shows
    // or hides both the group and the score, so the 0 written for a missing score matters only
    // when the group is visible.
    const bool hasScore = squad.tournament_registered && _squadEventHelper->ShouldShowTournamentScoreGuiInfo(
                                                             nullptr, /*evenIfNotParticipatesInTournament=*/true,
                                                             /*onlyForCurrentTournament=*/true);
    SetShown(TournamentGroup, hasScore);
    ShowText(TournamentScoreText, digits(squad.tournament_score.value_or(0)), hasScore);
}

// Rows keep the order of the records, so sorting has to happen before, as the V2
// GetSquadWarMembers does.
template <class Record> static ScrollItems RowsOf(const std::vector<Ref<Record>>& records) {
    ScrollItems items;
    for (const Ref<Record>& record : records) items.push_back(New<SquadWarRowData<Record>>(record));
    return items;
}

// Our record is passed in both cases, because it carries squad_war as well as squad_war_enemy. The
// flag picks the scroll and the fighters together, so they cannot get out of step.
void UIFormSquadsWarInfo::RefreshScrollSquadInfo(bool ourSquad) {
    SetShown(LoadingText, false);
    (ourSquad ? MySquadInfoScroll : EnemySquadInfoScroll)
        ->Refresh(RowsOf(GetSquadWarMembers(ourSquad, _squadMySquadData)));
}

// Without attacks the list is cleared, or the rows of an earlier update would stay beside the
// note.
void UIFormSquadsWarInfo::RefreshWarEvents() {
    const SquadInfo::Attacks attacks = GetSquadWarAttacks(_squadMySquadData);
    SetShown(LoadingText, false);
    ShowText(NoEventsText, L10N::GetLocalizedL10NInfo("fsqc_no_war_events"), attacks.empty());
    if (attacks.empty())
        WarEventsScroll->Clear();
    else
        WarEventsScroll->Refresh(RowsOf(attacks));
}

// ---- What the two kinds of war tell differently

SquadInfo::Attacks UIFormSquadsWarInfo::GetSquadWarAttacks(const Ref<SquadInfo>& squad) const {
    // No squad gives an empty list, which RefreshWarEvents turns into its note.
    return squad ? squad->GetAttacks() : SquadInfo::Attacks();
}

std::string UIFormSquadsWarInfo::GetMembersLabel() const {
    return std::string(Texts::SquadInfoTitlesMembers.Text());
}

// With 12 members and squad_max_members at 50 this reads 12/50.
std::string UIFormSquadsWarInfo::GetMembersText(const SquadInfo& squad) const {
    return TextHelper::ToDigitNumber(squad.members_count) + "/" +
           TextHelper::ToDigitNumber(ConfigConstants::squad_max_members);
}

std::string UIFormSquadsWarInfo::GetFameText(const SquadInfo& squad) const {
    return TextHelper::ToDigitNumber(squad.total_fame);
}

// Read from our own squad in LibModel, not from the war record; false while there is no squad.
bool UIFormSquadsWarInfo::IsCommander() const {
    const Ref<SquadBasicInfo>& squad = Holder::LibModel->m_ourSquadBasicInfo;
    return squad && squad->role == static_cast<int32_t>(SquadMemberRole::commander);
}

SquadInfo::WarMembers UIFormSquadsWarInfo::GetSquadWarMembers(bool isOurSquad, const Ref<SquadInfo>& squad) const {
    return !squad ? SquadInfo::WarMembers() : isOurSquad ? squad->squad_war : squad->squad_war_enemy;
}

// The flag is written into the shared attack records, not into copies, so other holders of them
// see it too. An attack counts as ours when its attacker_squad_id equals the id of the squad
// passed in.
SquadInfo::Attacks UIFormSquadsWarV2Info::GetSquadWarAttacks(const Ref<SquadInfo>& squad) const {
    const SquadInfo::Attacks attacks = Form::GetSquadWarAttacks(squad);
    for (const Ref<SquadWarAttack>& attack : attacks)
        attack->IsOurSquadAttacker = squad && squad->id == attack->attacker_squad_id;
    return attacks;
}

// The records of such a war have only those who fight in it.
std::string UIFormSquadsWarV2Info::GetMembersLabel() const {
    return L10N::GetLocalizedL10NInfo("sw_fighters");
}

// Ours is counted from squad_war, the enemy's is taken from members_count. With 30 members of whom
// 10 are in squad_war, ours reads 10. Our record is recognised by its enemy_squad, which
// UpdateSquadInfoData demands before it fills our sheet.
std::string UIFormSquadsWarV2Info::GetMembersText(const SquadInfo& squad) const {
    const bool isOurs = squad.enemy_squad != nullptr; // Its record also has those who do not fight.
    return TextHelper::ToDigitNumber(isOurs ? int32_t(squad.squad_war.size()) : squad.members_count);
}

std::string UIFormSquadsWarV2Info::GetFameText(const SquadInfo& squad) const {
    return TextHelper::ToDigitNumber(squad.exp);
}

// The vector is a copy, so sorting leaves the order in the squad record alone. The sort is stable:
// fighters with AsteroidNumber 3, 1, 3 come out as 1, the first 3, the second 3.
SquadInfo::WarMembers UIFormSquadsWarV2Info::GetSquadWarMembers(bool isOurSquad, const Ref<SquadInfo>& squad) const {
    SquadInfo::WarMembers members = Form::GetSquadWarMembers(isOurSquad, squad);
    std::ranges::stable_sort(members, {}, [](const Ref<SquadWarMember>& member) { return member->AsteroidNumber; });
    // The copied vector still refers to the shared records, so this write reaches them.
    // RefreshScrollSquadInfo passes our squad for both lists, so enemy fighters are given it as
    // well.
    for (const Ref<SquadWarMember>& member : members) member->SquadInfo = squad.get();
    return members;
}

// ---- Menus

void UIFormSquadsWarInfo::HideButtonsMenu(bool animated) {
    // The selection is cleared even if the menu is missing or already closed, so a marked row does
    // not outlast its menu.
    if (ButtonsMenu && ButtonsMenu->Shown()) ButtonsMenu->Hide(animated);
    if (_selectedSquadMemberWidget) _selectedSquadMemberWidget->SetSelected(false);
    _selectedSquadMemberWidget = nullptr;
}

// A list that moves without being dragged leaves the menu open. The mouse wheel goes to
// OnListTouched directly and closes it.
void UIFormSquadsWarInfo::OnListMoved(UIScrollList& list) {
    if (list.Dragging()) OnListTouched();
}

// The entries are stored before the menu is shown, since MenuItemClicked searches them, and the
// loop reads the member because the parameter has been moved from. The order of the buttons comes
// from texts and the gray flag from setups, which is keyed by text, so entries need different
// texts. A null list means that there is no scroll to align the menu to.
void UIFormSquadsWarInfo::ShowMenu(std::vector<Entry> entries, RectTransform& beside, UIScrollList* list) {
    _entries = std::move(entries);
    UIButtonsMenu::Texts texts;
    UIButtonsMenu::ButtonsSetup setups;
    for (const Entry& entry : _entries) {
        texts.push_back(entry.Text);
        setups[entry.Text] = {.Gray = entry.IsGray};
    }
    if (list)
        ButtonsMenu->SetupButtonsWithAutoAlignmentCustomButtonsSetup(&beside, list, setups, /*pinToEdges=*/true, texts);
    else
        ButtonsMenu->SetupButtonsWithoutAutoAlignment(&beside, texts, setups);
    ButtonsMenu->Show();
}

// An empty name gives the CommanderMessage caption and an empty Value; otherwise the caption is
// Message and the Value holds the name. The flag is asked for once, while the menu is built. It
// greys the entry but does not take its callback away: the action still gets the flag and has to
// heed it.
void UIFormSquadsWarInfo::WriteTo(const UIAction<>& action, const std::string& name, std::vector<Entry>& entries) {
    const bool mustWait = Holder::LibModel->CommanderSquadMessageAvailable(name);
    const Value to = name.empty() ? Value() : Value(name);
    entries.push_back(
        {std::string(name.empty() ? Texts::CommanderMessage : Texts::Message),
         Owned(this,
               [this, action, mustWait, to] {
                   // The values are read by position: the flag first, then the recipient twice.
                   InvokeUIAction(action, New<UIEventArgsWithObjects>(this, std::vector<Value>{mustWait, to, to}));
               }),
         mustWait});
}

void UIFormSquadsWarInfo::SquadInfoPlateMenuButtonClicked(Component* sender) {
    HideButtonsMenu(/*animated=*/true);
    if (!sender || !Holder::LibModel->m_ourSquadBasicInfo) return;
    // ShownSquad is evaluated when the entry is chosen, so an update that arrives while the menu
    // is open is taken into account.
    std::vector<Entry> entries{{L10N::GetLocalizedL10NInfo("fsqc_view_info"),
                                Owned(this, [this] { InvokeUIAction(OnSquadInfoEvent, ShownSquad()); })}};
    if (_currentSheet == MySquadInfo && IsCommander()) WriteTo(OnCommanderMessageEvent, "", entries);
    ShowMenu(std::move(entries), *sender->GetComponent<RectTransform>(), nullptr);
}

// A click on a fighter marks his row and opens the menu beside it; a second click on the same row
// only closes it. Our own row gets no menu.
void UIFormSquadsWarInfo::SquadWarMemberInfoWidgetClicked(Component* sender) {
    auto* row = FormUtility::FindParentObject<UISquadWarMemberInfoWidget>(sender);
    const Ref<SquadWarMember> member = row ? row->Member() : nullptr;
    // This must be known before HideButtonsMenu, which forgets the selected row. The closing is
    // animated only when no other row was clicked, as otherwise the menu usually opens again at
    // once.
    const bool wasSelected = row && row == _selectedSquadMemberWidget.Get();
    HideButtonsMenu(/*animated=*/wasSelected || !member);
    if (!member || wasSelected || Holder::UserInfo->CheckOurNameOrUid(member->name)) return;
    _selectedSquadMemberWidget = row;
    row->SetSelected(true);
    // The callbacks keep the member, not the row, so the choice does not depend on what the row
    // shows by then.
    std::vector<Entry> entries{
        {L10N::GetLocalizedL10NInfo("sim_scout"), Owned(this, [this, member] { InvokeUIAction(VisitEvent, member); })},
        {L10N::GetLocalizedL10NInfo("sim_view_on_map"),
         Owned(this, [this, member] { InvokeUIAction(ViewOnMapEvent, member); })}};
    // Private messages need our sheet, the commander's role and a config value of exactly 1.
    const bool mayWrite = _currentSheet == MySquadInfo && IsCommander() && ConfigConstants::commander_private_msg == 1;
    if (mayWrite) WriteTo(OnMessageEvent, member->name, entries);
    UIScrollList* list = (_currentSheet == MySquadInfo ? MySquadInfoScroll : EnemySquadInfoScroll).Get();
    ShowMenu(std::move(entries), row->rectTransform(), list);
}

// The button is matched to its entry by its text. The callback is copied out before it runs, so it
// may open another menu and replace _entries without destroying itself. The menu is closed first,
// so the action finds no marked row.
void UIFormSquadsWarInfo::MenuItemClicked(Component* sender) {
    const auto* button = dynamic_cast<ZO_Btn*>(sender);
    if (!button) return;
    const auto entry = std::ranges::find(_entries, button->ContentString, &Entry::Text);
    const auto choose = entry == _entries.end() ? Callback<void()>() : entry->Choose;
    HideButtonsMenu(/*animated=*/false);
    if (choose) choose();
}

// The attack is found by climbing from the clicked control to its row. An attack with an empty
// ident has no replay to ask for, so the click is dropped.
void UIFormSquadsWarInfo::OptionalStepClicked(Component* sender) {
    const auto* row = FormUtility::FindParentObject<UISquadWarEventsItemWidget>(sender);
    const Ref<SquadWarAttack> attack = row ? row->Attack() : nullptr;
    if (attack && !attack->ident.empty()) InvokeUIAction(ReplayEvent, attack->ident);
}

} // namespace orvanta
