// These are the cards of towers, bombs, traps and statues.

#include "config/ClassIds.h"
#include "config/Feature.h"
#include "features/upgrade/CardConfigs.h"
#include "features/upgrade/InfoUpgradeDeskPair.h"
#include "localisation/L10N.h"

namespace orvanta {

using Ids = GlobalConstants::ObjectsClassIds;

// Registers the cards for what a base defends itself with, working straight down one list of class
// ids. Most rows go through SetupTower or SetupBomb, which turn a field list and a scale list into
// a pair of cards, one for info and one for upgrade. Towers with modules then swap the lists on
// the info card, the cannon perk goes through AddEffect, and statues get a single card.
void InfoUpgradeSetup::SetupDefences() {
    SetupCcCannonDefencePerk();
    for (const int32_t id : {Ids::Cannon, Ids::LaserTower, Ids::MissileTurret, Ids::Artillery})
        SetupTowerWithModules(id, GetTowerWithModulesScaleList());
    // The phaser's own scales reach the info card only; its upgrade card still shows
    // GetTowerScaleList.
    SetupTowerWithModules(Ids::PhaserCannon, GetPhaserCannonScaleListWithModules());
    SetupTower(Ids::GatlingTower, GetTowerFieldList(), GetTowerScaleList());
    SetupTower(Ids::SentryCannon, GetTowerFieldList(), GetTowerScaleList());
    SetupTower(Ids::IonCannon, GetIonCannonFieldList(), GetIonCannonScaleList());
    SetupTower(Ids::Scorcher, GetScorcherCannonFieldList(), GetScorcherCannonScaleList());
    SetupTower(Ids::AirDisruptor, GetAirDisruptorFieldList(), GetAirDisruptorScaleList());
    SetupTower(Ids::Generator, GetGeneratorFieldList(), GetGeneratorScaleList());
    SetupTower(Ids::Bouncer, GetTowerFieldList(), GetBouncerScaleList());
    SetupTower(Ids::Prismatic, GetPrismaticFieldList(), GetPrismaticScaleList());
    SetupDevastator();

    SetupBomb(Ids::Mine, GetBombFieldList(), GetBombScaleList());
    SetupBomb(Ids::RocketCharge, GetBombFieldList(), GetBombScaleList());
    SetupBomb(Ids::ElectronicWarfare, GetBombFieldList(), GetElectronicWarfareScaleList());
    SetupBomb(Ids::HalloweenBomb, GetBombFieldList(), GetHalloweenBombScaleList());
    SetupBomb(Ids::BlackHoleBomb, GetBlackHoleBombFieldList(), GeBlackHoleBombScaleList());
    SetupBallisticMissile();
    SetupBombshell();
    SetupTrapWithUnits();
    for (const int32_t id : {Ids::EntityStatue, Ids::ImpulseStatue, Ids::SpiritStatue, Ids::ShadowStatue})
        SetupStatue(id);
}

// ---- Towers

InfoUpgradeSetup::Pair InfoUpgradeSetup::SetupTower(int32_t classId, const Fields& fields, const Lines& scales) {
    // Callers pass fields before scales, while AddCards wants scales first, so the two swap places
    // here.
    return AddCards(classId, scales, fields).With(&Info::LineScalesIsShort);
}

// Only the info card tells what the modules add.
void InfoUpgradeSetup::SetupTowerWithModules(int32_t classId, const Lines& scalesWithModules) {
    // The reference matters: with a copy of the info card, the two assignments below would be
    // lost. Both cards start with the plain lists and the upgrade card keeps them.
    Info& info = SetupTower(classId, GetTowerFieldList(), GetTowerScaleList()).infoPart;
    info.LineScaleInfoDataList = scalesWithModules;
    info.FieldInfoDataList = GetTowerWithModulesFieldList();
}

void InfoUpgradeSetup::SetupDevastator() {
    SetupTower(Ids::DefDevastator, GetTowerFieldList(), Rows({S::DevastatorDamage, S::HitpointsBlue, S::LoadingCost}));
}

// Names the perk after a unit: a class_id of 42 in the config gives the key "unit_42". The map
// object and the title passed in are not used.
static std::string GetCommandCenterCannonDefencePerkInfoTitle(MapObject*, const Dictionary* config,
                                                              const std::string&) {
    return L10N::GetLocalizedOrInputValue(Format("unit_{0}", cards::Number(config, "class_id")));
}

void InfoUpgradeSetup::SetupCcCannonDefencePerk() {
    // AddEffect rather than AddPerk, so these cards get no use-in-battle toggle. The custom title
    // goes to the upgrade card alone, which is why it ends the chain.
    AddEffect(GlobalConstants::PerksClassIds::CcCannonDefencePerk,
              Rows({S::CcCannonDefencePerkDamagePerShort, S::CcCannonDefencePerkAttackSpeedDecrease,
                    S::CcCannonDefencePerkMoveSpeedDecrease}),
              Rows({F::PerkDuration, F::SplashRadius, F::DamageType, F::Targets, F::FavoriteTarget}))
        .Dependent()
        .upgradePart.GetCustomTitle = &GetCommandCenterCannonDefencePerkInfoTitle;
}

// ---- Bombs and traps

InfoUpgradeSetup::Pair InfoUpgradeSetup::SetupBomb(int32_t classId, const Fields& fields, const Lines& scales) {
    // Mines, missiles, bombshells and the unit trap all pass through here, so a setting added to
    // this chain reaches them all.
    return AddCards(classId, scales, fields).With(&Info::LineScalesIsShort);
}

void InfoUpgradeSetup::SetupBallisticMissile() {
    SetupBomb(Ids::BallisticMissile, Rows({F::TriggerRadius, F::DamageType, F::Targets, F::FavoriteTarget}),
              GetBombScaleList());
}

void InfoUpgradeSetup::SetupBombshell() {
    SetupBomb(Ids::Bombshell, Rows({F::TriggerRadius, F::DamageType, F::Targets, F::FavoriteTarget}),
              Rows({S::DamagePerShort, S::DamageRadius, S::Rearm}));
}

void InfoUpgradeSetup::SetupTrapWithUnits() {
    // The feature switch is read once, while the cards are set up. A later change of it does not
    // reach cards that already exist.
    SetupBomb(Ids::TrapWithUnits, GetTrapWithUnitsFieldList(), GetTrapWithUnitsScaleList())
        .WithButton(Info::CustomLabelType::TrapUnits)
        .Set(&Info::ShowModel, Feature::EnableCinemaDirector());
}

// ---- Statues

void InfoUpgradeSetup::SetupStatue(int32_t classId) {
    // Statues get only the card under the info key; no upgrade card is added here.
    AddCard(Info::GetKey(std::to_string(classId), /*info=*/true)).DescriptionType =
        Info::Description::StatueBuffWithUnderBorders;
}

} // namespace orvanta
