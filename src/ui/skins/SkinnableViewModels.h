/*
 * Declares the building blocks of the skin lists with their holders and widgets. The types nest: a
 * deck holds grids, a grid holds items, and an item may hold a card, and the plain data structs
 * nest in the same way. The strip instead takes item view models that are already built, and adds
 * selection and scrolling by class id. Clicks and the strip's populated signal go out through
 * static events, so a listener hears all instances and tells them apart by the argument.
 */
#pragma once
// Lists of skins consist of these: a strip on the info card, and decks of titled grids.

#include "engine/ui/layout/LayoutGroup.h"
#include "features/skins/SkinnableItem.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/skins/CardItemViewModelBase.h"

namespace orvanta {

// Declared ahead because the item's view model keeps a handle to its widget, while the widget's
// class needs the complete view model.
class UISkinnableItemWidget;

class CardItemViewModel final : public CardItemViewModelBase {
public:
    // The card takes its own copy and has its model from the start. The class is final, so a
    // virtual call made from here can't miss an override.
    explicit CardItemViewModel(CardItem card) { SetModel(std::move(card)); }
    BOOST_DESCRIBE_CLASS(CardItemViewModel, (CardItemViewModelBase), (), (), ())
};

class CardItemViewModelHolder : public ViewModelHolder<CardItemViewModel> {
    BOOST_DESCRIBE_CLASS(CardItemViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class SkinnableItemViewModel : public ViewModel<SkinnableItem>, public IScrollItemData {
public:
    // Passes the view model by non-const reference, so a listener can change the clicked item
    // directly.
    static inline Event<SkinnableItemViewModel&> OnSkinItemClicked;
    explicit SkinnableItemViewModel(SkinnableItem item) { SetModel(std::move(item)); }

    // IsSelected isn't part of the model: InfoSkinsViewModel::SelectSkin sets it, and refreshing
    // the item keeps it.
    Property<bool> IsHero, IsShip, IsModule, IsSkin, ShowLock, Unavailable, IsSelected, IsNoSkinItemInteractable,
        IsActive;
    Property<std::string> Level, IconId, Title; // The title is the skin's, or that of whoever wears none.
    // EnableStars sets these in the order written here, so a new star also has to be added to its
    // list and to the description below.
    Property<bool> Star1, Star2, Star3, Star4, Star5, Star6, Star7, Star8, Star9, Star10, Star11, Star12;
    Property<Ref<IViewModel>> Item; // the card of a skin
    // Holds a callback and not a value: calling it with the view's transform fills Widget below.
    Property<Callback<void(Transform*)>> GetTransformProperty;
    Handle<UISkinnableItemWidget> Widget;

    void UpdateStaticData() override;
    std::string Name() const override;
    void OnClickedHandler(const Value&) { OnSkinItemClicked(*this); }

private:
    void EnableStars(int32_t count);
    void GetTransform(Transform* place);
    BOOST_DESCRIBE_CLASS(SkinnableItemViewModel, (),
                         (IsHero, IsShip, IsModule, IsSkin, ShowLock, Unavailable, IsSelected, IsNoSkinItemInteractable,
                          IsActive, Level, IconId, Title, Star1, Star2, Star3, Star4, Star5, Star6, Star7, Star8, Star9,
                          Star10, Star11, Star12, Item, GetTransformProperty, OnClickedHandler),
                         (), ())
};

// The strip shares these items with whoever built the model, so SelectSkin and SetActiveSkin
// change the very same objects.
struct InfoSkinsModel {
    std::vector<Ref<SkinnableItemViewModel>> Items;
};

class InfoSkinsViewModel : public ViewModel<InfoSkinsModel> {
public:
    static inline Event<InfoSkinsViewModel&> OnSkinsScrollPopulatedEvent;
    ScrollItemDataViewList<SkinnableItemViewModel> Items;

    void UpdateStaticData() override { Items.SetRange(Model.Items); }
    void OnScrollPopulated(const Value&) { OnSkinsScrollPopulatedEvent(*this); }
    void SelectSkin(int32_t classId);
    void SetActiveSkin(int32_t classId);
    SkinnableItemViewModel* GetSkin(int32_t classId) const;
    UISkinnableItemWidget* GetSkinWidget(int32_t classId) const;
    void ScrollToSkinByClassId(int32_t classId, bool smooth);
    // The index is a position in Items, not a class id, and it is passed on without a check here.
    void ScrollToSkinByIndex(int32_t index, bool smooth) { Items.FocusItem(index, smooth); }
    BOOST_DESCRIBE_CLASS(InfoSkinsViewModel, (), (Items, OnScrollPopulated), (), ())
};

// The constructor of SkinnableDeckData fills Items and SeparatorEnabled and leaves Name empty, so
// a grid made from it has an empty name too.
struct SkinnableItemsGroup {
    std::vector<SkinnableItem> Items;
    std::string Name;
    bool SeparatorEnabled = false;
};

struct SkinnableDeckData {
    // Has to be written out, because the other constructor suppresses the implicit one and
    // SkinnableData holds a deck by value.
    SkinnableDeckData() = default;
    SkinnableDeckData(std::string description, std::vector<std::vector<SkinnableItem>> items); // one list for a group
    std::string Description;
    std::vector<SkinnableItemsGroup> Items;
};

// Shows one group: it is an entry in its deck's list and holds a list of its own.
class SkinnableGridViewModel : public ViewModel<SkinnableItemsGroup>, public IScrollItemData {
public:
    Property<bool> SeparatorEnabled;
    ScrollItemDataViewList<SkinnableItemViewModel> Items;
    void UpdateStaticData() override;
    std::string Name() const override { return Model.Name; }
    BOOST_DESCRIBE_CLASS(SkinnableGridViewModel, (), (SeparatorEnabled, Items), (), ())
};

// Holds one grid for each group of the model, with the description standing above them all.
class SkinnableDeckViewModel : public ViewModel<SkinnableDeckData>, public IScrollItemData {
public:
    Property<std::string> Description;
    Property<bool> DescriptionIsActive; // It is true WITHOUT a description, so bindings invert it.
    Property<Padding> GroupPadding;
    ScrollItemDataViewList<SkinnableGridViewModel> Items;
    void UpdateStaticData() override;
    std::string Name() const override { return {}; }
    BOOST_DESCRIBE_CLASS(SkinnableDeckViewModel, (), (Description, DescriptionIsActive, GroupPadding, Items), (), ())
};

class InfoSkinsHolder : public ViewModelHolder<InfoSkinsViewModel> {
    BOOST_DESCRIBE_CLASS(InfoSkinsHolder, (ViewModelHolderBase), (), (), ())
};

class UISkinnableItemHolder : public ViewModelHolder<SkinnableItemViewModel> {
    BOOST_DESCRIBE_CLASS(UISkinnableItemHolder, (ViewModelHolderBase), (), (), ())
};

class UISkinnableGridHolder : public ViewModelHolder<SkinnableGridViewModel> {
    BOOST_DESCRIBE_CLASS(UISkinnableGridHolder, (ViewModelHolderBase), (), (), ())
};

class UISkinnableDeckWidgetHolder : public ViewModelHolder<SkinnableDeckViewModel> {
    BOOST_DESCRIBE_CLASS(UISkinnableDeckWidgetHolder, (ViewModelHolderBase), (), (), ())
};

// The widget and its view model have separate click events: ItemClicked reports the widget, and
// OnClickedHandler reports the view model.
class UISkinnableItemWidget : public UIViewModelScrollItem<SkinnableItemViewModel> {
public:
    static inline Event<UISkinnableItemWidget&> OnClickedEvent;
    Handle<Transform> LevelCounterTarget; // Fragments fly to it.
    void ItemClicked() { OnClickedEvent(*this); }
    BOOST_DESCRIBE_CLASS(UISkinnableItemWidget, (UIScrollItem), (LevelCounterTarget, ItemClicked), (), ())
};

// A group's widget; the items inside it have their own class, UISkinnableItemWidget.
class UISkinnableGridWidget : public UIViewModelScrollItem<SkinnableGridViewModel> {
    BOOST_DESCRIBE_CLASS(UISkinnableGridWidget, (UIScrollItem), (), (), ())
};

// The outermost of the three widgets. Its view model lists grids, not items, so items are reached
// through a grid.
class UISkinnableDeckWidget : public UIViewModelScrollItem<SkinnableDeckViewModel> {
    BOOST_DESCRIBE_CLASS(UISkinnableDeckWidget, (UIScrollItem), (), (), ())
};

} // namespace orvanta
