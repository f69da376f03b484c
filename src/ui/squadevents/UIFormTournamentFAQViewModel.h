/*
 * Declares the state and commands of the FAQ form for data binding. The form reads the Property
 * members and calls the On... methods, which raise the matching UIAction events, so the view model
 * does not build the tab content itself. UpdateStaticData sets the texts and button getters, and
 * SetDefaultTab then opens a tab through the same path as a click.
 */
#pragma once

#include "features/infolines/ConfigsTablesDataHelper.h"
#include "ui/forms/UIActions.h"
#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

class UIDeck;
class ZO_Btn;

// Three tabs over one deck. The tool that opens the form makes the content of each when it is chosen.
class UIFormTournamentFAQViewModel : public RefCounted, public IViewModel {
public:
    // None has no tab of its own; SetDefaultTab treats it as Rules.
    enum class Tabs : int32_t { None = 0, Rules = 1, Medals = 2, Rewards = 3 };
    static constexpr bool IsData = false;

    UIAction<> OnCloseEvent, OnRulesClickedEvent, OnMedalsClickedEvent, OnRewardsListClickedEvent;

    Property<std::string> Title, RulesButtonText, MedalsButtonText, RewardsButtonText, LoadingText;
    // These carry callbacks instead of values: whoever calls one passes in a Transform, and the
    // view model takes the button from it.
    Property<Callback<void(Transform*)>> RulesButtonGetter, MedalsButtonGetter, RewardsButtonGetter;
    Property<bool> LoadingTextIsActive, ScrollButtonsIsActive;
    Property<Ref<ConfigsTablesDataHelper::ConfigTableViewModel>> DeckData;

    void UpdateStaticData() override;
    void InitializeTabButtons();
    void SetCurrentTab(ZO_Btn* button); // It cannot be pressed while it is open.
    void SetDefaultTab(Tabs tab);       // as if it was pressed
    // Ignores null, so it cannot be used to empty the deck.
    void RefreshDeck(const Ref<ConfigsTablesDataHelper::ConfigTableViewModel>& data);
    void SetActiveLoadingText(bool active) { LoadingTextIsActive.SetValue(active); }

    void OnRulesClicked(ZO_Btn* sender) { OpenTab(sender, OnRulesClickedEvent); }
    void OnMedalsClicked(ZO_Btn* sender) { OpenTab(sender, OnMedalsClickedEvent); }
    void OnRewardsListClicked(ZO_Btn* sender) { OpenTab(sender, OnRewardsListClickedEvent); }
    // Shows the scroll buttons unless the content is smaller than the deck; a value that is not a
    // UIDeck changes nothing.
    void OnDeckRefreshed(const Value& deck);
    void OnCloseClicked() { OnCloseEvent.ActionReference()(UIEventArgs(this)); }

private:
    void OpenTab(ZO_Btn* button, const UIAction<>& clicked);

    // _currentTabButton refers to the same object as one of the other three once a tab is open,
    // and is the one that is locked.
    Handle<ZO_Btn> _currentTabButton, _rulesButton, _medalsButton, _rewardsButton;
    // A property or handler missing from this list cannot be found by name through Boost.Describe.
    BOOST_DESCRIBE_CLASS(UIFormTournamentFAQViewModel, (),
                         (Title, RulesButtonText, MedalsButtonText, RewardsButtonText, RulesButtonGetter,
                          MedalsButtonGetter, RewardsButtonGetter, LoadingTextIsActive, ScrollButtonsIsActive,
                          LoadingText, DeckData, OnRulesClicked, OnMedalsClicked, OnRewardsListClicked, OnDeckRefreshed,
                          OnCloseClicked),
                         (), ())
};

class UIFormTournamentFaqViewModelHolder : public ViewModelHolder<UIFormTournamentFAQViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormTournamentFaqViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
