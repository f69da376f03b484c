/*
 * Names the rows of each card as vectors of enum values: bars (Scales) first, then fields. The
 * lists hold kinds and no numbers or texts, so a new row needs its kind in CardRowKinds.h before
 * it can stand here. Being inline variables, they are one shared object each, however many source
 * files include them. Some lists have equal contents, such as TankScaleList and SnowmanScaleList;
 * they are still separate, and a change to one does not reach the other.
 */
#pragma once
// These are the bars and fields of the kinds of cards, in the order in which they show.

#include "features/infolines/CardRowKinds.h"

namespace orvanta::cards {

using S = ScalesSettingType;
using F = FieldsSetups;
using Scales = std::vector<S>;
using Fields = std::vector<F>;

inline const Scales TowerScaleList{S::DamagePerSeconds, S::HitpointsBlue};
// The module kinds take the place of the plain damage and hitpoints rows, so a change to
// TowerScaleList has no effect here.
inline const Scales TowerWithModulesScaleList{S::DamagePerSecondsModules, S::DamagePlusModules,
                                              S::HitpointsWithModules};
// Unlike TowerWithModulesScaleList, this one keeps the two plain tower rows and puts the module
// rows after them.
inline const Scales PhaserCannonScaleListWithModules{S::DamagePerSeconds, S::HitpointsBlue,
                                                     S::DamageAfterDeathPhaserCannonPlusModules,
                                                     S::SpiderModuleSpeedDecreaseAfterDeathPhaserCannon};
// Loading cost has two kinds. This list and GeneratorScaleList use the gold ore one,
// IonCannonScaleList the plain one.
inline const Scales PrismaticScaleList{S::PrismaticDamage, S::HitpointsBlue, S::LoadingCostGoldOre};
inline const Scales IonCannonScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::LoadingCost};
// Damage is split into a base row and a bonus row, both before the hitpoints.
inline const Scales ScorcherCannonScaleList{S::ScorcherBaseDamagePerSeconds, S::ScorcherBonusDamage, S::HitpointsBlue};
inline const Scales BouncerScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::TargetsCount};
// There is no damage row; the range of motion stands in its place.
inline const Scales AirDisruptorScaleList{S::RangeOfMotion, S::HitpointsBlue};
inline const Scales GeneratorScaleList{S::GeneratorDamage, S::HitpointsBlue, S::LoadingCostGoldOre};
// From here to TrapWithUnitsScaleList no list has a hitpoints row. Rearm stands in three of them:
// this one, ElectronicWarfareScaleList and TrapWithUnitsScaleList.
inline const Scales BombScaleList{S::DamagePerShort, S::Rearm};
inline const Scales ElectronicWarfareScaleList{S::DamagePerShort, S::Rearm, S::MaxDmgLimit};
inline const Scales HalloweenBombScaleList{S::DamagePerShort};
inline const Scales BlackHoleBombScaleList{S::BlackHoleDamagePerShort, S::BlackHoleAttackSpeedDecrease,
                                           S::BlackHoleMoveSpeedDecrease};
inline const Scales TrapWithUnitsScaleList{S::TrapUnitsCount, S::Rearm};
inline const Scales VolcanoScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::CostGoldOre};
// Cost and CostGoldOre are different kinds, and no list here has both. Choose between this list
// and UnitGoldOreCostScaleList by what the unit is paid with.
inline const Scales UnitScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::Cost};
inline const Scales UnitGoldOreCostScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::CostGoldOre};
// Damage after death comes last here and in ArcScaleList, below the cost; the Hercules lists put
// it right after the hitpoints.
inline const Scales UnitC4ScaleList{S::ExplosionDamage, S::HitpointsBlue, S::Cost, S::DamageAfterDeath};
// Two repair rows, one of them for heroes, replace the damage row.
inline const Scales UnitHealerScaleList{S::RepairsPerSecond, S::RepairsPerSecondHero, S::HitpointsBlue, S::Cost};
inline const Scales ArcScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::Cost, S::DamageAfterDeath};
inline const Scales BoilerScaleList{S::BoilerDamagePerSeconds, S::HitpointsBlue, S::Cost};
// These are the rows of UnitScaleList without the cost.
inline const Scales TrapUnitsScaleList{S::DamagePerSeconds, S::HitpointsBlue};
inline const Scales MarauderScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::MarauderDamageReduction,
                                      S::CostGoldOre};
