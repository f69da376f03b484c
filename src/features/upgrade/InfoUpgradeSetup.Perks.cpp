// These are the cards of what a ship and a barrier cast in battle.

#include "config/ClassIds.h"
#include "config/Feature.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "features/upgrade/CardConfigs.h"
#include "features/upgrade/InfoUpgradeDeskPair.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Perks = GlobalConstants::PerksClassIds;
using ButtonText = Info::CustomLabelType;

// Registers the cards of battle perks in two layers. AddEffect makes a pair with short scales, a
// hidden model and a cutscene path, and AddPerk adds the use-in-battle toggle on top. The ship's
// perks take both layers, while the barrier's take only the first and are marked as dependent. The
// toggle's state lives in the stored preferences, written by one callback and read back by the
// other under the same key.
void InfoUpgradeSetup::SetupPerks() {
    SetupAirStrikePerk(Perks::AirStrikePerk);
    SetupSpotPerk(Perks::AirSpotPerk);
    SetupHealingPerk();
    SetupFreezeBombPerk();
    SetupMapSensingPerk();
    SetupSteamPerk();
    SetupAcceleratorPerk();
    SetupNuclearStrikePerk();
    SetupDestabilizePerk();
    SetupPulsarsPerk();
    SetupCarpetBombPerk();
    SetupFocusPerk();
    SetupAnomalyPerk();
    SetupMorosSpheresPerkSpecial();
    SetupBarrierPerks();
}

// ---- The toggle decides whether the perk is offered in battle.

static std::string UseInBattleKey(int32_t classId) {
    // Id 42 gives "use_in_battle_42". Saving and loading both build the key here; a change of
    // format would make earlier choices unreadable.
    return Format("use_in_battle_{0}", classId);
}

static void TogglePerksAction(Info&, int32_t classId, bool on) {
    // The choice is stored as 1 or 0, and the reader below compares with 1.
    StaticDependenciesHolder::StoredPrefsManager->SetInt(UseInBattleKey(classId), on ? 1 : 0);
}

static void SetupTogglePerkUseInBattleAction(Info& info, int32_t classId, Toggle* toggle, ZoText* label, bool profile) {
    // Three things must hold: this is not a profile view, the card has a toggle, and the builder
    // has the perk available.
    const bool isShown = !profile && info.ToggleIsOn &&
                         cards::Holds(InfoUpgradeSetupHelper::GetAvailablePerksForBuilder(), std::to_string(classId));
    // Comes before the early return so that a toggle left visible by another card is hidden as
    // well.
    if (toggle) toggle->GetSceneObject().SetActive(isShown);
    if (!isShown) return;
    // The default of 1 means that a perk the player has never switched counts as used.
    const bool isUsed = StaticDependenciesHolder::StoredPrefsManager->GetInt(UseInBattleKey(classId), 1) == 1;
    // Showing the stored state must not look like a press of the toggle, which would run its
    // action and write the preference again.
    if (toggle) toggle->SetIsOnWithoutNotify(isUsed);
    if (label) label->SetText(GlobalConstants::FormBuildingUpgradeConstants::UsePerkInBattleLabel);
}

// ---- Perks of the ship

InfoUpgradeSetup::Pair InfoUpgradeSetup::AddEffect(int32_t classId, const Lines& scales, const Fields& fields) {
    // The path, such as "Cutscenes/42", is set even though the model is hidden, so a caller has
    // only to turn ShowModel back on.
    return AddCards(classId, scales, fields)
        .With(&Info::LineScalesIsShort)
        .Set(&Info::ShowModel, false)
        .Set(&Info::PathForModel, Format("Cutscenes/{0}", classId));
}

InfoUpgradeSetup::Pair InfoUpgradeSetup::AddPerk(int32_t classId, const Lines& scales, const Fields& fields) {
    // ToggleIsOn says that the card has a toggle, not that it is switched on; that state comes
    // from the preferences.
    return AddEffect(classId, scales, fields)
        .With(&Info::ToggleIsOn)
        .Set(&Info::OnToggleAction, &TogglePerksAction)
        .Set(&Info::SetupToggleAction, &SetupTogglePerkUseInBattleAction);
}

void InfoUpgradeSetup::SetupAirStrikePerk(int32_t classId) {
    // The radius is added after both cards have their lists, so the info card shows four fields
    // and the upgrade card three.
    AddPerk(classId, Rows({S::AirStrikeAndSpotDamage}), Rows({F::EffectTypeSplash, F::EnergyCost, F::AffectTarget}))
        .infoPart.FieldInfoDataList.emplace_back(Get(F::RandomRadius));
}

void InfoUpgradeSetup::SetupSpotPerk(int32_t classId) {
    AddPerk(classId, Rows({S::AirStrikeAndSpotDamage}), Rows({F::EffectTypeSplash, F::EnergyCost, F::AffectTarget}));
}

void InfoUpgradeSetup::SetupHealingPerk() {
    AddPerk(Perks::AreaHealingPerk, Rows({S::TotalHealing}),
            Rows({F::EffectType, F::EnergyCost, F::AffectTarget, F::TotalAttacksTimePerks}));
}

void InfoUpgradeSetup::SetupFreezeBombPerk() {
    AddPerk(Perks::FreezeBombPerk, Rows({S::Duration}),
            Rows({F::EffectTypeSplash, F::EnergyCost, F::AffectTargetGround}))
        .infoPart.FieldInfoDataList.emplace_back(Get(F::FreezingSplashRadius));
}

void InfoUpgradeSetup::SetupMapSensingPerk() {
    // The info list is replaced rather than extended because damage has to stand before the
    // radius, and emplace_back would put it last.
    AddPerk(Perks::MapSensingPerk, Rows({S::MapSensingRadius}),
            Rows({F::EffectTypeSplash, F::EnergyCost, F::AffectTargetPerkAffectsExplosives}))
        .infoPart.LineScaleInfoDataList = Rows({S::MapSensingDamage, S::MapSensingRadius});
}

