/*
 * Ranks class ids by their place in the list of hero ids, and sorts lists of anything that has a
 * class id by that rank.
 */
#pragma once

#include "config/ClassIds.h"

namespace orvanta {

class UIHelper { // the order in which heroes are shown
public:
    static std::span<const int32_t> GetHeroIds() { return GlobalConstants::HeroesClassIds::IdsList; }
    static int32_t GetSortedHeroesIndex(int32_t classId) { // -1 for who is no hero
        const std::span<const int32_t> ids = GetHeroIds();
        const auto found = std::ranges::find(ids, classId);
        return found == ids.end() ? -1 : int32_t(found - ids.begin());
    }
    // Ids outside the list have rank -1 and so come before the heroes; items of equal rank keep
    // their order. The rank is searched for at each comparison, which suits short lists.
    template <class T> static std::vector<T> GetSortedHeroes(std::vector<T> source, const auto& classIdGetter) {
        std::ranges::stable_sort(source, {}, [&](const T& item) { return GetSortedHeroesIndex(classIdGetter(item)); });
        return source;
    }
};

} // namespace orvanta
