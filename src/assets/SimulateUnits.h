#pragma once

#include "assets/SimulateBase.h"

namespace orvanta {

class SimulateUnits : public SimulateBase { // units, heroes and heroes that wear a card, as attackers
public:
    SimulateUnits(const SimulateServices& services, const SimulateOptions& options);
    std::string_view WorldTextPath() const override { return "Prewarm/benchmark"; }
    std::vector<std::string> BlackList() const override { return {"asteroid", "40100.1.damage", "kit_foam_vfx"}; }

protected:
    int32_t Count() const override { return static_cast<int32_t>(_units.size() + _cards.size()); }
    Task<> Prepare(ISimulatedBattle& battle, CancellationToken token) override;
    Task<bool> Show(ISimulatedBattle& battle, int32_t index, CancellationToken token) override;

private:
    void ListOne();
    void ListClass();
    void ListAll();
    Task<> Fell(Ref<ISimulatedEntity> unit, std::string entity, CancellationToken token);
    float PauseAfter(SimulatedKind kind) const;

    std::vector<int32_t> _units;
    std::vector<CardHero> _cards; // shown after the units
};

} // namespace orvanta
