/*
 * Three contents follow the same pattern: a view model built from InfoSetupData, a holder for it,
 * and a widget derived from ZergCardContent that puts the one into the other. The contents own
 * lists of item view models, which are shown by scroll items. Clicks on info buttons leave through
 * static events of the item classes, so a listener does not need to know the card.
 */
#pragma once
// What the cards of the genetic lab and of the evolution chamber show besides a building's values.

#include "features/zerg/GeneticLabItem.h"
#include "ui/forms/UIBase.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/zerg/EvolutionWidgetViewModel.h"

namespace orvanta {

// The declaration is enough here, as the constructors take it by reference; the .cpp includes the
// full type.
struct InfoSetupData;

// ---- The items of the view models

class GeneticLabItemViewModel : public ViewModel<GeneticLabItem>, public IScrollItemData { // knowledge of the lab
public:
    // The item is complete before it comes here: a change to it afterwards would not reach the
    // properties without another update.
    explicit GeneticLabItemViewModel(GeneticLabItem item) { SetModel(item); }
    // Shared by all items of this class. The text is passed ready to show, so the listener needs
    // no access to the item.
    static inline Event<RectTransform&, const std::string&> OnInfoEvent; // the button, and its text
    // WillBecomeAvailableAtLevelProperty has a value only for an item that is not available, and
    // NameProperty only for one that shows its name.
    Property<std::string> IconIdProperty, NameProperty, WillBecomeAvailableAtLevelProperty, LevelProperty;
    Property<bool> AvailableProperty, NameIsVisibleProperty;

    void UpdateStaticData() override;
    // Gets the button as a Value because the popup is placed at it; see InfoPopup::TargetOf in the
    // .cpp.
    void OnButtonInfoClickedHandler(const Value& button);
    std::string Name() const override { return {}; }
    BOOST_DESCRIBE_CLASS(GeneticLabItemViewModel, (),
                         (IconIdProperty, NameProperty, AvailableProperty, NameIsVisibleProperty,
                          WillBecomeAvailableAtLevelProperty, LevelProperty, OnButtonInfoClickedHandler),
                         (), ())
};

class GeneticLabUnlockedViewModel : public ViewModel<GeneticLabUnlockedItem>, public IScrollItemData {
public:
    explicit GeneticLabUnlockedViewModel(GeneticLabUnlockedItem item) { SetModel(item); }
    // Apart from the event of the same name in GeneticLabItemViewModel: this one carries an id and
    // no button, so it has to be subscribed to separately.
    static inline Event<int32_t> OnInfoEvent; // the class of a zerg or of a building
    Property<std::string> IconIdProperty, IsNewLevelLabelProperty;

