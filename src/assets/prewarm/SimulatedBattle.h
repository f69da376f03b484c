#pragma once

#include "core/Int2.h"
#include "engine/base/Task.h"
#include "engine/base/Value.h"

namespace orvanta {

enum class SimulatedKind : int32_t { Unit, Perk, Drone, Bullet, Building, Bomb, Decoration }; // the last cannot be hurt

class ISimulatedEntity : public RefCounted { // what stands in the battle to be watched
public:
    virtual SimulatedKind Kind() const = 0;
    virtual int32_t ClassId() const = 0;
    virtual int32_t HP() const = 0;
    virtual bool IsDestroyed() const = 0;
    virtual void ReceiveDamage(int32_t damage) = 0;
    virtual Task<> Deployed(CancellationToken token) = 0; // a unit comes down from its ship
    virtual void StayAlive() = 0;
    virtual void MoveTo(Int2 cell) = 0;
    virtual void Attack(ISimulatedEntity& attacker) = 0; // a defence takes it for its target; others do nothing
    virtual void Clear() = 0;                            // off the map, with ruins, plates and view
};

struct SimulatedUnit {
    int32_t Code = 0, SkinClass = 0, SkinCode = 0;
    Int2 Cell;
    int32_t DelayMs = 0; // until it is deployed
};

// What a run of the simulation does to the battle that it was given. The battle view offers it.
class ISimulatedBattle : public RefCounted {
public:
    virtual void KeepBaseAlive() = 0; // command centre and walls, so that no unit ends the battle
    virtual bool AddShip(const Ref<Dictionary>& ship) = 0;
    virtual void RemoveShip() = 0;
    virtual Ref<ISimulatedEntity> AddUnit(const SimulatedUnit& unit) = 0; // none: unknown
    virtual Task<Ref<ISimulatedEntity>> AddObject(Ref<Dictionary> record, int32_t objectId) = 0;
    virtual bool KillAllUnits() = 0; // false: there was none
    virtual bool KillAllDefenderUnits() = 0;
};

} // namespace orvanta
