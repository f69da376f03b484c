/*
 * Builds the row lists of the cards on demand. A getter names row kinds in display order, the type
 * of those kinds picks a Rows overload, and RowsOf looks them up through the matching Get. What
 * comes back is a new vector of references to shared rows: reordering or swapping entries affects
 * that one list, while changing a row itself shows on each card that uses it. The getters are
 * protected and meant for derived classes; outside code gets single rows and
 * ReplaceFieldInfoOrAdd.
 */
#pragma once

#include "features/infolines/FieldsInfoSettingsDic.h"
#include "features/infolines/LineScalesSettingsDic.h"
#include "features/infolines/ZergUniqAbilities.h"
#include "features/upgrade/Info.h"

namespace orvanta {

// The rows of all cards, and the lists in which each kind of card shows them. Cards share their rows, which
// outlive every rebuilding of the cards.
class CardRows {
public:
    // These members carry the names of their own types, so the types need the namespace in front.
    // Inside the class the bare name then means the member.
    orvanta::LineScalesSettingsDic LineScalesSettingsDic;
    orvanta::FieldsInfoSettingsDic FieldsInfoSettingsDic;
    orvanta::ZergUniqAbilities ZergUniqAbilities;
    // The three Get overloads are told apart by the enum type. They return plain pointers that the
    // caller doesn't own, and ReplaceFieldInfoOrAdd tests its replacement for null before using
    // it.
    LineScaleInfoData* Get(ScalesSettingType type) const { return LineScalesSettingsDic.Get(type); }
    FieldInfoData* Get(FieldsSetups setup) const { return FieldsInfoSettingsDic.Get(setup); }
    ZergUniqueAbility* Get(ZergUniqueAbility::Types type) const { return ZergUniqAbilities.Get(type); }
    // Changes the caller's list itself. The getters below return their lists by value, so a swap
    // made for one card doesn't reach the list of another.
    void ReplaceFieldInfoOrAdd(Info::Fields& fieldsInfo, FieldsSetups target, FieldsSetups replacement) const;

protected:
    using Lines = Info::Lines;
    using Fields = Info::Fields;
    using Abilities = Info::Abilities;
    using S = ScalesSettingType;
    using F = FieldsSetups;
    using Z = ZergUniqueAbility::Types;

    // One call can't mix kinds of different enums, because the braces must fit a single overload.
    // The row type is spelled out since RowsOf can't deduce it from the kinds.
    Lines Rows(std::initializer_list<S> kinds) const { return RowsOf<LineScaleInfoData>(kinds); }
    Fields Rows(std::initializer_list<F> kinds) const { return RowsOf<FieldInfoData>(kinds); }
    Abilities Rows(std::initializer_list<Z> kinds) const { return RowsOf<ZergUniqueAbility>(kinds); }

    // ---- Towers, bombs and traps

