/*
 * Keeps the bindable state of a form with two scrolls, one of ziggurat cells and one of the units
 * that an empty cell can take. The form's view model owns both lists and remembers the selected
 * cell, the one before it and the selected unit; outside code refreshes and selects through its
 * methods and reads the result back through its getters. Back, tutorial and scroll-populated
 * signals go out as UIActions that carry this view model. A click on a cell takes another way: it
 * leaves through one static event of the cell's class, without passing through the form's view
 * model.
 */
#pragma once

#include "features/zerg/ZergCellData.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/InfoPopup.h"
#include "ui/mvvm/views/MotionViews.h"
#include "ui/mvvm/views/ShineViews.h"
#include "ui/zerg/EvolutionWidgetViewModel.h"

namespace orvanta {

class ZergCellViewModel : public ViewModel<Ref<ZergCellData>>, public IScrollItemData { // a cell of the ziggurat
public:
    explicit ZergCellViewModel(Ref<ZergCellData> cell);
    ~ZergCellViewModel() override;

    // Being static, it outlives any one cell or form, and one subscription hears each cell. The
    // cell passes itself first, so that the listener knows which one was clicked.
    static inline Event<ZergCellViewModel&, const Value&> OnClickedEvent; // of any cell: it tells the button, too
    Property<std::string> CellNumberProperty, LogicalGroupIdProperty, IconIdProperty, ProgressTextProperty;
    Property<bool> SelectedProperty, InteractableProperty, CanFeedProperty;
    Property<LevelIndicatorData> LevelProperty;
    Property<float> ProgressProperty;
    // In spite of its name it takes a Transform and returns nothing: the view hands its node in
    // through it.
    Property<Callback<void(orvanta::Transform*)>> TransformGetter;
    Property<Ref<ZergPlaceIconData>> IconAnimation;
    Property<Color> CellNumberBackgroundColorProperty;
    // The member has the same name as its type and hides it inside the class, so the type must be
    // written as orvanta::Transform here.
    Handle<orvanta::Transform> Transform;

    void UpdateStaticData() override;
    void RefreshCanFeedInfo();
    void AnimateIconOnBuildUnit(Image* flyFromIcon);
    void OnWidgetClickedHandler(const Value& button) { OnClickedEvent(*this, button); }
    std::string Name() const override { return {}; }
    // Code that finds members through Boost.Describe sees just what is listed here, so a new
    // property or handler has to be added to the list as well. Transform and OnClickedEvent are
    // left out and are reached from C++ alone.
    BOOST_DESCRIBE_CLASS(ZergCellViewModel, (),
                         (CellNumberProperty, SelectedProperty, LevelProperty, LogicalGroupIdProperty, IconIdProperty,
                          ProgressTextProperty, ProgressProperty, InteractableProperty, CanFeedProperty,
                          TransformGetter, IconAnimation, CellNumberBackgroundColorProperty, OnWidgetClickedHandler),
                         (), ())
};

// The cells of the ziggurat, and the zergs that an empty one can take. At most one of each is selected.
class FormSelectRuzozViewModel : public RefCounted, public IViewModel {
public:
    // There is no Model behind this view model, which is why UpdateStaticData is empty below: its
    // state changes through the Refresh, Select and ShowHide methods instead.
    static constexpr bool IsData = false;
    using Cell = ZergCellViewModel;
    using Unit = EvolutionWidgetViewModel;

    FormSelectRuzozViewModel();
    ~FormSelectRuzozViewModel() override;

    UIAction<> OnTutorEvent, OnBackEvent, OnRuzozPlacesScrollPopulatedEvent, OnZergPlacesSelectedItemChangedEvent,
        OnZergUnitSelectedItemChangedEvent;
    Property<std::string> RuzozPlacesScrollTitleProperty, BackButtonTextProperty;
    ScrollItemDataViewList<Cell> RuzozPlacesScrollDataProperty;
    ScrollItemDataViewList<Unit> RuzozUnitsScrollDataProperty;
    Property<AlphaInstantly> ShowHideZergUnitsScrollProperty;
    InfoPopup ShowHideInfoPopup;

