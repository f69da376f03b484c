/*
 * Draws the panel over a running replay: loot, damage, stars, both players, bonuses, lost units
 * and the buttons. Numbers such as Stars and the loot amounts are only read here, and
 * UpdateWidgets carries them to the screen. Which buttons show depends on flags that outlast a
 * single call: one blocks ShowButtons, another keeps the way home hidden. OnEnable sets the first
 * of them anew, so SetupFormForDemo has to come after it.
 */
#include "ui/replay/UIFormPlayingReplay.h"

#include "app/root/AppGlobalState.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "config/texts/FormPlayingReplayConstants.h"
#include "config/texts/FormResourcesInBattleConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/benchmarks/Benchmark.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/quality/FpsCounter.h"
#include "ui/battle/BattleBonuses.h"
#include "ui/battle/UIAttackTimer.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/Shown.h"
#include "ui/motion/CounterSpriteAnimation.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/results/UILostUnitWidget.h"
#include "ui/squad/UIBadgeWidget.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormResourcesInBattleConstants;

static const Registered<UIFormPlayingReplay> registered;
static const Registered<UIFormPlayAgain> playAgain;
static const Registered<UIReplaySide> side;

void UIReplaySide::Show(std::string_view player, std::string_view squad, const Ref<Badge>& badge, int32_t level) {
    PlayerName->SetText(player);
    SetShown(Squad, bool(badge));
    // Without a badge the squad part is hidden, so its name, badge and level are left as they
    // were.
    if (!badge) return;
    constexpr int32_t badgeScale = 40;
    SquadName->SetText(squad);
    SquadBadge->InitWithBadge(badge);
    SquadBadge->SetScale(badgeScale);
    ShowText(SquadLevel, std::to_string(level), ConfigConstants::show_squads_level == 1);
}

void UIFormPlayingReplay::OnEnable() {
    UIForm::OnEnable();
    LockEnableSpeedUpButton = Benchmark::RUNNING_IN_BENCHMARK_MODE;
    if (LockEnableSpeedUpButton) {
        // Hides all first; the loop then brings speed and pause back on a test server only.
        HideButtons();
        for (const auto& button : {SpeedButton, PauseButton}) SetShown(button, Feature::TestServer());
    }
    // Reset here and in OnDisable, so a form used again can play the loot animation for its next
    // replay.
    _lootAnimation.Reset(LootAnimation);
    SetShown(CheckerDataGroup, FpsCounter::FPSEnabled());
    ShowOrHideSynchronizingText(false);
    ShowOrHideLiveText(Holder::LibModel->StreamingReplay);
    ShowTimerAndReturnHomeButton();
    DamageCounter->Mask = Texts::DamagePercentsFormat();
}

void UIFormPlayingReplay::OnDisable() {
    UIForm::OnDisable();
    _lootAnimation.Reset(LootAnimation);
}

void UIFormPlayingReplay::UpdateWidgets() {
    // This method may run many times with a star already won, hence PlayOnce.
    if (Stars > 0) _lootAnimation.PlayOnce(LootAnimation);
    LootLabel->SetText(Stars > 0 ? GlobalConstants::FormPlayingReplayConstants::LootGainedText
                                 : Texts::LootWithStarText);
    UpdateStars();
    // A speed of 0 still reads "x1".
    SpeedText->SetText("x" + std::to_string(std::max(1, Holder::AppGlobalState->Speed())));
    DamageCounter->SetCounterValue(DamageDone);
    const auto show = [this](UISmoothTextCounter& left, int32_t available, UISmoothTextCounter& taken, int32_t gained) {
        // Any buff other than 0, negative ones too, changes the style, and only for the loot that
        // is left.
        left.SetFontStyle(LootBuff != 0 ? BuffCounterStyle : NormalCounterStyle);
        left.SetCounterValue(available);
        taken.SetCounterValue(gained);
        // Gained loot stays grey until the first star.
        UIExtentions::SetGrayScale(taken.Icon.Get(), Stars == 0);
    };
    show(*MineralsLeft, AvailableMinerals, *MineralsGained, GainedMinerals);
    show(*UraniumLeft, AvailableUranium, *UraniumGained, GainedUranium);
    show(*GoldOreLeft, AvailableGoldOre, *GoldOreGained, GainedGoldOre);
    for (const auto& ore : {GoldOreLeft, GoldOreGained})
        SetShown(ore, Feature::GoldOreGUI() || Holder::UserInfo->goldOreLimit > 0);
}

void UIFormPlayingReplay::UpdateStars() {
    StarsAnimator->UpdateObjects(Stars);
}

void UIFormPlayingReplay::SetPaused(bool paused) {
    SetShown(PauseIcon, !paused);
    SetShown(ResumeIcon, paused);
    // The speed cannot be changed during a pause; the grey tells the player so.
    SpeedButton->SetInteractable(!paused);
    UIExtentions::SetGrayScale(SpeedButton.Get(), paused);
}

void UIFormPlayingReplay::SetActiveReturnHomeButton(bool active) {
    // DontShowReturnHomeButton beats the other two: with ReturnHomeButtonAlwaysVisible set, a call
    // with false still shows the button, but not in the demo.
    SetShown(ReturnHomeButton, (active || ReturnHomeButtonAlwaysVisible) && !DontShowReturnHomeButton);
}

void UIFormPlayingReplay::ShowButtons() {
    // Set by a benchmark or the demo, whose own choice of buttons would otherwise be undone here.
    if (LockEnableSpeedUpButton) return;
    for (const auto& button : {SpeedButton, ShareButton}) SetShown(button, true);
    SetShown(PauseButton, ConfigConstants::show_pause_button_in_replay != 0);
    SetActiveReturnHomeButton(true);
}

