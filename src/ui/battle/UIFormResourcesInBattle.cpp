/*
 * Shows the loot, damage, stars and fame of an attack from figures that were written into the
 * form's fields. UpdateWidgets redraws the lot: it picks the one-star or five-star layout, then
 * goes through chances, resources, fame and loot. Having no star is the turning point for loot,
 * which stays gray and is described as still to be won. Chest chance, defence bonuses and the loot
 * reason can also be refreshed on their own.
 */
#include "ui/battle/UIFormResourcesInBattle.h"

#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "config/texts/FormPlayingReplayConstants.h"
#include "config/texts/FormResourcesInBattleConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "model/world/LibModel.h"
#include "ui/battle/BattleBonuses.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/Shown.h"
#include "ui/motion/CounterSpriteAnimation.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormResourcesInBattleConstants;

static const Registered<UIFormResourcesInBattle> registered;

static std::string ChanceText(int32_t percent) {
    // The percentage is held within 0 to 100 before it is shown: 130 reads as 100, and -5 as 0.
    return FormatOrAsIs(Texts::ChanceToGetText.Text(), std::clamp(percent, 0, 100));
}

void UIFormResourcesInBattle::OnEnable() {
    UIForm::OnEnable();
    // Reset both here and in OnDisable, so the one play allowed by PlayOnce is available again
    // each time the form opens.
    _lootAnimation.Reset(LootAnimation);
    // Both damage counters get the same mask, as either may be the visible one.
    DamageCounter->Mask = OneStarDamageCounter->Mask = Texts::DamagePercentsFormat();
    AvailableLootLabel->SetText(Texts::AvailableLootText);
    DefeatLabel->SetText(Texts::DefeatText);
}

void UIFormResourcesInBattle::OnDisable() {
    UIForm::OnDisable();
    _lootAnimation.Reset(LootAnimation);
}

void UIFormResourcesInBattle::ControlGroupActivity(std::string_view id, bool active) {
    if (active)
        EnableLogicalGroup(id);
    else
        DisableLogicalGroup(id);
}

const Handle<ZoFontStyle>&
UIFormResourcesInBattle::GetResourcesCountersFontStyle(bool hasCustomResourceLootBuff) const {
    // The general buff marks all three resources. With HasLootBuff off and HasUraniumLootBuff on,
    // uranium alone gets the buff style.
    return hasCustomResourceLootBuff || HasLootBuff ? BuffCounterStyle : NormalCounterStyle;
}

void UIFormResourcesInBattle::UpdateWidgets() {
    SetShown(OneStarDamageGroup, OneStarBattle);
    SetShown(FiveStarsDamageGroup, !OneStarBattle);
    ControlGroupActivity(GoldOreGroupId, Feature::GoldOreGUI());
    ControlGroupActivity(ChanceToGetGroupId, CrystalChance > 0);
    // A crystal buff is marked in battles against players alone.
    CrystalChanceLabel->SetZoFontStyle(PVP && HasCrystalBuff ? BuffCounterStyle : NormalCounterStyle);
    CrystalChanceLabel->SetText(ChanceText(CrystalChance));
    RefreshChestChance();
    ShowResources();
    (OneStarBattle ? OneStarDamageCounter : DamageCounter)->SetCounterValue(DamageDone);
    (OneStarBattle ? OneStarAnimator : StarsAnimator)->UpdateObjects(Stars);
    ShowFame();
    ShowLoot();
}

void UIFormResourcesInBattle::ShowResources() {
    // The buff style goes to what is left to take. The earned counters keep their own style.
    MineralsLeftCounter->SetFontStyle(GetResourcesCountersFontStyle(HasMineralsLootBuff));
    UraniumLeftCounter->SetFontStyle(GetResourcesCountersFontStyle(HasUraniumLootBuff));
    GoldOreLeftCounter->SetFontStyle(GetResourcesCountersFontStyle(HasGoldOreLootBuff));
    MineralsLeftCounter->SetCounterValue(MineralsLeft);
    UraniumLeftCounter->SetCounterValue(UraniumLeft);
    GoldOreLeftCounter->SetCounterValue(GoldOreLeft);
    MineralsEarnedCounter->SetCounterValue(MineralsEarned);
    UraniumEarnedCounter->SetCounterValue(UraniumEarned);
    GoldOreEarnedCounter->SetCounterValue(GoldOreEarned);
}

