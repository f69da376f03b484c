#pragma once

#include "sync/commands/Command.h"

// Commands that keep the base's defences ready, and those for statues and drones.

namespace orvanta {

// Rearms a bomb.
class RearmAction : public ObjectCommand<"rearm"> {
public:
    using ObjectCommand::ObjectCommand;
    Ref<CostValueType> RearmCost() const;
};

// A script answers into this object.
class RearmAllCost : public RefCounted {
public:
    ~RearmAllCost() override;
    void AddCost(std::string resourceName, int32_t amount);

    std::string resource;
    int32_t cost = 0;
    BOOST_DESCRIBE_CLASS(RearmAllCost, (), (AddCost), (), ())
};

class RearmAllAction : public ObjectCommand<"rearm_all"> {
public:
    using ObjectCommand::ObjectCommand;
    static Ref<CostValueType> RearmAllCost();
};

class RechargeAction : public ObjectCommand<"recharge"> {
public:
    using ObjectCommand::ObjectCommand;
    Ref<CostValueType> RechargeCost() const;
    // Gives the recharges gained.
    int32_t Energy() const;
};

class RechargeAllAction : public ObjectCommand<"recharge_all"> {
public:
    using ObjectCommand::ObjectCommand;
    int32_t Cost() const { return Written("total_cost"); }
};

// Reloads a tower with a limited number of shots.
class ReloadAction : public ObjectCommand<"reload"> {
public:
    using ObjectCommand::ObjectCommand;
    int32_t ResourceNeeded() const { return Written("res_needed"); }
};

class RepairAction : public ObjectCommand<"repair"> {
public:
    // The new code is that of the object it becomes.
    RepairAction(int32_t code, int32_t state, int32_t objectId, int32_t newCode)
        : ObjectCommand(code, state, objectId, 0, {{"new_code", newCode}}) {}
    Ref<CostValueType> RepairCost() const;
};

// Creates a statue in the tech laboratory.
class CreateAction : public ObjectCommand<"create"> {
public:
    CreateAction(int32_t code, int32_t state, int32_t objectId, int32_t statue_code)
        : ObjectCommand(code, state, objectId, 0, {{"statue_code", statue_code}}) {}
    Ref<CrystalCost> Cost() const;
    // Counts seconds.
    int32_t BuildTime() const;
};

// Puts the statue onto the map.
class DeployAction : public ObjectCommand<"deploy"> {
public:
    DeployAction(int32_t code, int32_t state, int32_t objectId, int32_t x, int32_t y, int32_t new_id)
        : ObjectCommand(code, state, objectId, 0, {{"x", x}, {"y", y}, {"new_id", new_id}}) {}
};

class ReclaimAction : public ObjectCommand<"reclaim"> {
public:
    using ObjectCommand::ObjectCommand;
    Ref<CrystalCost> Cost() const;
};

class StatueBoostAction : public ObjectCommand<"statue_boost"> {
public:
    using ObjectCommand::ObjectCommand;
    Ref<CrystalCost> BoostCost() const;
    // Counts seconds.
    int32_t BoostPeriod() const;
};

class StatueReclaimAction : public ObjectCommand<"statue_reclaim"> {
public:
    using ObjectCommand::ObjectCommand;
    Ref<CrystalCost> Cost() const;
};

// The caller adds "perk_code".
class SetBarrierPerkAction : public ObjectCommand<"set_barrier_perk"> {
    using ObjectCommand::ObjectCommand;
};

class ConnectDroneToHeroAction : public ObjectCommand<"connect_drone"> {
public:
    ConnectDroneToHeroAction(int32_t droneClassId, int32_t heroId, int32_t code, int32_t state, int32_t objectId)
        : ObjectCommand(code, state, objectId, 0, {{"droneClassId", droneClassId}, {"heroId", heroId}}) {}
};

class DisconnectDroneToHeroAction : public ObjectCommand<"disconnect_drone"> {
public:
    DisconnectDroneToHeroAction(int32_t droneClassId, int32_t code, int32_t state, int32_t objectId)
        : ObjectCommand(code, state, objectId, 0, {{"droneClassId", droneClassId}}) {}
};

} // namespace orvanta
