/*
 * Declares the port window and its link to the code that drives it. That code listens to the UI
 * actions, feeds data in through the refresh methods and sets the visible tabs with SetupButtons.
 * The current sheet, the last pass and inventory data and the opened flag are kept here between
 * calls. Scene parts are public handles, and some of them are optional because windows of
 * different layout share this class.
 */
#pragma once

#include "features/inventory/InventoryHelper.h"
#include "features/pass/OrvantaPassData.h"
#include "ui/port/PortSheets.h"
#include "ui/widgets/SheetButtons.h"
#include "ui/widgets/UIFormWithInfoPopup.h"

namespace orvanta {

class EmbassyDeck;
class UICaravanContentWidget;
class UICaravanInventoryItemWidget;
class UIDeck;
class UIEmbassyItemWidget;
class UIInventoryItemWidget;
class UIPassDeckWidget;
class UIPassProgress;
class UIResourcesWidgetContainer;
class ZO_Btn;
class ZoText;

class UIFormOrvantaPort : public UIFormWithInfoPopup { // the port: caravan, inventory, season pass and embassy
public:
    using SheetType = PortSheet;
    using ButtonsSetup = PortButtons;

    ~UIFormOrvantaPort() override;
    void OnEnable() override;
    void OnRemoved() override;
    void FormOpened() override;

    // The way out of the form. Several of these repeat a static event of a widget, so a listener
    // needs to know this form alone.
    UIAction<> CurrentSheetChangedEvent, FormOpenedEvent, CloseClickEvent, ShowOrvantaPortEvent,
        OnNextCaravanTimeBecameInThePastEvent, OnEmbassyTimeBecameInThePastEvent, SeasonCompletedEvent,
        OnRefreshEmbassyItemsClicked;
    // The pointer is the clicked card, borrowed for the call; the form does not own it through
    // this action.
    UIAction<UICaravanInventoryItemWidget*> OnCaravanInventoryItemWidgetClickedEvent;
    UIAction<UIEmbassyItemWidget*> OnEmbassyItemWidgetCardInfoClickedEvent;
    UIAction<UIInventoryItemWidget*> OnInventoryItemClickedEvent;

    // The inventory and caravan buttons are required, while the pass and embassy ones are checked
    // for null before use.
    Handle<ZO_Btn> CaravanButton, InventoryButton, PassButton, EmbassyButton;
    Handle<SceneObject> CaravanButtonLayout, InventoryButtonLayout, PassButtonLayout, EmbassyButtonLayout;
    int32_t SheetsActiveButtonsYOffset = 10; // so far is the chosen tab raised
    Handle<UIResourcesWidgetContainer> ResourcesInfoPanel;
    // Ids of logical groups. The first four belong to one tab each, and the content group covers
    // what is hidden while loading.
    std::string CaravanSheetId = "caravan", InventorySheetId = "inventory", PassSheetId = "pass",
                EmbassySheetId = "embassy", ContentGroupId = "content";
    // The season and embassy labels also serve as identities: OnTimeBecameInThePast compares
    // addresses with them to find out which countdown ended.
    Handle<ZoText> LoadingText, SeasonTillLabel, EmbassyNextCounter;
    Handle<UIPassDeckWidget> OrvantaPassWidget;
    Handle<UIPassProgress> SelectedPassProgress;
    Handle<UIDeck> EmbassyCaravanDeck; // of a window that shows caravan and embassy together
    Handle<UICaravanContentWidget> CaravanContentWidget;
    // The type is qualified because the member bears the same name and hides it within the class.
    Handle<orvanta::EmbassyDeck> EmbassyDeck;
    Handle<UIDeck> InventoryDeck;

