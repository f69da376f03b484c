/*
 * Addresses production requests to a factory or laboratory by its code, state and object id, with
 * the unit or slot as a parameter. Some classes answer questions too: a cost, the time left, or
 * the effect of a sacrifice, read from the outcome of a run or a dry run. UnitsInQueue stands
 * apart, since it is static and looks at the world without running a command.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "features/zerg/ZergForgeBuffName.h"
#include "sync/commands/Command.h"

// Commands for factories, laboratories and the units they make.

namespace orvanta {

class OrderAction : public ObjectCommand<"order"> { // one more unit
public:
    OrderAction(int32_t code, int32_t state, int32_t objectId, int32_t unitClassId)
        : ObjectCommand(code, state, objectId, 0, {{"unit_class_id", unitClassId}}) {}
    // Looks at minerals, uranium and gold ore; spice is not among them.
    Ref<CostValueType> OrderCost() const;

    using UnitCounts = std::vector<std::pair<int32_t, int32_t>>; // class and count
    // Empty when the factory produces nothing, so check before taking the first entry.
    static UnitCounts UnitsInQueue(int32_t factoryId);           // the one in production first
};

class CancelUnitAction : public ObjectCommand<"cancel_unit"> {
public:
    CancelUnitAction(int32_t code, int32_t state, int32_t objectId, int32_t index) // of the queue's slot
        : ObjectCommand(code, state, objectId, 0, {{"index", index}}) {}
};

// The three figures below are outputs of the command. A dry run is enough to learn them, as the
// player's status command does for each working factory.
class FinishProductionNow : public ObjectCommand<"finish_production_now"> {
public:
    using ObjectCommand::ObjectCommand;
    int32_t SpiceNeeded() const { return Written("spice_needed"); }
    int32_t TotalTime() const { return Written("total_time_real"); }    // seconds
    int32_t TotalTimeLimit() const { return Written("time_to_limit"); } // until there is no room for more units
};

// The using-declaration stands in the private part, but inherited constructors keep the access
// they have in the base, so this does not hide them. The same holds for the similar classes below.
class StopProductionAction : public ObjectCommand<"stop_production"> { // of a factory that has no room for its units
    using ObjectCommand::ObjectCommand;
};

class ResumeProductionAction : public ObjectCommand<"resume_production"> {
    using ObjectCommand::ObjectCommand;
};

class RemoveUnitFromFactoryAction : public ObjectCommand<"remove_unit_from_factory"> {
public:
    // Accepts the factory in any state. The key is unit_code here, while OrderAction sends
    // unit_class_id, so the two numbers should not be swapped.
    RemoveUnitFromFactoryAction(int32_t code, int32_t objectId, int32_t unitCode, int32_t unitsCount)
        : ObjectCommand(code, AnyState, objectId, 0, {{"unit_code", unitCode}, {"units_to_remove", unitsCount}}) {}
};

class ResetFactoryReinforceAction : public ObjectCommand<"reset_factory_reinforce"> {
    using ObjectCommand::ObjectCommand;
};

class UpgradeUnitAction : public ObjectCommand<"upgrade_unit"> { // a laboratory's research
public:
    UpgradeUnitAction(int32_t code, int32_t state, int32_t objectId, int32_t classId)
        : ObjectCommand(code, state, objectId, 0, {{"unit_class_id", classId}}) {}
};

class CancelUpgradeUnitAction : public ObjectCommand<"cancel_upgrade_unit"> {
    using ObjectCommand::ObjectCommand;
};

class AddUnitsToUpgrade : public GlobalCommand<"add_units_upgrade"> {}; // the laboratory's

// In the genetic laboratory

class SacrificeUnitAction : public ObjectCommand<"sacrifice_unit"> {
public:
    // Holds differences by buff and not totals, so an entry can be negative. A buff that did not
    // change may be missing.
    struct SarificeData {
        OrderedMap<ZergForgeBuffName, int32_t> Change;
    };

    // The unit's class goes out as unit_class, not as unit_class_id like in the order and upgrade
    // commands.
    SacrificeUnitAction(int32_t geneticLabCode, int32_t geneticLabObjectId, int32_t cellIndex, int32_t unitClassId)
        : ObjectCommand(geneticLabCode, AnyState, geneticLabObjectId, 0,
                        {{"cell_index", cellIndex}, {"unit_class", unitClassId}}) {}
    // Uses the changes of a dry run while there are no real ones. When the changes touch no buff,
    // the result is present with an empty Change.
    std::optional<SarificeData> GetSarificeData() const; // none before the first run
};

class ClearCellAction : public ObjectCommand<"clear_cell"> {
public:
    // The index means the same cell_index that SacrificeUnitAction sends, and here no unit has to
    // be named.
    ClearCellAction(int32_t geneticLabCode, int32_t geneticLabObjectId, int32_t cellIndex)
        : ObjectCommand(geneticLabCode, AnyState, geneticLabObjectId, 0, {{"cell_index", cellIndex}}) {}
};

class AddUnitExpAction : public ObjectCommand<"_add_unit_exp"> {
public:
    AddUnitExpAction(int32_t geneticLabCode, int32_t geneticLabObjectId, int32_t unitExp)
        : ObjectCommand(geneticLabCode, AnyState, geneticLabObjectId, 0, {{"unit_exp", unitExp}}) {}
};

} // namespace orvanta