void UIFormPlayingReplay::SetupFormForDemo() {
    SetShown(SpeedButton, true);
    SetShown(PauseButton, ConfigConstants::show_pause_button_in_replay != 0);
    // Hidden directly, because SetActiveReturnHomeButton would still show an always visible
    // button: the flag against that is raised only in the next line.
    for (const auto& button : {ReturnHomeButton, ShareButton}) SetShown(button, false);
    LockEnableSpeedUpButton = DontShowReturnHomeButton = true;
}

void UIFormPlayingReplay::HideButtons() {
    for (const auto& button : {SpeedButton, ShareButton, PauseButton}) SetShown(button, false);
    // The way home may stay on screen after this, if it is marked as always visible.
    SetActiveReturnHomeButton(false);
}

void UIFormPlayingReplay::HideTimerAndButtons() {
    HideButtons();
    SetShown(AttackTimer, false);
    SetShown(CheckerDataGroup, false);
}

void UIFormPlayingReplay::ShowTimerAndReturnHomeButton() {
    SetShown(AttackTimer, true);
    SetActiveReturnHomeButton(true);
}

void UIFormPlayingReplay::ShowOrHideSynchronizingText(bool show) {
    SetShown(LoadingMessage, show);
}

void UIFormPlayingReplay::ShowOrHideLiveText(bool show) {
    SetShown(LiveMessage, show);
}

void UIFormPlayingReplay::SetLoadBtnText(std::string_view text) {
    LoadText->SetText(text);
}

void UIFormPlayingReplay::SetEnableSmoothForCounters(bool value) {
    for (const auto& counter :
         {MineralsLeft, UraniumLeft, GoldOreLeft, MineralsGained, UraniumGained, GoldOreGained, DamageCounter})
        counter->EnableSmooth = value;
}

void UIFormPlayingReplay::SetPlayerNames(bool isInvasion) {
    const LibModel& model = *Holder::LibModel;
    const std::string defender = model.GetReplayDefenderName();
    Attacker->Show(model.GetReplayAttackerName(), model.ReplayAttackerSquadName, model.ReplayAttackerSquadBadge,
                   model.ReplayAttackerSquadLevel);
    // An invader's name may be a key for a translation; one without a translation shows as it is.
    // Passing no badge makes UIReplaySide hide the squad.
    Defender->Show(isInvasion ? L10N::GetLocalizedOrInputValue(defender) : defender, model.ReplayDefenderSquadName,
                   isInvasion ? nullptr : model.ReplayDefenderSquadBadge, model.ReplayDefenderSquadLevel);
}

void UIFormPlayingReplay::RefreshBonuses(Dictionary* attacker, Dictionary* defender) {
    // A live stream, or a missing dictionary on either side, hides both groups, so the pointers
    // below are not null.
    const bool isRecord = !Holder::LibModel->StreamingReplay && attacker && defender;
    for (const auto& group : {AttackBonusesGroup, DefenceBonusesGroup}) SetShown(group, isRecord);
    if (!isRecord) return;
    // The lambda copies the pointer, not the dictionary, which has to live for as long as the
    // lambda may be called.
    ShowBattleBonuses(AttackBonusesGroup, *AttackBonusesLabel, *AttackBonusesList, Texts::AttackBonusesText,
                      [=] { return GlobalConstants::GetAttackerBuffs(attacker); });
    ShowBattleBonuses(DefenceBonusesGroup, *DefenceBonusesLabel, *DefenceBonusesList, Texts::DefenceBonusesText,
                      [=] { return GlobalConstants::GetDefendBuffs(defender); });
}

void UIFormPlayingReplay::ShowLostUnits(const std::vector<Ref<DeployedUnits>>& army) {
    SetShown(LostUnitsLabel, !army.empty());
    SetShown(LostUnitsGrid, true);
    // Cards are kept and reused, and their number never falls: after an army of 5, one of 3 leaves
    // two cards hidden.
    while (_lostUnits.size() < army.size())
        _lostUnits.push_back(SceneObject::Instantiate(*LostUnitTemplate, LostUnitsGrid->GetTransform()));
    for (size_t index = 0; index < _lostUnits.size(); ++index) {
        SetShown(_lostUnits[index], index < army.size());
        // A spare card gets no item, so it does not hold on to a unit of the former army.
        _lostUnits[index]->Refresh(index < army.size() ? army[index] : nullptr);
        // A reused card may still be grey from RefreshOneLostItemWidget.
        _lostUnits[index]->SetGrayScale(false);
    }
}

void UIFormPlayingReplay::HideLostUnits() {
    SetShown(LostUnitsLabel, false);
    SetShown(LostUnitsGrid, false);
}

void UIFormPlayingReplay::RefreshOneLostItemWidget(const Ref<DeployedUnits>& item) {
    for (const Handle<UILostUnitWidget>& card : _lostUnits) {
        // Compares the objects, not their contents: the item must be the very one given to
        // ShowLostUnits, and not null, as it is read below.
        if (card->ScrollItemData.get() != item.get()) continue;
        card->Refresh(item);
        // An ordinary unit turns grey when its count is 0, a perk when its count equals its
        // losses: 2 of 2 lost is grey, 1 of 2 is not.
        card->SetGrayScale(item->UnitsCount == (UILostUnitWidget::IsPerk(*item) ? item->UnitsLost : 0));
    }
}

} // namespace orvanta
