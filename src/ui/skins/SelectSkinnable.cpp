/*
 * Turns one model into a caption and a deck for each of three tabs, and publishes which tab is
 * current.
 */
#include "ui/skins/SelectSkinnable.h"

#include "engine/base/Enums.h"
#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<SkinnableViewModel> members;
static const Registered<UIFormSelectSkinnableHolder> registeredHolder;
static const Registered<UIFormSelectSkinnable> registeredForm;

void SkinnableViewModel::UpdateStaticData() {
    // Keeps the tabs alike: the caption goes to the toggle, and a new deck view model gets its
    // model before the property receives it.
    const auto show = [](const SkinnableData& data, Property<std::string>& caption,
                         Property<Ref<SkinnableDeckViewModel>>& deck) {
        caption.SetValue(data.Description);
        const auto viewModel = New<SkinnableDeckViewModel>();
        viewModel->SetModel(data.Items);
        deck.SetValue(viewModel);
    };
    show(Model.HeroesDeckViewModel, HeroesToggleText, HeroesDeckData);
    show(Model.ShipsDeckViewModel, ShipToggleText, ShipsDeckData);
    show(Model.ModulesDeckViewModel, ModuleToggleText, ModulesDeckData);
}

// Changes which tab is current and leaves the decks alone. The identifier comes from the mode's
// name, so it follows the enumerators of TabMode.
void SkinnableViewModel::SetupTabsVisibility(TabMode tabMode) {
    const auto tab = New<TabControlViewData>();
    tab->TabContentIdent = NameOf(tabMode);
    CurrentTabButton.SetValue(tab);
}

} // namespace orvanta
