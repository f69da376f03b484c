/*
 * Switches a form between two sheets and fills the list of top players. Clicks pass through
 * ChooseSheet, which ignores the sheet already open, to SetCurrentSheet, which restyles the
 * buttons and swaps the logical groups. New player data subscribes the form to the list's
 * ScrollPopulated, and the loading text stays until that event comes.
 */
#include "ui/squad/UIFormSquadTrophy.h"

#include "config/texts/FormTopConstants.h"
#include "engine/scene/Fields.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/squadevents/UITrophyFundInfoWidget.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormSquadTrophy;
using Texts = GlobalConstants::FormTopConstants;

static const Registered<Form> form;

UIFormSquadTrophy::~UIFormSquadTrophy() = default;

void UIFormSquadTrophy::OnDisable() {
    // The form may be disabled before the list has reported, and the subscription must not outlast
    // that.
    if (TopPlayersScroll) TopPlayersScroll->ScrollPopulated.Remove(this, &Form::OnScrollPopulated);
    UIForm::OnDisable();
}

void UIFormSquadTrophy::SetCurrentSheet(SheetType sheet) {
    _currentSheet = sheet;
    const bool isFund = sheet == SheetType::TrophyFunds;
    TrophyFundsButton->SetStyle(isFund ? ChosenSheetStyle : OtherSheetStyle);
    TopPlayersButton->SetStyle(isFund ? OtherSheetStyle : ChosenSheetStyle);
    // All groups go off first, so that only the chosen sheet's group is turned on again.
    DisableAllLogicalGroups();
    EnableLogicalGroup(isFund ? TrophyFundsSheetId : TopPlayersSheetId);
    InvokeUIAction(CurrentSheetChangedEvent);
}

void UIFormSquadTrophy::ChooseSheet(SheetType sheet, const UIAction<>& clicked) {
    // Only clicks are filtered this way: a direct SetCurrentSheet call with the same sheet still
    // raises CurrentSheetChangedEvent. After a real change that event comes before the clicked
    // action.
    if (sheet == _currentSheet) return;
    SetCurrentSheet(sheet);
    InvokeUIAction(clicked);
}

void UIFormSquadTrophy::TrophyFundsSheetButtonClicked() {
    ChooseSheet(SheetType::TrophyFunds, TrophyFundsButtonClickedCallback);
}

void UIFormSquadTrophy::TopPlayersSheetButtonClicked() {
    ChooseSheet(SheetType::TopPlayers, TopPlayersButtonClickedCallback);
}

void UIFormSquadTrophy::UpdateTopPlayersData(std::vector<Ref<TopPlayersItem>> data) {
    TopPlayersLoadingText->SetText(data.empty() ? Texts::ErrorLoading : Texts::Loading);
    SetShown(TopPlayersLoadingText, true);
    // Empty data counts as a failed load: the error text stays up and no subscription is made.
    if (data.empty()) return TopPlayersScroll->Clear();
    // Removing before adding keeps a single subscription when data arrives twice before the list
    // reports. It is added before Refresh, so a report made during that call is not missed.
    TopPlayersScroll->ScrollPopulated.Remove(this, &Form::OnScrollPopulated);
    TopPlayersScroll->ScrollPopulated.Add(this, &Form::OnScrollPopulated);
    TopPlayersScroll->Refresh({data.begin(), data.end()});
}

void UIFormSquadTrophy::OnScrollPopulated(UIScrollList& list) {
    // The handler works once per load and takes itself off, so later reports from the list do not
    // raise the event again.
    list.ScrollPopulated.Remove(this, &Form::OnScrollPopulated);
    SetShown(TopPlayersLoadingText, false);
    InvokeUIAction(TopPlayerScrollPopulatedEvent);
}

} // namespace orvanta
