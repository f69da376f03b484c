/*
 * Builds the descriptions of the stat bars and hands them out by ScalesSettingType. The
 * constructor turns each row of a compile-time table into its own LineScaleInfoData, then patches
 * the bars that need more than the table's columns can say. Get gives out pointers to those stored
 * objects, so whoever asks for the same type shares one bar and sees changes made through it. The
 * popup methods link bars that already exist to each other. The constructor does not call them, so
 * the links are missing until somebody does.
 */
#include "features/infolines/LineScalesSettingsDic.h"

namespace orvanta {

namespace {

using S = ScalesSettingType;
using I = LineScaleInfoData::IconType;
using L = LineScaleInfoData::LabelType;
using C = LineScaleInfoData::ScaleColor;
using U = LineScaleInfoData::LineScaleUniq;

// The rows below fill this struct by position, so reordering the fields would silently shift
// values or stop the table from compiling. Computation comes last because it has a default and a
// row may leave it out.
struct LineSetting {
    // Serves as the key in _bars and has to be unique in the table. A second row with the same
    // type would replace the bar built from the first.
    S Type;
    // Copied as spelled into ConfigPropertyName, so the mix of styles such as "MaxStored" and
    // "larva_limit" must stay. It need not be unique, since many rows read "Damage", and it is
    // empty where a bar names no property, as for UnitsReady.
    std::string_view Property;
    I Icon;
    L Name;
    C Color;
    // A row that omits it gets None, as DamagePerSeconds does. DamagePerSecondsBullet has the same
    // property, icon, label and colour and differs by this field alone.
    U Computation = U::None;
};

// Row order does not matter, because bars are looked up by type. What matters is that a row
// exists: the constructor and the popup methods use the result of Get without a null check, so
// removing a row whose type they name makes them dereference null. Adding a plain bar takes one
// row here. A bar with a special format, flag, icon height or sub info also has to join the
// matching list in the constructor.
constexpr LineSetting lineSettings[] = {
    {S::DamagePerShort, "Damage", I::DamagePerShotOrSeconds, L::DamagePerShot, C::Red},
    {S::DamagePerShortForPopup, "Damage", I::DamagePerShotOrSeconds, L::UnitsDamagePerShot, C::Red},
    {S::ScorcherBaseDamagePerSeconds, "Damage", I::DamagePerShotOrSeconds, L::ScorcherBaseDamagePerSeconds, C::Red},
    {S::ScorcherBonusDamage, "DamagePercent", I::DamagePerShotOrSeconds, L::ScorcherBonusDamage, C::Red,
     U::ScorcherBonusDamage},
    {S::ScorcherBonusDamageForPopup, "", I::DamagePerShotOrSeconds, L::None, C::Red},
    {S::ZergDamagePerShort, "Damage", I::ZergDamagePerShotOrSeconds, L::ZergDamagePerShot, C::Red,
     U::ZergDamagePerShort},
    {S::BlackHoleDamagePerShort, "Damage", I::DamagePerShotOrSeconds, L::DamagePerShot, C::Red,
     U::BlackHoleDamagePerShort},
    {S::CcCannonDefencePerkDamagePerShort, "Damage", I::DamagePerShotOrSeconds, L::DamagePerShot, C::Red},
    {S::DamagePerSeconds, "Damage", I::DamagePerShotOrSeconds, L::DamagePerSeconds, C::Red},
    {S::DamagePerSecondsSquadCannon, "Damage", I::DamagePerShotOrSeconds, L::DamagePerSeconds, C::Red,
     U::SquadCannonDamagePerSeconds},
    {S::DamagePerSecondsBullet, "Damage", I::DamagePerShotOrSeconds, L::DamagePerSeconds, C::Red,
     U::DamagePerSecondsBullet},
    {S::RhinocerosDamagePerSeconds, "Damage", I::DamagePerShotOrSeconds, L::DamagePerSeconds, C::Red,
     U::RhinocerosDamagePerSeconds},
    {S::ZergDamagePerSeconds, "Damage", I::ZergDamagePerShotOrSeconds, L::DamagePerSeconds, C::Red,
     U::ZergDamagePerSeconds},
    {S::ExplosionDamage, "Damage", I::DamagePerShotOrSeconds, L::ExplosionDamage, C::Red},
    {S::RepairsPerSecond, "Damage", I::HeroRegenTime, L::RepairsPerSecond, C::Green},
    {S::DamageCcCannon, "Damage", I::DamagePerShotOrSeconds, L::DamagePerSeconds, C::Red, U::DamageCcCannon},
    {S::DamageRadius, "SplashRadius", I::DamageRadius, L::DamageRadius, C::Blue, U::DividedByCellSize},
    {S::CarpetBombPerkDamageRadius, "RandomRadii", I::DamageRadius, L::DamageRadius, C::Blue,
     U::CarpetBombPerkDamageRadius},
    {S::HitpointsRed, "Hitpoints", I::Hitpoints, L::Hitpoints, C::Blue},
    {S::HitpointsBlue, "Hitpoints", I::Hitpoints, L::Hitpoints, C::Blue},
    {S::RhinocerosHitpointsBlue, "Hitpoints", I::Hitpoints, L::Hitpoints, C::Blue, U::RhinocerosHitpoints},
    {S::ZergHitpointsBlue, "Hitpoints", I::ZergHitpoints, L::ZergHitpoints, C::Blue},
    {S::ZergAttackSpeed, "AttackSpeed", I::ZergAttackSpeed, L::ZergAttackSpeed, C::Red, U::ZergAttackSpeed},
    {S::CapacityUranium, "MaxStored", I::Uranium, L::Capacity, C::Green},
    {S::CapacityMinerals, "MaxStored", I::Minerals, L::Capacity, C::Minerals},
    {S::CapacityGoldOre, "MaxStored", I::GoldOre, L::Capacity, C::Yellow},
    {S::CapacityUraniumReactor, "ResourceMax", I::Uranium, L::Capacity, C::Green},
    {S::CapacityMineralsExtractor, "ResourceMax", I::Minerals, L::Capacity, C::Minerals},
    {S::CapacityGoldOreExtractor, "ResourceMax", I::GoldOre, L::Capacity, C::Yellow},
    {S::OnlineUnitsLimit, "online_units_limit", I::OnlineUnitsLimit, L::OnlineUnitsLimit, C::Blue},
    {S::ProductionRateUranium, "ResourcePerHour", I::ProductionRateUranium, L::ProductionRate, C::Green,
     U::BoostedResourcePerHour},
    {S::ProductionRateMinerals, "ResourcePerHour", I::ProductionRateMinerals, L::ProductionRate, C::Minerals,
     U::BoostedResourcePerHour},
    {S::ProductionRateGoldOre, "ResourcePerHour", I::ProductionRateGoldOre, L::ProductionRate, C::Yellow,
     U::BoostedResourcePerHour},
    {S::Rearm, "RearmCost", I::Rearm, L::Rearm, C::Green},
    {S::EnergyCapacityInfo, "", I::EnergyInfo, L::EnergyCapacity, C::Green, U::EnergyCapacityInfo},
    {S::EnergyCapacity, "energy_limit", I::EnergyInfo, L::EnergyCapacity, C::Green},
    {S::LarvaCapacity, "larva_limit", I::Larva, L::LarvaCapacity, C::BlueGreen},
    {S::LarvaProductionPerHour, "recharge_time", I::LarvaProduction, L::ProductionPerHour, C::BlueGreen,
     U::LarvaProductionPerHour},
    {S::UnitsCapacity, "MaxLimit", I::Units, L::UnitsCapacity, C::Blue},
    {S::UnitsCapacitySquad, "", I::Units, L::UnitsCapacity, C::Blue, U::SquadUnitsCapacity},
    {S::UnitsInsideSquad, "", I::Units, L::UnitsInside, C::Blue, U::SquadUnitsInside},
    {S::UnitsReady, "", I::Units, L::UnitsReady, C::Blue, U::UnitsReady},
    {S::MaxStatues, "MaxStatues", I::Statue, L::MaxStatues, C::Green},
    {S::LoadingCost, "attack_cost", I::Uranium, L::LoadingCost, C::Green, U::LoadingCost},
    {S::LoadingCostGoldOre, "attack_cost", I::GoldOre, L::LoadingCost, C::Yellow, U::LoadingCost},
    {S::LoadingCostMinerals, "attack_cost", I::Minerals, L::LoadingCost, C::Green, U::LoadingCost},
    {S::AirStrikeAndSpotDamage, "Damage", I::Damage, L::TotalDamageAirStrike, C::Red, U::TotalPerkDamage},
    {S::CarpetBombPerkDamage, "Damage", I::Damage, L::TotalDamageAirStrike, C::Red, U::TotalPerkDamage},
    {S::NuclearTotalDamage, "Damage", I::Damage, L::TotalDamageAirStrike, C::Red, U::NuclearTotalDamage},
    {S::PoisonTotalDamage, "Damage", I::Damage, L::TotalDamageAirStrike, C::Red, U::PoisonPerkDamage},
    {S::DamageInPercents, "Damage", I::Damage, L::Damage, C::Red, U::FieldValueInPercents},
    {S::DamageInPercentsNew, "Damage", I::Damage, L::Damage, C::Red, U::FieldValueInPercentsNew},
    {S::DamageIncreaseInPercents, "DamageIncrease", I::DamageIncrease, L::HeroPerkDPSIncrease, C::Red,
     U::FieldValueInPercents},
    {S::MoveIncreaseInPercents, "MoveSpeedIncrease", I::HeroPerkMoveSpeedIncrease, L::HeroPerkMoveSpeedIncrease,
     C::Blue, U::FieldValueInPercents},
    {S::TotalHealing, "Damage", I::Hitpoints, L::TotalRepairs, C::Blue, U::TotalPerkDamage},
    {S::Duration, "FreezeTime", I::Duration, L::Duration, C::Blue, U::PerkDuration},
    {S::BuildingFreezeTime, "BuildingFreezeTimeOnDeath", I::Duration, L::BuildingFreezeTime, C::Blue,
     U::BuildingFreezeDuration},
    {S::TotalAttacksTimePerks, "", I::Duration, L::Duration, C::Blue, U::TotalAttacksTimePerks},
    {S::MapSensingRadius, "SplashRadius", I::DamageRadius, L::PerkRadius, C::Green, U::DividedByCellSize},
    {S::MapSensingDamage, "Damage", I::Damage, L::TotalDamageAirStrike, C::Red, U::MapSensingDamage},
    {S::Cost, "Cost", I::Uranium, L::Cost, C::Green},
    {S::CostGoldOre, "Cost", I::GoldOre, L::Cost, C::Yellow},
    {S::PrismaticDamage, "Damage", I::Damage, L::DamagePerSeconds, C::Red, U::PrismaticDamage},
    {S::GeneratorDamage, "Damage", I::Damage, L::DamagePerSeconds, C::Red, U::GeneratorDamage},
    {S::BoilerDamagePerSeconds, "Damage", I::Damage, L::DamagePerSeconds, C::Red, U::BoilerDamagePerSeconds},
    {S::DevastatorDamage, "Damage", I::Damage, L::DamagePerSeconds, C::Red},
    {S::DamageAfterDeath, "DmgOnDeath", I::DeathDamage, L::DamageAfterDeath, C::Red},
    {S::DamageAfterDeathPhaserCannon, "DmgOnDeath", I::DeathDamage, L::DamageAfterDeathPhaserCannon, C::Red},
    {S::DamageAfterDeathPhaserCannonPlusModules, "DmgOnDeath", I::DeathDamage, L::DamageAfterDeathPhaserCannon, C::Red,
     U::DamageOnDeathPlusModules},
    {S::SpiderModuleSpeedDecreaseAfterDeathPhaserCannon, "MoveSpeedDecrease", I::HeroPerkMoveSpeedIncrease,
     L::EnemySlowSpeedAfterDeathPhaserCannon, C::Blue, U::SpiderModuleSpeedDecrease},
    {S::HeroRegenTime, "FullRegenTime", I::HeroRegenTime, L::HeroRegenTime, C::Green, U::HeroRegenTime},
    {S::HeroPerkDPSIncrease, "damage_increase", I::Damage, L::HeroPerkDPSIncrease, C::Red, U::HeroPerkDPSIncrease},
    {S::HeroPerkHeal, "hp_restore", I::Heal, L::HeroPerkHeal, C::Green, U::HeroPerkHeal},
    {S::HeroPerkMoveSpeedIncrease, "new_speed", I::HeroPerkMoveSpeedIncrease, L::HeroPerkMoveSpeedIncrease, C::Blue,
     U::HeroPerkMoveSpeedIncrease},
    {S::MoveSpeedIncrease, "MoveSpeedIncrease", I::HeroPerkMoveSpeedIncrease, L::HeroPerkMoveSpeedIncrease, C::Blue},
    {S::MoveSpeed, "MoveSpeed", I::HeroPerkMoveSpeedIncrease, L::MoveSpeed, C::Blue},
    {S::WallDamage, "WallsDmgMultipler", I::WallDamage, L::WallDamage, C::Red, U::ZergWallDamage},
    {S::HeroPerkDeployedUnits, "summoned_units_count", I::HeroPerkDeployedUnits, L::HeroPerkDeployedUnits, C::Yellow,
     U::HeroPerkDeployedUnitsCount},
    {S::TrapUnitsCount, "AttacksBeforeDie", I::Units, L::UnitsInside, C::Blue},
    {S::HeroPerkDeployedUnitsKratos, "summoned_units_count", I::HeroPerkDeployedUnitsKratos, L::HeroPerkDeployedUnits,
     C::Yellow, U::HeroPerkDeployedUnitsCount},
    {S::HeliosDuration, "AttackSpeed", I::Duration, L::Duration, C::Blue, U::PerkDuration},
    {S::DefencePerkDuration, "AttackSpeed", I::AbilityDuration, L::DefencePerkDuration, C::Blue,
     U::DefencePerkDuration},
    {S::HeroPerkEmpFreezeDuration, "FreezeTime", I::DefenceFreezeTime, L::HeroPerkEmpFreezeDuration, C::Blue,
     U::HeroPerkEmpFreezeDuration},
    {S::HeroPerkEmpStunDuration, "stun_time", I::UnitsStunTime, L::HeroPerkEmpStunDuration, C::Blue,
     U::HeroPerkEmpStunDuration},
    {S::SeeresSpheres, "units_count_max", I::SeeresSpheres, L::MaxSpheres, C::Purple},
    {S::WitchSeeresBats, "units_count_max", I::SeeresSpheres, L::MaxBats, C::Purple},
    {S::SpawnMorosSpheres, "spawn_units_count", I::MorosMinions, L::MaxSpheres, C::Purple},
    {S::SpawnPulsars, "spawn_units_count", I::MorosMinions, L::MaxPulsars, C::Purple},
    {S::MorosSpheres, "units_on_death", I::MorosMinions, L::MorosSpheres, C::Purple},
    {S::HeroControlUseCount, "user_controls", I::HeroControlUseCount, L::HeroControlUseCount, C::Yellow,
     U::HeroControlUseCount},
    {S::MoveSpeedDecrease, "MoveSpeedDecrease", I::HeroPerkMoveSpeedIncrease, L::MoveSpeedDecrease, C::Blue,
     U::FieldValueInPercentsNew},
    {S::BlackHoleMoveSpeedDecrease, "MoveSpeedDecrease", I::HeroPerkMoveSpeedIncrease, L::MoveSpeedDecrease, C::Blue,
     U::BlackHoleFieldValueInPercents},
    {S::CcCannonDefencePerkMoveSpeedDecrease, "MoveSpeedDecrease", I::HeroPerkMoveSpeedIncrease, L::MoveSpeedDecrease,
     C::Blue, U::FieldValueInPercents},
    {S::AttackSpeedDecrease, "AttackSpeedDecrease", I::DamageIncrease, L::AttackSpeedDecrease, C::Green,
     U::FieldValueInPercentsNew},
    {S::BlackHoleAttackSpeedDecrease, "AttackSpeedDecrease", I::DamageIncrease, L::AttackSpeedDecrease, C::Green,
     U::BlackHoleFieldValueInPercents},
    {S::CcCannonDefencePerkAttackSpeedDecrease, "AttackSpeedDecrease", I::DamageIncrease, L::AttackSpeedDecrease,
     C::Green, U::FieldValueInPercents},
    {S::RangeOfMotion, "disrupt_distance", I::DisruptDistance, L::RangeOfMotion, C::Green},
    {S::ResourcesCapacityUnderAttack, "resource_percent", I::ResourcesCapacityUnderAttack,
     L::ResourcesCapacityUnderAttack, C::Yellow, U::FieldValueInPercents},
    {S::AuraDmgReductionInPercents, "AuraDmgReduction", I::Damage, L::DpsDecreaseText, C::Red, U::FieldValueInPercents},
    {S::AuraDmgIncreaseInPercents, "AuraDmgIncrease", I::DamageIncrease, L::DefenceDpsIncreaseText, C::Green,
     U::FieldValueInPercents},
    {S::PerkCooldown, "PerkCooldown", I::Duration, L::PerkCooldown, C::Blue, U::PerkCooldown},
    {S::MaxDmgLimit, "MaxDmgLimit", I::DeathDamage, L::MaxDmgLimit, C::Green},
    {S::TargetsCount, "BulletItemCode", I::DeathDamage, L::TargetsCount, C::Green, U::TargetsCount},
    {S::TargetsCountCcCannon, "BulletItemCode", I::DeathDamage, L::TargetsCount, C::Green, U::TargetsCountCcCannon},
    {S::HeroPerkDeployedUnitsPrometheus, "summoned_units_count", I::HeroPerkDeployedUnitsPrometheus,
     L::HeroPerkDeployedUnits, C::Yellow, U::HeroPerkDeployedUnitsCount},
    {S::DamagePlusModules, "Damage", I::DamagePerShotOrSeconds, L::UnitsDamagePerShot, C::Red, U::DamageAllBuffs},
    {S::DamagePerSecondsModules, "Damage", I::DamagePerShotOrSeconds, L::DamagePerSeconds, C::Red,
     U::DamagePerSecondAllBuffs},
    {S::RepairsPerSecondHero, "HeroHealingDamage", I::HeroRegenTime, L::RepairsPerSecondHero, C::Green},
    {S::HitpointsWithModules, "Hitpoints", I::Hitpoints, L::Hitpoints, C::Blue, U::Universal},
    {S::HitpointsBlueNew, "Hitpoints", I::Hitpoints, L::Hitpoints, C::Blue, U::Universal},
    {S::AllyDamageReduce, "AllyDamageReduce", I::DeathDamage, L::DpsDecreaseText, C::Green, U::ApplyDamageReduce},
    {S::AnomalyPerkTotalSpawn, "units_on_death", I::SeeresSpheres, L::MaxSpheres, C::Purple, U::AnomalyPerkTotalSpawn},
    {S::MarauderDamageReduction, "AuraDmgReduction", I::Damage, L::DpsDecreaseText, C::Red, U::UnitPerkValueInPercent},
    {S::SS9RaptorsCount, "units_count_max", I::SS9Raptor, L::SS9Raptor, C::Purple},
    {S::TectonicPerkDamageBuildings, "Damage", I::TectonicPerkDamageBuildings, L::PerkDamageBuildings, C::Blue,
     U::TectonicPerkDamage},
    {S::TectonicPerkDamageWalls, "DamageWalls", I::TectonicPerkDamageWalls, L::PerkDamageWalls, C::Blue,
     U::TectonicPerkDamage},
    {S::TectonicPerkDamageHeroes, "DamageHeroes", I::TectonicPerkDamageHeroes, L::PerkDamageHeroes, C::Blue,
     U::TectonicPerkDamage},
    {S::TectonicPerkDamageUnits, "DamageUnits", I::TectonicPerkDamageUnits, L::PerkDamageUnits, C::Blue,
     U::TectonicPerkDamage},
    {S::ReplicantPerkDamagePerSecond, "Damage", I::DamagePerShotOrSeconds, L::DamagePerSeconds, C::Red,
     U::ReplicantPerkDamagePerSecond},
    {S::ReplicantPerkHitpointsBlue, "Hitpoints", I::Hitpoints, L::Hitpoints, C::Blue, U::ReplicantPerkHitpointsBlue},
    {S::ReplicantPerkUnitsMaxCount, "units_count_max", I::ReplicantPerkUnitsMaxCount, L::HeroPerkDeployedUnits,
     C::Yellow, U::ReplicantPerkUnitsMaxCount},
};

} // namespace

// The table loop has to come first. The statements after it fetch bars through Get, which finds
// nothing until the loop has stored them, and some of them overwrite values the loop has set.
LineScalesSettingsDic::LineScalesSettingsDic() {
    for (const LineSetting& setting : lineSettings) {
        // The assignment yields the stored reference, so the bar is created, put into the map and
        // bound to line in one step. The map keeps it alive, and later fields are written straight
        // into the stored object.
        LineScaleInfoData& line = *(_bars[setting.Type] = New<LineScaleInfoData>());
        line.ConfigPropertyName = setting.Property;
        line.Icon = setting.Icon;
        line.NameType = setting.Name;
        line.CounterValueColor = setting.Color;
        // The sum relies on the order of ScaleColor: a bar with C::Red gets the enumerator right
        // after Red. A colour inserted between a base colour and its increase would change the
        // increase colour of the bars that use that base.
        line.CounterIncreaseValueColor = C(int32_t(setting.Color) + 1); // Each colour is followed by its increase.
        // Stays None for rows without a computation, such as Cost. Bars that share a property are
        // told apart here: DamageRadius and CarpetBombPerkDamageRadius share icon, label and
        // colour, yet the first is divided by the cell size and the second has its own
        // computation.
        line.UniqType = setting.Computation;
    }
    // Of the types that come in pairs, only DamageInPercentsNew and HitpointsBlueNew are listed.
    // DamageInPercents and HitpointsBlue keep the default format, so swapping one type for the
    // other in a card also changes how the buff is written.
    for (const S type : {S::AirStrikeAndSpotDamage, S::CarpetBombPerkDamage, S::DamageInPercentsNew, S::TotalHealing,
                         S::Duration, S::TotalAttacksTimePerks, S::HitpointsBlueNew})
        Get(type)->BuffCustomFormat = "#Y{0}##";
    // The flag is set by this list and not by the name: CcCannonDefencePerkDamagePerShort and the
    // other CcCannonDefencePerk bars stay without it.
    for (const S type : {S::DamageCcCannon, S::TargetsCountCcCannon}) Get(type)->CcCannonOnly = true;
    // Replaces the colour the loop derived. Both rows are Green, so without this line their
    // increase would take the enumerator after Green; now value and increase look the same.
    for (const S type : {S::RepairsPerSecond, S::RepairsPerSecondHero}) Get(type)->CounterIncreaseValueColor = C::Green;
    // The same exception for a Red row: the increase keeps the plain Red of the value and not the
    // colour that follows it.
    Get(S::ScorcherBonusDamageForPopup)->CounterIncreaseValueColor = C::Red;
    // This row has no computation, so its number is not turned into percents.
    // MoveIncreaseInPercents reads the same "MoveSpeedIncrease" property with FieldValueInPercents
    // and does not get this prefix format.
    Get(S::MoveSpeedIncrease)->CounterTextValuePrefNotUniqType = "#G+{0}##";
    // The flag is not derived from the label. DamagePerShot labels appear on several rows, but a
    // new per-shot type counts as one only once it is listed here.
    for (const S type : {S::DamagePerShort, S::DamagePerShortForPopup, S::ZergDamagePerShort,
                         S::BlackHoleDamagePerShort, S::CcCannonDefencePerkDamagePerShort})
        Get(type)->DamagePerShot = true;
    // The row for this type has an empty property and the label None, so the table gives it
    // nothing to show. This text key fills the gap.
    Get(S::ScorcherBonusDamageForPopup)->ForceCounterTextValue = "fbu_bonus_damage_popup_text";
    // Heights belong to the bar and not to the icon, so two bars with one icon may differ.
    // ZergDamagePerShort and ZergDamagePerSeconds share an icon and both need an entry to stay
    // equal. Types that are not named in these lines keep the default height.
    for (const S type : {S::ZergDamagePerShort, S::ZergDamagePerSeconds, S::ZergHitpointsBlue, S::ZergAttackSpeed})
        Get(type)->ForceIconHeight = 44;
    Get(S::LarvaCapacity)->ForceIconHeight = 48;
    // The four Tectonic bars each have their own icon and their own height: 50 for buildings, 52
    // for walls, 60 for units and 65 for heroes. A change to one does not carry over to the rest.
    Get(S::TectonicPerkDamageBuildings)->ForceIconHeight = 50;
    Get(S::TectonicPerkDamageWalls)->ForceIconHeight = 52;
    for (const S type : {S::LarvaProductionPerHour, S::WallDamage}) Get(type)->ForceIconHeight = 55;
    Get(S::TectonicPerkDamageUnits)->ForceIconHeight = 60;
    Get(S::TectonicPerkDamageHeroes)->ForceIconHeight = 65;
    // Of the bars set up here, this is the only one whose icon is moved as well as resized, so its
    // height of 55 and this offset should be adjusted together.
    Get(S::WallDamage)->IconAnchoredPosition = Vector2{2, 5};
    // These seven are exactly the rows whose property is "Hitpoints", and a new row with that
    // property belongs here too. TotalHealing shows the Hitpoints icon but reads "Damage", so it
    // gets no sub info.
    for (const S type : {S::HitpointsRed, S::HitpointsBlue, S::RhinocerosHitpointsBlue, S::ZergHitpointsBlue,
                         S::HitpointsWithModules, S::HitpointsBlueNew, S::ReplicantPerkHitpointsBlue})
        Get(type)->LineScaleSubInfoSetup = GetHitpointsSubInfoSetup();
    // Both bars use FieldValueInPercentsNew. The BlackHole and CcCannonDefencePerk bars read the
    // same two properties through other computations and do not get the minus flag.
    for (const S type : {S::MoveSpeedDecrease, S::AttackSpeedDecrease}) Get(type)->MinusNeeded = true;
    // The table has no column for this, so a new bar that shows a price must be added here, or a
    // higher price would be coloured like a gain.
    for (const S type : {S::ZergAttackSpeed, S::Rearm, S::LoadingCost, S::LoadingCostGoldOre, S::LoadingCostMinerals,
                         S::Cost, S::CostGoldOre})
        Get(type)->OppositeValueColorType = true; // Who pays more has gained nothing.
}

// Uses find because operator[] would insert an empty entry for an unknown type and cannot be
// called on a const map. A type without a row gives null. The dictionary still owns the bar, so
// callers must not delete it, and whatever they write to it shows up for everyone else who uses
// that type.
LineScaleInfoData* LineScalesSettingsDic::Get(ScalesSettingType type) const {
    const auto found = _bars.find(type);
    return found != _bars.end() ? found->second.get() : nullptr;
}

// Returns a new value on each call, which keeps the content the same for the seven hitpoints bars.
// The three strings are matched by position, so their order has to follow the fields of
// SubInfoSetup.
LineScaleInfoData::SubInfoSetup LineScalesSettingsDic::GetHitpointsSubInfoSetup() {
    return {"ReceiveSplashAmp", "fbu_units_damage_splash_info", "ui_icon_damage_area_pictogramm"};
}

// ---- Popups

void LineScalesSettingsDic::SetupDamagePerShot() {
    // Ten per-second bars share one popup bar, so a change to DamagePerShortForPopup shows in the
    // popups of all ten. Running the method again only sets the same links once more.
    for (const S type : {S::DamagePerSeconds, S::RhinocerosDamagePerSeconds, S::BoilerDamagePerSeconds,
                         S::DamageCcCannon, S::GeneratorDamage, S::PrismaticDamage, S::ScorcherBaseDamagePerSeconds,
                         S::DamagePerSecondsSquadCannon, S::DevastatorDamage, S::DamagePerSecondsBullet})
        Get(type)->PopupInfoData = Get(S::DamagePerShortForPopup);
    // Kept out of the list above because this bar counts with DamagePerSecondAllBuffs. Its popup
    // therefore has to be DamagePlusModules, which counts with DamageAllBuffs, while
    // DamagePerShortForPopup has no computation and would leave the buffs out.
    Get(S::DamagePerSecondsModules)->PopupInfoData = Get(S::DamagePlusModules);
}

// The link runs the other way round than in SetupDamagePerShot: here the per-shot bar is the main
// one and the per-second bar is its popup.
void LineScalesSettingsDic::InitializeZergDamagePerShortLineScaleData() {
    Get(S::ZergDamagePerShort)->PopupInfoData = Get(S::ZergDamagePerSeconds);
}

// The popup bar carries no property, so what it shows rests on the text key and the Red increase
// colour that the constructor gave it.
void LineScalesSettingsDic::InitializeScorcherBonusDamagePopupInfoData() {
    Get(S::ScorcherBonusDamage)->PopupInfoData = Get(S::ScorcherBonusDamageForPopup);
}

} // namespace orvanta
