/*
 * Lets strikes fall from above, either on the perk's own cell or on cells drawn around it. The
 * planned kinds fix every time and cell at the cast, and each later attack looks up its entry by
 * time. Subclasses change how many strikes there are and how far they spread, what a strike may
 * hit, or what it does.
 */
#include "battle/ai/BattleStates.h"
#include "battle/perks/Perk.h"
#include "battle/perks/PerkPlans.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/values/MersenneTwister.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/text/Format.h"
#include "visuals/perks/BarrierAirStrikePerkViewController.h"

namespace orvanta {

// A strike from above hits the building on its cell and splashes the enemy army around it.
class SkyPerk : public Perk {
protected:
    bool HitsBuildings() const { return DefenderPerk || !ActsForDefence(); }
    const Units& Enemies(const Units& attackers, const Units& defenders) const {
        return ActsForDefence() ? attackers : defenders;
    }
    // It is asked only when the strike may hit buildings. Null means that no building is the
    // target, and the splash still follows.
    virtual MapObject* GetTarget(int64_t time, Int2 cell) { return BuildingAt(cell); }

    void Strike(int64_t time, int32_t index, Int2 cell) {
        SetTarget(HitsBuildings() ? GetTarget(time, cell) : nullptr);
        AttackCurrentTarget(time, index, cell);
        // The target counts for the direct hit alone and is cleared before the splash.
        SetTarget(nullptr);
        DealSplashDamageForDefenders(time, cell);
    }
};

class AirSpotPerk : public SkyPerk {
public:
    void PerformAttack(int64_t time) override { Strike(time, UnitIndex, Position()); }

    void HighlightTargets(int64_t deployTime, Int2 pos, const Units& attackers, const Units& defenders) override {
        HighlightUnitsTargets(pos, Enemies(attackers, defenders));
    }
};

// Its cells are drawn at the cast. The plan leaves out "AttackDelay", so with one only the first strike lands.
class AirStrikePerk : public SkyPerk, public IPerkWithPlannedStrikes {
public:
    const std::vector<AtCoordPair>& PlannedStrikes() const override { return TimePairCoords; }

    // The first strike comes one AttackSpeed after the activation. With a last action at 1000, an
    // activation of 500 and a speed of 200, the strikes are due at 1700, 1900, 2100.
    void OnPerkDeployed(int64_t time) override {
        int64_t at = LastActionAt + ActivationTime();
        for (const Int2 cell : DrawCells(*Rnd)) TimePairCoords.push_back({at += AttackSpeed(), cell, AttackSpeed()});
        SkyPerk::OnPerkDeployed(time);
    }

    void PerformAttack(int64_t time) override {
        // The time must match exactly. An attack at any other time does nothing and does not
        // advance the strike number.
        const auto planned = std::ranges::find(TimePairCoords, time, &AtCoordPair::At);
        if (planned != TimePairCoords.end()) StrikeCell(time, planned->Coord);
    }

    void HighlightTargets(int64_t deployTime, Int2 pos, const Units& attackers, const Units& defenders) override {
        // The preview has a generator of its own, so looking at the targets does not use up
        // numbers of Rnd.
        MersenneTwister random(SeedAt(deployTime));
        for (const Int2 cell : DrawCells(random)) HighlightUnitsTargets(cell, Enemies(attackers, defenders));
    }

protected:
    virtual std::vector<int32_t> Spreads() const {
        // The length of the list is the number of strikes. A negative count must become 0 here, as
        // it would turn into a huge size.
        return std::vector(std::max(AttacksBeforeDie(), 0), RandomRadius());
    } // Each strike has one.
    virtual void StrikeCell(int64_t time, Int2 cell) { Strike(time, UnitIndex + _strikeNumber++, cell); }

    std::vector<AtCoordPair> TimePairCoords;

private:
    std::vector<Int2> DrawCells(MersenneTwister& random) const {
        std::vector<Int2> cells;
        for (const int32_t spread : Spreads()) {
            // A spread of 5 gives the bounds -2 and 3, one of 4 gives -2 and 2. Two statements
            // keep x drawn before y; as arguments of one call their order would be open.
            const int32_t dx = random.Next(spread / -2, spread / 2 + spread % 2);
            const int32_t dy = random.Next(spread / -2, spread / 2 + spread % 2);
            cells.push_back(Position() + Int2(dx, dy));
        }
        return cells;
    }

    int32_t _strikeNumber = 0;
};

// Its strikes come in groups, each with its own spread, and disarm the traps that they meet.
class CarpetBombPerk : public AirStrikePerk {
    // Attacks of 3 and 2 give five entries, three with the first radius and two with the second.
    // The division drops any part of a cell.
    std::vector<int32_t> Spreads() const override {
        const std::vector<int32_t> counts = GetIntListProperty("Attacks");
        std::vector<int32_t> radii = GetIntListProperty("RandomRadii"), spreads;
        if (radii.empty()) return {};
        if (radii.size() < counts.size())
            zoLog::Warn(this, Format("\"RandomRadii\" of {0} is shorter than \"Attacks\"", Code()));
        // Missing radii become 0 and surplus ones are cut, so that both lists can share one index.
        radii.resize(counts.size());
        for (size_t group = 0; group < counts.size(); ++group)
            spreads.insert(spreads.end(), std::max(counts[group], 0), radii[group] / GlobalConstants::CellSizeUnit);
        return spreads;
    }

    // A bomb still searching for a target is revealed on the way, and the search goes on behind
    // it. The first object that can be struck ends it.
    MapObject* GetTarget(int64_t time, Int2 cell) override {
        for (const Ref<MapObject>& object : BuildingsNow()) {
            if (!object->CoordIsInsideObject(cell, /*strict=*/true)) continue;
            if (CanBeStruck(*object)) return object.get();
            if (object->GetObjectType() == MapObjectType::Bomb && object->ObjStateIs<SearchingForTargetState>())
                RevealBomb(time, *object);
        }
        return nullptr;
    }
};

class BarrierAirStrikePerk : public AirStrikePerk {
    // There is no direct hit on a building here, only the splash.
    void StrikeCell(int64_t time, Int2 cell) override { DealSplashDamageForDefenders(time, cell); }

    void OnPerkDeployed(int64_t time) override {
        AirStrikePerk::OnPerkDeployed(time);
        ShowPlan();
    }

    void AfterInstantiate() override { // The model may come after the cast.
        AirStrikePerk::AfterInstantiate();
        ShowPlan();
    }

    void ShowPlan() {
        auto* view = ControllerAs<BarrierAirStrikePerkViewController>();
        // The flag comes last in the condition, so it is set only once both the view and the plan
        // are there. Until then a later call can still show the plan.
        if (!view || TimePairCoords.empty() || std::exchange(_planShown, true)) return;
        // This counts back from the first strike to the start of the plan: 1700 - 200 - 500 =
        // 1000.
        view->PerkDeployed(TimePairCoords.front().At - AttackSpeed() - ActivationTime(), TimePairCoords);
    }

    bool _planShown = false;
};

static const Registered<AirSpotPerk> registeredAirSpotPerk;
static const Registered<AirStrikePerk> registeredAirStrikePerk;
static const Registered<CarpetBombPerk> registeredCarpetBombPerk;
static const Registered<BarrierAirStrikePerk> registeredBarrierAirStrikePerk;

} // namespace orvanta
