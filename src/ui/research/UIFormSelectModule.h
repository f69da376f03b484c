/*
 * Declares the module selection form, its main view model, and the small classes that connect view
 * models to scene widgets. The main view model holds groups, and the module items sit inside those
 * groups. Data comes in through its model and UpdateStaticData, and leaves through the close
 * action. The holders and widgets have no code of their own; each fixes which view model type it
 * takes.
 */
#pragma once

#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelList.h"
#include "ui/scroll/UIViewModelScrollItem.h"
#include "ui/skins/ModuleItemsGroup.h"
#include "ui/skins/SkinnableViewModels.h"

namespace orvanta {

class UIEventArgs;

class SelectModuleDataViewModel : public ViewModel<SelectModuleClassData> {
public:
    UIAction<> OnCloseEvent;
    // StateId selects the view to show; the loading and empty labels are each written only when
    // they are needed.
    Property<std::string> StateId, Title, Level, IconId, LoadingLabel, NoItemsLabel;
    Property<bool> NoItemsLabelVisibility;
    ScrollItemDataViewList<ModuleItemsGroupViewModel> Modules;

    void UpdateStaticData() override;
    // It looks at the model, not at the bound Modules list, so it gives the right answer before
    // that list is filled.
    bool HasModules() const;
    // The view model is sent along as the sender, so one listener can tell several apart.
    void OnCloseClicked() { OnCloseEvent.ActionReference()(UIEventArgs(this)); }
    BOOST_DESCRIBE_CLASS(SelectModuleDataViewModel, (),
                         (StateId, Title, Level, IconId, LoadingLabel, NoItemsLabel, NoItemsLabelVisibility, Modules,
                          OnCloseClicked),
                         (), ())
};

class SelectModuleDataViewModelHolder : public ViewModelHolder<SelectModuleDataViewModel> {
    BOOST_DESCRIBE_CLASS(SelectModuleDataViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class ModuleItemsGroupViewModelHolder : public ViewModelHolder<ModuleItemsGroupViewModel> {
    BOOST_DESCRIBE_CLASS(ModuleItemsGroupViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIModuleItemsGroupWidget : public UIViewModelScrollItem<ModuleItemsGroupViewModel> {
    BOOST_DESCRIBE_CLASS(UIModuleItemsGroupWidget, (UIScrollItem), (), (), ())
};

class UICardItemViewViewModelHolder : public ViewModelHolder<CardItemViewModel> {
    BOOST_DESCRIBE_CLASS(UICardItemViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

// It accepts the base view model, so different kinds derived from it can share this widget.
class UISetModuleItem : public UIViewModelScrollItem<SetModuleViewModelBase> {
    BOOST_DESCRIBE_CLASS(UISetModuleItem, (UIScrollItem), (), (), ())
};

class UIModuleItem : public UIViewModelScrollItem<CardItemViewModelBase> {
    BOOST_DESCRIBE_CLASS(UIModuleItem, (UIScrollItem), (), (), ())
};

// It takes the same view model as UIModuleItem but is a type of its own, because each widget is
// registered by its type.
class UISelectModuleItem : public UIViewModelScrollItem<CardItemViewModelBase> {
    BOOST_DESCRIBE_CLASS(UISelectModuleItem, (UIScrollItem), (), (), ())
};

class UIFormSelectModule : public UIForm { // It lists the modules that fit a building.
public:
    // It is raised after the base form's opening step, so listeners can work with an opened form.
    UIAction<> FormOpenedEvent;

protected:
    void AfterFormOpened() override;
    BOOST_DESCRIBE_CLASS(UIFormSelectModule, (UIForm), (), (), ())
};

} // namespace orvanta
