/*
 * Fills the properties of the unit window from its model: the texts are read out of labels, the
 * lists and the prefab name are passed on as they are, and the upgrade button gets a new view
 * model each time.
 */
#include "ui/upgrade/UIFormUnitInfo.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<UIFormUnitInfoViewModelHolder> formUnitInfoViewModelHolderClass;
static const Registered<UIFormUnitInfo> formUnitInfoClass;
static const BindableViewModel<UIFormUnitInfoViewModel> members;

void UIFormUnitInfoViewModel::UpdateStaticData() {
    Title.SetValue(Model.Title.Text());
    Description.SetValue(Model.Description.Text());
    Level.SetValue(Model.Level.Text());
    // Both optionals hold a value even for an empty list, so test the size, not the presence.
    LineInfoCollection.SetValue(Model.LineInfoData);
    FieldInfoCollection.SetValue(Model.FieldInfoData);
    PrefabModel.SetValue(Model.Prefab);
    UpgradeButton.SetValue(New<UIButtonViewModel>(Model.UpgradeButton));
}

} // namespace orvanta
