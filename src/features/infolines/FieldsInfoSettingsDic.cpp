/*
 * Describes how each kind of information line looks: which value it shows, under which label and
 * with which icon. The descriptions stand in one constant table, and the constructor copies each
 * row into a FieldInfoData object kept in a map under its setup. Get then finds the object for a
 * setup. A new kind of line needs only a new row in the table, as neither the constructor nor Get
 * knows single setups.
 */
#include "features/infolines/FieldsInfoSettingsDic.h"

namespace orvanta {

namespace {

using F = FieldsSetups;
using V = FieldsInfoValueType;
using Name = FieldInfoData::LabelType;
using Sign = FieldInfoData::IconType;

// The rows of the table fill this aggregate by position, so the order of the members is part of
// the format. Swapping two members or putting a new one in the middle would shift the meaning of
// the rows; a new optional one belongs at the end.
struct FieldSetting {
    FieldsSetups Setup;
    FieldsInfoValueType type;
    FieldInfoData::LabelType Label;
    FieldInfoData::IconType Icon;
    // The default lets most rows stop after the icon. Only a few, such as HunterRangeLength with
    // Range and HunterDamageType with DamageType, name a second value type here.
    std::optional<FieldsInfoValueType> HeroNoSkinLinkedBaseType{};
    // A view into a string literal, which lives as long as the program. A row that sets it must
    // also fill the member before it, which is why Transformation passes std::nullopt there.
    std::string_view CustomFormatStringCode{};
};

// Setup is the key and should stand in one row only, since a later row with the same key would
// replace the earlier one. The value type may repeat: Range, RangeLength and TriggerRadius all
// show V::Range and differ in their label, while DamageTypeSplash and EffectTypeSplash share
// V::EffectTypeSplash. Choosing a setup therefore chooses the wording too, not just the value. The
// order of the rows has no effect on what Get returns.
constexpr FieldSetting fieldSettings[] = {
    {F::FavoriteTargetTriggerRadius, V::FavoriteTarget, Name::TriggerRadius, Sign::FavoriteTarget},
    {F::RangeDroneBay, V::DroneBayRange, Name::Range, Sign::MovementSpeed},
    {F::Range, V::Range, Name::Range, Sign::MovementSpeed},
    {F::RangeLength, V::Range, Name::RangeLength, Sign::MovementSpeed},
    {F::HunterRangeLength, V::HunterRange, Name::RangeLength, Sign::MovementSpeed, V::Range},
    {F::IonCannonRange, V::IonCannonRange, Name::Range, Sign::MovementSpeed},
    {F::TriggerRadius, V::Range, Name::TriggerRadius, Sign::MovementSpeed},
    {F::SquadUnitsInsideTriggerRadius, V::SquadUnitsInsideRange, Name::TriggerRadius, Sign::MovementSpeed},
    {F::SplashRadius, V::SplashRadius, Name::DamageRadius, Sign::DamageArea},
    {F::IncreaseHPDroneBay, V::IncreaseHP, Name::IncreaseHP, Sign::DamageArea},
    {F::DamageType, V::DamageType, Name::DamageType, Sign::DamageType},
    {F::GraderDamageType, V::GraderDamageType, Name::DamageType, Sign::DamageType, V::DamageType},
    {F::HunterDamageType, V::HunterDamageType, Name::DamageType, Sign::DamageType, V::DamageType},
    {F::BlackHoleDamageType, V::BlackHoleDamageType, Name::DamageType, Sign::DamageType},
    {F::DamageTypeSplash, V::EffectTypeSplash, Name::DamageType, Sign::DamageType},
    {F::Targets, V::Targets, Name::Targets, Sign::Target},
    {F::ZergTargets, V::RuzozTargets, Name::ZergTargets, Sign::Target},
    {F::FavoriteTarget, V::FavoriteTarget, Name::FavoriteTarget, Sign::FavoriteTarget},
    {F::RuzozProductionCost, V::RuzozProductionCost, Name::RuzozProductionCost, Sign::Larva},
    {F::PlacesToDonate, V::ZergPlacesToDonate, Name::ZergPlacesToDonate, Sign::Unit},
    {F::DamageRadiusBombs, V::DamageRadiusBombs, Name::DamageRadius, Sign::DamageArea},
    {F::DamageRadiusHeroPerk, V::DamageRadiusHeroPerk, Name::DamageRadius, Sign::DamageArea},
    {F::DamageRadiusHeroPoisonPerk, V::DamageRadiusHeroPoisonPerk, Name::DamageRadius, Sign::DamageArea},
    {F::BlackHoleDamageRadiusBombs, V::BlackHoleDamageRadiusBombs, Name::DamageRadius, Sign::DamageArea},
    {F::MovementSpeed, V::MovementSpeed, Name::MovementSpeed, Sign::MovementSpeed},
    {F::RhinocerosMovementSpeed, V::RhinocerosMovementSpeed, Name::MovementSpeed, Sign::MovementSpeed},
    {F::HousingSpace, V::HousingSpace, Name::HousingSpace, Sign::HousingSpace},
    {F::TrainingTime, V::TrainingTime, Name::TrainingTime, Sign::TrainingTime},
    {F::EffectType, V::DamageType, Name::EffectType, Sign::DamageType},
    {F::EffectTypeSingle, V::EffectTypeSingle, Name::EffectType, Sign::DamageType},
    {F::EffectTypeSplash, V::EffectTypeSplash, Name::EffectType, Sign::DamageType},
    {F::EnergyCost, V::EnergyCost, Name::EnergyCost, Sign::Energy},
    {F::AffectTarget, V::Targets, Name::AffectTargets, Sign::Target},
    {F::AffectTargetGround, V::AffectTargetsGround, Name::AffectTargets, Sign::Target},
    {F::AffectTargetGroundAndAir, V::AffectTargetsAll, Name::AffectTargets, Sign::Target},
    {F::AffectTargetPerkAffectsExplosives, V::AffectTargetsExplosives, Name::AffectTargets, Sign::Target},
    {F::AffectTargetsWallsAndBuildings, V::AffectTargetsWallsAndBuildings, Name::AffectTargets, Sign::Target},
    {F::AffectTargetsWalls, V::AffectTargetsWalls, Name::AffectTargets, Sign::Target},
    {F::HeroPerkUnitType, V::HeroPerkUnitType, Name::HeroPerkUnitType, Sign::Unit},
    {F::RagePerkDuration, V::RagePerkDuration, Name::HeroPerkDuration, Sign::TrainingTime},
    {F::PrometheusRocketsCount, V::PrometheusRocketsCount, Name::RocketsCount, Sign::DamageType},
    {F::PrometheusOneRocketDamage, V::PrometheusOneRocketDamage, Name::OneRocketDamage, Sign::DamageArea},
    {F::PerkDuration, V::PerkDuration, Name::HeroPerkDuration, Sign::TrainingTime},
    {F::PoisonPerkDuration, V::PoisonPerkDuration, Name::HeroPerkDuration, Sign::TrainingTime},
    {F::TargetsIonCannon, V::TargetsIonCannon, Name::Targets, Sign::Target},
    {F::TargetsTrapWithUnits, V::TargetsTrapWithUnits, Name::Targets, Sign::Target},
    {F::DamageTypePrismatic, V::DamageTypePrismatic, Name::DamageType, Sign::DamageType},
    {F::TotalAttacksTimePerks, V::TotalAttacksTimePerks, Name::TotalAttacksTimePerks, Sign::TrainingTime},
    {F::FavoriteTargetTurrelsDefence, V::FavoriteTargetTurrelsDefence, Name::FavoriteTarget, Sign::FavoriteTarget},
    {F::AuraRadius, V::AuraRadius, Name::RangeLength, Sign::MovementSpeed},
    {F::Transformation, V::Transformation, Name::Transformation, Sign::Unit, std::nullopt, "fbu_damage_x_param_format"},
    {F::CooldownBeforeDeathDmg, V::CooldownBeforeDeathDmg, Name::CooldownBeforeDeathDmg, Sign::TrainingTime},
    {F::SplashRadiusDmgOnDeath, V::SplashRadiusDmgOnDeath, Name::SplashRadiusDmgOnDeath, Sign::DamageArea},
    {F::DamageOnDeath, V::DamageOnDeath, Name::DamageOnDeath, Sign::DamageArea},
    {F::Stunning, V::Stunning, Name::Stunning, Sign::FavoriteTarget},
    {F::DamageOnDeathCcCannon, V::DamageOnDeathCcCannon, Name::DamageOnDeath, Sign::FavoriteTarget},
    {F::SplashRadiusDmgOnDeathCcCannon, V::SplashRadiusDmgOnDeathCcCannon, Name::SplashRadiusDmgOnDeath,
     Sign::DamageArea},
    {F::ZeusHeroesDamage, V::ZeusHeroesDamage, Name::ZeusHeroesDamage, Sign::DamageArea},
    {F::HeroEmpPerkFreezeStunPerkBombRadius, V::HeroEmpPerkFreezeStunPerkBombRadius, Name::FreezePerkBombRadius,
     Sign::DamageArea},
    {F::HeroEmpPerkMapSensingRadius, V::HeroEmpPerkMapSensingRadius, Name::MapSensingRadius, Sign::DamageArea},
    {F::AffectTargetHeroPoisonPerk, V::TargetsHeroPoisonPerk, Name::AffectTargets, Sign::Target},
    {F::HeroEmpPerkAffectTarget, V::HeroEmpPerkTargets, Name::AffectTargets, Sign::Target},
    {F::SkinRare, V::SkinRare, Name::Rare, Sign::Rare},
    {F::RandomRadius, V::RandomRadius, Name::DamageRadius, Sign::DamageArea},
    {F::Cooldown, V::Cooldown, Name::Cooldown, Sign::TrainingTime},
    {F::FreezingSplashRadius, V::SplashRadius, Name::FreezingRadius, Sign::DamageArea},
    {F::TectonicSplashPerkRadius, V::TectonicSplashPerkRadius, Name::DamageRadius, Sign::DamageArea},
    {F::ReplicantPerkMovementSpeed, V::ReplicantPerkMovementSpeed, Name::MovementSpeed, Sign::MovementSpeed},
    {F::ReplicantPerkDamageType, V::ReplicantPerkDamageType, Name::DamageType, Sign::DamageType},
    {F::ReplicantPerkTargets, V::ReplicantPerkTargets, Name::Targets, Sign::Target},
    {F::ReplicantPerkFavoriteTargets, V::ReplicantPerkFavoriteTargets, Name::FavoriteTarget, Sign::FavoriteTarget},
    {F::TargetsWithModules, V::TargetsWithModules, Name::Targets, Sign::Target},
};

} // namespace

// Fills the map once, with a separate object for each row, so two setups with the same value type
// still don't share a description.
FieldsInfoSettingsDic::FieldsInfoSettingsDic() {
    for (const FieldSetting& setting : fieldSettings) {
        // The new object goes into the map first and the reference is taken from there. The map's
        // Ref keeps the object alive after the loop, while the reference only serves to fill it.
        FieldInfoData& field = *(_fields[setting.Setup] = New<FieldInfoData>());
        field.type = setting.type;
        field.Label = setting.Label;
        field.Icon = setting.Icon;
        // Copied as an optional, so a row without a linked type leaves the field empty rather than
        // holding some default type.
        field.HeroNoSkinLinkedBaseType = setting.HeroNoSkinLinkedBaseType;
        field.CustomFormatStringCode = setting.CustomFormatStringCode;
    }
}

// Returns null for a setup without a row, so callers have to check before use. The pointer is
// borrowed from the map, and because it isn't const, a change made through it is seen by everyone
// who later asks for the same setup.
FieldInfoData* FieldsInfoSettingsDic::Get(FieldsSetups setup) const {
    // find is used because operator[] would add an empty entry for an unknown setup, and a const
    // method can't call it.
    const auto found = _fields.find(setup);
    return found != _fields.end() ? found->second.get() : nullptr;
}

} // namespace orvanta