inline const Scales TankScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::CostGoldOre, S::BuildingFreezeTime};
inline const Scales SnowmanScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::CostGoldOre, S::BuildingFreezeTime};
inline const Scales HerculesScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::DamageAfterDeath, S::CostGoldOre};
// The special lists of Hercules, Seeres and Moros leave out the cost; the latter two also drop the
// spheres row.
inline const Scales HerculesSpecialScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::DamageAfterDeath};
inline const Scales RhinocerosScaleList{S::RhinocerosDamagePerSeconds, S::RhinocerosHitpointsBlue, S::CostGoldOre};
inline const Scales SeeresScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::SeeresSpheres, S::CostGoldOre};
inline const Scales SeeresSpecialScaleList{S::DamagePerSeconds, S::HitpointsBlue};
inline const Scales WitchSeeresScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::WitchSeeresBats, S::CostGoldOre};
inline const Scales MorosScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::MorosSpheres, S::CostGoldOre};
// This is the one list that takes HitpointsBlueNew, so a change to the HitpointsBlue row does not
// reach it.
inline const Scales MorosSpecialScaleList{S::DamagePerSeconds, S::HitpointsBlueNew};
inline const Scales SS9ScaleList{S::DamagePerSeconds, S::HitpointsBlue, S::SS9RaptorsCount, S::CostGoldOre};
inline const Scales HeliosLineScalesList{S::DamagePerSeconds, S::HitpointsBlue, S::HeroRegenTime,
                                         S::HeroControlUseCount};
// Differs from HeliosLineScalesList in the damage row alone; keep the other three rows in step.
inline const Scales HeliosBulletLineScalesList{S::DamagePerSecondsBullet, S::HitpointsBlue, S::HeroRegenTime,
                                               S::HeroControlUseCount};
inline const Scales ZergUnitScaleList{S::ZergDamagePerShort, S::ZergHitpointsBlue};
// Begins with the two rows of ZergUnitScaleList and adds three more.
inline const Scales ZergUnitScaleListExtended{S::ZergDamagePerShort, S::ZergHitpointsBlue, S::ZergAttackSpeed,
                                              S::MoveSpeed, S::WallDamage};

inline const Fields TowerFieldList{F::Range, F::DamageType, F::Targets, F::FavoriteTarget};
// Adds the cooldown in front and takes the targets from a kind that knows modules.
inline const Fields TowerWithModulesFieldList{F::Cooldown, F::Range, F::DamageType, F::TargetsWithModules,
                                              F::FavoriteTarget};
inline const Fields PrismaticFieldList{F::Range, F::DamageTypePrismatic, F::Targets, F::FavoriteTarget};
// Both the range and the targets have kinds of their own here.
inline const Fields IonCannonFieldList{F::IonCannonRange, F::DamageType, F::TargetsIonCannon, F::FavoriteTarget};
inline const Fields ScorcherCannonFieldList{F::Range, F::DamageType, F::Targets, F::FavoriteTarget};
// RangeLength replaces the Range of the other towers, and there is no damage type.
inline const Fields AirDisruptorFieldList{F::RangeLength, F::Targets, F::FavoriteTarget};
inline const Fields GeneratorFieldList{F::RangeLength, F::DamageType, F::Targets, F::FavoriteTarget};
// The radius that sets the bomb off and the radius of its damage are separate fields.
inline const Fields BombFieldList{F::TriggerRadius, F::DamageRadiusBombs, F::DamageType, F::Targets, F::FavoriteTarget};
inline const Fields BlackHoleBombFieldList{F::TriggerRadius, F::BlackHoleDamageRadiusBombs, F::BlackHoleDamageType,
                                           F::Targets, F::FavoriteTarget};
