/*
 * Keeps an army close to its hero by listening to moves. The cast collects the units and sends the
 * distant ones to him; each move of the hero sends them anew, and a unit that comes near enough is
 * set free to fight. The first attack, or Clear, ends all this and removes the listeners.
 */
#include "battle/ai/BattleStates.h"
#include "battle/perks/HeroPerk.h"
#include "battle/perks/PerkPlans.h"
#include "battle/units/UnitTargeted.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

// The army gathers around the hero and follows him until the perk's first attack. Who is near at the cast runs faster.
class FollowPerk : public HeroPerk, public IPerkWithGatheredUnits {
public:
    const Units& GatheredUnits() const override { return _units; }

    static constexpr std::string_view IGNORE_FIELD_NAME = "IgnoreClasses";

    int32_t MoveSpeedTime() const { return GetBuffedProperty("MoveSpeedTime"); }
    int32_t TargetDistance() const { return GetBuffedProperty("TargetDistance"); }
    int32_t MoveSpeedRadius() const { return GetBuffedProperty("MoveSpeedRadius"); }
    // Both cooldown methods are empty, so this perk sets none through them.
    void SetLocalCooldown(int64_t time) override {}
    void SetGlobalCooldownFor(int64_t time, int32_t perkCode) override {}

    void Deploy(int64_t time) override {
        if (!AsUnit(PerkHero.Get())) return;
        CastAtHero(time);
        if (!HeroIsDeployedAndAlive()) return;
        // The hero is checked as alive first, so a failed cast leaves no listener on him.
        AsUnit(PerkHero.Get())->Moved.Add(this, &FollowPerk::HeroMoved);
        FillUnits();
        SetTargetToUnits(time);
        SetSpeedBoost(time);
    }

    void PerformAttack(int64_t time) override {
        // The units must be released before they are forgotten, because forgetting empties the
        // list.
        for (const Ref<Unit>& unit : _units) Release(*unit, time);
        ForgetUnits();
    }

    void CheckAttackSelfDestruction(int64_t time) override {
        if (AttacksAreSpent()) HeroPerk::CheckAttackSelfDestruction(time);
    }

    bool HasWaitAfterDeathTime(float& waitTime) const override {
        waitTime = 1;
        return true;
    }

    void Clear() override {
        // The listeners point to this perk, so they go before the base class clears the rest.
        ForgetUnits();
        HeroPerk::Clear();
    }

private:
    void FillUnits() {
        // The listed class ids stay out of the gathering; an empty list leaves out no class.
        const std::vector<int32_t> ignored = GetIntListProperty(IGNORE_FIELD_NAME);
        for (const Objects* list : Lists(UnitsTargets)) {
            for (const Ref<MapObject>& object : *list) {
                Unit* unit = AsUnit(object.get());
                if (!unit || !unit->IsDeployed() || unit->IsPerk() || As<UnitTargeted>(unit)) continue;
                if (std::ranges::count(ignored, unit->ClassId()) == 0) _units.emplace_back(unit);
            }
        }
    }

    void ForgetUnits() {
        // The list is emptied in the same step, so a second call finds no units and does no harm.
        for (const Ref<Unit>& unit : std::exchange(_units, {})) unit->Moved.Remove({this, &FollowPerk::UnitOnMoved});
        if (Unit* hero = AsUnit(PerkHero.Get())) hero->Moved.Remove({this, &FollowPerk::HeroMoved});
    }

    bool UnitWithinTargetArea(const Unit& unit) const {
        // The distance is compared as a square, which saves a root: a TargetDistance of 300 allows
        // up to 90000, the limit included.
        return unit.GetDistanceToPos(PerkHero->Position()) <= TargetDistance() * TargetDistance();
    }

    void SetTargetToUnits(int64_t time) {
        for (const Ref<Unit>& unit : _units) {
            if (unit->IsDestroyed()) continue;
            // This runs again on each move of the hero. Removing the listener first keeps a unit
            // from having it twice.
            unit->Moved.Remove({this, &FollowPerk::UnitOnMoved});
            unit->ResetControlledTargetOnCooldown(time);
            // A unit that is already near, or does not take the hero as its target, stays free and
            // without a listener.
            if (UnitWithinTargetArea(*unit) ||
                !unit->SaveControlTarget(*PerkHero, std::numeric_limits<int64_t>::max(), /*showSpecialBubble=*/false))
                continue;
            unit->Moved.Add(this, &FollowPerk::UnitOnMoved);
            unit->PlanExternalAction(time, {unit.get(), &Unit::SelectPriorityPoint});
        }
    }

    void SetSpeedBoost(int64_t time) {
        for (const Ref<Unit>& unit : _units) {
            // The boost has its own radius and is given only at the cast, so who comes near later
            // gets none.
            if (unit->GetDistanceToPos(PerkHero->Position()) < MoveSpeedRadius() * MoveSpeedRadius())
                unit->AddPerkData(*this, time + MoveSpeedTime(), {this, &FollowPerk::PerkMethod});
        }
    }

    void PerkMethod(MapObject& mapObject) {
        if (Unit* unit = AsUnit(&mapObject)) unit->SetMoveSpeed(unit->MoveSpeed() + MoveSpeedIncrease());
    }

    // A unit that finds a target at once reports a move again, which must not release it anew.
    void Release(Unit& unit, int64_t time) {
        // The flag is shared by all units, so a release started from within another one is
        // skipped.
        if (unit.IsDestroyed() || _releasing) return;
        _releasing = true;
        unit.ResetControlledTargetOnCooldown(time);
        unit.SetState(New<MovingState>(unit));
        _releasing = false;
    }

    void UnitOnMoved(MapObject& unit) {
        // The move event brings no time, so the unit's last action gives it.
        if (UnitWithinTargetArea(*AsUnit(&unit))) Release(*AsUnit(&unit), unit.LastActionAt);
    }

    void HeroMoved(MapObject& hero) {
        // The perk itself moves along with the hero, before the units get their new orders.
        SetPosition(hero.Position());
        SetNextDestinationForced(hero.Position().ToVector3_XZ());
        SetTargetToUnits(hero.LastActionAt);
    }

    Units _units;
    bool _releasing = false;
};

static const Registered<FollowPerk> registered;

} // namespace orvanta
