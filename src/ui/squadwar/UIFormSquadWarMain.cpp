/*
 * Shows both squads, the stage's timer and the player's own part in the war. Callers push names,
 * badges, stars and counts in through the Update methods, and the helpers for stars, badge and
 * level serve both sides. Membership and the war's state are read from LibModel instead, and
 * OnEnable works out the parts that depend on them.
 */
#include "ui/squadwar/UIFormSquadWarMain.h"

#include "config/ConfigConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "sync/records/SquadInfo.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/squad/BadgeWidgetHelper.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/squadwar/UIFormSquadsWarInfo.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormSquadWarMain;
using Sheet = UIFormSquadsWarInfo::SheetType;

static const Registered<Form> form;

static std::string Words(std::string_view key) {
    return L10N::GetLocalizedL10NInfo(key);
}

void UIFormSquadWarMain::OnEnable() {
    UIForm::OnEnable();
    ShowText(ReturnHomeText, Words("qvm_asteroids_home"));
    ShowText(AttackButtonText, Words("fswm_attack_button_text"));
    ShowText(WarInfoLootLabel, Words("fswm_war_win_loot_label"));
    WarInfoButton->SetText(Words("fswm_war_info_button_text"));
    EnemySquadMembersButton->SetText(Words("fswm_enemy_button_text"));
    OurSquadMembersButton->SetText(Words("fswm_ally_button_text"));
    // Each enabling starts with the attack button hidden and the way home shown. No method here
    // shows the attack button again, so whoever allows an attack must do it after the form is
    // enabled.
    SetShown(AttackButton, false);
    SetShown(ReturnHomeButton, true);
    CheckAttackRemainingCounterAndWarInfoLootGroupActive();
    SetupYouAreNotWarMemberLabelText();
}

void UIFormSquadWarMain::OnDisable() {
    SetShown(ReturnHomeButton, false);
    UIForm::OnDisable();
}

void UIFormSquadWarMain::MySquadImageClicked() {
    // The sheet travels boxed in the arguments, so a listener has to unbox it as
    // UIFormSquadsWarInfo::SheetType, the same type for both squads.
    InvokeUIAction(ViewMySquadInfoClickedEvent, New<UIEventArgsWithObj>(this, Value::Box(Sheet::MySquadInfo)));
}

void UIFormSquadWarMain::EnemyImageClicked() {
    InvokeUIAction(ViewEnemySquadInfoClickedEvent, New<UIEventArgsWithObj>(this, Value::Box(Sheet::EnemySquadInfo)));
}

// ---- Both squads

void UIFormSquadWarMain::ShowStars(const Handle<Image>& bar, const Handle<ZoText>& counter, int32_t currentStars,
                                   int32_t maxStars) {
    // A maximum below 1 gives a share of 0 and avoids a division by zero. The share is not
    // clamped, so currentStars must lie between 0 and maxStars for the bar to keep within its two
    // widths.
    const float share = maxStars < 1 ? 0 : static_cast<float>(currentStars) / static_cast<float>(maxStars);
    if (bar) {
        RectTransform& place = RectTransform::AddTo(bar->GetSceneObject());
        // With widths from 20 to 220, 15 of 30 stars give a share of 0.5 and a width of 20 + 200 *
        // 0.5 = 120; no stars give 20.
        const float width = ProgressSliderMinWidth + (ProgressSliderMaxWidth - ProgressSliderMinWidth) * share;
        // The height is read back from the bar, so only the width changes.
        place.SetSizeDelta({width, place.SizeDelta().y});
    }
    // The counter shows the stars won without the maximum, and is set even when there is no bar.
    ShowText(counter, TextHelper::ToDigitNumber(currentStars));
}

void UIFormSquadWarMain::UpdateMyStarsProgress(int32_t currentStars, int32_t maxStars) {
    ShowStars(MyProgressSlider, MyProgressCounter, currentStars, maxStars);
}

void UIFormSquadWarMain::UpdateEnemyStarsProgress(int32_t currentStars, int32_t maxStars) {
    ShowStars(EnemyProgressSlider, EnemyProgressCounter, currentStars, maxStars);
}

