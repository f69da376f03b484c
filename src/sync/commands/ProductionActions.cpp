/*
 * Reads production results back: the cost of an order, the units queued in a factory, and the
 * buffs changed by a sacrifice. The queue comes straight from the world model, while the other two
 * come from what a command changed.
 */
#include "sync/commands/ProductionActions.h"

#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"

namespace orvanta {

Ref<CostValueType> OrderAction::OrderCost() const {
    return Spent({ResourceType::minerals, ResourceType::uranium, ResourceType::gold_ore});
}

OrderAction::UnitCounts OrderAction::UnitsInQueue(int32_t factoryId) {
    const auto get = [id = IntKey(factoryId)](std::string_view key) {
        return StaticDependenciesHolder::LibModel->Get(WorldSections::Map, id, key);
    };
    // Nothing is queued when both at and stopped are 0, or when line is 0. A stopped factory still
    // reports its units.
    if ((get("at") == 0 && get("stopped") == 0) || get("line") == 0) return {};
    UnitCounts units{{get("out"), 1}};
    // The end is exclusive: a_start 2 and a_end 4 read the slots a_2 and a_3, with their counts
    // under a_2counter and a_3counter.
    for (int32_t slot = get("a_start"), end = get("a_end"); slot < end; ++slot) {
        const std::string key = "a_" + std::to_string(slot);
        const int32_t unitClass = get(key), count = get(key + "counter");
        if (unitClass == units.front().first)
            units.front().second = count + 1;
        else
            units.emplace_back(unitClass, count);
    }
    return units;
}

std::optional<SacrificeUnitAction::SarificeData> SacrificeUnitAction::GetSarificeData() const {
    const orvanta::Changes& changes = Changes() ? *Changes() : DryChanges;
    if (!Changes() && changes.empty()) return {};
    SarificeData data;
    for (const Ref<ChangeValue>& change : changes) {
        const auto buff = EnumNamed<ZergForgeBuffName>(change->Name);
        // Stores the difference and not the new value: a buff going from 10 to 12 is recorded as
        // 2.
        if (change->Class == "ruzoz_cells" && buff) data.Change.Set(*buff, change->Value - change->OldValue);
    }
    return data;
}

} // namespace orvanta
