/*
 * Declares the row of units offered as food: a list view model, the view model of one item, and
 * the holders, widget and form that tie them to the scene. Data goes down from the ItemToFeedZerg
 * records into properties, and a click comes back up through a static event with the item's view
 * model. Whoever listens is expected to call Select, as the click itself changes no state.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/MotionViews.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/zerg/ItemToFeedZerg.h"

namespace orvanta {

class ItemToFeedZergViewModel : public ViewModel<Ref<ItemToFeedZerg>>, public IScrollItemData {
public:
    explicit ItemToFeedZergViewModel(Ref<ItemToFeedZerg> item);
    ~ItemToFeedZergViewModel() override;

    // Shared by the items of every list, so the listener learns which one was clicked from the
    // argument alone.
    static inline UIAction<ItemToFeedZergViewModel&> OnClickedEvent; // of any item
    Property<std::string> IconId, Count, HousingSpace, Level;
    Property<bool> Selected, Locked;
    // Tells the same as Selected, but together with whether the change should be instant, so that
    // the lift can be animated.
    Property<ShowInstantly> SelectedLiftData;
    Property<Callback<void(orvanta::Transform*)>> TransformGetter;
    Handle<orvanta::Transform> Transform;

    void UpdateStaticData() override;
    void OnItemClickedHandler() { OnClickedEvent.ActionReference()(*this); }
    std::string Name() const override { return {}; }
    BOOST_DESCRIBE_CLASS(ItemToFeedZergViewModel, (),
                         (IconId, Count, HousingSpace, Level, Selected, SelectedLiftData, Locked, TransformGetter,
                          OnItemClickedHandler),
                         (), ())
};

// The list's model is held by value and the item's through a Ref, hence Model.Items there but
// Model->State in an item.
struct ZergFeedingData {
    std::vector<Ref<ItemToFeedZerg>> Items;
};

class ZergFeedingViewModel : public ViewModel<ZergFeedingData> { // the units that a zerg of the ziggurat can be fed
public:
    ZergFeedingViewModel();
    ~ZergFeedingViewModel() override;

    // These are the view models; the records behind them are in Model.Items, which has the same
    // name.
    ScrollItemDataViewList<ItemToFeedZergViewModel> Items;
    Property<ShowInstantly> ShowHideItemsProperty;
    Property<Callback<void(orvanta::Transform*)>> TransformGetter;
    Handle<orvanta::Transform> Transform;

    void UpdateStaticData() override;
    // Classes missing from the new list stay as locked items; a class not shown before makes the
    // whole list be built again.
    void UpdateItemsScroll(const std::vector<Ref<ItemToFeedZerg>>& items); // The widgets stay, and so do their places.
    void Select(int32_t classId);
    // Null when no item is selected, as when all of them are locked.
    Ref<ItemToFeedZergViewModel> SelectedViewModelItem() const;
    void ShowHideItems(bool show, bool instantly);
    BOOST_DESCRIBE_CLASS(ZergFeedingViewModel, (), (Items, ShowHideItemsProperty, TransformGetter), (), ())
};

// Adds nothing but a concrete type, which the .cpp registers; the same goes for the other holder,
// the widget and the form below.
class ItemToFeedZergViewViewModelHolder : public ViewModelHolder<ItemToFeedZergViewModel> {
    BOOST_DESCRIBE_CLASS(ItemToFeedZergViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class ZergFeedingViewViewModelHolder : public ViewModelHolder<ZergFeedingViewModel> {
    BOOST_DESCRIBE_CLASS(ZergFeedingViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIItemToFeedZergWidget : public UIViewModelScrollItem<ItemToFeedZergViewModel> {
    BOOST_DESCRIBE_CLASS(UIItemToFeedZergWidget, (UIScrollItem), (), (), ())
};

class UIFormZergFeeding : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormZergFeeding, (UIForm), (), (), ())
};

} // namespace orvanta
