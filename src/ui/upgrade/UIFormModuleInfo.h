/*
 * Declares the view model, its holder and the form for the window of a module card. Data runs from
 * the model given to the constructor through UpdateStaticData into the properties, while clicks
 * start in the form and leave through its actions. The BOOST_DESCRIBE_CLASS lists are what makes
 * members visible to reflection, so a new property or click handler has to be added there as well.
 */
#pragma once

#include "ui/forms/UIActions.h"
#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/skins/FragmentedCards.h"
#include "ui/upgrade/UIFormModuleInfoModel.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

class UIFormModuleInfoViewModel : public ViewModel<UIFormModuleInfoModel> {
public:
    // The model is taken by value and moved on, so a caller that passes a temporary does not pay
    // for a copy of its lists.
    explicit UIFormModuleInfoViewModel(UIFormModuleInfoModel model) { SetModel(std::move(model)); }

    Property<Ref<UIWidgetFragmentedCardViewModel>> Card;
    Property<std::string> Title, Description, RareText, TypeText;
    // HasLines and HasValues have no field in the model: they are worked out from whether its two
    // lists are empty.
    Property<bool> ShowOwnerButton, HasLines, HasValues;
    Property<std::optional<std::vector<LineInfoModel>>> LineInfoCollection;
    Property<std::optional<std::vector<FieldInfoModel>>> FieldInfoCollection;
    Property<Ref<UIButtonViewModel>> ActivateButton, UpgradeButton, ApplyButton;

    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(UIFormModuleInfoViewModel, (),
                         (Card, Title, Description, RareText, TypeText, ShowOwnerButton, HasLines, HasValues,
                          LineInfoCollection, FieldInfoCollection, ActivateButton, UpgradeButton, ApplyButton),
                         (), ())
};

class UIFormModuleInfoViewModelHolder : public ViewModelHolder<UIFormModuleInfoViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormModuleInfoViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormModuleInfo : public UIForm { // It shows the card of a module with its fragments and values.
public:
    // The handlers below only pass a click on to these, so what a click does, closing included, is
    // up to whoever sets them.
    UIAction<> ActivateClicked, CloseClicked, UpgradeClicked, ApplyClicked, ShowOwnerClicked;

    void OnActivateClick() { InvokeUIAction(ActivateClicked); }
    void OnCloseClicked() { InvokeUIAction(CloseClicked); }
    void OnUpgradeClicked() { InvokeUIAction(UpgradeClicked); }
    void OnApplyClicked() { InvokeUIAction(ApplyClicked); }
    void OnShowOwnerClicked() { InvokeUIAction(ShowOwnerClicked); }
    BOOST_DESCRIBE_CLASS(UIFormModuleInfo, (UIForm),
                         (OnActivateClick, OnCloseClicked, OnUpgradeClicked, OnApplyClicked, OnShowOwnerClicked), (),
                         ())
};

} // namespace orvanta
