/*
 * Builds the command behind an inventory item from its configuration, and turns the results of
 * sales and card upgrades into cost values. CreateAction looks the item up, merges the parameters,
 * then picks global or object addressing for one BasicAction. The cost methods read what a command
 * produced, so the command has to run first.
 */
#include "sync/commands/InventoryActions.h"

#include "config/ConfigQueryHelpers.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "model/world/CostValueType.h"
#include "sync/commands/BasicAction.h"

namespace orvanta {

using enum ResourceType;

Ref<CostValueType> InventorySellAction::SellCost() const {
    return GainedToWorld({minerals, uranium, gold_ore, spice});
}

Ref<ActionBase> InventoryActionBuilder::CreateAction(int32_t inventoryCode, int32_t code, int32_t state,
                                                     int32_t objectId, const Dictionary* params) {
    const Dictionary* item = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigInventoryByCode(inventoryCode);
    if (!item) {
        zoLog::Error("InventoryActionBuilder", "inventoryConfig is null. code = " + std::to_string(inventoryCode));
        return nullptr;
    }
    const auto parameters = New<Dictionary>();
    parameters->Set("inventory_item_code", inventoryCode);
    if (params)
        for (const auto& [key, value] : *params) parameters->Set(key, value);
    // The key "p1" names a parameter, and "v1" is its value.
    for (const char number : {'1', '2', '3', '4'}) {
        // The pair is set after the caller's parameters, and a blank name skips it. With p1
        // "count" and v1 "5", the command gets count as the text "5".
        const std::string key = (*item)[std::string{'p', number}].ToText();
        if (!key.empty()) parameters->Set(key, (*item)[std::string{'v', number}].ToText());
    }
    const std::string name = (*item)["action"].ToText();
    // An item with cc_action set drops the caller's code, object and state in favour of the global
    // ones.
    if (DictionaryUtils::GetBoolOrDefault(item, "cc_action", false)) {
        return New<BasicAction>(ActionBase::GlobalCode, ActionBase::GlobalObjectId, ActionBase::AnyState, parameters,
                                name);
    }
    return New<BasicAction>(code, objectId, state, parameters, name);
}

Ref<CostValueType> UpgradeCardAction::UpgradeCost() const {
    // A name that matches no resource gives none as the type, while the cost is kept.
    const auto resource = EnumNamed<ResourceType>((*Parameters)["_resource"].ToText());
    return New<CostValueType>(Written("_cost"), resource.value_or(none));
}

} // namespace orvanta