    void RefreshRuzozPlacesScroll(const std::vector<Ref<ZergCellData>>& cells); // The selected one stays selected.
    // Takes the vector by value, so a caller that is done with its units can move them in.
    void RefreshRuzozUnitsScroll(std::vector<EvolutionWidgetData> units);
    void SelectZergCellItem(Ref<Cell> item);
    // An index outside the list turns into a null item, so the overload with a Ref has to cope
    // with null. With 5 cells, index 4 gives the last one, while 5 and -1 give null.
    void SelectZergCellItem(int32_t index) { SelectZergCellItem(ItemAt(RuzozPlacesScrollDataProperty, index)); }
    void SelectZergUnitItem(Ref<Unit> item);
    void ShowHideRuzozUnitsScroll(bool show, bool instantly);
    void RefreshCanFeedInfo();

    bool HasLockedCells() const { return _hasLockedCells; }
    int32_t SelectedCellId() const { return _selectedCellId; } // 0: none
    const Ref<Cell>& SelectedCell() const { return _selectedCell; }
    const Ref<Cell>& ZergCellSelectedItemPrevious() const { return _previousCell; }
    const Ref<Unit>& SelectedUnit() const { return _selectedUnit; }
    Transform* GetZergPlaceTransform(int32_t index) const;
    Transform* GetZergUnitTransform(int32_t index) const;

    void UpdateStaticData() override {}
    void OnBackButtonClickedHandler() { Raise(OnBackEvent); }
    void OnTutorButtonClickedHandler() { Raise(OnTutorEvent); }
    void OnRuzozPlacesScrollPopulated(const Value&) { Raise(OnRuzozPlacesScrollPopulatedEvent); }
    BOOST_DESCRIBE_CLASS(FormSelectRuzozViewModel, (),
                         (RuzozPlacesScrollTitleProperty, BackButtonTextProperty, RuzozPlacesScrollDataProperty,
                          RuzozUnitsScrollDataProperty, ShowHideZergUnitsScrollProperty, ShowHideInfoPopup,
                          OnBackButtonClickedHandler, OnTutorButtonClickedHandler, OnRuzozPlacesScrollPopulated),
                         (), ())

private:
    // Checks both ends before indexing; in an empty list even index 0 fails the test and gives
    // null.
    template <class T> static Ref<T> ItemAt(const ScrollItemDataViewList<T>& list, int32_t index) {
        return index >= 0 && index < list.Count() ? list[index] : nullptr;
    }
    // Listeners get this view model in the event's arguments, so they need not keep a reference of
    // their own to it.
    void Raise(const UIAction<>& event) { event.ActionReference()(UIEventArgs(this)); }

    // These are references and not indices, so a remembered cell stays alive even after a refresh
    // has dropped it from the list.
    Ref<Cell> _selectedCell, _previousCell;
    Ref<Unit> _selectedUnit;
    // As 0 stands for no selection, a cell whose id is 0 could not be told from none.
    int32_t _selectedCellId = 0;
    bool _hasLockedCells = false;
};

// The described base is ViewModelHolderBase and not the ViewModelHolder template in between, so
// reflection steps over the template. The scroll item below does the same with UIScrollItem.
class UIFormSelectRuzozViewModelHolder : public ViewModelHolder<FormSelectRuzozViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormSelectRuzozViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIZergPlaceHolder : public ViewModelHolder<ZergCellViewModel> {
    BOOST_DESCRIBE_CLASS(UIZergPlaceHolder, (ViewModelHolderBase), (), (), ())
};

class UIZergPlaceWidget : public UIViewModelScrollItem<ZergCellViewModel> {
    BOOST_DESCRIBE_CLASS(UIZergPlaceWidget, (UIScrollItem), (), (), ())
};

class UIFormSelectRuzoz : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormSelectRuzoz, (UIForm), (), (), ())
};

} // namespace orvanta
