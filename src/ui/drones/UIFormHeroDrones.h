/*
 * Declares the view models behind the window of drones, and the form that holds it. Each row
 * stands for one drone, and its buttons raise static events, so one subscription serves all rows.
 * The events carry the drone's model or, for choosing a hero, the place and class that a selector
 * needs. The view model and the form each have a close action of their own.
 */
#pragma once

#include "core/collections/IScrollItemData.h"
#include "features/drones/HeroDronesModel.h"
#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/mvvm/views/PopupViews.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

class HeroDroneSelectorWidget;
class RectTransform;
class UIEventArgs;

class HeroDroneWidgetViewModel : public ViewModel<HeroDroneWidgetModel>, public IScrollItemData {
public:
    // Listeners get a reference to the row's own model. It lasts only as long as the row, so copy
    // what must be kept.
    static inline Event<const HeroDroneWidgetModel&> InfoClicked, InstantUpgradeClicked;
    static inline Event<RectTransform&, int32_t> SelectHeroClicked; // the button, the drone's class

    explicit HeroDroneWidgetViewModel(HeroDroneWidgetModel model) { SetModel(std::move(model)); }

    Property<std::string> Title, Icon, ConnectedHeroIcon, UpgradePrice, State, LockedText, UpgradeTime;
    Property<int32_t> Level, UpgradeLevel;
    Property<bool> IsMaxLevel, CanUpgrade, ShowSelectButton, ShowHeroIcon, SelectHeroInteractable;
    // The button has its own view model, so its parts are bound separately from the row's
    // properties.
    Property<Ref<UIButtonViewModel>> InstantUpgradeButtonViewModel;

    void UpdateStaticData() override;
    std::string Name() const override;
    void OnInfoClicked() { InfoClicked(Model); }
    void OnInstantUpgradeClicked() { InstantUpgradeClicked(Model); }
    // Takes the pressed button, unlike the other two handlers, because its event must say where on
    // the screen the press happened.
    void OnSelectHeroClicked(const Value& button);
    BOOST_DESCRIBE_CLASS(HeroDroneWidgetViewModel, (),
                         (Title, Icon, ConnectedHeroIcon, UpgradePrice, State, LockedText, UpgradeTime, Level,
                          UpgradeLevel, IsMaxLevel, CanUpgrade, ShowSelectButton, ShowHeroIcon, SelectHeroInteractable,
                          InstantUpgradeButtonViewModel, OnInfoClicked, OnInstantUpgradeClicked, OnSelectHeroClicked),
                         (), ())
};

class HeroDronesViewModel : public ViewModel<HeroDronesModel> {
public:
    // Not static, unlike the events of the rows: a listener has to subscribe to each window's view
    // model.
    UIAction<> OnCloseEvent;
    Property<std::string> Title;
    ScrollItemDataViewList<HeroDroneWidgetViewModel> DroneWidgetViewModels;
    // UpdateStaticData doesn't touch this, so it changes only when other code sets it.
    Property<Ref<PopupTextData>> ShowHideInfoPopup;

    void UpdateStaticData() override;
    // Calls the action directly with this view model as the sender, whereas the form goes through
    // InvokeUIAction.
    void OnClose() { OnCloseEvent.ActionReference()(UIEventArgs(this)); }
    BOOST_DESCRIBE_CLASS(HeroDronesViewModel, (), (Title, DroneWidgetViewModels, ShowHideInfoPopup, OnClose), (), ())
};

class HeroDroneWidgetViewModelHolder : public ViewModelHolder<HeroDroneWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(HeroDroneWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class HeroDronesViewModelHolder : public ViewModelHolder<HeroDronesViewModel> {
    BOOST_DESCRIBE_CLASS(HeroDronesViewModelHolder, (ViewModelHolderBase), (), (), ())
};

// Adds no code of its own: the row's content comes from the view model it is bound to.
class HeroDroneWidget : public UIViewModelScrollItem<HeroDroneWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(HeroDroneWidget, (UIScrollItem), (), (), ())
};

class UIFormHeroDrones : public UIForm { // It lists the drones of the laboratory.
public:
    UIAction<> CloseClicked;
    Handle<HeroDroneSelectorWidget> heroDroneSelectorWidget;

    void OnCloseClicked() { InvokeUIAction(CloseClicked); }
    BOOST_DESCRIBE_CLASS(UIFormHeroDrones, (UIForm), (heroDroneSelectorWidget, OnCloseClicked), (), ())
};

} // namespace orvanta
