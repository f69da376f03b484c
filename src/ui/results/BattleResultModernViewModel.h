#pragma once

#include "battle/results/BattleResultHelper.h"
#include "battle/results/BattleResultRewardItem.h"
#include "engine/base/Ref.h"
#include "sync/records/DeployedUnits.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/views/TextViews.h"
#include "ui/results/BattleResultAnimationViews.h"
#include "ui/results/BattleResultViewModel.h"
#include "ui/results/UIDeckResourcesModernWidget.h"

namespace orvanta {

class UILostUnitWidgetViewModel : public ViewModel<Ref<DeployedUnits>> { // It shows one kind among the losses.
public:
    Property<std::string> Icon, Count;
    Property<bool> CountVisibility;
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(UILostUnitWidgetViewModel, (), (Icon, Count, CountVisibility), (), ())
};

// The result as a show: stars, counted loot, further rewards, losses, and the uses of a rest point as buttons.
class BattleResultModernViewModel : public BattleResultViewModel {
public:
    static constexpr size_t MAX_REWARDS_TO_SHOW_ONE_SCREEN = 6;
    using Counter = Property<Ref<CounterTextData>>;

    Property<Ref<BattleResultShow>> VictoryAnimationProperty, DefeatAnimationProperty;
    Property<std::string> DefeatFameValue, DamageTextValue;
    Property<Ref<CounterTextData>> FameReward, MineralsReward, MineralsRewardBuff, UraniumReward, UraniumRewardBuff,
        GoldOreReward, GoldOreRewardBuff;
    Property<bool> MineralsBuffVisibility, UraniumBuffVisibility, GoldBuffVisibility, BuffX2LabelVisibility;
    Property<bool> DefeatFameValueVisibility, NoLostUnitsTextVisibility, ShowNeedToEarn, GoldOreVisibility;
    ViewModelList<UILostUnitWidgetViewModel> LostUnitsModernProperty;
    ViewModelList<BattleResultRewardItem> AdditionalRewardsPreview;
    Ref<UIDeckResourcesModernViewModel> SeparateScreenDeckData;

    void UpdateStaticData() override;
    void UpdateRestPointsUsageType(int32_t type) override;
    void UpdateMainRewardCountersHandler();

private:
    using Usage = BattleResultHelper::RestPointUsageType;
    void RefreshTexts() override;
    void RefreshDamageCounter() override;
    void RefreshStars() override {} // The stars are part of the victory's show.
    void SetLostUnits() override;
    void SetRewards() override;
    const BattleResultRewardItem* MainReward(MainRewards kind) const;
    void SetupMainRewardItem(MainRewards kind, Counter& reward, Counter* buff = nullptr,
                             Property<bool>* buffVisibility = nullptr);
    Callback<void()> ActionOf(Usage use); // It is empty for a use that is not on offer.

    BOOST_DESCRIBE_CLASS(BattleResultModernViewModel, (BattleResultViewModel),
                         (VictoryAnimationProperty, DefeatAnimationProperty, DefeatFameValue, DamageTextValue,
                          FameReward, MineralsReward, MineralsRewardBuff, UraniumReward, UraniumRewardBuff,
                          GoldOreReward, GoldOreRewardBuff, MineralsBuffVisibility, UraniumBuffVisibility,
                          GoldBuffVisibility, BuffX2LabelVisibility, DefeatFameValueVisibility,
                          NoLostUnitsTextVisibility, ShowNeedToEarn, GoldOreVisibility, LostUnitsModernProperty,
                          AdditionalRewardsPreview),
                         (), ())
};

class BattleResultModernViewModelHolder : public ViewModelHolder<BattleResultModernViewModel> {
    BOOST_DESCRIBE_CLASS(BattleResultModernViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UILostUnitWidgetViewModelHolder : public ViewModelHolder<UILostUnitWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(UILostUnitWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