void UIFormSquadWarMain::ShowBadge(const Handle<UIBadgeWidget>& widget, const Ref<Badge>& badge) {
    constexpr int32_t iconSize = 36;
    if (widget) BadgeWidgetHelper::SetupBadge(badge, iconSize, *widget);
}

void UIFormSquadWarMain::UpdateMySquadName(std::string_view name) {
    ShowText(MySquadName, name);
}

void UIFormSquadWarMain::UpdateEnemySquadName(std::string_view name) {
    ShowText(EnemySquadName, name);
}

void UIFormSquadWarMain::ShowLevel(const Handle<SceneObject>& group, const Handle<ZoText>& counter, int32_t level) {
    // Any config value other than 1 hides the group. The number is written either way.
    SetShown(group, ConfigConstants::show_squads_level == 1);
    ShowText(counter, std::to_string(level));
}

void UIFormSquadWarMain::UpdateMyWinsCounter(int32_t winsCount, int32_t allAttacks) {
    ShowText(MyWinsCounter, TextHelper::ToDigitNumber(winsCount));
    ShowText(MyAllAtckasCounter, TextHelper::ToDigitNumber(allAttacks));
}

void UIFormSquadWarMain::UpdateEnemyWinsCounter(int32_t winsCount, int32_t allAttacks) {
    ShowText(EnemyWinsCounter, TextHelper::ToDigitNumber(winsCount));
    ShowText(EnemyAllAtckasCounter, TextHelper::ToDigitNumber(allAttacks));
}

// ---- The stage, and the player's own part

void UIFormSquadWarMain::SetPreparationTimerActive(bool active) {
    SetShown(PreparationTimeCounter, active);
}

// The time comes in as finished text; formatting it is up to the caller.
void UIFormSquadWarMain::UpdatePreparationTimeCounter(std::string_view time) {
    PreparationTimeCounter->SetEmptyTimeFormatStrings();
    PreparationTimeCounter->SetText(time);
}

void UIFormSquadWarMain::SetPreparationLabel(std::string_view text) {
    ShowText(PreparationTimeLabel, text);
}

void UIFormSquadWarMain::UpdateAttackRemaingCounter(int32_t remainingAttacks, int32_t maxAttacks) {
    // The remaining count is the first argument and the maximum the second, and every translation
    // of the format relies on that order.
    AttacksRemainingCounter->SetText(
        L10N::Format("fswm_attacks_remaining_format",
                     {TextHelper::ToDigitNumber(remainingAttacks), TextHelper::ToDigitNumber(maxAttacks)}));
}

static SquadWarState PresentState() {
    const Ref<SquadInfo> squad = StaticDependenciesHolder::LibModel->OurSquadInfo();
    // Having no squad reads as the state none, so the methods below need no null check of their
    // own.
    return squad ? squad->squad_war_state : SquadWarState::none;
}

static bool IsWarMember() {
    // The member record's presence alone decides; its contents do not matter here.
    return StaticDependenciesHolder::LibModel->GetOurSquadWarMemberData() != nullptr;
}

void UIFormSquadWarMain::CheckAttackRemainingCounterAndWarInfoLootGroupActive() {
    // Both conditions are needed: a member sees no attacks or loot while the war is being
    // prepared, and an outsider sees none during the battle.
    const bool fights = IsWarMember() && PresentState() == SquadWarState::active;
    SetShown(AttacksRemainingCounter, fights);
    SetShown(WarInfoLootGroup, fights);
    // Membership plays no part here. The group is hidden in one state only, so it also shows for
    // the state none.
    SetShown(WinsAndProgressCountersGroup, PresentState() != SquadWarState::preparing);
}

void UIFormSquadWarMain::SetupYouAreNotWarMemberLabelText() {
    const SquadWarState state = PresentState();
    // The search for an enemy shares the battle's wording. Results has its own, and all other
    // states, none included, fall to the preparation text.
    const bool isFought = state == SquadWarState::searching || state == SquadWarState::active;
    // The last argument is true only for a player outside the war. The text is chosen in either
    // case.
    ShowText(YouAreNotWarMemberLabel,
             Words(isFought                          ? "fswm_not_war_member_battle"
                   : state == SquadWarState::results ? "fswm_not_war_member_battle_result"
                                                     : "fswm_not_war_member_peparation"),
             !IsWarMember());
}

} // namespace orvanta
