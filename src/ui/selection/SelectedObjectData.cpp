/*
 * Decides whether two descriptions of an action button would look alike enough to keep the shown
 * buttons, and which text style a cost gets.
 */
#include "ui/selection/SelectedObjectData.h"

#include "model/world/CostValueType.h"
#include "model/world/ResourceType.h"

namespace orvanta {

bool SelectedObjectData::Equals(const SelectedObjectData& other) const {
    const auto compared = [](const SelectedObjectData& one) {
        return std::tie(one.ClassId, one.actionName, one.IsHidden, one.energy, one.additionalText1, one.additionalText2,
                        one.additionalText3, one.additionalText4, one.progressText, one.iconId, one.InventoryIconId,
                        one.InventoryActionIconId, one.disabled);
    };
    // Progress within 0.01 counts as equal, so 0.500 and 0.505 don't cause a rebuild, while -1 and
    // 0 do.
    return compared(*this) == compared(other) && std::abs(progress - other.progress) < 0.01f &&
           std::abs(timeProgress - other.timeProgress) < 0.01f;
}

SelectedObjectData::TextStyle SelectedObjectData::GetTextStyleForUserResources(ResourceType resource, int32_t cost) {
    using enum ResourceType;
    // Other resources are never checked against the stock and count as available.
    const bool isCounted = resource == uranium || resource == minerals || resource == spice || resource == gold_ore;
    return isCounted && !CostValueType::EnoughResources(resource, cost) ? TextStyle::unavailable : TextStyle::available;
}

} // namespace orvanta
