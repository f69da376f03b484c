/*
 * Registers the evolution form's classes and bindable view models, and copies a model's deck and
 * the form title into the properties that views bind to. The deck's tiles are then read back
 * through the DeckData property.
 */
#include "ui/research/UIFormEvolution.h"

#include "config/texts/FormEvolutionConstants.h"
#include "engine/scene/Fields.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<UIDeckEvolutionWidgetHolder> deckEvolutionWidgetHolderClass;
static const Registered<UIDeckEvolutionWidget> deckClass;
static const Registered<UIFormEvolutionViewModelHolder> formEvolutionViewModelHolderClass;
static const Registered<UIFormEvolution> formEvolutionClass;
static const BindableViewModel<UIDeckEvolutionWidgetViewModel> deckMembers;
static const BindableViewModel<UIFormEvolutionViewModel> formMembers;

void UIFormEvolutionViewModel::UpdateStaticData() {
    Title.SetValue(GlobalConstants::FormEvolutionConstants::Title);
    DeckData.SetValue(Model.DeckViewModel);
}

const std::vector<Ref<EvolutionWidgetViewModel>>* UIFormEvolutionViewModel::GetDeckDataWidgetsViewModels() const {
    // The pointer leads into the deck's own model, so it is valid only while that deck lives. It
    // reads the property, not Model, so a deck counts only once UpdateStaticData has published it.
    return DeckData.Value() ? &DeckData.Value()->Model.Items : nullptr;
}

} // namespace orvanta
