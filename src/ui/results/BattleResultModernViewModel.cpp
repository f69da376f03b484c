/*
 * Feeds the result form that plays as a show. UpdateStaticData lets the base class fill the common
 * properties, which calls back into the overrides here for texts, losses and rewards, and then
 * packs stars, lists, offers and button handlers into one animation record, for victory or for
 * defeat. The victory's record also carries the handler that starts the reward counters. A press
 * on a rest point button raises an event with the code of the offer, and UpdateRestPointsUsageType
 * plays the doubling when it is told of that use.
 */
#include "ui/results/BattleResultModernViewModel.h"

#include "config/texts/DialogStrings.h"
#include "config/texts/FormBattleResultConstants.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Format.h"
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

// Makes a new record at each call, so a caller can change its delay, format or callback without
// touching another counter.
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
    // A single loss needs no number, and a hero gets none whatever the count: 1 shows the bare
    // icon, 3 shows x3.
    CountVisibility.SetValue(Model->UnitsLost > 1 && !Model->IsHero);
    Count.SetValue(Format(CountFormat, Model->UnitsLost));
}

void BattleResultModernViewModel::UpdateStaticData() {
    // The base must run first: through the overrides it fills the lists of losses and rewards that
    // SetAnimation reads below.
    BattleResultViewModel::UpdateStaticData();
    ResetMainRewardCounters();
    SetShareReplayPlatform();
    ShowNeedToEarn.SetValue(!Model->StreamingReplayMode && !Model->Victory);
    MineralsLeftText.SetValue(ShownLeftBehind(Model->LeftBehind[0]));
    UraniumLeftText.SetValue(ShownLeftBehind(Model->LeftBehind[1]));
    GoldOreLeftText.SetValue(ShownLeftBehind(Model->LeftBehind[2]));
    // Gold ore takes up room just when some was won or left behind; a battle with neither hides
    // it.
    GoldOreVisibility.SetValue(MainReward(MainRewards::gold_ore) || Model->LeftBehind[2] > 0);
    LootVisibility.SetValue(!Model->OurDefence());
    const bool hasStars = !Model->Victory || Model->Stars > 0; // Who has defended himself well gave none away.
    // At most one of the two is visible. A victory with 0 stars hides both, while a defeat shows
    // one of them even with 0.
    StarsVisibility.SetValue(hasStars && !Model->OneStarBattle);
    SingleStarVisibility.SetValue(hasStars && Model->OneStarBattle);
    // Must be set before SetAnimation, which looks up here which rest point buttons to offer.
    _restPointItems = BattleResultHelper::GetRestPointsItems(*Model);
    SetAnimation();
}

// Clears what an earlier result left. After a defeat the counters stay like this, because only the
// victory's record is given the handler that fills them.
void BattleResultModernViewModel::ResetMainRewardCounters() {
    for (Counter* counter : {&MineralsReward, &GoldOreReward, &UraniumReward, &FameReward, &MineralsRewardBuff,
                             &GoldOreRewardBuff, &UraniumRewardBuff})
        counter->SetValue(New<CounterTextData>());
}

void BattleResultModernViewModel::SetShareReplayPlatform() {
    ShareReplayPlatform.SetValue(PlatformHelper::IsAnyAndroid()   ? "android"
                                 : PlatformHelper::IPhonePlayer() ? "iphone"
                                                                  : "standalone");
}

RewardsDisplayModes BattleResultModernViewModel::GetRewardsDisplayMode() const {
    // SetRewards leaves the preview empty when it builds the deck, so the deck has to be asked for
    // first.
    if (SeparateScreenDeckData) return RewardsDisplayModes::SeparateScreen;
    return AdditionalRewardsPreview.Count() > 0 ? RewardsDisplayModes::Preview : RewardsDisplayModes::None;
}