// Neither a damage radius nor a damage type shows; the targets have their own kind.
inline const Fields TrapWithUnitsFieldList{F::TriggerRadius, F::TargetsTrapWithUnits, F::FavoriteTarget};
// The usual fields of a trained unit. The variants below swap or insert single kinds and keep the
// training time last.
inline const Fields UnitFieldList{F::MovementSpeed, F::DamageType,     F::HousingSpace,
                                  F::Targets,       F::FavoriteTarget, F::TrainingTime};
inline const Fields RhinocerosFieldList{F::RhinocerosMovementSpeed, F::DamageType,  F::HousingSpace, F::Targets,
                                        F::FavoriteTarget,          F::TrainingTime};
// The hero damage stands between the targets and the favourite target, here and in
// MarauderFieldList.
inline const Fields ZeusFieldList{F::MovementSpeed,    F::DamageType,     F::HousingSpace, F::Targets,
                                  F::ZeusHeroesDamage, F::FavoriteTarget, F::TrainingTime};
inline const Fields MarauderFieldList{F::MovementSpeed, F::RangeLength,      F::DamageType,     F::HousingSpace,
                                      F::Targets,       F::ZeusHeroesDamage, F::FavoriteTarget, F::TrainingTime};
inline const Fields RavenFieldList{F::MovementSpeed,  F::DamageType,     F::HousingSpace, F::Targets,
                                   F::FavoriteTarget, F::Transformation, F::TrainingTime};
inline const Fields BlastFieldList{F::MovementSpeed, F::DamageTypeSplash, F::HousingSpace,
                                   F::Targets,       F::FavoriteTarget,   F::TrainingTime};
// Drops the training time of UnitFieldList; SeeresSpecialFieldList drops the housing space as
// well.
inline const Fields TrapUnitsFieldList{F::MovementSpeed, F::DamageType, F::HousingSpace, F::Targets, F::FavoriteTarget};
inline const Fields SeeresSpecialFieldList{F::MovementSpeed, F::DamageType, F::Targets, F::FavoriteTarget};
inline const Fields MorosFieldList{
    F::MovementSpeed, F::DamageType, F::HousingSpace, F::Targets, F::FavoriteTargetTurrelsDefence, F::TrainingTime};
// The hero lists have no housing space or training time and end with the rarity of the skin.
inline const Fields HeroFieldList{F::MovementSpeed, F::DamageType, F::Targets, F::FavoriteTarget, F::SkinRare};
inline const Fields HeliosFieldList{F::RangeLength, F::MovementSpeed,  F::DamageType,
                                    F::Targets,     F::FavoriteTarget, F::SkinRare};
// This skin has its own kinds for both range and damage type, while GraderSkinFieldList has one
// for the damage type alone.
inline const Fields HunterSkinFieldList{F::HunterRangeLength, F::MovementSpeed,  F::HunterDamageType,
                                        F::Targets,           F::FavoriteTarget, F::SkinRare};
inline const Fields GraderSkinFieldList{F::RangeLength, F::MovementSpeed,  F::GraderDamageType,
                                        F::Targets,     F::FavoriteTarget, F::SkinRare};
inline const Fields ZergUnitFieldList{F::MovementSpeed, F::DamageType, F::FavoriteTarget, F::PlacesToDonate};
// The places to donate come before the favourite target here, but after it in ZergUnitFieldList.
inline const Fields ZergUnitFieldListExtended{F::MovementSpeed, F::DamageType, F::PlacesToDonate, F::FavoriteTarget,
                                              F::RuzozProductionCost};
// Shows targets instead of the places to donate and the production cost.
inline const Fields ZergFlyUnitFieldListExtended{F::MovementSpeed, F::DamageType, F::ZergTargets, F::FavoriteTarget};

} // namespace orvanta::cards