    Lines GetTowerScaleList() const { return Rows({S::DamagePerSeconds, S::HitpointsBlue}); }
    // Damage and hitpoints come from separate module rows here, so a change to the plain tower
    // rows doesn't reach this list.
    Lines GetTowerWithModulesScaleList() const {
        return Rows({S::DamagePerSecondsModules, S::DamagePlusModules, S::HitpointsWithModules});
    }
    // Keeps the plain damage and hitpoints rows even though the card has modules; of its rows, the
    // damage after death is the one with a modules kind.
    Lines GetPhaserCannonScaleListWithModules() const {
        return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::DamageAfterDeathPhaserCannonPlusModules,
                     S::SpiderModuleSpeedDecreaseAfterDeathPhaserCannon});
    }
    Lines GetPrismaticScaleList() const { return Rows({S::PrismaticDamage, S::HitpointsBlue, S::LoadingCostGoldOre}); }
    // Shows LoadingCost, whereas the prismatic and generator lists show LoadingCostGoldOre. The
    // two are separate rows, so choose by what the tower is loaded with.
    Lines GetIonCannonScaleList() const { return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::LoadingCost}); }
    // Splits the damage into a base bar and a bonus bar in place of the usual DamagePerSeconds.
    Lines GetScorcherCannonScaleList() const {
        return Rows({S::ScorcherBaseDamagePerSeconds, S::ScorcherBonusDamage, S::HitpointsBlue});
    }
    Lines GetBouncerScaleList() const { return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::TargetsCount}); }
    // Has no damage bar, and its field list below leaves out the damage type to match.
    Lines GetAirDisruptorScaleList() const { return Rows({S::RangeOfMotion, S::HitpointsBlue}); }
    Lines GetGeneratorScaleList() const { return Rows({S::GeneratorDamage, S::HitpointsBlue, S::LoadingCostGoldOre}); }
    Lines GetBombScaleList() const { return Rows({S::DamagePerShort, S::Rearm}); }
    Lines GetElectronicWarfareScaleList() const { return Rows({S::DamagePerShort, S::Rearm, S::MaxDmgLimit}); }
    // The plain bomb list without Rearm.
    Lines GetHalloweenBombScaleList() const { return Rows({S::DamagePerShort}); }
    // Uses BlackHole rows throughout, so a change to DamagePerShort for the other bombs leaves
    // this card alone.
    Lines GeBlackHoleBombScaleList() const {
        return Rows({S::BlackHoleDamagePerShort, S::BlackHoleAttackSpeedDecrease, S::BlackHoleMoveSpeedDecrease});
    }
    // Shows a count of units where the bombs show damage; the matching field list has no damage
    // type either.
    Lines GetTrapWithUnitsScaleList() const { return Rows({S::TrapUnitsCount, S::Rearm}); }

    Fields GetTowerFieldList() const { return Rows({F::Range, F::DamageType, F::Targets, F::FavoriteTarget}); }
    // Puts Cooldown first and uses TargetsWithModules in place of Targets; the remaining rows are
    // those of a plain tower.
    Fields GetTowerWithModulesFieldList() const {
        return Rows({F::Cooldown, F::Range, F::DamageType, F::TargetsWithModules, F::FavoriteTarget});
    }
    Fields GetPrismaticFieldList() const {
        return Rows({F::Range, F::DamageTypePrismatic, F::Targets, F::FavoriteTarget});
    }
    Fields GetIonCannonFieldList() const {
        return Rows({F::IonCannonRange, F::DamageType, F::TargetsIonCannon, F::FavoriteTarget});
    }
    // Forwards, so an edit to the tower fields also changes this card. Give it its own Rows call
    // if the two must differ. The same goes for the other getters that simply return another list.
    Fields GetScorcherCannonFieldList() const { return GetTowerFieldList(); }
    // Uses RangeLength, as the generator does, and not the Range row of the plain tower.
    Fields GetAirDisruptorFieldList() const { return Rows({F::RangeLength, F::Targets, F::FavoriteTarget}); }
    Fields GetGeneratorFieldList() const {
        return Rows({F::RangeLength, F::DamageType, F::Targets, F::FavoriteTarget});
    }
    Fields GetBombFieldList() const {
        return Rows({F::TriggerRadius, F::DamageRadiusBombs, F::DamageType, F::Targets, F::FavoriteTarget});
    }
    // The bomb list with two rows swapped, radius and damage type, each in the same position as
    // the row it replaces.
    Fields GetBlackHoleBombFieldList() const {
        return Rows(
            {F::TriggerRadius, F::BlackHoleDamageRadiusBombs, F::BlackHoleDamageType, F::Targets, F::FavoriteTarget});
    }
    Fields GetTrapWithUnitsFieldList() const {
        return Rows({F::TriggerRadius, F::TargetsTrapWithUnits, F::FavoriteTarget});
    }

    // ---- Units

    Lines GetUnitScaleList() const { return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::Cost}); }
    // The same as GetUnitScaleList except for the price row, CostGoldOre in place of Cost.
    Lines GetUnitGoldOreCostScaleList() const { return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::CostGoldOre}); }
    Lines GetVolcanoScaleList() const { return GetUnitGoldOreCostScaleList(); }
    // ExplosionDamage stands where other units show DamagePerSeconds, and the damage after death
    // comes after the cost.
    Lines GetUnitC4ScaleList() const {
        return Rows({S::ExplosionDamage, S::HitpointsBlue, S::Cost, S::DamageAfterDeath});
    }
    // Repairs take the place of damage, with a separate bar for repairing heroes.
    Lines GetUnitHealerScaleList() const {
        return Rows({S::RepairsPerSecond, S::RepairsPerSecondHero, S::HitpointsBlue, S::Cost});
    }
    Lines GetArcScaleList() const {
        return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::Cost, S::DamageAfterDeath});
    }
    Lines GetBoilerScaleList() const { return Rows({S::BoilerDamagePerSeconds, S::HitpointsBlue, S::Cost}); }
    // Leaves out the cost bar that GetUnitScaleList has.
    Lines GetTrapUnitsScaleList() const { return Rows({S::DamagePerSeconds, S::HitpointsBlue}); }
    Lines GetMarauderScaleList() const {
        return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::MarauderDamageReduction, S::CostGoldOre});
    }
    Lines GetTankScaleList() const {
        return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::CostGoldOre, S::BuildingFreezeTime});
    }
    Lines GetSnowmanScaleList() const { return GetTankScaleList(); }
    // Holds the death damage before the cost, while GetArcScaleList has it after. The order here
    // is the order of the list, so the two aren't interchangeable.
    Lines GetHerculesScaleList() const {
        return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::DamageAfterDeath, S::CostGoldOre});
    }
    // The list above without its cost.
    Lines GetHerculesSpecialScaleList() const {
        return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::DamageAfterDeath});
    }
    Lines GetRhinocerosScaleList() const {
        return Rows({S::RhinocerosDamagePerSeconds, S::RhinocerosHitpointsBlue, S::CostGoldOre});
    }
    Lines GetSeeresScaleList() const {
        return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::SeeresSpheres, S::CostGoldOre});
    }
    // Drops both the spheres and the cost of the regular card.
    Lines GetSeeresSpecialScaleList() const { return Rows({S::DamagePerSeconds, S::HitpointsBlue}); }
    Lines GetWitchSeeresScaleList() const {
        return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::WitchSeeresBats, S::CostGoldOre});
    }
    Lines GetMorosScaleList() const {
        return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::MorosSpheres, S::CostGoldOre});
    }
    // Can't reuse the Seeres special list because its hitpoints row is HitpointsBlueNew, although
    // the field lists of the two are shared.
    Lines GetMorosSpecialScaleList() const { return Rows({S::DamagePerSeconds, S::HitpointsBlueNew}); }
    Lines GetSS9ScaleList() const {
        return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::SS9RaptorsCount, S::CostGoldOre});
    }

    // Four getters forward to this list, so a row added here appears for Arc, Boiler, Seeres and
    // WitchSeeres as well.
    Fields GetUnitFieldList() const {
        return Rows({F::MovementSpeed, F::DamageType, F::HousingSpace, F::Targets, F::FavoriteTarget, F::TrainingTime});
    }
    Fields GeArcFieldList() const { return GetUnitFieldList(); }
    Fields GeBoilerFieldList() const { return GetUnitFieldList(); }
    Fields GetSeeresFieldList() const { return GetUnitFieldList(); }
    Fields GetWitchSeeresFieldList() const { return GetUnitFieldList(); }
    Fields GetRhinocerosFieldList() const {
        return Rows({F::RhinocerosMovementSpeed, F::DamageType, F::HousingSpace, F::Targets, F::FavoriteTarget,
                     F::TrainingTime});
    }
    Fields GetZeusFieldList() const {
        return Rows({F::MovementSpeed, F::DamageType, F::HousingSpace, F::Targets, F::ZeusHeroesDamage,
                     F::FavoriteTarget, F::TrainingTime});
    }
    // Reuses the ZeusHeroesDamage row of the Zeus card. It is one shared row, so changing its text
    // or value for one card changes it for the other.
    Fields GetMarauderFieldList() const {
        return Rows({F::MovementSpeed, F::RangeLength, F::DamageType, F::HousingSpace, F::Targets, F::ZeusHeroesDamage,
                     F::FavoriteTarget, F::TrainingTime});
    }
    Fields GetRavenFieldList() const {
        return Rows({F::MovementSpeed, F::DamageType, F::HousingSpace, F::Targets, F::FavoriteTarget, F::Transformation,
                     F::TrainingTime});
    }
    Fields GeBlastFieldList() const {
        return Rows(
            {F::MovementSpeed, F::DamageTypeSplash, F::HousingSpace, F::Targets, F::FavoriteTarget, F::TrainingTime});
    }
    // The unit fields without TrainingTime.
    Fields GetTrapUnitsFieldList() const {
        return Rows({F::MovementSpeed, F::DamageType, F::HousingSpace, F::Targets, F::FavoriteTarget});
    }
    // Goes a step further than the trap units and drops HousingSpace too.
    Fields GetSeeresSpecialFieldList() const {
        return Rows({F::MovementSpeed, F::DamageType, F::Targets, F::FavoriteTarget});
    }
    Fields GetMorosSpecialFieldList() const { return GetSeeresSpecialFieldList(); }
    // Differs from the unit fields in the favorite target row alone.
    Fields GetMorosFieldList() const {
        return Rows({F::MovementSpeed, F::DamageType, F::HousingSpace, F::Targets, F::FavoriteTargetTurrelsDefence,
                     F::TrainingTime});
    }

    // ---- Heroes

    Lines GetHeliosLineScalesList() const {
        return Rows({S::DamagePerSeconds, S::HitpointsBlue, S::HeroRegenTime, S::HeroControlUseCount});
    }
    // Swaps just the damage row for the bullet one; keep the other three rows in step with the
    // list above.
    Lines GetHeliosBulletLineScalesList() const {
        return Rows({S::DamagePerSecondsBullet, S::HitpointsBlue, S::HeroRegenTime, S::HeroControlUseCount});
    }
    Fields GetHeroFieldList() const {
        return Rows({F::MovementSpeed, F::DamageType, F::Targets, F::FavoriteTarget, F::SkinRare});
    }
    // The hero fields with RangeLength in front. Atlas and Kratos forward here, so they change
    // along with it.
    Fields GetHeliosFieldList() const {
        return Rows({F::RangeLength, F::MovementSpeed, F::DamageType, F::Targets, F::FavoriteTarget, F::SkinRare});
    }
    Fields GetAtlasFieldList() const { return GetHeliosFieldList(); }
    Fields GetHeroKratosFieldList() const { return GetHeliosFieldList(); }
    // Replaces both the range and the damage type, while the grader list below replaces just the
    // damage type.
    Fields GetHunterSkinFieldList() const {
        return Rows(
            {F::HunterRangeLength, F::MovementSpeed, F::HunterDamageType, F::Targets, F::FavoriteTarget, F::SkinRare});
    }
    Fields GetGraderSkinFieldList() const {
        return Rows(
            {F::RangeLength, F::MovementSpeed, F::GraderDamageType, F::Targets, F::FavoriteTarget, F::SkinRare});
    }

    // ---- Zergs. The longer lists show where they are fed, and where fields stand among abilities.

    Lines GetZergUnitScaleList() const { return Rows({S::ZergDamagePerShort, S::ZergHitpointsBlue}); }
    Lines GetZergUnitScaleListExtended() const {
        return Rows({S::ZergDamagePerShort, S::ZergHitpointsBlue, S::ZergAttackSpeed, S::MoveSpeed, S::WallDamage});
    }
    Fields GetZergUnitFieldList() const {
        return Rows({F::MovementSpeed, F::DamageType, F::FavoriteTarget, F::PlacesToDonate});
    }
    // Not just the shorter list with a row added: PlacesToDonate also moves ahead of
    // FavoriteTarget.
    Fields GetZergUnitFieldListExtended() const {
        return Rows({F::MovementSpeed, F::DamageType, F::PlacesToDonate, F::FavoriteTarget, F::RuzozProductionCost});
    }
    // Shows ZergTargets and leaves out PlacesToDonate, which both lists above contain.
    Fields GetZergFlyUnitFieldListExtended() const {
        return Rows({F::MovementSpeed, F::DamageType, F::ZergTargets, F::FavoriteTarget});
    }
    Abilities GetAmaatUniqAbilities() const { return Rows({Z::TargetResources, Z::WallsDamage, Z::WallsJump}); }
    Abilities GetArataanUniqAbilities() const { return Rows({Z::TargetSquad, Z::PuddleAfterDeath, Z::WallsJump}); }
    Abilities GetSoobekUniqAbilities() const { return Rows({Z::TargetCc, Z::HugeDamage}); }
    // A single ability still goes through the braces, since the Rows overloads take lists.
    Abilities GetVimmanaUniqAbilities() const { return Rows({Z::GivesBirthToFly}); }

private:
    // Adds one entry for each kind, in the order given and with repeats kept. A null from Get
    // isn't filtered out, so the result is as long as the list of kinds.
    template <class Row, class Kind> std::vector<Ref<Row>> RowsOf(std::initializer_list<Kind> kinds) const {
        std::vector<Ref<Row>> rows;
        for (const Kind kind : kinds) rows.emplace_back(Get(kind));
        return rows;
    }
};

} // namespace orvanta