// A new record each time, so that the show plays again.
void BattleResultModernViewModel::SetAnimation() {
    const auto victory = New<VictoryBattleResultAnimationView::Params>();
    victory->StarsCount = Model->Stars;
    victory->RewardsPreview.assign(AdditionalRewardsPreview.begin(), AdditionalRewardsPreview.end());
    victory->RewardsDisplayModes = GetRewardsDisplayMode();
    victory->SeparateScreenDeckViewModel = SeparateScreenDeckData;
    victory->ResourcesX2 = Offered(Usage::ResourcesX2) != nullptr;
    victory->OnPressX2Action = {this, &BattleResultModernViewModel::OnPressResourcesX2ActionHandler};
    victory->UpdateMainRewardCountersAction = {this, &BattleResultModernViewModel::UpdateMainRewardCountersHandler};

    // Both outcomes share the fields set through this base reference. A defeat gets a plain
    // record, and the victory's own fields built above are dropped with theirs. In the end one
    // property holds the record and the other null, so a model that changes its outcome leaves no
    // old show behind.
    const Ref<BattleResultAnimationParams> show = Model->Victory ? victory : New<BattleResultAnimationParams>();
    show->HasLostUnits = LostUnitsModernProperty.Count() > 0;
    show->ReturnLostUnits = Offered(Usage::ReturnLostUnits) != nullptr;
    show->IsOneStarBattle = Model->OneStarBattle;
    show->OnPressOkAction = {this, &BattleResultModernViewModel::OnOkBtnHandler};
    show->OnPressShareAction = {this, &BattleResultModernViewModel::OnPressShareActionHandler};
    show->OnPressRestoreLossesAction = {this, &BattleResultModernViewModel::OnPressRestoreLossesActionHandler};
    (Model->Victory ? DefeatAnimationProperty : VictoryAnimationProperty).SetValue(nullptr);
    (Model->Victory ? VictoryAnimationProperty : DefeatAnimationProperty).SetValue(show);
}

// Null means that this use is not offered. The pointer reaches into _restPointItems, so it must
// not be kept past the next UpdateStaticData, which replaces the list.
const RestPointData* BattleResultModernViewModel::Offered(Usage use) const {
    const auto offer = std::ranges::find(_restPointItems, use, &RestPointData::Type);
    return offer == _restPointItems.end() ? nullptr : &*offer;
}

void BattleResultModernViewModel::UseRestPoint(Usage use) {
    // Without an offer the press does nothing. The event carries the Code of the offer, not its
    // Type.
    if (const RestPointData* offer = Offered(use))
        OnRestPointsUsageChangedEvent.ActionReference()(int32_t(offer->Code));
}

void BattleResultModernViewModel::RefreshTexts() {
    BattleResultViewModel::RefreshTexts();
    // Replaces the text that the base has just set for a defence, so it has to follow the base
    // call.
    if (Model->OurDefence()) YouGotTextProperty.SetValue(Texts::GotNothingReasonDefence);
    OkButtonText.SetValue(GlobalConstants::DialogStrings::Ok);
    ResourceMultiplierProperty.SetValue(Texts::XMultiplier);
    // The mark belongs to the doubling and stays hidden until UpdateRestPointsUsageType shows it.
    BuffX2LabelVisibility.SetValue(false);
    // One creature among the units is enough to switch to the text about larvae, even if ordinary
    // units were lost as well.
    const bool spentLarvae = BattleResultInfo::SpentLarvae(Model->LostUnits);
    LostUnitsRestoreTextProperty.SetValue(spentLarvae ? Texts::LarvaeStaySpentText : Texts::LostUnitsRestoredText);
    RestoreLossesBtnTextValue.SetValue(Texts::RestoreLossesBtnLabel);
    DoubleResourcesBtnTextValue.SetValue(Texts::DoubleResourcesBtnLabel);
    RestoreLossesBtnCounter1XValue.SetValue(Texts::Counter1XText);
    DoubleResourcesBtnCounter1XValue.SetValue(Texts::Counter1XText);
}

