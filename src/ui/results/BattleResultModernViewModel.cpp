#include "ui/results/BattleResultModernViewModel.h"

#include "config/texts/FormBattleResultConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/results/UILostUnitWidget.h"

namespace orvanta {

using Texts = GlobalConstants::FormBattleResultConstants;

static const BindableViewModel<BattleResultModernViewModel> members;
static const BindableViewModel<UILostUnitWidgetViewModel> lossMembers;
static const Registered<BattleResultModernViewModelHolder> holder;
static const Registered<UILostUnitWidgetViewModelHolder> lossHolder;

static Ref<CounterTextData> Counting(int32_t from, int32_t to, Ease easing = Ease::Linear) {
    const auto counter = New<CounterTextData>();
    counter->FromValue = from;
    counter->Value = to;
    counter->Duration = 0.49f;
    counter->Delay = 0.01f;
    counter->Easing = easing;
    return counter;
}

void UILostUnitWidgetViewModel::UpdateStaticData() {
    Icon.SetValue(UILostUnitWidget::IconOf(*Model));
    CountVisibility.SetValue(Model->UnitsLost > 1 && !UILostUnitWidget::IsPerk(*Model) && !Model->IsHero);
    Count.SetValue("x" + std::to_string(Model->UnitsLost));
}

void BattleResultModernViewModel::UpdateStaticData() {
    BattleResultViewModel::UpdateStaticData();
    for (Counter* counter : {&MineralsReward, &GoldOreReward, &UraniumReward, &FameReward, &MineralsRewardBuff,
                             &GoldOreRewardBuff, &UraniumRewardBuff})
        counter->SetValue(New<CounterTextData>());
    ShowNeedToEarn.SetValue(!Model->StreamingReplayMode && !Model->Victory);
    GoldOreVisibility.SetValue(MainReward(MainRewards::gold_ore) != nullptr);

    const auto show = New<BattleResultShow>();
    show->StarsCount = Model->Stars;
    show->IsOneStarBattle = Model->OneStarBattle;
    show->HasLosses = LostUnitsModernProperty.Count() > 0;
    show->RewardsPreview.assign(AdditionalRewardsPreview.begin(), AdditionalRewardsPreview.end());
    show->SeparateScreenDeckViewModel = SeparateScreenDeckData;
    show->OnPressOkAction = {this, &BattleResultViewModel::OnCloseHandler};
    show->UpdateMainRewardCountersAction = {this, &BattleResultModernViewModel::UpdateMainRewardCountersHandler};
    show->OnPressX2Action = ActionOf(Usage::ResourcesX2);
    show->OnPressRestoreLossesAction = ActionOf(Usage::ReturnLostUnits);
    show->ResourcesX2 = bool(show->OnPressX2Action);
    show->ReturnLostUnits = bool(show->OnPressRestoreLossesAction);
    (Model->Victory ? DefeatAnimationProperty : VictoryAnimationProperty).SetValue(nullptr);
    (Model->Victory ? VictoryAnimationProperty : DefeatAnimationProperty).SetValue(show);
}

Callback<void()> BattleResultModernViewModel::ActionOf(Usage use) {
    for (const RestPointData& offer : BattleResultHelper::GetRestPointsItems(*Model))
        if (offer.Type == use)
            return [event = OnRestPointsUsageChangedEvent, code = offer.Code] { event.ActionReference()(code); };
    return {};
}

void BattleResultModernViewModel::RefreshTexts() {
    BattleResultViewModel::RefreshTexts();
    BuffX2LabelVisibility.SetValue(false);
    TitleTextProperty.SetValue(Model->Victory ? Texts::VictoryModernTitleText : Texts::DefeatModernTitleText);
    UnitsExpendedTextProperty.SetValue(Model->OurDefence() ? Texts::StreamingReplayUnitsExpendedLabelText
                                                           : Texts::UnitsExpendedLabelText);
}

void BattleResultModernViewModel::RefreshDamageCounter() {
    DamageTextValue.SetValue(FormatOrAsIs(Texts::DamageModernFormatText.Text(), Model->OverallDamage));
}

void BattleResultModernViewModel::SetLostUnits() {
    LostUnitsModernProperty.Clear();
    for (const Ref<DeployedUnits>& units : Model->GetDeployedUnits()) {
        if (!units->IsHero && units->UnitsLost < 1) continue;
        const auto loss = New<UILostUnitWidgetViewModel>();
        loss->SetModel(units);
        LostUnitsModernProperty.Add(loss);
    }
    NoLostUnitsTextVisibility.SetValue(LostUnitsModernProperty.Count() == 0);
}

void BattleResultModernViewModel::SetRewards() {
    const bool victory = Model->Victory;
    std::vector<Ref<BattleResultRewardItem>> items;
    for (const Ref<BattleResultRewardItem>& item : Model->RewardItems) {
        if (victory ? item->MainRewardType != MainRewards::none : item->MainRewardType == MainRewards::fame) continue;
        item->PositiveCountValueMask = "x{0}";
        item->SetRootActive(!victory); // A victory's show reveals them one by one.
        item->SetStartHighlightEnabled(victory);
        item->UpdateStaticData();
        items.push_back(item);
    }
    const BattleResultRewardItem* fame = MainReward(MainRewards::fame);
    DefeatFameValueVisibility.SetValue(!victory && fame && fame->count != 0);
    DefeatFameValue.SetValue(std::to_string(fame ? fame->count : 0));
    AdditionalRewardsPreview.Clear();
    SeparateScreenDeckData = nullptr;
    if (!victory || items.size() <= MAX_REWARDS_TO_SHOW_ONE_SCREEN) return AdditionalRewardsPreview.AddRange(items);
    SeparateScreenDeckData = New<UIDeckResourcesModernViewModel>();
    SeparateScreenDeckData->SetModel({items});
}

const BattleResultRewardItem* BattleResultModernViewModel::MainReward(MainRewards kind) const {
    const auto found =
        std::ranges::find(Model->RewardItems, kind, [](const auto& item) { return item->MainRewardType; });
    return found == Model->RewardItems.end() ? nullptr : found->get();
}

void BattleResultModernViewModel::UpdateRestPointsUsageType(int32_t type) {
    if (Usage(type) == Usage::ResourcesX2) BuffX2LabelVisibility.SetValue(true);
}

void BattleResultModernViewModel::UpdateMainRewardCountersHandler() {
    SetupMainRewardItem(MainRewards::minerals, MineralsReward, &MineralsRewardBuff, &MineralsBuffVisibility);
    SetupMainRewardItem(MainRewards::gold_ore, GoldOreReward, &GoldOreRewardBuff, &GoldBuffVisibility);
    SetupMainRewardItem(MainRewards::uranium, UraniumReward, &UraniumRewardBuff, &UraniumBuffVisibility);
    SetupMainRewardItem(MainRewards::fame, FameReward);
}

// The loot counts up first. Then the bonus of a buff drains into it.
void BattleResultModernViewModel::SetupMainRewardItem(MainRewards kind, Counter& reward, Counter* buff,
                                                      Property<bool>* buffVisibility) {
    const BattleResultRewardItem* item = MainReward(kind);
    const int32_t count = item ? item->count : 0, bonus = item && buff ? item->LootBuff : 0;
    const Ref<CounterTextData> loot = Counting(0, count, Ease::InSine);
    if (bonus > 0)
        loot->CompletedCallback = [=, &reward, self = Handle(this)](CounterTextView*, const Ref<CounterTextData>&) {
            if (!self) return;
            const Ref<CounterTextData> draining = Counting(bonus, 0), filling = Counting(count, count + bonus);
            draining->FormatStr = "+{0}";
            filling->CompletedCallback = [=](CounterTextView*, const Ref<CounterTextData>&) {
                if (self) buffVisibility->SetValue(false);
            };
            buffVisibility->SetValue(true);
            buff->Force(draining);
            reward.Force(filling);
        };
    reward.SetValue(loot);
}

} // namespace orvanta