void UIFormResourcesInBattle::ShowFame() {
    // A squad war hides the ordinary fame groups. Their counters are still given values below.
    ControlGroupActivity(FameLossGroupId, PVP && !Squadwar);
    ControlGroupActivity(FameMaxGroupId, PVP && !Squadwar);
    FameCounter->SetCounterValue(Fame);
    FameLossCounter->SetCounterValue(FameLoss);
    // A layout without tournaments stops here, so its tournament counters and groups are not
    // touched.
    if (!supportsSquadsTournaments) return;
    // A missing score counts as 0, and 0 hides its counter. With a score of 12 and no loss, the
    // win counter shows 12 and the loss counter is hidden.
    const int32_t win = TournamentScore.value_or(0), loss = TournamentScoreLoss.value_or(0);
    if (Squadwar) {
        // These groups are switched in a squad war alone. Outside one they keep the state they
        // had.
        ControlGroupActivity(FameLossSquadWarPlusTournamentGroupId, PVP && loss != 0);
        ControlGroupActivity(FameMaxSquadWarPlusTournamentGroupId, PVP && win != 0);
    }
    SetShown(TournamentScoreCounter, win != 0);
    SetShown(TournamentScoreLossCounter, loss != 0);
    if (win != 0) TournamentScoreCounter->SetCounterValue(win);
    if (loss != 0) TournamentScoreLossCounter->SetCounterValue(loss);
}

void UIFormResourcesInBattle::ShowLoot() {
    // Each redraw with a star comes through here, so the animation is asked to play once rather
    // than restarted.
    if (Stars > 0) _lootAnimation.PlayOnce(LootAnimation);
    for (const auto& counter : {MineralsEarnedCounter, UraniumEarnedCounter, GoldOreEarnedCounter})
        UIExtentions::SetGrayScale(counter->Icon.Get(), Stars == 0);
    // Without a star he comes home with none of it.
    LootLabel->SetText(Stars > 0 ? GlobalConstants::FormPlayingReplayConstants::LootGainedText
                                 : Texts::LootWithStarText);
    LootReasonLabel->SetText(OneStarBattle ? Texts::OneStarBattleLootReasonLabelText : Texts::LootReasonLabelText);
    // Applies the stored wish again, since Stars may have changed since it was set.
    SetEnableToShowLootText(_enableToShowLootText);
    ControlGroupActivity(lootGroupId, IsLootGroupEnabled);
}

void UIFormResourcesInBattle::SetEnableToShowLootText(bool value) {
    _enableToShowLootText = value;
    // The reason is shown when the caller allows it and no star has been won yet. The first star
    // hides it at the next redraw.
    SetShown(LootReasonLabel, value && Stars == 0);
}

// The two tournament counters are not among those switched.
void UIFormResourcesInBattle::SetEnableSmoothForCounters(bool value) {
    for (const auto& counter :
         {MineralsLeftCounter, UraniumLeftCounter, GoldOreLeftCounter, DamageCounter, OneStarDamageCounter,
          MineralsEarnedCounter, UraniumEarnedCounter, GoldOreEarnedCounter, FameCounter, FameLossCounter})
        counter->EnableSmooth = value;
}

void UIFormResourcesInBattle::RefreshChestChance() {
    ControlGroupActivity(ChanceToGetChestGroupId, ChestChance > 0);
    // With no chance the label keeps its old text, which is out of sight with its group.
    if (ChestChance > 0) ChestChanceLabel->SetText(ChanceText(ChestChance));
}

void UIFormResourcesInBattle::RefreshDefenceBonuses(bool battleStarted) {
    const LibModel& model = *Holder::LibModel;
    // Defence bonuses are shown just before a battle against a player, and not in a streamed
    // replay or a campaign defence.
    SetShown(DefenceBonusesGroup, !battleStarted && PVP && !model.StreamingReplay && !model.CampaignDefence);
    // The buffs are passed as a function, which leaves it to ShowBattleBonuses when to collect
    // them.
    ShowBattleBonuses(DefenceBonusesGroup, *DefenceBonusesLabel, *DefenceBonusesList, Texts::DefenceBonusesText,
                      [&] { return GlobalConstants::GetDefendBuffs(model.opponent.get()); });
}

} // namespace orvanta
