/*
 * The inventory form is split here between a view model and widgets. UIFormInventoryV2ViewModel
 * remembers the open sheet and publishes what is shown through properties, while tab and close
 * clicks come back to it as methods that change the sheet or raise events. A container deck has
 * its own model, view model, holder and scroll widget, so it can be passed about as one piece of
 * scroll data. The form adds handles to two of the decks and methods that fill them.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "ui/boxes/UISelectedInventoryContainerAnimationView.h"
#include "ui/forms/UIForm.h"
#include "ui/inventory/UIContainerWidget.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelHolderBase.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/ControlViews.h"
#include "ui/scroll/UIScrollItem.h"
#include "ui/scroll/UIViewModelScrollItem.h"

namespace orvanta {

class Transform;
class UIContainerWidgetModel;
class UIDeck;
struct DeckViewParams;
struct InventoryContainerAnimationViewData;
struct TabControlViewData;

// _currentSheet starts as None, so no real sheet counts as open before SetCurrentSheet has been
// called.
enum class InventoryTab : int32_t { None, Rarity, Containers, Modules };
// The enumerators are repeated by hand. One that is added above but not here would be missing for
// code that walks the description or looks a value up by name.
BOOST_DESCRIBE_ENUM(InventoryTab, None, Rarity, Containers, Modules)

struct UIContainerDeckWidgetModel {
    std::vector<Ref<UIContainerWidgetModel>> items;
    BOOST_DESCRIBE_CLASS(UIContainerDeckWidgetModel, (), (items), (), ())
};

// The deck is a view model and scroll item data at once, so a whole deck can be handed to code
// that expects the data of a single scroll entry.
class UIContainerDeckWidgetViewModel : public ViewModel<UIContainerDeckWidgetModel>, public IScrollItemData {
public:
    ScrollItemDataViewList<UIContainerWidgetViewModel> Data;
    // The name is empty, so decks cannot be told apart by it.
    std::string Name() const override { return {}; }
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(UIContainerDeckWidgetViewModel, (), (Data), (), ())
};

// The class adds nothing to the template. It gives this instance a type of its own that can be
// described.
class UIContainerDeckWidgetViewModelHolder : public ViewModelHolder<UIContainerDeckWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(UIContainerDeckWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIContainerDeckWidget : public UIViewModelScrollItem<UIContainerDeckWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(UIContainerDeckWidget, (UIScrollItem), (), (), ())
};

struct UIFormInventoryV2Model {
    bool GrayModulesSheetButton = false;
};

class UIFormInventoryV2ViewModel : public ViewModel<UIFormInventoryV2Model> {
public:
    // The view model does not close the form itself: OnClickClose just raises CloseClickEvent and
    // leaves the closing to whoever listens.
    Event<> CurrentSheetChangedEvent, CloseClickEvent, NotActiveModulesButtonClick;

    Property<bool> RarityDeckVisibilityProperty, ContainersDeckVisibilityProperty, ModulesDeckVisibilityProperty,
        LockContainersDeckProperty, LoadingTextVisibility, ContainersEmptyTextVisibility, GrayModulesSheetButton,
        ContainersDeckShadingVisibility;
    Property<bool> RarityScrollButtonsVisibility, ModulesScrollButtonsVisibility, ContainersScrollButtonsVisibility;
    Property<std::string> RarityTabButtonString, ContainersTabButtonString, ModulesTabButtonString, LoadingText,
        ContainersEmptyText;
    // The rarity deck is driven by view parameters, while the other two decks take their data
    // directly. That is why it has update methods of its own instead of a one-line setter.
    Property<Ref<DeckViewParams>> RarityDeck;
    Property<Ref<TabControlViewData>> CurrentTabKeyProperty;
    Property<Ref<IScrollItemData>> ModulesDeckDataProperty, ContainersDeckDataProperty;
    Property<Ref<InventoryContainerAnimationViewData>> SelectedContainerViewProperty;

    void UpdateStaticData() override;
    InventoryTab CurrentSheet() const { return _currentSheet; }
    void SetCurrentSheet(InventoryTab sheet);
    // The handlers take no argument and supply the sheet themselves, so a button can be bound to
    // them by name alone.
    void RarityTabButtonClicked() { SetCurrentSheet(InventoryTab::Rarity); }
    void ContainersTabButtonClicked() { SetCurrentSheet(InventoryTab::Containers); }
    void ModulesTabButtonClicked();
    void OnClickClose() { CloseClickEvent(); }

    // These setters write one flag each and do not touch the others. Whoever shows one deck must
    // hide the one before it, or both flags stay true.
    void SetRarityDeckVisibility(bool visible) { RarityDeckVisibilityProperty.SetValue(visible); }
    void SetContainersDeckVisibility(bool visible) { ContainersDeckVisibilityProperty.SetValue(visible); }
    void SetModulesDeckVisibility(bool visible) { ModulesDeckVisibilityProperty.SetValue(visible); }
    void SetupLoadingText(bool visible) { LoadingTextVisibility.SetValue(visible); }
    void SetupEmptyContainersTextVisibility(bool visible) { ContainersEmptyTextVisibility.SetValue(visible); }
    void DisableAllScrollButtons(); // Each deck shows its own again when it has something to scroll.
    void RefreshFormOnlyRarityItems(Ref<IScrollItemData> inventory, bool toTheStart);
    void UpdateRarityDeck(bool controlZeroAnchoredPosition);
    void SetupContainersDeck(const Ref<IScrollItemData>& model) { ContainersDeckDataProperty.SetValue(model); }
    void UpdateModulesDeck(const Ref<IScrollItemData>& model) { ModulesDeckDataProperty.SetValue(model); }
    // An empty model with a null position stands for no selection. UnselectContainer relies on
    // this, so both have to be accepted.
    void SelectContainer(Ref<UIContainerWidgetModel> model, Transform* position, bool withAnimation);
    void UnselectContainer(bool withAnimation) { SelectContainer({}, nullptr, withAnimation); }
    // This is the form without parameters for the view, and it asks for the animation. Code that
    // wants the widget gone at once calls UnselectContainer(false) instead.
    void CloseSelectedContainerWidget() { UnselectContainer(/*withAnimation=*/true); }
    void LockContainersScrollBySelect(bool isLocked);