void BattleResultModernViewModel::RefreshTitle() {
    TitleTextProperty.SetValue(Model->Victory ? Texts::VictoryModernTitleText : Texts::DefeatModernTitleText);
}

void BattleResultModernViewModel::RefreshLostUnitsTexts() {
    UnitsExpendedTextProperty.SetValue(Model->OurDefence() ? Texts::StreamingReplayUnitsExpendedLabelText
                                                           : Texts::UnitsExpendedLabelText);
}

void BattleResultModernViewModel::RefreshDamageCounter() {
    DamageTextValue.SetValue(FormatOrAsIs(Texts::DamageModernFormatText.Text(), Model->OverallDamage));
}

void BattleResultModernViewModel::SetLostUnits() {
    LostUnitsModernProperty.Clear();
    for (const Ref<DeployedUnits>& units : Model->GetDeployedUnits()) {
        // The losses are listed by number alone, so an unhurt hero is left out here although
        // LostAnyUnits counts it.
        if (units->UnitsLost < 1) continue;
        const auto loss = New<UILostUnitWidgetViewModel>();
        loss->SetModel(units);
        LostUnitsModernProperty.Add(loss);
    }
    // Taken from the filtered list, so units that all came home still bring up the text.
    const bool hasNone = LostUnitsModernProperty.Count() == 0;
    NoLostUnitsTextVisibility.SetValue(hasNone);
    NoLostUnitsTextProperty.SetValue(hasNone ? std::string(Texts::NoUnitsExpendedLabelText) : "");
}

void BattleResultModernViewModel::SetRewards() {
    const bool victory = Model->Victory;
    std::vector<Ref<BattleResultRewardItem>> items;
    for (const Ref<BattleResultRewardItem>& item : Model->RewardItems) {
        // After a victory the main rewards have counters of their own and leave this list. After a
        // defeat they stay in it, except fame, which gets its own text below.
        if (victory ? item->MainRewardType != MainRewards::none : item->MainRewardType == MainRewards::fame) continue;
        // The items are shared with the Model and changed in place, so each value that depends on
        // the outcome is set anew on every pass.
        item->PositiveCountValueMask = RewardXFormat;
        item->SetRootActive(!victory); // A victory's show reveals them one by one.
        item->SetStartHighlightEnabled(victory);
        item->UpdateStaticData();
        items.push_back(item);
    }
    const BattleResultRewardItem* fame = MainReward(MainRewards::fame);
    DefeatFameValueVisibility.SetValue(!victory && fame && fame->count != 0);
    DefeatFameValue.SetValue(std::to_string(fame ? fame->count : 0));
    // Both targets are emptied first, so that a second pass neither doubles the preview nor keeps
    // an old deck.
    AdditionalRewardsPreview.Clear();
    SeparateScreenDeckData = nullptr;
    // Six items still fit the preview and seven go to the deck, which leaves the preview empty. A
    // defeat uses the preview whatever the number.
    if (!victory || items.size() <= MAX_REWARDS_TO_SHOW_ONE_SCREEN) return AdditionalRewardsPreview.AddRange(items);
    SeparateScreenDeckData = New<UIDeckResourcesModernViewModel>();
    SeparateScreenDeckData->SetModel({items});
}

// Null when the battle brought no such reward. The item stays owned by the Model.
const BattleResultRewardItem* BattleResultModernViewModel::MainReward(MainRewards kind) const {
    const auto found =
        std::ranges::find(Model->RewardItems, kind, [](const auto& item) { return item->MainRewardType; });
    return found == Model->RewardItems.end() ? nullptr : found->get();
}

