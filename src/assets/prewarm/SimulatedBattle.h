#pragma once

#include "core/values/Int2.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

enum class SimulatedKind : int32_t { Unit, Perk, Drone, Bullet, Building, Bomb, Decoration }; // the last cannot be hurt

// What stands in the battle to be watched.
//
// Attack makes a building look for a target anew and turn to this attacker. A devastator raises its tower first; a
// phaser cannon shoots only at what comes closer, so the attacker goes to half its cell, rounded down.
class ISimulatedEntity : public RefCounted {
public:
    virtual SimulatedKind Kind() const = 0;
    virtual int32_t ClassId() const = 0;
    virtual int32_t HP() const = 0;
    virtual bool IsDestroyed() const = 0;
    virtual void ReceiveDamage(int32_t damage) = 0;       // from an attacker at (1, 1, 1), without splash
    virtual Task<> Deployed(CancellationToken token) = 0; // a unit comes down from its ship
    virtual void StayAlive() = 0;
    virtual void MoveTo(Int2 cell) = 0;
    virtual void Attack(ISimulatedEntity& attacker) = 0; // what has no weapon does nothing
    virtual void Clear() = 0;                            // off the map, with ruins, plates and view
};

struct SimulatedUnit {
    int32_t Code = 0, SkinClass = 0, SkinCode = 0;
    Int2 Cell;
    int32_t DelayMs = 0; // until it is deployed
};

// What a run of the simulation does to the battle that it was given. The battle view offers it.
//
// Units come as attackers whom no rule of deployment keeps away. Drones (codes 1 and 15, the latter a bot) belong to
// the command center: they hurry to their rally point and count as deployed there. A hero of class 6200 gets a range of
// 1 and a path map to match, or he would never move. AddObject puts the record alone on the opponent's map.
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