    SheetType CurrentSheet() const { return _currentSheet; }
    // Works before the form has opened too, unlike a click on a tab.
    void SetCurrentSheet(SheetType sheet);
    // Null until the first pass refresh. The reference follows the member, so it shows later data
    // as well.
    const Ref<orvanta::OrvantaPassData>& OrvantaPassData() const { return _passData; }
    // The season id matters for the pass button alone; 0 hides it.
    void SetupButtons(ButtonsSetup setup, int32_t seasonId);
    void SetFormToLoadingState();
    // May be called repeatedly; OnRemoved undoes it.
    void SubscribeToEvents();
    void RefreshFormOnlyCaravanItems(const InventoryHelper::Items& items);
    void RefreshFormOnlyInventoryItems(const Ref<InventoryHelper::InventoryData>& data);
    // Draws the inventory data kept from the last refresh, or clears the deck if there is none.
    void UpdateInventoryDeck(bool controlZeroAnchoredPosition);
    // The reward id is handed on to the pass widget and is not interpreted here.
    void RefreshFormOnlyOrvantaPassItems(const Ref<orvanta::OrvantaPassData>& data, int32_t passRewardIdToPoint);
    void RefreshEmbassyItems();
    void UpdateResources();
    void UpdateSelectedItemPassProgress(const Ref<orvanta::OrvantaPassData>& data);
    void UpdatePassProgressLevelBack(bool isGoldenPassBought);
    // True on the caravan and embassy sheets, whose offers are renewed over time; false on the
    // inventory, the pass and before a sheet is chosen.
    bool ShouldResetGalacticPortRefreshedNotSeen() const {
        return _currentSheet == SheetType::Caravan || _currentSheet == SheetType::Embassy;
    }

    // The click handlers are in the described members, so they can be found by name.
    void CloseClickHandler() { InvokeUIAction(CloseClickEvent); }
    void ShowOrvantaPortClickHandler() { InvokeUIAction(ShowOrvantaPortEvent); }
    void CaravanButtonClickHandler() { ChooseSheet(SheetType::Caravan); }
    void InventoryButtonClickHandler() { ChooseSheet(SheetType::Inventory); }
    void PassButtonClickHandler() { ChooseSheet(SheetType::OrvantaPass); }
    void EmbassyButtonClickHandler() { ChooseSheet(SheetType::Embassy); }

private:
    // One row of the table that LayOutTabs walks through. It owns nothing: button and group belong
    // to the form.
    struct Tab {
        SheetType Sheet;
        ZO_Btn* Button;
        std::string_view Group;
    };
    std::array<Tab, 4> Tabs() const;
    // The common path for subscribing and unsubscribing; _listens records the present state.
    void Listen(bool listen);
    void ChooseSheet(SheetType sheet);
    void LayOutTabs();
    void ShowContent();
    // Guards the pass methods against both missing data and a pass without items.
    bool HasLevels() const { return _passData && !_passData->ItemsData.empty(); }
    void OnTimeBecameInThePast(ZoText& text);
    void OnCaravanTime() { InvokeUIAction(OnNextCaravanTimeBecameInThePastEvent); }
    // Shares its action with the end of the countdown in EmbassyNextCounter, so a listener handles
    // both in one place.
    void OnEmbassyTime() { InvokeUIAction(OnEmbassyTimeBecameInThePastEvent); }
    void OnRefreshEmbassy() { InvokeUIAction(OnRefreshEmbassyItemsClicked); }
    void OnCaravanItem(UICaravanInventoryItemWidget& item);
    void OnEmbassyCardInfo(UIEmbassyItemWidget& item);
    void OnInventoryItem(UIInventoryItemWidget& item);

    // None matches no tab, so choosing any real sheet for the first time counts as a change.
    SheetType _currentSheet = SheetType::None;
    Ref<orvanta::OrvantaPassData> _passData;
    Ref<InventoryHelper::InventoryData> _inventory;
    SheetButtons _sheetButtons;
    // _opened is set by FormOpened and is not reset here, while _listens follows each call of
    // Listen.
    bool _opened = false, _listens = false;

    BOOST_DESCRIBE_CLASS(UIFormOrvantaPort, (UIFormWithInfoPopup),
                         (CaravanButton, InventoryButton, PassButton, EmbassyButton, CaravanButtonLayout,
                          InventoryButtonLayout, PassButtonLayout, EmbassyButtonLayout, SheetsActiveButtonsYOffset,
                          ResourcesInfoPanel, CaravanSheetId, InventorySheetId, PassSheetId, EmbassySheetId,
                          ContentGroupId, LoadingText, SeasonTillLabel, EmbassyNextCounter, OrvantaPassWidget,
                          SelectedPassProgress, EmbassyCaravanDeck, CaravanContentWidget, EmbassyDeck, InventoryDeck,
                          CloseClickHandler, ShowOrvantaPortClickHandler, CaravanButtonClickHandler,
                          InventoryButtonClickHandler, PassButtonClickHandler, EmbassyButtonClickHandler),
                         (), ())
};

} // namespace orvanta
