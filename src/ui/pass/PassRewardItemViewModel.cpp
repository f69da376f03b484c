/*
 * Copies one pass reward from its model into bindable properties, choosing the layout group and
 * the skin flags first and then filling the icons and texts in two steps that a subclass can
 * override.
 */
#include "ui/pass/PassRewardItemViewModel.h"

#include "engine/scene/Fields.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/PassRewardType.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<PassRewardItemViewModel> members;
static const Registered<UIPassRewardItemWidgetHolder> holder;

PassRewardItemViewModel::~PassRewardItemViewModel() = default;

void PassRewardItemViewModel::UpdateStaticData() {
    const bool isCard = Model->type == PassRewardType::card_full;
    // Only these kinds of reward use their own type name as the group; any other type gets the
    // name of none.
    const bool hasOwnLayout = isCard || Model->IsCardsChest() || Model->IsRarity();
    LogicalGroupId.SetValue(std::string(NameOf(hasOwnLayout ? Model->type : PassRewardType::none)));
    const bool isHeroSkin = isCard && SkinsHelper::IsHeroSkin(Model->Id());
    IsHeroSkin.SetValue(isHeroSkin);
    // A full card that is not a hero skin counts as a ship skin, so at most one flag is set.
    IsShipSkin.SetValue(isCard && !isHeroSkin);
    SetupIcons();
    SetupCountName();
}

void PassRewardItemViewModel::SetupIcons() {
    const RewardIcon icon = Model->GetIconId();
    IconId.SetValue(icon.IconId);
    InventoryActionIconId.SetValue(icon.RarityActionIcon);
    CrystalIconHeight.SetValue(icon.CrystalHeight);
}

void PassRewardItemViewModel::SetupCountName() {
    CountText.SetValue(Model->GetCount());
    CountVisibility.SetValue(Model->count > 0);
    NameText.SetValue(Model->GetName());
}

} // namespace orvanta
