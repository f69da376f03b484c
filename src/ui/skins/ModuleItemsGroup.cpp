/*
 * Wraps module cards in view models and lays out their group below an optional title.
 */
#include "ui/skins/ModuleItemsGroup.h"

#include "features/skins/CardItem.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/skins/SkinnableViewModels.h"

namespace orvanta {

static const BindableViewModel<ModuleItemsGroupViewModel> members;

ModuleItemsGroup::ModuleItemsGroup(std::string title, const std::vector<CardItem>& moduleItems)
    : Title(std::move(title)) {
    for (const CardItem& card : moduleItems) ModuleItems.push_back(New<CardItemViewModel>(card));
}

void ModuleItemsGroupViewModel::UpdateStaticData() {
    constexpr int32_t titleHeight = 45;
    Title.SetValue(Model.Title);
    TitleIsActive.SetValue(!Model.Title.empty());
    // Leaves 45 at the top for a title and 0 without one, so an untitled group starts with no gap.
    GroupPadding.SetValue({.Top = Model.Title.empty() ? 0 : titleHeight});
    Modules.SetRange(Model.ModuleItems);
}

} // namespace orvanta
