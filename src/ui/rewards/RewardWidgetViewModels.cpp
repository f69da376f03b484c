/*
 * Copies reward models into the properties that reward cells bind to, and registers view models
 * and their holders. UpdateStaticData of a kind reads its Model afresh and sets the properties
 * that kind has, so running it again after a model change brings them up to date. Labels are
 * turned into text at that moment, so a label that would read differently later needs another
 * update.
 */
#include "ui/rewards/RewardWidgetViewModels.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<BoxRewardWidgetViewModel> box;
static const BindableViewModel<ResourceRewardWidgetViewModel> resource;
static const BindableViewModel<RarityRewardWidgetViewModel> rarity;
static const BindableViewModel<PseudoRewardWidgetViewModel> pseudo;
static const BindableViewModel<CardRewardWidgetViewModel> card;
static const BindableViewModel<UnlockerRewardWidgetViewModel> unlocker;
static const Registered<BoxRewardWidget> boxHolder;
static const Registered<ResourceRewardWidget> resourceHolder;
static const Registered<CrystalRewardWidget> crystalHolder;
static const Registered<RarityRewardWidget> rarityHolder;
static const Registered<PseudoRewardWidget> pseudoHolder;
static const Registered<CardRewardWidget> cardHolder;
static const Registered<UnlockerRewardWidget> unlockerHolder;

void BoxRewardWidgetViewModel::UpdateStaticData() {
    Name.SetValue(Model.Name.Text());
    Count.SetValue(Model.Count.Text());
    Icon.SetValue(Model.Icon);
}

ResourceRewardWidgetViewModel::ResourceRewardWidgetViewModel(ResourceRewardWidgetModel model, std::string overrideIcon)
    : _overrideIcon(std::move(overrideIcon)) {
    // _overrideIcon is set before the model, because UpdateStaticData chooses the icon by it.
    SetModel(std::move(model));
}

void ResourceRewardWidgetViewModel::UpdateStaticData() {
    Count.SetValue(Model.Count.Text());
    // The override wins whenever it isn't empty, whatever icon the model names.
    Icon.SetValue(_overrideIcon.empty() ? Model.Icon : _overrideIcon);
}

void RarityRewardWidgetViewModel::UpdateStaticData() {
    Name.SetValue(Model.Name.Text());
    Count.SetValue(Model.Count.Text());
    Icon.SetValue(Model.Icon);
    ActionIcon.SetValue(Model.ActionIcon);
}

void PseudoRewardWidgetViewModel::UpdateStaticData() {
    Name.SetValue(Model.Name.Text());
    Count.SetValue(Model.Count.Text());
    Icon.SetValue(Model.Icon);
}

void CardRewardWidgetViewModel::UpdateStaticData() {
    Icon.SetValue(Model.Icon);
    Rarity.SetValue(Model.Rarity);
}

void UnlockerRewardWidgetViewModel::UpdateStaticData() {
    Name.SetValue(Model.Name.Text());
    Cooldown.SetValue(Model.CooldownText.Text());
    Icon.SetValue(Model.Icon);
    BackIcon.SetValue(Model.BackIcon);
    // An empty BackIcon turns the flag off, so the flag can't disagree with the icon set above.
    ShowBackIcon.SetValue(!Model.BackIcon.empty());
}

} // namespace orvanta
