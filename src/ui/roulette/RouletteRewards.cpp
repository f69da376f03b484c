/*
 * Turns the records of prizes and bonuses into texts, flags and nested view models for the views.
 * The prize of a slot builds on the common reward view model and adds a received mark and an icon
 * of its own; the top prize and the bonuses fill their properties in UpdateStaticData. Where the
 * top prize or one of the two bonus places has no record, the property is null.
 */
#include "ui/roulette/RouletteRewards.h"

#include "engine/scene/Fields.h"
#include "ui/controls/UITrigger.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<IconSettingsViewModel> iconSettings;
static const BindableViewModel<RouletteRewardViewModel> reward;
static const BindableViewModel<RouletteTopRewardViewModel> topReward;
static const BindableViewModel<RouletteBonusViewModel> bonus;
static const BindableViewModel<RouletteBonusGroupViewModel> bonusGroup;
static const Registered<UIIconSettingsViewModelHolder> iconSettingsHolder;
static const Registered<RouletteTopRewardViewModelHolder> topRewardHolder;
static const Registered<RouletteBonusViewModelHolder> bonusHolder;
static const Registered<RouletteBonusGroupViewModelHolder> bonusGroupHolder;

IconSettingsViewModel::~IconSettingsViewModel() = default;
RouletteRewardViewModel::~RouletteRewardViewModel() = default;
RouletteTopRewardViewModel::~RouletteTopRewardViewModel() = default;
RouletteBonusViewModel::~RouletteBonusViewModel() = default;
RouletteBonusGroupViewModel::~RouletteBonusGroupViewModel() = default;

// An empty text would leave the one that was copied.
static Ref<OfferRewardWidgetModel> WithoutCount(const OfferRewardWidgetModel& model) {
    const auto copy = New<OfferRewardWidgetModel>(model);
    // Blanked in the copy alone, so the prize on the wheel keeps its amount.
    if (copy->ResourceReward) copy->ResourceReward->Count = {.Value = " "};
    if (copy->CrystalReward) copy->CrystalReward->Count = {.Value = " "};
    return copy;
}

// A copy flies away when the prize is claimed. It shows no amount.
RouletteRewardViewModel::RouletteRewardViewModel(Ref<RouletteRewardModel> place, bool isCopy)
    : OfferRewardWidgetViewModel(isCopy ? WithoutCount(*place->Widget) : place->Widget)
    , Place(std::move(place))
    , IconSettingsViewModel(New<orvanta::IconSettingsViewModel>(Place->Settings)) {
    const std::string count = Model->GetCountText();
    // A count text of 500 stays 500, a prize without one shows 1, and a copy shows none.
    Count.SetValue(isCopy ? "" : count.empty() ? "1" : count);
    // The place may already be marked as received when its copy is made, so a copy does not take
    // the mark.
    IsReceived.SetValue(Place->Recieved && !isCopy);
    // Without an icon of the slot's own, the view models stay as the base class left them.
    if (!Place->Settings || !Place->Settings->Icon) return;
    const std::string& icon = Place->Settings->Icon->Id;
    if (Model->CrystalReward) CrystalViewModel.SetValue(New<CrystalRewardWidgetViewModel>(*Model->CrystalReward, icon));
    if (Model->ResourceReward)
        ResourceViewModel.SetValue(New<ResourceRewardWidgetViewModel>(*Model->ResourceReward, icon));
}

int32_t RouletteRewardViewModel::GetCountValue() const {
    // An unlocker counts as one, whatever else the model holds; a prize without a number gives 0.
    return Model->UnlockerReward ? 1 : Model->GetCount().value_or(0);
}

void RouletteTopRewardViewModel::UpdateStaticData() {
    Title.SetValue(Model.Header.Text());
    Description.SetValue(Model.Description.Text());
    Reward.SetValue(Model.Reward ? Ref<IViewModel>(New<RouletteRewardViewModel>(Model.Reward)) : nullptr);
}

void RouletteBonusViewModel::UpdateStaticData() {
    const auto shown = New<OfferRewardWidgetViewModel>(Model.Widget);
    Reward.SetValue(Ref<IViewModel>(shown));
    // The slash comes with the text of Max: "2" and "/5" give "2/5".
    SpinCount.SetValue(Model.Count.Current.Text() + Model.Count.Max.Text());
    Count.SetValue("x" + shown->Model->GetCountText());
    IsReceived.SetValue(Model.Recieved);
}

void RouletteBonusGroupViewModel::UpdateStaticData() {
    // A place past the end is null: one bonus leaves the right side empty, and a third is not
    // shown.
    const auto place = [this](size_t i) {
        return i < Model.Rewards.size() ? Ref<IViewModel>(New<RouletteBonusViewModel>(Model.Rewards[i])) : nullptr;
    };
    Title.SetValue(Model.Header.Text());
    Description.SetValue(Model.Description.Text());
    IsMultiRewards.SetValue(Model.Rewards.size() > 1);
    RewardLeft.SetValue(place(0));
    RewardRight.SetValue(place(1));
}

} // namespace orvanta
