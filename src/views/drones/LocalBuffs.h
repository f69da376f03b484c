#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

namespace orvanta {

// A bonus in percent on one property, given by an object nearby. Two are the same buff only when they are one object.
class LocalBuffData : public RefCounted {
public:
    LocalBuffData(std::string buffId, std::string fieldName, int32_t buffPercent)
        : BuffId(std::move(buffId))
        , FieldName(std::move(fieldName))
        , BuffPercent(buffPercent) {}

    const std::string BuffId, FieldName;
    const int32_t BuffPercent;
};

// The local buffs that one map object receives. Buffs of one id never add up: the first one received counts.
class LocalBuffs {
public:
    using Percents = OrderedMap<std::string, int32_t>; // by property

    // Both tell by how much the total of each property has changed. They tell nothing when the list stays the same.
    Percents Add(const Ref<LocalBuffData>& buff);
    Percents Remove(const Ref<LocalBuffData>& buff);
    int32_t GetBuffPercent(std::string_view fieldName) const { return _buffEffect.Get(fieldName, 0); }

private:
    Percents Recalculate();

    Percents _buffEffect;
    std::vector<Ref<LocalBuffData>> _buffs;
};

} // namespace orvanta
