#pragma once

#include "assets/prewarm/SimulateBase.h"

namespace orvanta {

class SimulateUnit final : public SimulateBase { // units, heroes and heroes that wear a card, as attackers
public:
    enum class EUnitType : int32_t { Unit = 0, Hero = 1, CardHero = 2, CardHeroWithHero = 3, Perk = 4 };
    struct SimulateOptionsForUnits : SimulateOptions {
        EUnitType UnitType = EUnitType::Unit;
        std::string CardClassCode;
        float DelayBetween = 0;              // seconds between units, unless lists are written
        float AfterShip = 3, AfterPerk = 30; // seconds until the first unit, and for a perk's effects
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
    std::vector<CardHero> _cardsHeroes;   // shown after the units
    float _afterShip, _afterPerk, _pause; // the last after each; 0: as long as its effects may need
};

} // namespace orvanta
