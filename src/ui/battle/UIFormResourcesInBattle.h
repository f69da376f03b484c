/*
 * Declares the form for the stakes and gains of an attack. Its public fields form two sets: plain
 * figures and flags, which change nothing on screen until a redraw, and handles to the widgets
 * that show them. Callers write the figures first and then call UpdateWidgets, or one of the
 * narrower refresh methods.
 */
#pragma once

#include "engine/base/Ref.h"
#include "model/world/CrystalType.h"
#include "ui/battle/LootAnimation.h"
#include "ui/forms/UIForm.h"

namespace orvanta {

class CounterSpriteAnimation;
class SceneObject;
class UIMaskableGraphicAnimator;
class UISmoothTextCounter;
class ZoFontStyle;
class ZoText;

// Tells what is at stake in an attack, and what is won. The tool writes the figures and calls UpdateWidgets.
class UIFormResourcesInBattle : public UIForm {
public:
    void OnEnable() override;
    void OnDisable() override;

    int32_t MineralsLeft = 0, UraniumLeft = 0, GoldOreLeft = 0, MineralsEarned = 0, UraniumEarned = 0,
            GoldOreEarned = 0;
    // Stars decides more than the star display: at 0 the earned loot is gray and the loot
    // animation does not play. A crystal or chest chance of 0 or less hides its group.
    int32_t Stars = 0, DamageDone = 0, Fame = 0, FameLoss = 0, CrystalChance = 0, ChestChance = 0;
    // Empty and 0 look the same on screen: the counter is hidden.
    std::optional<int32_t> TournamentScore, TournamentScoreLoss;
    CrystalType Crystal = CrystalType::none;
    // OneStarBattle chooses which damage counter and which star animator receive the values. The
    // other pair is hidden or left as it was.
    bool PVP = true, Squadwar = false, OneStarBattle = false, IsLootGroupEnabled = true;
    // HasLootBuff covers all three resources at once, while the flags on the next line cover one
    // each.
    bool HasLootBuff = false, HasCrystalBuff = false;
    bool HasMineralsLootBuff = false, HasUraniumLootBuff = false, HasGoldOreLootBuff = false;

    Handle<SceneObject> DamageAndLootGroup, DefenceBonusesGroup, OneStarDamageGroup, FiveStarsDamageGroup;
    Handle<UISmoothTextCounter> MineralsLeftCounter, UraniumLeftCounter, GoldOreLeftCounter, DamageCounter,
        OneStarDamageCounter;
    Handle<UISmoothTextCounter> MineralsEarnedCounter, UraniumEarnedCounter, GoldOreEarnedCounter, FameCounter,
        FameLossCounter;
    Handle<UISmoothTextCounter> TournamentScoreCounter, TournamentScoreLossCounter;
    Handle<ZoText> CrystalChanceLabel, ChestChanceLabel, AvailableLootLabel, LootLabel, DefeatLabel, LootReasonLabel;
    Handle<ZoText> DefenceBonusesLabel, DefenceBonusesList;
    Handle<ZoText> LittleRoomLabel; // It says how much of the loot the player's storages can take.
    Handle<UIMaskableGraphicAnimator> StarsAnimator, OneStarAnimator;
    Handle<ZoFontStyle> NormalCounterStyle, BuffCounterStyle;
    Handle<CounterSpriteAnimation> LootAnimation;
    // Names of logical groups, which are switched on and off by these strings rather than through
    // handles.
    std::string GoldOreGroupId, FameLossGroupId, FameMaxGroupId, ChanceToGetGroupId, ChanceToGetChestGroupId,
        lootGroupId;
    std::string FameLossSquadWarPlusTournamentGroupId, FameMaxSquadWarPlusTournamentGroupId;
    // Must be true before the tournament counters are used. While it is false, the scores above
    // have no effect.
    bool supportsSquadsTournaments = false;

    void UpdateWidgets();
    void SetEnableSmoothForCounters(bool value);
    // UpdateWidgets calls it too. On its own it redraws the chest chance and nothing else.
    void RefreshChestChance();
    void RefreshDefenceBonuses(bool battleStarted);
    // The value is remembered, but the label appears only while Stars is 0.
    void SetEnableToShowLootText(bool value);

private:
    void ControlGroupActivity(std::string_view id, bool active);
    const Handle<ZoFontStyle>& GetResourcesCountersFontStyle(bool hasCustomResourceLootBuff) const;
    void ShowResources();
    void ShowFame();
    void ShowLoot();

    // The type is written with its namespace because the handle above has the same name and hides
    // it inside the class.
    orvanta::LootAnimation _lootAnimation;
    // Kept so that each UpdateWidgets can decide again as Stars changes.
    bool _enableToShowLootText = true;

    // The figures and flags of the battle are not listed, so reflection reaches the widgets,
    // styles and group names but not the values to show.
    BOOST_DESCRIBE_CLASS(UIFormResourcesInBattle, (UIForm),
                         (DamageAndLootGroup, DefenceBonusesGroup, OneStarDamageGroup, FiveStarsDamageGroup,
                          MineralsLeftCounter, UraniumLeftCounter, GoldOreLeftCounter, DamageCounter,
                          OneStarDamageCounter, MineralsEarnedCounter, UraniumEarnedCounter, GoldOreEarnedCounter,
                          FameCounter, FameLossCounter, TournamentScoreCounter, TournamentScoreLossCounter,
                          CrystalChanceLabel, ChestChanceLabel, AvailableLootLabel, LootLabel, DefeatLabel,
                          LootReasonLabel, DefenceBonusesLabel, DefenceBonusesList, LittleRoomLabel, StarsAnimator,
                          OneStarAnimator, NormalCounterStyle, BuffCounterStyle, LootAnimation, GoldOreGroupId,
                          FameLossGroupId, FameMaxGroupId, ChanceToGetGroupId, ChanceToGetChestGroupId, lootGroupId,
                          FameLossSquadWarPlusTournamentGroupId, FameMaxSquadWarPlusTournamentGroupId,
                          supportsSquadsTournaments),
                         (), ())
};

} // namespace orvanta
