#pragma once

#include "engine/base/OrderedMap.h"
#include "model/world/ResourceType.h"

namespace orvanta {

class IntermediateBattleResultsBase {
public:
    struct Entity { // one counted building
        ResourceType type = ResourceType::none;
        int32_t resources_left = 0, resources_capacity = 0;
        int32_t hp_max = 0, hp_now = 0;
        BOOST_DESCRIBE_CLASS(Entity, (), (type, resources_left, resources_capacity, hp_max, hp_now), (), ())
    };
    using Entities = OrderedMap<int32_t, Entity>; // by map object id
};

class IntermediateBattleResults : public IntermediateBattleResultsBase {
public:
    static int32_t ComputeStars(int32_t damage_percents, bool cc_is_destroyed, bool one_star); // 0 to 5
};

} // namespace orvanta
