/*
 * Works out what part of a member's fame goes to the squad, from the rows of SquadFame in the
 * config. A place is looked up in the rows as sorted by rank, and GetFame applies the percentage
 * to an amount, together with a loyalty percentage. A lookup that isn't given a table reads the
 * config anew.
 */
#include "features/squad/LoyaltyHelper.h"

#include "config/ConfigLoader.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"

namespace orvanta {

LoyaltyHelper::Items LoyaltyHelper::GetFameToSquadItems() {
    Items items;
    const Dictionary* section = StaticDependenciesHolder::ConfigLoader->Section({"SquadFame"});
    if (!section) return items;
    for (const auto& [key, value] : *section) {
        const Dictionary* row = value.AsDictionary();
        if (!row) continue;
        // from_place goes on from the row before in the section's order, not by rank, so it has to
        // be set before the sort: places 3 and 10 give 1 to 3 and 4 to 10.
        items.push_back({.rank = DictionaryUtils::GetIntOrDefault(row, "code", 0),
                         .place = DictionaryUtils::GetIntOrDefault(row, "place", 0),
                         .fame_pct = DictionaryUtils::GetIntOrDefault(row, "fame_pct", 0),
                         .from_place = items.empty() ? 1 : items.back().place + 1});
    }
    std::ranges::stable_sort(items, {}, &SquadFameItem::rank);
    return items;
}

std::optional<SquadFameItem> LoyaltyHelper::GetSquadFameItem(int32_t placeInSquad, const Items* items) {
    const Items table = items ? *items : GetFameToSquadItems();
    // The first row by rank that reaches the place wins. When none does, the percentage is 0.
    const auto found = std::ranges::find_if(table, [&](const auto& item) { return item.place >= placeInSquad; });
    return found == table.end() ? std::nullopt : std::optional(*found);
}

int32_t LoyaltyHelper::GetFameToSquadPercentsBySquadMemberPlace(int32_t place) {
    const std::optional<SquadFameItem> item = GetSquadFameItem(place);
    return item ? item->fame_pct : 0;
}

int32_t LoyaltyHelper::GetFame(int32_t currentFame, int32_t loyaltyPercents, int32_t fameToSquadPercents) {
    const float share = static_cast<float>(loyaltyPercents) / 100 * static_cast<float>(currentFame) *
                        static_cast<float>(fameToSquadPercents) / 100;
    return static_cast<int32_t>(share);
}

} // namespace orvanta
