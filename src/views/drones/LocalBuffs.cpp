/*
 * Keeps the received buffs in order of arrival and works the totals out anew after a real change,
 * answering with the difference from the totals before.
 */
#include "views/drones/LocalBuffs.h"

namespace orvanta {

LocalBuffs::Percents LocalBuffs::Add(const Ref<LocalBuffData>& buff) {
    if (std::ranges::find(_buffs, buff) != _buffs.end()) return {};
    _buffs.push_back(buff);
    return Recalculate();
}

LocalBuffs::Percents LocalBuffs::Remove(const Ref<LocalBuffData>& buff) {
    if (std::erase(_buffs, buff) == 0) return {};
    return Recalculate();
}

LocalBuffs::Percents LocalBuffs::Recalculate() {
    Percents totals;
    std::set<std::string_view> counted;
    for (const Ref<LocalBuffData>& buff : _buffs) {
        if (counted.insert(buff->BuffId).second) totals[buff->FieldName] += buff->BuffPercent;
    }
    Percents changes = totals;
    // A property that has lost its last buff starts here at 0, so 5 before becomes a change of -5.
    for (const auto& [field, before] : _buffEffect) changes[field] -= before;
    _buffEffect = std::move(totals);
    return changes;
}

} // namespace orvanta
