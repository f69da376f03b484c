/*
 * Works out the prices, gains and durations that the commands for defences and statues report.
 * Most are read from the changes of the command's last dry run and are null or 0 without one. The
 * price of rearming everything is the exception: a Lua script calculates it and answers into an
 * object lent to it.
 */
#include "sync/commands/DefenceActions.h"

#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "model/world/CostValueType.h"
#include "model/world/CrystalCost.h"
#include "scripting/lua/LuaHelper.h"

namespace orvanta {

using enum ResourceType;

Ref<CostValueType> RearmAction::RearmCost() const {
    return SpentFromWorld({minerals, uranium, gold_ore});
}

RearmAllCost::~RearmAllCost() = default;

// Each call replaces the answer, so after several calls only the last resource and amount count.
void RearmAllCost::AddCost(std::string resourceName, int32_t amount) {
    resource = std::move(resourceName);
    cost = amount;
}

Ref<CostValueType> RearmAllAction::RearmAllCost() {
    // The qualified name is needed, since inside this method RearmAllCost means the method itself.
    const auto answer = New<orvanta::RearmAllCost>();
    StaticDependenciesHolder::LuaHelper->CallFunction("zo.getCostBombAndCardRechargeAll",
                                                      LuaHelper::Twice(LendToScript(*answer)));
    const auto resource = EnumNamed<ResourceType>(answer->resource);
    // An unknown or missing resource name gives a price of 0 minerals, so the result is never
    // null.
    return resource ? New<CostValueType>(answer->cost, *resource) : New<CostValueType>(0, minerals);
}

Ref<CostValueType> RechargeAction::RechargeCost() const {
    return Spent({minerals, uranium, gold_ore});
}

// The object's id is not compared, so the change may belong to any object on the map.
static Ref<ChangeValue> FirstOnMap(const Changes& changes, std::string_view name) {
    return changes.FindChange(
        [name](const ChangeValue& each) { return each.Class == WorldSections::Map && each.Name == name; });
}

int32_t RechargeAction::Energy() const {
    const Ref<ChangeValue> change = FirstOnMap(DryChanges, "recharges");
    return change ? change->Value - change->OldValue : 0;
}

Ref<CostValueType> RepairAction::RepairCost() const {
    return SpentFromWorld({minerals, uranium, gold_ore});
}

Ref<CrystalCost> CreateAction::Cost() const {
    return SpentCrystals();
}

int32_t CreateAction::BuildTime() const {
    const Ref<ChangeValue> change = FirstOnMap(DryChanges, "at");
    // The changed "at" is a point in time: 1600 for a command at 1000 means 600 seconds.
    return change ? change->Value - At : 0;
}

Ref<CrystalCost> ReclaimAction::Cost() const {
    return SpentCrystals();
}

Ref<CrystalCost> StatueBoostAction::BoostCost() const {
    return SpentCrystals();
}

int32_t StatueBoostAction::BoostPeriod() const {
    const Ref<ChangeValue> change = DryChanges.FindChange(WorldSections::Map, IntKey(ObjectId), "at");
    // Looks only at this statue, and a time already past counts as 0.
    return change ? std::max(change->Value - At, 0) : 0;
}

Ref<CrystalCost> StatueReclaimAction::Cost() const {
    return SpentCrystals();
}

} // namespace orvanta