private:
    InventoryTab _currentSheet = InventoryTab::None;
    Ref<IScrollItemData> _inventory;

    // Properties and click handlers are listed, while events and plain setters are left out. A
    // member that is renamed, or a new one that the view should find by name, has to be changed
    // here too.
    BOOST_DESCRIBE_CLASS(UIFormInventoryV2ViewModel, (),
                         (RarityDeckVisibilityProperty, ContainersDeckVisibilityProperty, ModulesDeckVisibilityProperty,
                          LockContainersDeckProperty, LoadingTextVisibility, ContainersEmptyTextVisibility,
                          GrayModulesSheetButton, ContainersDeckShadingVisibility, RarityScrollButtonsVisibility,
                          ModulesScrollButtonsVisibility, ContainersScrollButtonsVisibility, RarityTabButtonString,
                          ContainersTabButtonString, ModulesTabButtonString, LoadingText, ContainersEmptyText,
                          RarityDeck, CurrentTabKeyProperty, ModulesDeckDataProperty, ContainersDeckDataProperty,
                          SelectedContainerViewProperty, RarityTabButtonClicked, ContainersTabButtonClicked,
                          ModulesTabButtonClicked, OnClickClose, CloseSelectedContainerWidget),
                         (), ())
};

class UIFormInventoryV2ViewModelHolder : public ViewModelHolder<UIFormInventoryV2ViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormInventoryV2ViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormInventoryV2 : public UIForm { // It has a sheet each for items, boxes and modules.
public:
    ~UIFormInventoryV2() override;

    // The rarity deck has no handle here, as its parameters go through the RarityDeck property of
    // the view model.
    Handle<UIDeck> containersDeck, modulesDeck;

    // The view model's method of the same name just stores the data. This one also lets the caller
    // choose what happens to the scroll position.
    void SetupContainersDeck(const Ref<IScrollItemData>& model, bool saveScrollPosition);
    void SetupModulesDeck(const Ref<IScrollItemData>& model, bool saveScrollPosition);
    void OnContainerPreviewShowHideEventListener(bool isShow);

private:
    UIFormInventoryV2ViewModel* Sheets();

    BOOST_DESCRIBE_CLASS(UIFormInventoryV2, (UIForm),
                         (containersDeck, modulesDeck, OnContainerPreviewShowHideEventListener), (), ())
};

} // namespace orvanta
