/*
 * Declares what the views bind to for the prizes: the prize of a slot, the top prize, and the
 * bonuses with their group. Most of the view models take a record in the constructor and hand it
 * to SetModel, which leads to UpdateStaticData, where the properties are set; the prize of a slot
 * does this work in its own constructor instead. The holders only tie a view model type to the
 * generic holder.
 */
#pragma once

#include "ui/rewards/OfferRewardWidget.h"
#include "ui/roulette/RouletteModels.h"

namespace orvanta {

class IconSettingsViewModel : public ViewModel<std::optional<RouletteSettings>> {
public:
    explicit IconSettingsViewModel(std::optional<RouletteSettings> settings) { SetModel(std::move(settings)); }
    ~IconSettingsViewModel() override;
    Property<Ref<IconSettings>> Settings; // none: the icon lies as it was laid out
    // Null both when there are no settings and when they hold no icon.
    void UpdateStaticData() override { Settings.SetValue(Model ? Model->Icon : nullptr); }

private:
    BOOST_DESCRIBE_CLASS(IconSettingsViewModel, (), (Settings), (), ())
};

class UIIconSettingsViewModelHolder : public ViewModelHolder<IconSettingsViewModel> {
    BOOST_DESCRIBE_CLASS(UIIconSettingsViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class RouletteRewardViewModel : public OfferRewardWidgetViewModel { // what can be won on one slot
public:
    // place must not be null, nor its Widget when isCopy is true: both are dereferenced at once.
    explicit RouletteRewardViewModel(Ref<RouletteRewardModel> place, bool isCopy = false);
    ~RouletteRewardViewModel() override;

    Property<bool> IsReceived;
    // Has to stay above IconSettingsViewModel: members are initialised in the order of their
    // declaration, and that one is built from Place->Settings.
    const Ref<RouletteRewardModel> Place;
    const Ref<orvanta::IconSettingsViewModel> IconSettingsViewModel;

    bool IsBox() const { return BoxViewModel.Value() != nullptr; }
    // Asks the view models and not the model, so it is true as soon as a resource or a crystal is
    // there to show.
    bool FliesToCounter() const { return ResourceViewModel.Value() || CrystalViewModel.Value(); }
    int32_t GetCountValue() const;

private:
    BOOST_DESCRIBE_CLASS(RouletteRewardViewModel, (OfferRewardWidgetViewModel), (IsReceived), (), ())
};

class RouletteTopRewardViewModel : public ViewModel<RouletteTopRewardModel> { // the main prize
public:
    explicit RouletteTopRewardViewModel(RouletteTopRewardModel model) { SetModel(std::move(model)); }
    ~RouletteTopRewardViewModel() override;
    Property<std::string> Title, Description;
    Property<Ref<IViewModel>> Reward;
    void UpdateStaticData() override;

private:
    BOOST_DESCRIBE_CLASS(RouletteTopRewardViewModel, (), (Title, Description, Reward), (), ())
};

class RouletteTopRewardViewModelHolder : public ViewModelHolder<RouletteTopRewardViewModel> {
    BOOST_DESCRIBE_CLASS(RouletteTopRewardViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class RouletteBonusViewModel : public ViewModel<RouletteBonusModel> {
public:
    explicit RouletteBonusViewModel(RouletteBonusModel model) { SetModel(std::move(model)); }
    ~RouletteBonusViewModel() override;
    Property<Ref<IViewModel>> Reward;
    Property<std::string> SpinCount, Count; // "2/5", "x3"
    Property<bool> IsReceived;
    void UpdateStaticData() override;

private:
    BOOST_DESCRIBE_CLASS(RouletteBonusViewModel, (), (Reward, SpinCount, Count, IsReceived), (), ())
};

class RouletteBonusViewModelHolder : public ViewModelHolder<RouletteBonusViewModel> {
    BOOST_DESCRIBE_CLASS(RouletteBonusViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class RouletteBonusGroupViewModel : public ViewModel<RouletteBonusGroupModel> { // It shows two at most.
public:
    // SetModel is called in the body, when the properties that it leads to filling already exist.
    explicit RouletteBonusGroupViewModel(RouletteBonusGroupModel model) { SetModel(std::move(model)); }
    ~RouletteBonusGroupViewModel() override;
    Property<std::string> Title, Description;
    Property<Ref<IViewModel>> RewardLeft, RewardRight;
    Property<bool> IsMultiRewards;
    void UpdateStaticData() override;

private:
    BOOST_DESCRIBE_CLASS(RouletteBonusGroupViewModel, (), (Title, Description, RewardLeft, RewardRight, IsMultiRewards),
                         (), ())
};

class RouletteBonusGroupViewModelHolder : public ViewModelHolder<RouletteBonusGroupViewModel> {
    BOOST_DESCRIBE_CLASS(RouletteBonusGroupViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