void InfoUpgradeSetup::SetupSteamPerk() {
    AddPerk(Perks::StimpackPerk, Rows({S::DamageIncreaseInPercents, S::MoveIncreaseInPercents}),
            Rows({F::EffectTypeSplash, F::EnergyCost, F::AffectTarget, F::TotalAttacksTimePerks}));
}

void InfoUpgradeSetup::SetupAcceleratorPerk() {
    AddPerk(Perks::AcceleratorPerk, Rows({S::MoveSpeedIncrease, S::TotalAttacksTimePerks}),
            Rows({F::EffectTypeSplash, F::EnergyCost, F::AffectTarget, F::DamageRadiusHeroPerk}));
}

void InfoUpgradeSetup::SetupNuclearStrikePerk() {
    // Taken by reference so that both additions below reach the stored info card. It ends up with
    // four scales and four fields, the upgrade card with three of each.
    Info& info =
        AddPerk(Perks::NuclearStrikePerk, Rows({S::NuclearTotalDamage, S::AttackSpeedDecrease, S::MoveSpeedDecrease}),
                Rows({F::EffectTypeSplash, F::EnergyCost, F::AffectTarget}))
            .infoPart;
    info.LineScaleInfoDataList.emplace_back(Get(S::AllyDamageReduce));
    info.FieldInfoDataList.emplace_back(Get(F::SplashRadius));
}

void InfoUpgradeSetup::SetupDestabilizePerk() {
    // The two cards use different scales for the damage: the info card drops DamageInPercents for
    // DamageInPercentsNew.
    AddPerk(Perks::DestabilizePerk, Rows({S::DamageInPercents}),
            Rows({F::EffectTypeSplash, F::EnergyCost, F::AffectTargetsWalls, F::DamageRadiusBombs}))
        .infoPart.LineScaleInfoDataList = Rows({S::DamageInPercentsNew});
}

void InfoUpgradeSetup::SetupPulsarsPerk() {
    AddPerk(Perks::PulsarsPerk, Rows({S::SpawnPulsars}), Rows({F::EffectTypeSplash, F::EnergyCost}))
        .WithButton(ButtonText::Pulsar);
}

void InfoUpgradeSetup::SetupCarpetBombPerk() {
    AddPerk(Perks::CarpetBombPerk, Rows({S::CarpetBombPerkDamage, S::CarpetBombPerkDamageRadius}),
            Rows({F::EffectTypeSplash, F::EnergyCost, F::AffectTargetGroundAndAir}));
}

void InfoUpgradeSetup::SetupFocusPerk() {
    // With empty lists the upgrade card has no scales or fields, and the info card gets the
    // cooldown alone. Both Set calls undo values from AddEffect, so they must follow AddPerk, and
    // the step for one card comes last.
    AddPerk(Perks::FocusPerk, {}, {})
        .Set(&Info::ShowModel, Feature::EnableCinemaDirector())
        .Set(&Info::LineScalesIsShort, false)
        .infoPart.LineScaleInfoDataList = Rows({S::PerkCooldown});
}

void InfoUpgradeSetup::SetupAnomalyPerk() {
    AddPerk(Perks::Anomaly, Rows({S::AnomalyPerkTotalSpawn}), Rows({F::EffectTypeSplash, F::EnergyCost}))
        .WithButton(ButtonText::Spheres);
}

void InfoUpgradeSetup::SetupMorosSpheresPerkSpecial() {
    // Made as a unit, not as a perk, so it has neither toggle nor cutscene path. It shares its
    // lists and its setter with the MorosSpecial unit.
    SetupUnit(std::to_string(GlobalConstants::UnitCLassIds::MorosSpheresPerkSpecial), GetMorosSpecialFieldList(),
              GetMorosSpecialScaleList())
        .Apply(&SetMorosSpecialCustomInfo);
}

// ---- Perks of the barrier, which grow with it

void InfoUpgradeSetup::SetupBarrierPerks() {
    SetupBarrierAirStrikePerk();
    SetupBarrierNuclearStrikePerk();
    SetupBarrierBlackHolePerk();
}

void InfoUpgradeSetup::SetupBarrierAirStrikePerk() {
    // No energy cost is listed, unlike the ship's air strike, and the random radius is on both
    // cards.
    AddEffect(Perks::BarrierAirStrike, Rows({S::AirStrikeAndSpotDamage}),
              Rows({F::EffectTypeSplash, F::AffectTarget, F::RandomRadius}))
        .Dependent();
}

void InfoUpgradeSetup::SetupBarrierNuclearStrikePerk() {
    // Here the splash radius is on both cards, while the ship's strike shows it on the info card
    // only. The ally damage scale is still for the info card alone.
    AddEffect(Perks::BarrierNuclearStrike, Rows({S::NuclearTotalDamage, S::AttackSpeedDecrease, S::MoveSpeedDecrease}),
              Rows({F::EffectTypeSplash, F::AffectTarget, F::SplashRadius}))
        .Dependent()
        .infoPart.LineScaleInfoDataList.emplace_back(Get(S::AllyDamageReduce));
}

void InfoUpgradeSetup::SetupBarrierBlackHolePerk() {
    // Takes the scales of the black hole bomb, so a change to that list changes this perk too.
    AddEffect(Perks::BarrierBlackHole, GeBlackHoleBombScaleList(),
              Rows({F::BlackHoleDamageRadiusBombs, F::BlackHoleDamageType, F::Targets, F::FavoriteTarget}))
        .Dependent();
}

} // namespace orvanta
