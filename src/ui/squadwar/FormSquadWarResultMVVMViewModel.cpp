/*
 * Fills the result screen of a squad war: title, both squads' figures, health bars and the loot.
 * The screen first shows a loading text on a neutral title back; once the model is there,
 * UpdateStaticData writes the values and ShowContentHideLoadingMessage reveals them with the back
 * that suits the outcome. The health counters and bars are built by helpers of the main war view
 * model, so both screens format health in the same way.
 */
#include "ui/squadwar/FormSquadWarResultMVVMViewModel.h"

#include "config/ConfigConstants.h"
#include "config/texts/FormSquadWarResultConstants.h"
#include "localisation/L10N.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/squadwar/FormSquadWarMainMVVMViewModel.h"

namespace orvanta {

using Texts = GlobalConstants::FormSquadWarResultConstants;

static const BindableViewModel<FormSquadWarResultMVVMViewModel> members;
static const Registered<UIFormSquadWarResultMVVMHolder> holder;
static const Registered<UISquadWarRewardWidget> reward;
static const Registered<UIFormSquadWarResultMVVM> form;

FormSquadWarResultMVVMViewModel::FormSquadWarResultMVVMViewModel() {
    ViewMapButtonVisibility.SetValue(true);
    // The enum needs its namespace because the property of the same name hides it inside this
    // class.
    AnimationActions.SetValue(orvanta::AnimationActions::ImmediatelyHide);
}

FormSquadWarResultMVVMViewModel::~FormSquadWarResultMVVMViewModel() = default;

void FormSquadWarResultMVVMViewModel::Raise(const UIAction<>& action) {
    action.ActionReference()(UIEventArgs(this));
}

void FormSquadWarResultMVVMViewModel::SetLoadingState() {
    LoadingText.SetValue(Texts::LoadingText);
    TitleText.SetValue("");
    ViewMapButtonText.SetValue(Texts::ViewMapButtonText);
    // No outcome is known yet, so the blue back of a draw serves as the neutral one until the
    // content is shown.
    SetTitleBack(ButtleResult::Draw);
}

// Each flag is a comparison with a different outcome, so no two backs can be visible together.
void FormSquadWarResultMVVMViewModel::SetTitleBack(ButtleResult result) {
    BlueTitleBackVisibility.SetValue(result == ButtleResult::Draw);
    GreenTitleBackVisibility.SetValue(result == ButtleResult::Victory);
    RedTitleBackVisibility.SetValue(result == ButtleResult::Defeated);
}

// Reads the outcome from the model, so the model has to be set before this call. The loading text
// is emptied rather than hidden by a flag.
void FormSquadWarResultMVVMViewModel::ShowContentHideLoadingMessage() {
    LoadingText.SetValue("");
    ContentVisibility.SetValue(true);
    SetTitleBack(Model.Result);
    AnimationActions.SetValue(orvanta::AnimationActions::Show);
}

void FormSquadWarResultMVVMViewModel::UpdateStaticData() {
    // The flag is true for a defeat only; a draw shares the font style of a victory.
    TitleFontStyleByResult.SetValue(Model.Result == ButtleResult::Defeated);
    BonusText.SetValue(Texts::BonusText);
    StartWarButtonText.SetValue(Texts::StartWarButtonText);
    SquadStarsCountTitle.SetValue(Texts::SquadStarsCountTitle);
    SquadExperienceStarsCountTitle.SetValue(Texts::SquadExperienceStarsCountTitle);
    SquadBonusStarsCountTitle.SetValue(Texts::SquadBonusStarsCountTitle);
    YouCanCollectLootText.SetValue(Texts::YouCanCollectLootText);
    NoLootText.SetValue(Texts::NoLootText);
    // The numeric value of the result is the index, so this order must match the enum: draw,
    // victory, defeat. A further outcome needs a title here, or the access would run past the end
    // of the array.
    constexpr std::string_view titles[] = {"fbr_draw_title_text", "fbr_victory_title_text", "fbr_defeat_title_text"};
    TitleText.SetValue(L10N::GetLocalizedL10NInfo(titles[static_cast<size_t>(Model.Result)]));
    ShouldShowSquadLevelCounter.SetValue(ConfigConstants::show_squads_level == 1);
    RefreshSquads();
    std::vector<Ref<PassRewardItemViewModel>> loot;
    // Each reward gets its own item view model, and the finished list is handed over in one step.
    // Entries with a count of zero are included too.
    for (const Ref<PassRewardDataItem>& reward : Model.WarResultLoot) {
        loot.push_back(New<PassRewardItemViewModel>());
        loot.back()->SetModel(reward);
    }
    WarResultLoot.SetRange(loot);
    // Counts of 0, 0 and 5 show the group; only zeros, or an empty list, hide it.
    LootGroupVisibility.SetValue(std::ranges::any_of(
        Model.WarResultLoot, [](const Ref<PassRewardDataItem>& reward) { return reward->count > 0; }));
}

void FormSquadWarResultMVVMViewModel::RefreshSquads() {
    constexpr int32_t badgeSize = 100;
    const auto badge = [&](const Ref<Badge>& one) { return New<Mvvm2Param<Ref<Badge>, int32_t>>(one, badgeSize); };
    const auto number = [](Property<std::string>& text, int32_t value) { text.SetValue(std::to_string(value)); };
    const auto health = [](float damage, float whole) {
        // The cast drops the fraction: damage 30.5 of 100 leaves 69.5, shown as 69. The whole must
        // not be negative, as std::clamp requires ordered bounds.
        const auto left = static_cast<int32_t>(std::clamp(whole - damage, 0.f, whole));
        const auto counter = FormSquadWarMainMVVMViewModel::GetHPCounterData(left, static_cast<int32_t>(whole),
                                                                             /*digitsAfterPoint=*/1);
        // Set on the finished counter, so the main screen, which uses the same helper, is not
        // affected.
        counter->Duration = 0.8f;
        return counter;
    };
    const auto bar = [](Ref<ProgressBarViewModel>& held, float percent) {
        // The bar is stored in the member first, because the arguments receive only a raw pointer
        // to it. Unlike on the main screen, the change is not marked as instant.
        held = FormSquadWarMainMVVMViewModel::HealthBar(percent);
        return New<ProgressBarChangeArgs>(held.get(), /*isInstantly=*/false);
    };
    MySquadBadge.SetValue(badge(Model.MySquadBadge));
    EnemySquadBadge.SetValue(badge(Model.EnemySquadBadge));
    MySquadName.SetValue(Model.MySquadName);
    EnemySquadName.SetValue(Model.EnemySquadName);
    // A squad without bonus stars has its bonus part hidden, although the number 0 is still
    // written further down.
    MySquadBonusVisibility.SetValue(Model.MySquadStarsBonusCount > 0);
    EnemySquadBonusVisibility.SetValue(Model.EnemySquadStarsBonusCount > 0);
    number(MySquadLevel, Model.MySquadLevel);
    number(EnemySquadLevel, Model.EnemySquadLevel);
    MySquadDamagePercentProperty.SetValue(bar(_ourBar, Model.MySquadDamagePercent));
    EnemySquadDamagePercentProperty.SetValue(bar(_enemyBar, Model.EnemySquadDamagePercent));
    number(MySquadBattleCount, Model.MySquadMembersCount);
    number(EnemySquadBattleCount, Model.EnemySquadMembersCount);
    number(MySquadStarsCount, Model.MySquadStarsCount);
    number(EnemySquadStarsCount, Model.EnemySquadStarsCount);
    number(MySquadExperienceStarsCount, Model.MySquadStarsExperienceCount);
    number(EnemySquadExperienceStarsCount, Model.EnemySquadStarsExperienceCount);
    number(MySquadBonusStarsCount, Model.MySquadStarsBonusCount);
    number(EnemySquadBonusStarsCount, Model.EnemySquadStarsBonusCount);
    // Damage comes first and the whole second; both are floats, so swapping them would compile
    // unnoticed.
    MySquadDamageCounter.SetValue(health(Model.MySquadDamage, Model.MySquadHP));
    EnemySquadDamageCounter.SetValue(health(Model.EnemySquadDamage, Model.EnemySquadHP));
}

} // namespace orvanta
