/*
 * Ties each command to its name and adds the parameters its rules read and the values callers ask
 * for afterwards. Prices come either from the changes of a dry run or, through Written, from
 * parameters that the rules filled in, so both kinds need a run first. Only RearmAllAction can
 * tell its price without a command object. Parameter keys are part of the contract with the rules
 * and have to match them letter by letter.
 */
#pragma once

#include "sync/commands/Command.h"

// Commands that keep the base's defences ready, and those for statues and drones.

namespace orvanta {

class RearmAction : public ObjectCommand<"rearm"> { // a bomb
public:
    using ObjectCommand::ObjectCommand;
    Ref<CostValueType> RearmCost() const;
};

class RearmAllCost : public RefCounted { // what a script answers into
public:
    ~RearmAllCost() override;
    // Overwrites the earlier answer; amounts are not added up.
    void AddCost(std::string resourceName, int32_t amount);

    std::string resource;
    int32_t cost = 0;
    // Only AddCost is described for reflection, under its C++ name; the two fields are left out.
    BOOST_DESCRIBE_CLASS(RearmAllCost, (), (AddCost), (), ())
};

class RearmAllAction : public GlobalCommand<"rearm_all"> {
public:
    // Static, as the script needs nothing from a command; the result is never null.
    static Ref<CostValueType> RearmAllCost();
};

class RechargeAction : public ObjectCommand<"recharge"> {
public:
    using ObjectCommand::ObjectCommand;
    Ref<CostValueType> RechargeCost() const;
    // Stays 0 if the last dry run changed no recharges.
    int32_t Energy() const; // recharges gained
};

class RechargeAllAction : public ObjectCommand<"recharge_all"> {
public:
    using ObjectCommand::ObjectCommand;
    // Reads 0 until the rules have written "total_cost", so 0 can also mean that nothing has run.
    int32_t Cost() const { return Written("total_cost"); }
};

class ReloadAction : public ObjectCommand<"reload"> { // a tower with a limited number of shots
public:
    using ObjectCommand::ObjectCommand;
    int32_t ResourceNeeded() const { return Written("res_needed"); }
};

class RepairAction : public ObjectCommand<"repair"> {
public:
    // The 0 passed on is the command's time, which callers of this constructor cannot choose.
    RepairAction(int32_t code, int32_t state, int32_t objectId, int32_t newCode) // what it becomes
        : ObjectCommand(code, state, objectId, 0, {{"new_code", newCode}}) {}
    Ref<CostValueType> RepairCost() const;
};

class CreateAction : public ObjectCommand<"create"> { // a statue, in the tech laboratory
public:
    CreateAction(int32_t code, int32_t state, int32_t objectId, int32_t statue_code)
        : ObjectCommand(code, state, objectId, 0, {{"statue_code", statue_code}}) {}
    Ref<CrystalCost> Cost() const;
    // Counted from the command's own time; 0 without a change of "at" on the map.
    int32_t BuildTime() const; // seconds
};

class DeployAction : public ObjectCommand<"deploy"> { // puts the statue onto the map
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
    // Never negative, and read from this statue's change alone.
    int32_t BoostPeriod() const; // seconds
};

class StatueReclaimAction : public ObjectCommand<"statue_reclaim"> {
public:
    using ObjectCommand::ObjectCommand;
    Ref<CrystalCost> Cost() const;
};

// The constructor does not ask for the perk, so it has to be added before the command runs.
class SetBarrierPerkAction : public ObjectCommand<"set_barrier_perk"> { // the caller adds "perk_code"
    using ObjectCommand::ObjectCommand;
};

class ConnectDroneToHeroAction : public ObjectCommand<"connect_drone"> {
public:
    // The drone and the hero come before the usual code, state and object id. All five are
    // int32_t, so arguments in the wrong order still compile.
    ConnectDroneToHeroAction(int32_t droneClassId, int32_t heroId, int32_t code, int32_t state, int32_t objectId)
        : ObjectCommand(code, state, objectId, 0, {{"droneClassId", droneClassId}, {"heroId", heroId}}) {}
};

class DisconnectDroneToHeroAction : public ObjectCommand<"disconnect_drone"> {
public:
    DisconnectDroneToHeroAction(int32_t droneClassId, int32_t code, int32_t state, int32_t objectId)
        : ObjectCommand(code, state, objectId, 0, {{"droneClassId", droneClassId}}) {}
};

} // namespace orvanta
