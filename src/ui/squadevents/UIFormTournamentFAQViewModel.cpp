/*
 * Supplies the texts, tab buttons and deck of the FAQ form through bindable properties. The
 * getters hand the buttons over to the view model, a click goes through OpenTab to swap the locked
 * button and raise the tab's event, and the deck content comes back through RefreshDeck.
 */
#include "ui/squadevents/UIFormTournamentFAQViewModel.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormTournamentFAQConstants.h"
#include "engine/scene/Fields.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/scroll/UIDeck.h"

namespace orvanta {

using Texts = GlobalConstants::FormTournamentFAQConstants;

static const Registered<UIFormTournamentFaqViewModelHolder> holder;
static const BindableViewModel<UIFormTournamentFAQViewModel> members;

void UIFormTournamentFAQViewModel::UpdateStaticData() {
    Title.SetValue(Texts::TournamnetFAQTitle);
    RulesButtonText.SetValue(Texts::RulesButton);
    MedalsButtonText.SetValue(Texts::MedalsButton);
    RewardsButtonText.SetValue(Texts::RewardsButton);
    LoadingText.SetValue(GlobalConstants::DialogStrings::Loading);
    InitializeTabButtons();
}

void UIFormTournamentFAQViewModel::InitializeTabButtons() {
    // The callback holds a reference to a member of this view model, so it must not outlive it. A
    // null node leaves the earlier button in place.
    const auto keepIn = [](Handle<ZO_Btn>& button) {
        return [&button](Transform* node) {
            if (node) button = node->GetComponent<ZO_Btn>();
        };
    };
    RulesButtonGetter.SetValue(keepIn(_rulesButton));
    MedalsButtonGetter.SetValue(keepIn(_medalsButton));
    RewardsButtonGetter.SetValue(keepIn(_rewardsButton));
}

void UIFormTournamentFAQViewModel::SetCurrentTab(ZO_Btn* button) {
    if (!button) return;
    // The old button is released before the new one is locked, so choosing the same tab twice
    // still leaves it locked.
    if (_currentTabButton) _currentTabButton->SetInteractable(true);
    button->SetInteractable(false);
    _currentTabButton = button;
}

void UIFormTournamentFAQViewModel::OpenTab(ZO_Btn* button, const UIAction<>& clicked) {
    SetCurrentTab(button);
    // Raised even for a null button, in which case SetCurrentTab has changed nothing.
    clicked.ActionReference()(UIEventArgsWithObj(this, Value(Ref(button))));
}

void UIFormTournamentFAQViewModel::SetDefaultTab(Tabs tab) {
    // Sets the getters again before the button handles are read below.
    InitializeTabButtons();
    if (tab == Tabs::Rewards) return OnRewardsListClicked(_rewardsButton.Get());
    if (tab == Tabs::Medals) return OnMedalsClicked(_medalsButton.Get());
    // Tabs::None ends up here too, so it opens the rules.
    OnRulesClicked(_rulesButton.Get());
}

void UIFormTournamentFAQViewModel::RefreshDeck(const Ref<ConfigsTablesDataHelper::ConfigTableViewModel>& data) {
    // Null leaves the previous deck content in place.
    if (data) DeckData.SetValue(data);
}

void UIFormTournamentFAQViewModel::OnDeckRefreshed(const Value& deck) {
    if (const auto* shown = deck.AsObject<UIDeck>())
        ScrollButtonsIsActive.SetValue(!shown->ContentSizeLessThenDeckSize());
}

} // namespace orvanta
