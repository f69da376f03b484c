/*
 * Builds the coloured texts of the army blocks and carries removal marks over to new records. Note
 * stores a class's count from a widget, and PutOn later writes it to fresh records of that class.
 */
#include "ui/army/ArmyBlockParts.h"

#include "engine/base/text/Format.h"
#include "model/world/CostValueType.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

std::string FillText(int32_t current, int32_t max) {
    // 5 of 5 gives "#G5##/#G5##", 3 of 5 gives "#R3##/5"; 0 of 0 counts as full.
    return Format(current >= max ? "#G{0}##/#G{1}##" : "#R{0}##/{1}", current, max);
}

std::string PriceText(const CostValueType& cost) {
    return cost.GetCostWithTag(/*checkEnoughResources=*/true, /*iconFromRight=*/true, /*showPlus=*/false);
}

bool RemovalMarks::AnyIn(const Units& units) {
    return std::ranges::any_of(units, [](const auto& unit) { return unit->ItemsToRemoveCount() > 0; });
}

void RemovalMarks::Note(const Value& widget) {
    const auto* item = widget.AsObject<UIScrollItem>();
    // Replaces the stored number and does not add to it, as the record already holds its total. A
    // widget with other data is ignored.
    if (const auto unit = item ? As<AvailableTechnologyItem>(item->ScrollItemData) : nullptr)
        _counts[unit->class_id] = unit->ItemsToRemoveCount();
}

void RemovalMarks::PutOn(const Units& units) const {
    auto left = _counts; // Only the first record of a class takes its mark.
    // Classes without a mark get 0, which also wipes older marks. The setter limits a mark to the
    // units the record has.
    for (const auto& unit : units) unit->SetItemsToRemoveCount(std::exchange(left[unit->class_id], 0));
}

} // namespace orvanta
