/*
 * Turns the perks of one barrier into properties that a view can bind to, with one view model for
 * each perk. The list loads itself in its constructor, and again when the barrier's perk_code
 * changes in LibModel. Dispose ends that listening.
 */
#include "ui/profile/BarrierPerksScrollViewModel.h"

#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/scene/Fields.h"
#include "features/upgrade/CardConfigs.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const BindableViewModel<BarrierPerkItemViewModel> bindableItem;
static const BindableViewModel<BarrierPerksScrollViewModel> bindableList;
static const Registered<BarrierPerkItemHolder> itemHolder;
static const Registered<BarrierPerksScrollHolder> listHolder;
static const Registered<UIBarrierPerkItemWidget> widget;

void BarrierPerkItemViewModel::UpdateStaticData() {
    Icon.SetValue(Model.Icon);
    Level.SetValue(std::to_string(Model.Level));
    UpgradeLevel.SetValue(Model.UpgradeLevel ? std::to_string(*Model.UpgradeLevel) : "");
    ShowUpgradeLevel.SetValue(Model.UpgradeLevel.has_value());
    LockedText.SetValue(Model.LockedText.Text());
    // The order matters: IsLocked is worked out from the value just set in LockedText, and
    // ShowLevel from IsLocked. A perk that is not new but has a locked text gets IsLocked true and
    // ShowLevel false.
    IsLocked.SetValue(!LockedText.Value().empty());
    NewPerkText.SetValue(GlobalConstants::DialogStrings::NewUnit);
    ShowLevel.SetValue(!Model.IsNew && !IsLocked.Value());
    IsNew.SetValue(Model.IsNew);
    IsSelected.SetValue(Model.IsSelected);
    CanSelect.SetValue(Model.CanSelect);
}

BarrierPerksScrollViewModel::BarrierPerksScrollViewModel(int32_t barrierId, bool isInfo,
                                                         Handle<ZoText> selectedPerkText)
    : _barrierId(barrierId)
    , _isInfo(isInfo)
    , _selectedPerkText(std::move(selectedPerkText)) {
    Holder::LibModel->ModelChangedCallback.Add(this, &BarrierPerksScrollViewModel::OnModelChanged);
    Load();
}

void BarrierPerksScrollViewModel::Dispose() {
    Holder::LibModel->ModelChangedCallback.Remove(this, &BarrierPerksScrollViewModel::OnModelChanged);
}

void BarrierPerksScrollViewModel::Load() {
    SetModel(InfoUpgradeSetupHelper::GetBarrierPerksModel(_barrierId, _isInfo));
}

void BarrierPerksScrollViewModel::OnModelChanged(const Changes& changes) {
    // Other changes of the world are ignored. For barrier 57 only the entry "57", "perk_code" of
    // the Map section causes a reload.
    if (changes.FindChange(WorldSections::Map, std::to_string(_barrierId), "perk_code")) Load();
}

void BarrierPerksScrollViewModel::UpdateStaticData() {
    std::vector<Ref<BarrierPerkItemViewModel>> items;
    // Each run makes new item view models instead of updating the earlier ones.
    for (const BarrierPerkItemModel& perk : Model.Perks) items.push_back(New<BarrierPerkItemViewModel>(perk));
    Items.SetRange(std::move(items));
    // The label is optional, and the items are already set at this point.
    if (!_selectedPerkText) return;

    // The chosen perk is looked up by the code in the world, not by IsSelected in the model.
    const Dictionary* perk = cards::Configs().GetConfigAllUnitsByCode(
        Holder::LibModel->Get(WorldSections::Map, std::to_string(_barrierId), "perk_code"));
    const std::string_view format = GlobalConstants::FormBuildingUpgradeConstants::InfoBarrierSelectedPerkText;
    _selectedPerkText->GetSceneObject().SetActive(true);
    // A class_id of 12 gives the key "unit_12". If no config has the code, the label stays active
    // with an empty text.
    _selectedPerkText->SetText(
        perk ? L10N::Format(format, {L10N::GetLocalizedL10NInfo("unit_" + (*perk)["class_id"].ToText())}) : "");
}

} // namespace orvanta