// The mark drains into the loot, as the bonus of a buff does. What had no room is doubled, too.
void BattleResultModernViewModel::UpdateRestPointsUsageType(int32_t type) {
    if (Usage(type) != Usage::ResourcesX2) return;
    BuffX2LabelVisibility.SetValue(true);
    for (Property<std::string>* left : {&MineralsLeftText, &UraniumLeftText, &GoldOreLeftText}) left->SetValue("");
    for (const auto& [kind, reward, leftBehind] :
         {std::tuple(MainRewards::minerals, &MineralsReward, Model->LeftBehind[0]),
          std::tuple(MainRewards::uranium, &UraniumReward, Model->LeftBehind[1]),
          std::tuple(MainRewards::gold_ore, &GoldOreReward, Model->LeftBehind[2])}) {
        const BattleResultRewardItem* item = MainReward(kind);
        // A resource that was neither won nor left behind keeps its counter as it is.
        if (!item && leftBehind == 0) continue;
        const int32_t loot = item ? item->count : 0;
        const int32_t shown = loot + (item ? item->LootBuff : 0); // A rest point doubles no bonus.
        // With 100 won, a bonus of 20 and 30 left behind, the counter runs from 120 to 120 + 100 +
        // 30 = 250. When all of it was left behind there is no item, and it runs from 0 to 30.
        const Ref<CounterTextData> doubling = Counting(shown, shown + loot + leftBehind);
        doubling->Delay = 0.5f; // The mark can be read first.
        // The counter may finish after this view model is gone, hence the handle. Every counter
        // hides the same mark; they share delay and length.
        doubling->CompletedCallback = [self = Handle(this)](CounterTextView*, const Ref<CounterTextData>&) {
            if (self) self->BuffX2LabelVisibility.SetValue(false);
        };
        reward->Force(doubling);
    }
}

void BattleResultModernViewModel::UpdateMainRewardCountersHandler() {
    SetupMainRewardItem(MainRewards::minerals, MineralsReward, &MineralsRewardBuff, &MineralsBuffVisibility);
    SetupMainRewardItem(MainRewards::gold_ore, GoldOreReward, &GoldOreRewardBuff, &GoldBuffVisibility);
    SetupMainRewardItem(MainRewards::uranium, UraniumReward, &UraniumRewardBuff, &UraniumBuffVisibility);
    // Fame has no buff counter, so its bonus is taken as 0 and no second step follows.
    SetupMainRewardItem(MainRewards::fame, FameReward);
}

// The loot counts up first. Then the bonus of a buff drains into it.
void BattleResultModernViewModel::SetupMainRewardItem(MainRewards kind, Counter& reward, Counter* buff,
                                                      Property<bool>* buffVisibility) {
    const BattleResultRewardItem* item = MainReward(kind);
    // A missing item still counts from 0 to 0, and a bonus is read only where there is a counter
    // to show it.
    const int32_t count = item ? item->count : 0, bonus = item && buff ? item->LootBuff : 0;
    // With a count of 100 and a bonus of 20 the loot first runs from 0 to 100. Then the bonus
    // falls from +20 to 0 while the loot climbs from 100 to 120, both over the same time.
    const Ref<CounterTextData> loot = Counting(0, count, Ease::InSine);
    if (bonus > 0)
        loot->CompletedCallback = [=, &reward, self = Handle(this)](CounterTextView*, const Ref<CounterTextData>&) {
            // The reference and both pointers lead to members of this view model, so none of them
            // may be used before this check. The inner callback runs later still and checks again.
            if (!self) return;
            const Ref<CounterTextData> draining = Counting(bonus, 0), filling = Counting(count, count + bonus);
            draining->FormatStr = "+{0}";
            filling->CompletedCallback = [=](CounterTextView*, const Ref<CounterTextData>&) {
                if (self) buffVisibility->SetValue(false);
            };
            // The bonus becomes visible only once the loot has been counted, and is hidden when
            // the filling ends.
            buffVisibility->SetValue(true);
            buff->Force(draining);
            reward.Force(filling);
        };
    reward.SetValue(loot);
}

} // namespace orvanta
