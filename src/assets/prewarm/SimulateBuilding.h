/*
 * Declares the simulations that show buildings and ships. SimulateBuildingBase holds the list of
 * codes and the common course of Show, and leaves three questions to its subclasses: whether a
 * class has a second form, how the record then differs, and what happens to the building once it
 * stands. The battle and home branches answer them differently, and their final subclasses change
 * only the list. Ships follow SimulateBase directly, because they are added and removed in another
 * way.
 */
#pragma once

#include "assets/prewarm/SimulateBase.h"

namespace orvanta {

class SimulateBuildingBase : public SimulateBase { // one building at a time on an empty map
public:
    // Takes the finished list, so a subclass can choose its codes before the base is built.
    SimulateBuildingBase(const SimulateServices& services, std::vector<std::string> codes)
        : SimulateBase(services)
        , _building(std::move(codes)) {}
    std::string_view WorldTextPath() const override { return "Prewarm/world_prewarm_building"; }

protected:
    // The one or the class that the options name; none: the whole family is wanted.
    static std::optional<std::vector<std::string>> Named(const SimulateServices& services,
                                                         const SimulateOptions& options);
    int32_t Count() const override { return static_cast<int32_t>(_building.size()); }
    Task<bool> Show(Ref<ISimulatedBattle> battle, int32_t index, CancellationToken token) override;
    // Called only for the second showing, on a record whose common fields are already filled.
    virtual void AddSecondForm(Dictionary& record) const = 0;
    // Asked after the first showing has been added, with the class that the entity itself reports.
    virtual bool HasSecondForm(int32_t classId) const = 0;
    // Has to clear the building before it ends, as the next one is placed on the same cell.
    virtual Task<> ReceiveDamageBuilding(Ref<ISimulatedBattle> battle, Ref<ISimulatedEntity> building,
                                         CancellationToken token) = 0;

private:
    // In the order of showing; Run's index points into it, so it must not change during a run.
    std::vector<std::string> _building;
    // Lives on between two calls of Show, which is how the repeated call knows that it is the
    // second.
    bool _isSecond = false; // the building is shown in its other form
};

class SimulateBuilding : public SimulateBuildingBase { // in a battle: shot at by two attackers, then brought down
public:
    using SimulateBuildingBase::SimulateBuildingBase;
    SimulateBuilding(const SimulateServices& services, const SimulateOptions& options);

protected:
    std::string_view StartText() const override { return "Prewarm Make List: Start, building count = {0}"; }
    Task<> Start(Ref<ISimulatedBattle> battle, CancellationToken token) override;
    void AddSecondForm(Dictionary& record) const override { record.Set("attack_ground", 1); }
    // This class is shown twice, the second time with attack_ground set.
    bool HasSecondForm(int32_t classId) const override { return classId == 18100; }
    Task<> ReceiveDamageBuilding(Ref<ISimulatedBattle> battle, Ref<ISimulatedEntity> building,
                                 CancellationToken token) override;

private:
    // The place is kept because a bomb draws the attackers to the centre and they must return.
    std::vector<std::pair<Ref<ISimulatedEntity>, Int2>> _unitsForBuilding; // each with its place
};

class SimulateStatueBuilding final : public SimulateBuilding {
public:
    SimulateStatueBuilding(const SimulateServices& services, const SimulateOptions& options);
};

class SimulateBuilderBuilding : public SimulateBuildingBase { // as at home, idle and at work
public:
    using SimulateBuildingBase::SimulateBuildingBase;
    SimulateBuilderBuilding(const SimulateServices& services, const SimulateOptions& options);

protected:
    std::string_view StartText() const override { return "Prewarm Make List: Start, builder building count = {0}"; }
    Task<> Start(Ref<ISimulatedBattle> battle, CancellationToken token) override;
    // Replaces the 2 that Show has written.
    void AddSecondForm(Dictionary& record) const override { record.Set("state", 3); }
    bool HasSecondForm(int32_t classId) const override;
    Task<> ReceiveDamageBuilding(Ref<ISimulatedBattle> battle, Ref<ISimulatedEntity> building,
                                 CancellationToken token) override;
};

// Differs from its base only in the codes for the whole family; one building or a class is chosen
// in the same way.
class SimulateBuilderFactory final : public SimulateBuilderBuilding {
public:
    SimulateBuilderFactory(const SimulateServices& services, const SimulateOptions& options);
};

class SimulateBuilderObstacle final : public SimulateBuilderBuilding {
public:
    SimulateBuilderObstacle(const SimulateServices& services, const SimulateOptions& options);
};

class SimulateShipBuilding final : public SimulateBase { // the player's ship, plain and with its cards
public:
    enum class EShipType : int32_t { Ship = 0, Card = 1, ShipWithCard = 2 };
    struct SimulateOptionsForShip : SimulateOptions {
        // Read for a class or the whole family, not for a single code.
        EShipType ShipType = EShipType::ShipWithCard;
        // Read only when Type is Class and cards are wanted. Code plays no part in that case.
        std::string CardClassCode;
    };

    SimulateShipBuilding(const SimulateServices& services, const SimulateOptionsForShip& options);
    std::string_view WorldTextPath() const override { return "Prewarm/world_prewarm_building"; }

protected:
    std::string_view StartText() const override { return "Prewarm Make List: Start, ship building count = {0}"; }
    // Show relies on this sum: indices below the number of ships are ships, the rest are cards.
    int32_t Count() const override { return static_cast<int32_t>(_building.size() + _cardsHeroes.size()); }
    Task<bool> Show(Ref<ISimulatedBattle> battle, int32_t index, CancellationToken token) override;

private:
    std::vector<std::string> _building;
    // Each entry carries the ship's code as HeroCode, and its class and code become the skin and
    // skin_code of the ship record.
    std::vector<CardHero> _cardsHeroes;
};

} // namespace orvanta
