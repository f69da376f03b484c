/*
 * Declares what the modern result form can bind to: the view model of the whole result and a small
 * one for each kind of lost unit. The public properties are the output, written by the private
 * overrides that the base class calls during its update. The handlers are the way back: the
 * animation record carries them to the form, and they lead to the base's close and share handlers
 * or to a rest point offer. Properties are found by their described names, so the lists at the end
 * belong to the interface.
 */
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
    static constexpr std::string_view CountFormat = "x{0}";
    Property<std::string> Icon, Count;
    Property<bool> CountVisibility;
    // Reads the units set by SetModel; BattleResultModernViewModel makes a new instance for each
    // row.
    void UpdateStaticData() override;
    BOOST_DESCRIBE_CLASS(UILostUnitWidgetViewModel, (), (Icon, Count, CountVisibility), (), ())
};

// The result as a show: stars, counted loot, further rewards, losses, and the uses of a rest point as buttons.
class BattleResultModernViewModel : public BattleResultViewModel {
public:
    static constexpr std::string_view RewardXFormat = "x{0}";
    // Up to this many further rewards stay in the preview of a victory; one more moves them all to
    // SeparateScreenDeckData.
    static constexpr size_t MAX_REWARDS_TO_SHOW_ONE_SCREEN = 6;
    using Counter = Property<Ref<CounterTextData>>;

    Property<std::string> ShareReplayPlatform; // The form has a button for each.
    // Each update fills one of them and sets the other to null, by the outcome of the battle.
    Property<Ref<BattleResultAnimationParams>> VictoryAnimationProperty, DefeatAnimationProperty;
    Property<std::string> DefeatFameValue, DamageTextValue, OkButtonText, ResourceMultiplierProperty,
        LostUnitsRestoreTextProperty;
    Property<std::string> RestoreLossesBtnTextValue, DoubleResourcesBtnTextValue, RestoreLossesBtnCounter1XValue,
        DoubleResourcesBtnCounter1XValue;
    // The counters ending in Buff show the bonus that drains into the loot beside them. Fame has
    // none.
    Property<Ref<CounterTextData>> FameReward, MineralsReward, MineralsRewardBuff, UraniumReward, UraniumRewardBuff,
        GoldOreReward, GoldOreRewardBuff;
    Property<bool> MineralsBuffVisibility, UraniumBuffVisibility, GoldBuffVisibility, BuffX2LabelVisibility;
    // StarsVisibility and SingleStarVisibility exclude each other; both are false for a victory
    // without stars.
    Property<bool> DefeatFameValueVisibility, NoLostUnitsTextVisibility, ShowNeedToEarn, GoldOreVisibility,
        LootVisibility, StarsVisibility, SingleStarVisibility;
    Property<std::string> MineralsLeftText, UraniumLeftText, GoldOreLeftText; // "": all found room
    ViewModelList<UILostUnitWidgetViewModel> LostUnitsModernProperty;
    ViewModelList<BattleResultRewardItem> AdditionalRewardsPreview;
    // Null unless a victory brought too many further rewards. It is not described below, as it
    // reaches the form inside the victory's record.
    Ref<UIDeckResourcesModernViewModel> SeparateScreenDeckData;

    void UpdateStaticData() override;
    void UpdateRestPointsUsageType(int32_t type) override;
    // Run by the victory's show through its record, not by UpdateStaticData, which just empties
    // the counters.
    void UpdateMainRewardCountersHandler();
    void OnOkBtnHandler() { OnCloseHandler(); }
    void OnPressShareActionHandler() { OnShareHandler(); }
    // Both uses of a rest point end in the same event and do nothing if the use is not on offer.
    void OnPressRestoreLossesActionHandler() { UseRestPoint(Usage::ReturnLostUnits); }
    void OnPressResourcesX2ActionHandler() { UseRestPoint(Usage::ResourcesX2); }

private:
    using Usage = BattleResultHelper::RestPointUsageType;
    void RefreshTexts() override;
    void RefreshTitle() override;
    void RefreshLostUnitsTexts() override;
    void RefreshDamageCounter() override;
    void RefreshStars() override {} // The stars are part of the victory's show.
    // This and SetRewards run inside the base's UpdateStaticData, so they must not rely on
    // _restPointItems, which is refreshed after it.
    void SetLostUnits() override;
    void SetRewards() override;
    void SetShareReplayPlatform();
    void ResetMainRewardCounters();
    RewardsDisplayModes GetRewardsDisplayMode() const;
    void SetAnimation();
    const BattleResultRewardItem* MainReward(MainRewards kind) const;
    // Pass both pointers or neither: with a bonus to show, both are used unchecked.
    void SetupMainRewardItem(MainRewards kind, Counter& reward, Counter* buff = nullptr,
                             Property<bool>* buffVisibility = nullptr);
    const RestPointData* Offered(Usage use) const;
    void UseRestPoint(Usage use);

    // The offers for the current Model, kept so that a later press can find the code to send.
    std::vector<RestPointData> _restPointItems;

    // Boost.Describe sees only what is listed here. A new bindable property has to be added to
    // this list as well as declared above.
    BOOST_DESCRIBE_CLASS(BattleResultModernViewModel, (BattleResultViewModel),
                         (ShareReplayPlatform, VictoryAnimationProperty, DefeatAnimationProperty, DefeatFameValue,
                          DamageTextValue, OkButtonText, ResourceMultiplierProperty, LostUnitsRestoreTextProperty,
                          RestoreLossesBtnTextValue, DoubleResourcesBtnTextValue, RestoreLossesBtnCounter1XValue,
                          DoubleResourcesBtnCounter1XValue, FameReward, MineralsReward, MineralsRewardBuff,
                          UraniumReward, UraniumRewardBuff, GoldOreReward, GoldOreRewardBuff, MineralsBuffVisibility,
                          UraniumBuffVisibility, GoldBuffVisibility, BuffX2LabelVisibility, DefeatFameValueVisibility,
                          NoLostUnitsTextVisibility, ShowNeedToEarn, GoldOreVisibility, LootVisibility, StarsVisibility,
                          SingleStarVisibility, MineralsLeftText, UraniumLeftText, GoldOreLeftText,
                          LostUnitsModernProperty, AdditionalRewardsPreview),
                         (), ())
};

class BattleResultModernViewModelHolder : public ViewModelHolder<BattleResultModernViewModel> {
    BOOST_DESCRIBE_CLASS(BattleResultModernViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UILostUnitWidgetViewModelHolder : public ViewModelHolder<UILostUnitWidgetViewModel> {
    BOOST_DESCRIBE_CLASS(UILostUnitWidgetViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
