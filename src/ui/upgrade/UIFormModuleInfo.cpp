/*
 * Copies the script's description of a module card into the properties that the window is bound
 * to. UpdateStaticData does all of it, and wraps the card and the three buttons in new view models
 * on each call.
 */
#include "ui/upgrade/UIFormModuleInfo.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<UIFormModuleInfoViewModelHolder> formModuleInfoViewModelHolderClass;
static const Registered<UIFormModuleInfo> formModuleInfoClass;
static const BindableViewModel<UIFormModuleInfoViewModel> members;

void UIFormModuleInfoViewModel::UpdateStaticData() {
    Card.SetValue(New<UIWidgetFragmentedCardViewModel>(Model.Card));
    Title.SetValue(Model.Title.Text());
    Description.SetValue(Model.Description.Text());
    RareText.SetValue(Model.TopText1.Text());
    TypeText.SetValue(Model.TopText2.Text());
    // An empty list still gives an optional that holds a value, so HasLines and HasValues are what
    // tell that there is nothing to list.
    LineInfoCollection.SetValue(Model.LineInfoData);
    HasLines.SetValue(!Model.LineInfoData.empty());
    FieldInfoCollection.SetValue(Model.FieldInfoData);
    HasValues.SetValue(!Model.FieldInfoData.empty());
    ActivateButton.SetValue(New<UIButtonViewModel>(Model.ActivateButton));
    UpgradeButton.SetValue(New<UIButtonViewModel>(Model.UpgradeButton));
    ApplyButton.SetValue(New<UIButtonViewModel>(Model.ApplyButton));
    ShowOwnerButton.SetValue(Model.ShowOwnerButton);
}

} // namespace orvanta
