/*
 * Defines the unit kinds that bring further units or spheres into battle: in waves while alive, or
 * at the moment of death. Spawned units get staggered times computed up front, not timers.
 * Summoner links a spawned unit to its maker. The rhinoceros also leaves a pending step in the new
 * unit, which that unit consumes once deployed if it is of a rhinoceros kind itself.
 */
#include "battle/ai/BattleStates.h"
#include "battle/paths/UnitPath.h"
#include "battle/units/kinds/Twins.h"
#include "engine/base/ClassInfo.h"
#include "visuals/units/ISummonUnitDeploy.h"

namespace orvanta {

// The seeres summons units around itself in waves, up to a number alive at once.
template <class Base> class SeeresKind : public Base {
public:
    // Attacking and moving are the two occasions for a wave; both share one interval, so calling
    // often is harmless.
    void Attack(int64_t time) override {
        Base::Attack(time);
        SeeresSummonUnits(time);
    }

    void MoveToNextPoint(int64_t time) override {
        Base::MoveToNextPoint(time);
        SeeresSummonUnits(time);
    }

private:
    int32_t FreePlaces() const { return this->GetBuffedProperty("units_count_max") - this->_deployedUnits; }

    bool SeeresCanSummon(int64_t time) const {
        // The interval is counted from _lastSummonAt, which starts at 0, so the first wave is
        // possible once time reaches summon_interval. FreePlaces can be negative when the buffed
        // maximum drops below the number deployed, hence the test for more than 0.
        return !this->IsDestroyed() && time >= _lastSummonAt + this->GetBuffedProperty("summon_interval") &&
               FreePlaces() > 0;
    }

    void SeeresSummonUnits(int64_t time) {
        if (!SeeresCanSummon(time)) return;
        // Stored before the loop moves time forward, so the interval runs from the start of the
        // wave, even if no unit could be made.
        _lastSummonAt = time;
        // With a maximum of 10, 8 deployed and 5 per wave, only 2 are summoned.
        const int32_t count = std::min(this->GetBuffedProperty("units_count_once"), FreePlaces());
        for (int32_t i = 0; i < count; ++i) {
            // Added before the summon, so even the first unit comes one interval late: from 1000
            // with an interval of 200 the units come at 1200, 1400 and so on.
            time += this->GetBuffedProperty("units_interval");
            Unit* unit = Base::Summon({.Code = this->GetBuffedProperty("SpecialsCode", -1),
                                       .At = time,
                                       .Cell = this->Position() + Base::DeployOffsets[i % Base::DeployOffsets.size()],
                                       .DefaultCell = this->Position(),
                                       .Defender = IsDefendingTwin<Base>,
                                       .SetState = true});
            // A failed summon takes no place, yet its time slot and offset are used up.
            if (!unit) continue;
            unit->Summoner = this;
            ++this->_deployedUnits;
            SummonUnitProcess();
        }
    }

    void SummonUnitProcess() const {
        if (auto* view = this->template ControllerAs<ISummonUnitDeploy>()) view->PlayVfxEffectOnSummonUnitDeploy();
    }

    int64_t _lastSummonAt = 0;
};

class Seeres : public SeeresKind<Unit> {};
class SeeresDefender : public SeeresKind<UnitTargeted> {};
class Vimmana : public Seeres {};

// A moros explodes when it dies, and scatters spheres.
template <class Base> class MorosKind : public Base {
public:
    static constexpr int32_t MOROS_DAMAGE_REDUCTION_COEFF = 1;

    void OnDestroyed(int64_t time) override {
        this->DealDamageOnDestroyInternal(time, MOROS_DAMAGE_REDUCTION_COEFF);
        this->DeployMorosSphere(time, this->GetBuffedProperty("units_on_death"));
        Base::OnDestroyed(time);
    }
};

class Moros : public MorosKind<Unit> {
public:
    // Overridden here and not in MorosKind, so the defender keeps the test of its base.
    bool CheckIfSplashDoesntReachCoord(int32_t x, int32_t y) const override { return IsOutsideWiderSplash(x, y, 2); }
};

class MorosDefender : public MorosKind<UnitTargeted> {};

// A rhinoceros leaves smaller ones, which step aside from its line of attack one after another.
template <class Base> class RhinocerosKind : public Base {
public:
    void OnDestroyed(int64_t time) override {
        RhinocerosOnDestroy(time);
        Base::OnDestroyed(time);
    }

    void SetStateAfterDeployed() override {
        // Without a summoner or a pending step this is an ordinary deployment. The step is taken
        // out of its field below, so it is made once and a second call ends here.
        if (!this->Summoner || !this->MoveToAfterDeployPosition) return Base::SetStateAfterDeployed();
        const AtCoordPair step = *std::exchange(this->MoveToAfterDeployPosition, std::nullopt);
        const Unit* parent = AsUnit(this->Summoner.Get());
        // The unit faces what its parent was attacking, or its own destination if the parent or
        // its target is gone.
        const Int2 faced = parent && parent->Target() ? parent->Target()->Position() : step.Coord;
        this->SetState(
            New<DisruptedState>(*this, std::vector{step}, faced.ToVector3_XZ(), /*canMove=*/true, Vector3()));
    }

private:
    Int2 SideCell(int32_t index) const {
        // Neighbours lie across the line of attack, and even and odd indexes take opposite sides.
        // From (10, 10) with a target at (12, 20), way is (2, 10), so index 0 gives (9, 10) and
        // index 1 gives (11, 10). Without a target the attack is taken to run along y.
        const Int2 own = this->Position(), way = this->Target() ? this->Target()->Position() - own : Int2(0, 1);
        const int32_t side = index % 2 == 0 ? 1 : -1;
        const Int2 cell = own + (std::abs(way.x) < std::abs(way.y) ? Int2(-side, 0) : Int2(0, side));
        const UnitPath* map = UnitPath::GetPath(this->Code());
        if (!map) return cell;
        const MapObjectType type = map->GetPointType(cell);
        // A closed cell, or a wall this unit cannot walk on, is replaced by its own cell, so the
        // spawned unit stays in place.
        return type == MapObjectType::Closed || (type == MapObjectType::Wall && !this->WallsAreWalkable()) ? own : cell;
    }

    void RhinocerosOnDestroy(int64_t time) {
        const auto read = [this](std::string_view key) { return this->GetBuffedProperty(key); };
        const int32_t code = read("SpawnOnDeathCode"), period = read("AfterSpawnMoveTime");
        for (int32_t i = 0; code != 0 && i < read("SpawnOnDeathCount"); ++i) {
            // With time 1000, a delay of 100 and an interval of 200, units appear at 1100, 1300
            // and 1500.
            const int64_t at = time + read("SpawnOnDeathDelay") + i * read("SpawnOnDeathInterval");
            Unit* unit =
                Base::Summon({.Code = code, .At = at, .Cell = this->Position(), .Defender = IsDefendingTwin<Base>});
            if (!unit) continue;
            // SetStateAfterDeployed reads this field and Summoner, so both are set before the
            // waiting state. With a period of 500 and an increase of 50, the units from 1100 and
            // 1300 get the times 1600 and 1850.
            unit->MoveToAfterDeployPosition = {at + period + i * read("AfterSpawnMoveTimeIncrease"), SideCell(i),
                                               period};
            unit->Summoner = this;
            unit->SetState(New<DeployWaitingState>(*unit, at, this->Position()));
        }
    }
};

class Rhinoceros : public RhinocerosKind<Unit> {};
class RhinocerosDefender : public RhinocerosKind<UnitTargeted> {};

static const Registered<Seeres> registeredSeeres;
static const Registered<SeeresDefender> registeredSeeresDefender;
static const Registered<Vimmana> registeredVimmana;
static const Registered<Moros> registeredMoros;
static const Registered<MorosDefender> registeredMorosDefender;
static const Registered<Rhinoceros> registeredRhinoceros;
static const Registered<RhinocerosDefender> registeredRhinocerosDefender;

} // namespace orvanta