    void UpdateStaticData() override;
    void OnButtonInfoClickedHandler() { OnInfoEvent(Model.ClassId); }
    std::string Name() const override { return {}; }
    BOOST_DESCRIBE_CLASS(GeneticLabUnlockedViewModel, (),
                         (IconIdProperty, IsNewLevelLabelProperty, OnButtonInfoClickedHandler), (), ())
};

// ---- The contents

class RuzozGeneticLabInfoContentViewModel : public RefCounted, public IViewModel {
public:
    // The contents have no Model. Their constructors do all the filling, so UpdateStaticData has
    // nothing to do.
    static constexpr bool IsData = false;
    RuzozGeneticLabInfoContentViewModel(const InfoSetupData& setup);
    // True for plain info, where ItemsProperty is filled; false for an upgrade, where the two
    // single items and NewResearchLabelProperty are filled instead.
    Property<bool> InfoModeProperty;
    Property<std::string> ItemsLabelProperty, NewResearchLabelProperty;
    ScrollItemDataViewList<GeneticLabItemViewModel> ItemsProperty;
    // Either is null when the helper has no such item, so the view must be able to show one
    // without the other. In info mode neither is set.
    Property<Ref<GeneticLabItemViewModel>> LastAvailableItem, FirstUnavailableItem; // of an upgrade
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(RuzozGeneticLabInfoContentViewModel, (),
                         (InfoModeProperty, ItemsLabelProperty, NewResearchLabelProperty, ItemsProperty,
                          LastAvailableItem, FirstUnavailableItem),
                         (), ())
};

// Shows what the next level of the lab unlocks. Unlike the content above, it has no modes and does
// not look at setup.Info.
class RuzozGeneticLabUnderBordersInfoContentViewModel : public RefCounted, public IViewModel {
public:
    static constexpr bool IsData = false;
    RuzozGeneticLabUnderBordersInfoContentViewModel(const InfoSetupData& setup);
    Property<std::string> ScrollLabelProperty;
    // An empty list is not flagged here, and the label is set in any case; only the evolution
    // chamber's content has IsEmpty.
    ScrollItemDataViewList<GeneticLabUnlockedViewModel> ItemsProperty;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(RuzozGeneticLabUnderBordersInfoContentViewModel, (), (ScrollLabelProperty, ItemsProperty), (),
                         ())
};

class RuzozEvolutionChamberInfoContentViewModel : public RefCounted, public IViewModel {
public:
    static constexpr bool IsData = false;
    RuzozEvolutionChamberInfoContentViewModel(const InfoSetupData& setup);
    Property<std::string> ItemsLabelProperty;
    // When true, ItemsLabelProperty has been left unset as well.
    Property<bool> IsEmpty; // Nothing can evolve yet.
    ScrollItemDataViewList<EvolutionWidgetViewModel> ItemsProperty;
    void UpdateStaticData() override {}
    BOOST_DESCRIBE_CLASS(RuzozEvolutionChamberInfoContentViewModel, (), (ItemsLabelProperty, IsEmpty, ItemsProperty),
                         (), ())
};

// ---- Their widgets

template <class T> class ZergCardContent : public UIBase { // The card gives it its InfoSetupData.
public:
    void RefreshBase(std::span<const Value> parameters) override;
};

// UIBase is described as the base and not ZergCardContent, so the template stays out of
// reflection; the two widgets below do the same.
class UIRuzozGeneticLabInfoContentWidget : public ZergCardContent<RuzozGeneticLabInfoContentViewModel> {
    BOOST_DESCRIBE_CLASS(UIRuzozGeneticLabInfoContentWidget, (UIBase), (), (), ())
};

class UIRuzozGeneticLabUnderBordersInfoContentWidget
    : public ZergCardContent<RuzozGeneticLabUnderBordersInfoContentViewModel> {
    BOOST_DESCRIBE_CLASS(UIRuzozGeneticLabUnderBordersInfoContentWidget, (UIBase), (), (), ())
};

class UIRuzozEvolutionChamberInfoContentWidget : public ZergCardContent<RuzozEvolutionChamberInfoContentViewModel> {
    BOOST_DESCRIBE_CLASS(UIRuzozEvolutionChamberInfoContentWidget, (UIBase), (), (), ())
};

// Shows one GeneticLabItemViewModel in a scroll. The two single items of an upgrade have the same
// view model, and a holder for it is declared further down.
class UIRuzozGeneticLabItemWidget : public UIViewModelScrollItem<GeneticLabItemViewModel> {
    BOOST_DESCRIBE_CLASS(UIRuzozGeneticLabItemWidget, (UIScrollItem), (), (), ())
};

class UIRuzozGeneticLabUnlockedWidget : public UIViewModelScrollItem<GeneticLabUnlockedViewModel> {
    BOOST_DESCRIBE_CLASS(UIRuzozGeneticLabUnlockedWidget, (UIScrollItem), (), (), ())
};

// RefreshBase finds it as a ViewModelHolderBase, so a holder for another type would be found just
// as well; the scene has to pair widget and holder correctly.
class UIRuzozGeneticLabInfoContentWidgetViewModelHolder : public ViewModelHolder<RuzozGeneticLabInfoContentViewModel> {
    BOOST_DESCRIBE_CLASS(UIRuzozGeneticLabInfoContentWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

// Its name lacks the ContentWidget that the holders of the other two contents have, so look for it
// under this shorter one.
class UIRuzozGeneticLabUnderBordersInfoViewModelHolder
    : public ViewModelHolder<RuzozGeneticLabUnderBordersInfoContentViewModel> {
    BOOST_DESCRIBE_CLASS(UIRuzozGeneticLabUnderBordersInfoViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIRuzozEvolutionChamberInfoContentWidgetViewModelHolder
    : public ViewModelHolder<RuzozEvolutionChamberInfoContentViewModel> {
    BOOST_DESCRIBE_CLASS(UIRuzozEvolutionChamberInfoContentWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

// This holder and the next are for single items, not for whole contents, so RefreshBase does not
// serve them.
class UIRuzozGeneticLabItemWidgetViewModelHolder : public ViewModelHolder<GeneticLabItemViewModel> {
    BOOST_DESCRIBE_CLASS(UIRuzozGeneticLabItemWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIRuzozGeneticLabUnlockedWidgetViewModelHolder : public ViewModelHolder<GeneticLabUnlockedViewModel> {
    BOOST_DESCRIBE_CLASS(UIRuzozGeneticLabUnlockedWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
