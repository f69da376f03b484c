/*
 * Drives the inventory form with its tabs for rarity items, modules and boxes. The view model
 * turns texts, decks and the chosen box into properties, and the form itself adds what needs the
 * real decks, above all keeping the scroll position across a refresh. Calls to the form go through
 * Sheets(), which finds the view model in the holder and may find none, in which case they do
 * nothing.
 */
#include "ui/inventory/UIFormInventoryV2.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormInventoryConstants.h"
#include "config/texts/FormOrvantaPort.h"
#include "core/collections/IScrollItemData.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "ui/boxes/UISelectedInventoryContainerAnimationView.h"
#include "ui/inventory/UIContainerWidget.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/mvvm/views/ControlViews.h"
#include "ui/scroll/UIDeck.h"

namespace orvanta {

static const BindableViewModel<UIFormInventoryV2ViewModel> bindableForm;
static const BindableViewModel<UIContainerDeckWidgetViewModel> bindableBoxes;
static const Registered<UIFormInventoryV2> form;
static const Registered<UIFormInventoryV2ViewModelHolder> holder;
static const Registered<UIContainerDeckWidget> boxes;
static const Registered<UIContainerDeckWidgetViewModelHolder> boxesHolder;

void UIContainerDeckWidgetViewModel::UpdateStaticData() {
    // The list is built anew from the model, so it has to be emptied first or the boxes would
    // appear twice after a second update.
    Data.Clear();
    for (const Ref<UIContainerWidgetModel>& box : Model.items) Data.Add(New<UIContainerWidgetViewModel>(box));
}

void UIFormInventoryV2ViewModel::UpdateStaticData() {
    using Texts = GlobalConstants::FormInventoryConstants;
    RarityTabButtonString.SetValue(std::string(GlobalConstants::FormOrvantaPort::ButtonInventoryText.Text()));
    ContainersTabButtonString.SetValue(std::string(Texts::ContainersTabName.Text()));
    ModulesTabButtonString.SetValue(std::string(Texts::ModulesTabName.Text()));
    LoadingText.SetValue(std::string(GlobalConstants::DialogStrings::Loading.Text()));
    ContainersEmptyText.SetValue(std::string(Texts::FubContainersEmptyText.Text()));
    GrayModulesSheetButton.SetValue(Model.GrayModulesSheetButton);
}

void UIFormInventoryV2ViewModel::DisableAllScrollButtons() {
    for (Property<bool>* shown :
         {&RarityScrollButtonsVisibility, &ModulesScrollButtonsVisibility, &ContainersScrollButtonsVisibility})
        shown->Force(false);
}

void UIFormInventoryV2ViewModel::SetCurrentSheet(InventoryTab sheet) {
    // The new sheet is stored and the old one compared in a single step. Choosing the open sheet
    // again therefore raises no event, and listeners of the event already find the new sheet
    // stored.
    if (std::exchange(_currentSheet, sheet) == sheet) return;
    CurrentSheetChangedEvent();
    const auto tab = New<TabControlViewData>();
    tab->TabContentIdent = NameOf(sheet);
    CurrentTabKeyProperty.SetValue(tab);
}

void UIFormInventoryV2ViewModel::ModulesTabButtonClicked() {
    // A greyed tab does not open. The click is reported by its own event, so that something else
    // can respond to it.
    if (Model.GrayModulesSheetButton) return NotActiveModulesButtonClick();
    SetCurrentSheet(InventoryTab::Modules);
}

void UIFormInventoryV2ViewModel::RefreshFormOnlyRarityItems(Ref<IScrollItemData> inventory, bool toTheStart) {
    // The inventory is kept so that UpdateRarityDeck can be called again later without handing it
    // over.
    _inventory = std::move(inventory);
    UpdateRarityDeck(toTheStart);
}

void UIFormInventoryV2ViewModel::UpdateRarityDeck(bool controlZeroAnchoredPosition) {
    // A fresh object is made for each update, so the property gets a new reference even when the
    // inventory is the same.
    const auto content = New<DeckViewParams>();
    content->DeckRefreshData = _inventory;
    content->ControlZeroAnchoredPosition = controlZeroAnchoredPosition;
    RarityDeck.SetValue(content);
}

// Shows the chosen box, or hides the preview when the model is null. The position may be null too
// and is passed on as it is.
void UIFormInventoryV2ViewModel::SelectContainer(Ref<UIContainerWidgetModel> model, Transform* position,
                                                 bool withAnimation) {
    const auto preview = New<InventoryContainerAnimationViewData>();
    // This must stand before the move below, which leaves the parameter null and would make IsShow
    // false.
    preview->IsShow = model != nullptr;
    preview->SelectedContainerModel = std::move(model);
    preview->SelectedContainerTransform = position;
    preview->WithAnimation = withAnimation;
    SelectedContainerViewProperty.SetValue(preview);
}

// While a box is selected, the deck is shaded and locked and its scroll buttons are hidden. The
// buttons therefore take the opposite value of the other two.
void UIFormInventoryV2ViewModel::LockContainersScrollBySelect(bool isLocked) {
    ContainersDeckShadingVisibility.SetValue(isLocked);
    LockContainersDeckProperty.SetValue(isLocked);
    ContainersScrollButtonsVisibility.Force(!isLocked);
}

UIFormInventoryV2::~UIFormInventoryV2() = default;

UIFormInventoryV2ViewModel* UIFormInventoryV2::Sheets() {
    // The cast gives null when the holder has a view model of another type, so callers have to
    // test the result.
    return dynamic_cast<UIFormInventoryV2ViewModel*>(std::to_address(ViewModelHolder()->ViewModel()));
}

// Runs a refresh and puts the deck back where it was.
static void KeepPlace(UIDeck& deck, bool saveScrollPosition, const Callback<void()>& refresh) {
    const bool keeps = saveScrollPosition && deck.Widget();
    // The position has to be read before the refresh, which may move the content. A deck without a
    // widget has no position to read, so it is refreshed without scrolling back.
    const float position = keeps ? deck.GetWidgetPositionOnScroll() : 0;
    refresh();
    if (keeps) deck.ScrollTo(position);
}

void UIFormInventoryV2::SetupContainersDeck(const Ref<IScrollItemData>& model, bool saveScrollPosition) {
    // The callback holds the model by reference, which is enough because KeepPlace calls it before
    // it returns.
    if (Sheets()) KeepPlace(*containersDeck, saveScrollPosition, [&] { Sheets()->SetupContainersDeck(model); });
}

void UIFormInventoryV2::SetupModulesDeck(const Ref<IScrollItemData>& model, bool saveScrollPosition) {
    if (Sheets()) KeepPlace(*modulesDeck, saveScrollPosition, [&] { Sheets()->UpdateModulesDeck(model); });
}

// The preview reports here when it appears or goes, so the boxes are locked for just as long as it
// is shown.
void UIFormInventoryV2::OnContainerPreviewShowHideEventListener(bool isShow) {
    if (Sheets()) Sheets()->LockContainersScrollBySelect(isShow);
}

} // namespace orvanta
