/*
 * Runs the port window: its tabs, its loading state and the refresh of each sheet. Widgets report
 * through static events, which the form hears between SubscribeToEvents and OnRemoved and passes
 * on as its own UI actions. A tab click changes the current sheet and lays out the tabs, and then
 * an action tells the listener, who is expected to supply data through the RefreshForm methods.
 * Those bring back the content group, hide the loading text and hand the data to the sheet's
 * widget.
 */
#include "ui/port/UIFormOrvantaPort.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormOrvantaPort.h"
#include "config/texts/PassConstants.h"
#include "debug/console/DebugTool.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "tools/chain/Wiring.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/hud/UIResourcesInfoPanel.h"
#include "ui/inventory/UIInventoryItemWidget.h"
#include "ui/pass/UIPassDeckWidget.h"
#include "ui/pass/UIPassProgress.h"
#include "ui/port/EmbassyDeckOV.h"
#include "ui/port/UICaravanContentWidget.h"
#include "ui/port/UIEmbassyContentWidget.h"
#include "ui/scroll/UIDeck.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormOrvantaPort;
using Form = UIFormOrvantaPort;

static const Registered<Form> registered;

UIFormOrvantaPort::~UIFormOrvantaPort() = default;

void UIFormOrvantaPort::OnEnable() {
    UIForm::OnEnable();
    CaravanButton->SetText(Texts::ButtonCaravanText.Text());
    InventoryButton->SetText(Texts::ButtonInventoryText.Text());
    // The pass and embassy buttons are optional, since not every layout of the window has them.
    if (PassButton) PassButton->SetText(Texts::ButtonPassText.Text());
    if (EmbassyButton) EmbassyButton->SetText(Texts::ButtonEmbassyText.Text());
    LoadingText->SetText(GlobalConstants::DialogStrings::Loading.Text());
}

void UIFormOrvantaPort::OnRemoved() {
    // The events are static and outlive the form, so the links must be cut before it goes away, or
    // they would call a removed form.
    Listen(false);
    UIForm::OnRemoved();
}

void UIFormOrvantaPort::FormOpened() {
    UIForm::FormOpened();
    // The flag is set on the first call in any case. A repeated opening stays silent while the
    // embassy is the current sheet; on other sheets the action is raised again.
    if (std::exchange(_opened, true) && _currentSheet == SheetType::Embassy) return;
    InvokeUIAction(FormOpenedEvent);
}

void UIFormOrvantaPort::SubscribeToEvents() {
    Listen(true);
}

void UIFormOrvantaPort::Listen(bool listen) {
    // Makes repeated calls harmless: a second subscription would otherwise deliver each event
    // twice.
    if (std::exchange(_listens, listen) == listen) return;
    // One list serves both directions, so an event added here is connected and disconnected alike.
    const Wiring wire(this, listen);
    wire(UICaravanContentWidget::OnNextCaravanTimeBecameInThePastEvent, &Form::OnCaravanTime);
    wire(UIEmbassyContentWidget::OnNextEmbassyTimeBecameInThePastEvent, &Form::OnEmbassyTime);
    wire(UICaravanInventoryItemWidget::OnClickedEvent, &Form::OnCaravanItem);
    wire(UIEmbassyItemWidget::OnCardInfoClickedEvent, &Form::OnEmbassyCardInfo);
    wire(EmbassyDeckOV::OnRefreshEmbassyItemsClicked, &Form::OnRefreshEmbassy);
    wire(UIInventoryItemWidget::OnClickedEvent, &Form::OnInventoryItem);
    wire(ZoText::TimeBecameInThePast, &Form::OnTimeBecameInThePast);
}

void UIFormOrvantaPort::OnCaravanItem(UICaravanInventoryItemWidget& item) {
    InvokeUIAction(OnCaravanInventoryItemWidgetClickedEvent, &item);
}

void UIFormOrvantaPort::OnEmbassyCardInfo(UIEmbassyItemWidget& item) {
    InvokeUIAction(OnEmbassyItemWidgetCardInfoClickedEvent, &item);
}

void UIFormOrvantaPort::OnInventoryItem(UIInventoryItemWidget& item) {
    InvokeUIAction(OnInventoryItemClickedEvent, &item);
}

void UIFormOrvantaPort::OnTimeBecameInThePast(ZoText& text) {
    const bool isSeason = &text == SeasonTillLabel.Get();
    // The event comes from any text with a countdown, so foreign labels are dropped. The embassy
    // counter counts only without the combined deck.
    if (!isSeason && (&text != EmbassyNextCounter.Get() || EmbassyCaravanDeck)) return;
    // Cleared before the action, because clearing it afterwards would wipe a new time that a
    // listener had just set.
    text.SetText("");
    InvokeUIAction(isSeason ? SeasonCompletedEvent : OnEmbassyTimeBecameInThePastEvent);
}

// ---- The tabs

std::array<UIFormOrvantaPort::Tab, 4> UIFormOrvantaPort::Tabs() const {
    // Ties each sheet to its button and logical group. A button can be null, and the group is a
    // view into a string member of the form, so the rows must not outlive it.
    return {{{SheetType::Caravan, CaravanButton.Get(), CaravanSheetId},
             {SheetType::Inventory, InventoryButton.Get(), InventorySheetId},
             {SheetType::OrvantaPass, PassButton.Get(), PassSheetId},
             {SheetType::Embassy, EmbassyButton.Get(), EmbassySheetId}}};
}

