#pragma once

#include "assets/prewarm/SimulateBase.h"

namespace orvanta {

// Shows units, heroes and heroes that wear a card, as attackers.
class SimulateUnit final : public SimulateBase {
public:
    enum class EUnitType : int32_t { Unit = 0, Hero = 1, CardHero = 2, CardHeroWithHero = 3, Perk = 4 };
    struct SimulateOptionsForUnits : SimulateOptions {
        EUnitType UnitType = EUnitType::Unit;
        std::string CardClassCode;
        // Seconds between the units, unless lists are written.
        float DelayBetween = 0;
        // Seconds until the first unit, and for a perk's effects.
        float AfterShip = 3, AfterPerk = 30;
    };

    SimulateUnit(const SimulateServices& services, const SimulateOptionsForUnits& options);
    std::string_view WorldTextPath() const override { return "Prewarm/benchmark"; }
    std::vector<std::string> BlackList() const override { return {"asteroid", "40100.1.damage", "kit_foam_vfx"}; }

protected:
    std::string_view StartText() const override { return "Prewarm Make List: Start, units count = {0}"; }
    int32_t Count() const override { return static_cast<int32_t>(_units.size() + _cardsHeroes.size()); }
    Task<> Start(Ref<ISimulatedBattle> battle, CancellationToken token) override;
    Task<bool> Show(Ref<ISimulatedBattle> battle, int32_t index, CancellationToken token) override;

private:
    void SetupOneUnit(const SimulateOptionsForUnits& options);
    void SetupOneClassUnit(const SimulateOptionsForUnits& options);
    void SetupAllUnits(EUnitType type);
    Task<> ReceiveDamage(Ref<ISimulatedEntity> unit, CancellationToken token);

    std::vector<int32_t> _units;
    // The cards are shown after the units.
    std::vector<CardHero> _cardsHeroes;
    // The last pause follows each unit; 0 stands for as long as its effects may need.
    float _afterShip, _afterPerk, _pause;
};

} // namespace orvanta
