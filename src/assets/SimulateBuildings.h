#pragma once

#include "assets/SimulateBase.h"

namespace orvanta {

class SimulateBuildings : public SimulateBase { // one building at a time on an empty map
public:
    SimulateBuildings(SimulateType type, const SimulateServices& services, const SimulateOptions& options);
    std::string_view WorldTextPath() const override { return "Prewarm/world_prewarm_building"; }

protected:
    int32_t Count() const override { return static_cast<int32_t>(_codes.size()); }
    Task<bool> Show(ISimulatedBattle& battle, int32_t index, CancellationToken token) override;
    virtual void AddSecondForm(Dictionary& record) const = 0;
    virtual bool HasSecondForm(int32_t classId) const = 0;
    virtual Task<> Watch(ISimulatedBattle& battle, Ref<ISimulatedEntity> building, CancellationToken token) = 0;

private:
    std::vector<std::string> _codes;
    bool _isSecond = false; // the building is shown in its other form
};

class SimulateDefences final : public SimulateBuildings { // shot at by two attackers, then brought down
public:
    using SimulateBuildings::SimulateBuildings;

protected:
    Task<> Prepare(ISimulatedBattle& battle, CancellationToken token) override;
    void AddSecondForm(Dictionary& record) const override { record.Set("attack_ground", 1); }
    bool HasSecondForm(int32_t classId) const override { return classId == 18100; }
    Task<> Watch(ISimulatedBattle& battle, Ref<ISimulatedEntity> building, CancellationToken token) override;

private:
    std::vector<std::pair<Ref<ISimulatedEntity>, Int2>> _attackers; // each with its place
};

class SimulateBaseBuildings final : public SimulateBuildings { // as at home, idle and at work
public:
    using SimulateBuildings::SimulateBuildings;

protected:
    Task<> Prepare(ISimulatedBattle& battle, CancellationToken token) override;
    void AddSecondForm(Dictionary& record) const override { record.Set("state", 3); }
    bool HasSecondForm(int32_t classId) const override;
    Task<> Watch(ISimulatedBattle& battle, Ref<ISimulatedEntity> building, CancellationToken token) override;
};

class SimulateShips final : public SimulateBase { // the player's ship, plain and with its cards
public:
    SimulateShips(const SimulateServices& services, const SimulateOptions& options);
    std::string_view WorldTextPath() const override { return "Prewarm/world_prewarm_building"; }

protected:
    int32_t Count() const override { return static_cast<int32_t>(_codes.size() + _cards.size()); }
    Task<bool> Show(ISimulatedBattle& battle, int32_t index, CancellationToken token) override;

private:
    std::vector<std::string> _codes;
    std::vector<CardHero> _cards;
};

} // namespace orvanta
