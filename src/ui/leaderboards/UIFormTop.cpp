/*
 * Runs the leaderboard form: it switches between sheets, fills their lists and finds the player's
 * own row in them. A table of sheets ties each tab button to its content, list, loading text and
 * caption, so that the common steps need no case for each sheet. Rows come in through the refresh
 * methods and pass through Fill; the loading text goes when the list reports that it is populated.
 * Opening another sheet drops the chosen row and its menu before the change is announced.
 */
#include "ui/leaderboards/UIFormTop.h"

#include "config/Feature.h"
#include "config/texts/FormTVConstants.h"
#include "config/texts/FormTopConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "features/squadevents/SquadEventHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "tools/quests/QuestDetails.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/replay/UIOrvantaTVWidget.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"

namespace orvanta {

using Texts = GlobalConstants::FormTopConstants;

static const Registered<UIFormTop> registered;

std::vector<UIFormTop::Sheet> UIFormTop::Sheets() const {
    // The entries refer to handles instead of holding copies, so these empty ones are static and
    // outlive the call.
    static const Handle<UIScrollList> noList; // The TV has its own.
    static const Handle<ZoText> noText;
    return {{TopPlayersButton, TopPlayersSheet, TopPlayersScroll, TopPlayersLoadingText, Texts::ButtonTopPlayers},
            {TopSquadsButton, TopSquadsSheet, TopSquadsScroll, TopSquadsLoadingText, Texts::ButtonTopSquads, true},
            {TopFriendsButton, TopFriendsSheet, TopFriendsScroll, TopFriendsLoadingText, Texts::ButtonTopFriends},
            {TournamentButton, TournamentSheet, TournamentTopSquadsScroll, TournamentTopSquadsLoadingText,
             Texts::ButtonTournament, true},
            {TournamentTopPlayersButton, TournamentTopPlayersSheet, TournamentTopPlayersScroll,
             TournamentTopPlayersLoadingText, Texts::ButtonTournamentTopPlayers},
            {OrvantaTVButton, OrvantaTVSheet, noList, noText, GlobalConstants::FormTVConstants::TVText}};
}

// Fits each list with the same handlers once. The sheet without a list is skipped, along with its
// loading text.
void UIFormTop::OnCreate() {
    UIForm::OnCreate();
    for (const Sheet& sheet : Sheets()) {
        if (!sheet.List) continue;
        ShowText(sheet.Loading, Texts::Loading);
        sheet.List->ScrollPopulated.Add(this, &UIFormTop::ScrollPopulated);
        sheet.List->ScrollMoved.Add(this, &UIFormTop::ScrollMoved);
        sheet.List->MouseWheelHappend.Add(this, &UIFormTop::MouseWheelHappend);
    }
}

void UIFormTop::OnEnable() {
    UIForm::OnEnable();
    // These events are static and outlast the form, so each Add here needs its Remove in
    // OnDisable. Otherwise a disabled form would still answer clicks, and a second enabling would
    // add the handlers again.
    ZoText::TimeBecameInThePast.Add(this, &UIFormTop::OnTimeBecameInThePast);
    TopUserViewModelBase::OnClickedEvent.Add(this, &UIFormTop::TopUserClicked);
    TopSquadViewModelBase::OnClickedEvent.Add(this, &UIFormTop::TopSquadClicked);
}

void UIFormTop::OnDisable() {
    ZoText::TimeBecameInThePast.Remove(this, &UIFormTop::OnTimeBecameInThePast);
    TopUserViewModelBase::OnClickedEvent.Remove(this, &UIFormTop::TopUserClicked);
    TopSquadViewModelBase::OnClickedEvent.Remove(this, &UIFormTop::TopSquadClicked);
    UIForm::OnDisable();
}

// ---- Sheets

void UIFormTop::OpenSheet(SheetType sheet, const UIAction<>& clicked) {
    // A click on the open tab does nothing, so the action isn't raised again and the chosen row
    // stays.
    if (sheet == _currentSheet) return;
    SetCurrentSheet(sheet);
    InvokeUIAction(clicked);
}

void UIFormTop::SetCurrentSheet(SheetType sheet) {
    // The field is set before the buttons are arranged, since they are drawn from it. The action
    // comes last, so its handlers find the new sheet already open.
    _currentSheet = sheet;
    SetupSheetsButtons();
    InvokeUIAction(CurrentSheetChangedEvent);
}

void UIFormTop::SetupSheetsButtons() {
    const Sheet current = SheetOf(_currentSheet);
    for (const Sheet& sheet : Sheets()) {
        // Compares the addresses of the form's own handles, which are the same in every table
        // built by Sheets. Comparing what the handles hold would make two unset buttons look
        // alike.
        const bool isOpen = &sheet.Button == &current.Button;
        if (sheet.Button) _sheetButtons.Lift(*sheet.Button, isOpen, SheetsActiveButtonsYOffset);
        SetShown(sheet.Content, isOpen);
    }
    ShowText(TopNameCounter, current.Caption);
    FindButton->SetText(current.OfSquads ? Texts::FindMySquadButtonText : Texts::FindMeButtonText);
    // The friends sheet and the TV have no row to look for. On the squad sheets the button may
    // turn grey for a player without a squad, but it stays visible and a click still gets an
    // answer.
    SetShown(FindButton, _currentSheet != SheetType::TopFriends && _currentSheet != SheetType::OrvantaTV);
    UIExtentions::SetGrayScale(FindButton.Get(),
                               current.OfSquads && Feature::GoogleFeaturing() && !Holder::LibModel->IsInSquad());
    HideButtonsMenu(/*animation=*/true);
    ResetSelectedInfo();
}

// Shared by the sheets with lists. With rows the text goes back to loading and stays up until
// ScrollPopulated hides it; without rows it shows whenEmpty and the list is hidden and cleared, so
// no old rows come back later.
void UIFormTop::Fill(const Sheet& sheet, ScrollItems rows, std::string_view whenEmpty) {
    ShowText(sheet.Loading, rows.empty() ? whenEmpty : std::string_view(Texts::Loading));
    SetShown(sheet.List, !rows.empty());
    if (rows.empty()) return sheet.List->Clear();
    sheet.List->Refresh(std::move(rows));
}

void UIFormTop::RefreshTopPlayers(const std::vector<Ref<TopUserViewModelBase>>& rows) {
    Fill(SheetOf(SheetType::TopPlayers), ScrollItems(rows.begin(), rows.end()), Texts::TopPlayersComingSoon);
}

void UIFormTop::RefreshSquadInfo(const std::vector<Ref<TopSquadViewModelBase>>& rows) {
    Fill(SheetOf(SheetType::TopSquads), ScrollItems(rows.begin(), rows.end()), Texts::SquadAreComingSoonLabel);
}

void UIFormTop::UpdateInviteRewardCounter(int32_t invitedFriends, bool canShowInvite) {
    // The two are never shown together: with 0 invited friends the first-invite group appears,
    // with 3 the button. Neither appears if inviting is not possible.
    SetShown(FirstInviteGroup, canShowInvite && invitedFriends == 0);
    SetShown(InviteButton, canShowInvite && invitedFriends > 0);
    const std::string count = std::to_string(invitedFriends);
    ShowText(InviteRewardCounter, L10N::GetPluralized(Texts::InvitedFriendsCounter.Text(), {count, count}));
}

// The tab promises deduvas while there are any to earn.
void UIFormTop::RefreshFriendsTab(const std::vector<Ref<QuestDetails>>& quests) {
    // all_of is true for an empty list, so a player without quests gets the plain name. A single
    // quest that is not rewarded yet is enough to add the sprite.
    const bool isEarned = std::ranges::all_of(quests, [](const auto& quest) { return quest->Rewarded; });
    const std::string name = Texts::ButtonTopFriends;
    TopFriendsButton->SetText(isEarned ? name : name + " <sprite name=deduva>");
}

void UIFormTop::RefreshInviteAchievements(const std::vector<Ref<QuestDetails>>& quests) {
    RefreshFriendsTab(quests);
    InviteAchievementsScroll->Refresh(ScrollItems(quests.begin(), quests.end()));
}

// Bypasses Fill because this is a failure and not an empty list: the rows are hidden but not
// cleared, and the text says that loading failed.
void UIFormTop::ShowFriendsAreMissing() {
    SetShown(TopFriendsScroll, false);
    ShowText(TopFriendsLoadingText, Texts::ErrorLoading);
}

void UIFormTop::UpdateTopFriendsScrollData(const std::vector<Ref<TopPlayersItem>>& rows) {
    Fill(SheetOf(SheetType::TopFriends), ScrollItems(rows.begin(), rows.end()), Texts::NoTopFriends);
}

void UIFormTop::UpdateTournamentSquadInfoData(const std::vector<Ref<SquadInfo>>& rows) {
    ScrollItems items;
    // Each squad is wrapped in a SquadRowData, the type that FindMeInTopSquads looks for on this
    // sheet.
    for (const Ref<SquadInfo>& squad : rows) items.push_back(New<SquadRowData>(squad));
    Fill(SheetOf(SheetType::Tournament), std::move(items), Texts::TournamentSquadsComingSoon);
}

void UIFormTop::UpdateTournamentTopPlayersData(const std::vector<Ref<TopPlayersItem>>& rows, int32_t myIndex) {
    // Kept for FindButtonClicked, which takes a negative index to mean that we are not in the
    // list. It must match the order of these rows.
    MyTournamentTopIndex = myIndex;
    Fill(SheetOf(SheetType::TournamentTopPlayers), ScrollItems(rows.begin(), rows.end()),
         Texts::TournamentTopPlayersComingSoon);
}

void UIFormTop::ScrollPopulated(UIScrollList& list) {
    for (const Sheet& sheet : Sheets()) {
        // A list populated with no rows keeps its text, because that text now tells why it is
        // empty.
        if (sheet.List.Get() == &list && list.ItemsData() && list.ItemsData()->Count() > 0)
            SetShown(sheet.Loading, false);
    }
    if (&list == TopFriendsScroll.Get()) {
        // Friends who all fit into the view leave nothing to scroll, so the list is locked. It has
        // to be unlocked again here when a later refresh brings more rows.
        if (list.ContentSizeLessThenScrollSize())
            list.Lock();
        else
            list.Unlock();
    }
    if (&list == TopPlayersScroll.Get()) InvokeUIAction(TopPlayerScrollPopulatedEvent);
    if (&list == TournamentTopPlayersScroll.Get()) InvokeUIAction(TournamentTopPlayerScrollPopulatedEvent);
}

// ---- Finding a row

void UIFormTop::ScrollToPlayer(std::string_view name) {
    const UIScrollList::ScrollData* rows = TopPlayersScroll->ItemsData();
    for (int32_t index = 0; rows && index < rows->Count(); ++index) {
        const Ref<TopUserViewModelBase> row = As<TopUserViewModelBase>((*rows)[index]);
        if (row && row->Model.User && row->Model.User->Name == name) return TopPlayersScroll->JumpTo(index);
    }
}

void UIFormTop::FindButtonClicked() {
    HideButtonsMenu(/*animation=*/true);
    ResetSelectedInfo();
    // Squads are searched for by id, while players use an index that was handed over with the data
    // or set elsewhere. An index of 0 is the top row and valid, hence the check for at least 0.
    if (SheetOf(_currentSheet).OfSquads) return FindMeInTopSquads();
    const bool isTournament = _currentSheet == SheetType::TournamentTopPlayers;
    const int32_t index = isTournament ? MyTournamentTopIndex : MyIndex;
    if (index >= 0) SheetOf(_currentSheet).List->JumpTo(index);
}

void UIFormTop::FindMeInTopSquads() {
    UIScrollList& list = *SheetOf(_currentSheet).List;
    const UIScrollList::ScrollData* rows = list.ItemsData();
    // Without data there is nothing to say yet, so neither message is sent. A squadId of 0 means
    // that we have no squad, and it must be caught before the search, or rows with the id 0 would
    // match.
    if (!rows) return;
    const int32_t ours = Holder::LibModel->squadId;
    if (ours == 0) return InvokeUIAction(NotInSquadMessageEvent);
    for (int32_t index = 0; index < rows->Count(); ++index) {
        // The two squad sheets use different row types, and the cast that does not fit gives null.
        // Trying both lets one search serve the two lists.
        const Ref<TopSquadViewModelBase> top = As<TopSquadViewModelBase>((*rows)[index]);
        const Ref<SquadRowData> inTournament = As<SquadRowData>((*rows)[index]);
        if ((top && top->Model.Squad.SquadId == ours) || (inTournament && inTournament->Squad->id == ours))
            return list.JumpTo(index);
    }
    // Reached when the loop has found no match, which includes an empty list.
    InvokeUIAction(NotInTopSquadsMessageEvent);
}

// Closing is left to whoever handles the action; the menu is hidden first so that it does not stay
// open over the form.
void UIFormTop::CloseButtonClicked() {
    HideButtonsMenu(/*animation=*/true);
    InvokeUIAction(OnCloseEvent);
}

} // namespace orvanta
