/*
 * Perks that act on an area at once: they mark the cells, collect who stands there and then
 * uncover, freeze, stun or damage them. The two destabilizing perks share one attack and differ in
 * whom they reach and how they count damage. The last perk only sends out spheres.
 */
#include "battle/ai/AI.h"
#include "battle/heroes/Hero.h"
#include "battle/heroes/HeroDefender.h"
#include "battle/projectiles/Bullet.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

// It uncovers traps and hidden cannons, and then hits everything of the base in its circle.
class MapSensingPerk : public Perk {
public:
    bool NeedPath() const override { return true; }

    void PerformAttack(int64_t time) override {
        InstantiateAttackEffectPerk();
        if (!HasBuildings()) return;
        FillAffectedPositions(/*square=*/false);
        // Uncover is given no area, so the positions have to be filled before it.
        Uncover(time, /*armedBombsOnly=*/false);
        // The AI chooses after the uncovering, so it meets the base as it now stands. There may be
        // no AI at all.
        if (AI* ai = AI::Instance()) ai->SetTargetForOneUnit(this);
        splashCoord = Position();
        FillSplashCoords(DAMAGE_REDUCTION_COEFF);
        FillTargetsForUnitsSplash(); // As on the server, the victims of its earlier attacks stay listed.
        DealSplashDamage(time, GetFavouriteTarget());
    }
};

// It freezes towers, stuns units and uncovers what is hidden, all in the instant of its cast.
class EmpPerk : public Bullet {
public:
    static constexpr std::string_view FreezeBuildingEffectName = "2002400";

    int32_t SplashRadiusMapSensing() const { return GetCells("SplashRadiusMapSensing"); }
    // Nothing is left for a later attack, since Deploy does the whole work.
    void BulletAttack(int64_t time) override {}
    void FillTargetsForUnitsSplash() override { FillArmyInSplash(EnemySide()); }

    void Deploy(int64_t time) override {
        Bullet::Deploy(time);
        FreezeBuildings(time, /*square=*/false, FreezeBuildingEffectName);
        MakeStunEffect(time);
        RevealBombs(time);
        // The end must come last, after all three effects.
        End(time);
    }

private:
    void MakeStunEffect(int64_t time) {
        splashCoord = Position();
        FillSplashCoords(0);
        // Old victims are dropped first, so that only units found by this cast are stunned.
        ClearSplashData();
        FillTargetsForUnitsSplash();
        const Names classes = GetStunAffectedClasses();
        for (const SplashVictim& victim : SplashVictims())
            StunTarget(time, classes, victim.Object.get(), GetFixedPosition());
        ResetTargetAndCoord();
    }

    void RevealBombs(int64_t time) {
        // The bombs have a radius of their own, so the area is filled anew.
        FillArea(SplashRadiusMapSensing(), /*square=*/false);
        Uncover(time, /*armedBombsOnly=*/true);
    }
};

// Its damage is a percentage of the full hit points of each wall in its circle.
class DestabilizePerk : public Perk {
public:
    // The result depends on the current target, which PerformAttack sets before each hit. Without
    // a target it is the bare percentage.
    int32_t GetDamage(MapObjectType favouriteTarget) override {
        return ShareOfTarget(Perk::GetDamage(favouriteTarget));
    }

    void PerformAttack(int64_t time) override {
        FillAffectedPositions(/*square=*/false);
        // The victims are gathered in a separate list first, so walls that fall during the loop do
        // not disturb it.
        for (const Ref<MapObject>& victim : GetTargetsInPositions(Reachable())) {
            SetTarget(victim.get());
            DealDamage(time, GetFavouriteTarget());
            InstantiateDamageEffect(victim->GetFixedPosition(), victim->ObjectId());
        }
        // Otherwise a later GetDamage would still count with the last victim's hit points.
        SetTarget(nullptr);
    }

protected:
    // Multiplying first keeps the precision: 7 percent of 250 is 1750 / 100 = 17, while 250 / 100
    // * 7 would give 14.
    int32_t ShareOfTarget(int32_t percent) const { return Target() ? percent * Target()->HPMax() / 100 : percent; }

    // Subclasses choose here who can be hit at all; the circle is applied afterwards.
    virtual Objects Reachable() const {
        Objects walls = BuildingsNow();
        std::erase_if(walls, [](const Ref<MapObject>& building) { return !building->IsWall(); });
        return walls;
    }

private:
    Objects GetTargetsInPositions(Objects objects) const {
        std::erase_if(objects, [&](const Ref<MapObject>& one) {
            // A unit counts by its one cell, a building by its whole footprint.
            return AsUnit(one.get()) ? !Affects(one->Position()) : !AffectsFootprint(*one);
        });
        return objects;
    }
};

// This one shakes every enemy object, with a percentage for each kind.
class TectonicDestabilizePerk : public DestabilizePerk {
public:
    int32_t DamageWalls() const { return GetBuffedProperty("DamageWalls"); }
    int32_t DamageHeroes() const { return GetBuffedProperty("DamageHeroes"); }
    int32_t DamageUnits() const { return GetBuffedProperty("DamageUnits"); }

    // Walls and units have their own percentages, and other targets take Damage(). The bonus for a
    // favourite raises the percentage before the share is taken: 10 percent, doubled, of 1500 hit
    // points is 300.
    int32_t GetDamage(MapObjectType favouriteTarget) override {
        MapObject* target = Target();
        int32_t percent = target && target->IsWall() ? GetWallDmg(target, DamageWalls()) : Damage();
        if (target && target->GetObjectType() == MapObjectType::Unit)
            percent = As<Hero>(target) || As<HeroDefender>(target) ? DamageHeroes() : DamageUnits();
        return ShareOfTarget(IsFavourite(target, favouriteTarget) ? percent * PreferedTargetDamageMod() : percent);
    }

private:
    Objects Reachable() const override {
        // A defender's perk has no enemy buildings, so only the army remains.
        Objects enemies = IsDefender() ? Objects() : BuildingsNow();
        for (const Objects* list : Army(EnemySide())) enemies.insert(enemies.end(), list->begin(), list->end());
        return enemies;
    }
};

class MorosSpheresPerk : public Perk {
public:
    void PerformAttack(int64_t time) override {
        // The two properties are added, so 3 and 1 give 4 spheres.
        DeployMorosSphere(time, GetBuffedProperty("spawn_units_count") + GetBuffedProperty("spawn_units_add_count"));
    }
};

static const Registered<MapSensingPerk> registeredMapSensingPerk;
static const Registered<EmpPerk> registeredEmpPerk;
static const Registered<DestabilizePerk> registeredDestabilizePerk;
static const Registered<TectonicDestabilizePerk> registeredTectonicDestabilizePerk;
static const Registered<MorosSpheresPerk> registeredMorosSpheresPerk;

} // namespace orvanta