void UIFormOrvantaPort::SetupButtons(ButtonsSetup setup, int32_t seasonId) {
    // None means no change: the buttons stay as they were, and are not hidden.
    if (setup == ButtonsSetup::None) return;
    const bool hasCaravan = setup == ButtonsSetup::CaravanAndPass || setup == ButtonsSetup::CaravanAndPassAndEmbassy;
    SetShown(InventoryButtonLayout, setup == ButtonsSetup::Inventory);
    // With the combined deck, the caravan is shown beside the embassy and needs no button of its
    // own.
    SetShown(CaravanButtonLayout, hasCaravan && !EmbassyCaravanDeck);
    // A season id of 0 means no season. CaravanAndPass with id 0 therefore shows the caravan
    // button alone.
    SetShown(PassButtonLayout, setup != ButtonsSetup::Inventory && seasonId != 0);
    SetShown(EmbassyButtonLayout, setup == ButtonsSetup::CaravanAndPassAndEmbassy);
}

void UIFormOrvantaPort::ChooseSheet(SheetType sheet) {
    // Clicks are ignored until the form has opened; code that must set a sheet earlier calls
    // SetCurrentSheet directly.
    if (_opened) SetCurrentSheet(sheet);
}

void UIFormOrvantaPort::SetCurrentSheet(SheetType sheet) {
    // Choosing the current sheet again does nothing, so no layout and no action follow.
    if (std::exchange(_currentSheet, sheet) == sheet) return;
    LayOutTabs();
    // Raised last, so that a listener already finds the new sheet in CurrentSheet and the tabs in
    // place.
    CurrentSheetChangedEvent.ActionReference()(*New<UIEventArgs>(this));
}

void UIFormOrvantaPort::LayOutTabs() {
    for (const auto& [sheet, button, group] : Tabs()) {
        // Groups are switched off in a first pass and the chosen one is switched on in a second.
        // In a single loop, a later tab with the same group id would switch it off again.
        DisableLogicalGroup(group);
        if (button) _sheetButtons.Lift(*button, sheet == _currentSheet, SheetsActiveButtonsYOffset);
    }
    for (const auto& [sheet, button, group] : Tabs())
        if (button && sheet == _currentSheet) EnableLogicalGroup(group);
}

// ---- The sheets

void UIFormOrvantaPort::SetFormToLoadingState() {
    // Hides the content group too; ShowContent brings it back once data arrives.
    DisableAllLogicalGroups();
    SetShown(LoadingText, true);
}

void UIFormOrvantaPort::ShowContent() {
    EnableLogicalGroup(ContentGroupId);
    SetShown(LoadingText, false);
}

void UIFormOrvantaPort::UpdateResources() {
    if (ResourcesInfoPanel) ResourcesInfoPanel->Panel().Refresh();
}

void UIFormOrvantaPort::RefreshFormOnlyCaravanItems(const InventoryHelper::Items& items) {
    ShowContent();
    CaravanContentWidget->Refresh(items);
}

void UIFormOrvantaPort::RefreshFormOnlyInventoryItems(const Ref<InventoryHelper::InventoryData>& data) {
    // Kept so that UpdateInventoryDeck can draw the deck again later without new data.
    _inventory = data;
    ShowContent();
    UpdateInventoryDeck(/*controlZeroAnchoredPosition=*/true);
}

void UIFormOrvantaPort::UpdateInventoryDeck(bool controlZeroAnchoredPosition) {
    // Missing and empty data are treated alike and clear the deck, so no old items remain.
    if (!_inventory || _inventory->Data.Count() == 0) return InventoryDeck->Clear();
    InventoryDeck->Refresh(_inventory, /*stopMoving=*/true, controlZeroAnchoredPosition);
}

void UIFormOrvantaPort::RefreshEmbassyItems() {
    ShowContent();
    EmbassyDeck->Refresh();
}

void UIFormOrvantaPort::RefreshFormOnlyOrvantaPassItems(const Ref<orvanta::OrvantaPassData>& data,
                                                        int32_t passRewardIdToPoint) {
    // Stored first, because HasLevels reads the stored data and not the argument.
    _passData = data;
    ShowContent();
    SetShown(OrvantaPassWidget, HasLevels());
    // Without levels the widget is hidden and the season label keeps its former text.
    if (!HasLevels()) return;
    if (OrvantaPassWidget) OrvantaPassWidget->Refresh(data, passRewardIdToPoint);
    if (!SeasonTillLabel) return;
    SeasonTillLabel->SetEmptyTimeFormatStrings();
    // The format has to be chosen before SetText, which fills in the time.
    if (DebugTool::FULL_SEASON_TIME) SeasonTillLabel->TimeFormat = TimeFormatType::DHMSNoZeros;
    // The end of the season is put into a time tag first, and the tagged text then goes into the
    // sentence.
    SeasonTillLabel->SetText(
        FormatOrAsIs(GlobalConstants::PassConstants::SeasonTill2str.Text(), Format("#@{0}##", data->SeasonTill)));
}

void UIFormOrvantaPort::UpdateSelectedItemPassProgress(const Ref<orvanta::OrvantaPassData>& data) {
    // HasLevels looks at the data stored by the last pass refresh, so that refresh must come
    // first. The argument itself is dereferenced and must not be null.
    if (HasLevels() && SelectedPassProgress) SelectedPassProgress->Setup(*data);
}

void UIFormOrvantaPort::UpdatePassProgressLevelBack(bool isGoldenPassBought) {
    if (HasLevels() && SelectedPassProgress) SelectedPassProgress->RefreshLevelBack(isGoldenPassBought);
}

} // namespace orvanta
