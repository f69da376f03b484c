#pragma once

#include "sync/commands/Command.h"

// Commands for the buildings of the player's base. Try them dry first: the readers tell what the dry run found.

namespace orvanta {

class BuildAction : public ObjectCommand<"build"> {
public:
    // `dryOnly`: checks whether there is room, whatever it is told to do.
    BuildAction(int32_t code, int32_t objectId, int32_t x, int32_t y, int32_t newId, int32_t check_cc_lvl = 0,
                bool dryOnly = false, int32_t factory_id = -1);
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override;
    Ref<CostValueType> BuildCost() const;

private:
    bool _dryOnly;
};

class BuildObstAction : public ObjectCommand<"build_obst"> { // an obstacle that grows on a free cell
public:
    BuildObstAction(int32_t code, int32_t objectId, int32_t x, int32_t y, int32_t at)
        : ObjectCommand(code, 0, objectId, at, {{"x", x}, {"y", y}}) {}
};

class BuildGalacticPortAction : public GlobalCommand<"build_galactic_port"> {};

class MoveAction : public ObjectCommand<"move"> {
public:
    MoveAction(int32_t code, int32_t objectId, int32_t x, int32_t y)
        : ObjectCommand(code, AnyState, objectId, 0, {{"x", x}, {"y", y}}) {}
};

class RotateObjAction : public ObjectCommand<"rotate"> {
    using ObjectCommand::ObjectCommand;
};

class SellAction : public ObjectCommand<"sell"> {
public:
    using ObjectCommand::ObjectCommand;
    Ref<CostValueType> SellCost() const; // what the player gets
};

class UpgradeAction : public ObjectCommand<"upgrade"> {
public:
    UpgradeAction(int32_t code, int32_t state, int32_t objectId)
        : ObjectCommand(code, state, objectId, 0, {{"find_match_enable", 1}}) {}
    Ref<CostValueType> UpgradeCost() const;
    Ref<CostValueType> GetUpgradeCost() const; // as the rules name it, else as they change it
};

class Upgrade2Action : public UpgradeAction {
public:
    using UpgradeAction::UpgradeAction;
    std::string_view ActionName() const override { return "upgrade2"; }
};

class UpgradeCC_CannonAction : public UpgradeAction { // the command center's
public:
    UpgradeCC_CannonAction(int32_t code, int32_t state) : UpgradeAction(code, state, GlobalObjectId) {}
    std::string_view ActionName() const override { return "upgrade_cc_cannon"; }
};

class CollectAction : public ObjectCommand<"collect"> { // what a collector has gathered
public:
    CollectAction(int32_t code, int32_t state, int32_t objectId, int32_t at = 0)
        : ObjectCommand(code, state, objectId, at, {{"support_new_collect", 1}}) {}
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override;
    std::string ExecuteCheckLimit(); // whether the storages take it; dry
    std::string ExecuteNoLimit();
    Ref<CostValueType> CollectValue() const;
    int32_t OutValue() const; // what the collector holds afterwards
    bool CantCollectAll() const { return Written("upgrade_storages") == 1; }

private:
    bool _hasRunDry = false;
};

class GatherAction : public ObjectCommand<"gather"> { // clears an obstacle
public:
    using ObjectCommand::ObjectCommand;
    Ref<CostValueType> GatherCost() const;
};

class BoostAction : public ObjectCommand<"boost"> {
public:
    using ObjectCommand::ObjectCommand;
    Ref<CostValueType> BoostCost() const;
    int32_t SpiceNeeded() const;
    int32_t BoostPeriod() const; // seconds
};

class FinishNowAction : public ObjectCommand<"finish_now"> {
public:
    using ObjectCommand::ObjectCommand;
    int32_t SpiceNeeded() const { return Written("spice_needed", 1); }
    int32_t TotalTime() const { return Written("total_time", 1); } // seconds
};

class SwitchAction : public ObjectCommand<"switch"> {
    using ObjectCommand::ObjectCommand;
};

class CancelAction : public ObjectCommand<"cancel"> { // what the object is busy with
    using ObjectCommand::ObjectCommand;
};

class OnFinishAction : public ObjectCommand<"on_finish"> { // the object's time has come; `at`: when
    using ObjectCommand::ObjectCommand;
};

class UpdateHarvestTimeAction : public ObjectCommand<"update_harvest_time"> {
    using ObjectCommand::ObjectCommand;
};

class SetObjModule : public GlobalCommand<"set_obj_module"> {
public:
    SetObjModule(int32_t objId, int32_t cardClassId, int32_t slot)
        : GlobalCommand({{"obj_id", objId}, {"card_class", cardClassId}, {"slot", slot}}) {}
};

class ResetObjModule : public GlobalCommand<"reset_module"> {
public:
    ResetObjModule(int32_t objId, int32_t slot) : GlobalCommand({{"obj_id", objId}, {"slot", slot}}) {}
};

class LevelUpAction : public GlobalCommand<"level_up"> { // the player's
public:
    explicit LevelUpAction(int32_t at) : GlobalCommand({}, at) {}
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override;
};

class SeeObjAction : public GlobalCommand<"see_obj"> { // the player has seen a new kind of object
public:
    explicit SeeObjAction(int32_t objClass) : GlobalCommand({{"obj_class", objClass}}) {}
};

class SeeUnlockBuildingAction : public GlobalCommand<"see_unlock_building"> {
public:
    explicit SeeUnlockBuildingAction(int32_t classId) : GlobalCommand({{"class_id", classId}}) {}
};

} // namespace orvanta
