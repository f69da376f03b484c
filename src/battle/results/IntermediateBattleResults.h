#pragma once

#include "engine/base/OrderedMap.h"
#include "model/world/ResourceType.h"

namespace orvanta {

class IntermediateBattleResultsBase : public RefCounted {
public:
    struct Entity { // one counted building
        ResourceType type = ResourceType::none;
        int32_t resources_left = 0, resources_capacity = 0;
        int32_t hp_max = 0, hp_now = 0;
        BOOST_DESCRIBE_CLASS(Entity, (), (type, resources_left, resources_capacity, hp_max, hp_now), (), ())
    };
    using Entities = OrderedMap<int32_t, Entity>; // by map object id
    using Loot = std::array<int32_t, 3>;          // minerals, uranium, gold ore

    int32_t attacker_minerals_on_start = 0, attacker_uranium_on_start = 0, attacker_gold_ore_on_start = 0;
    int32_t attacker_minerals = 0, attacker_uranium = 0, attacker_gold_ore = 0;
    int32_t minerals_available = 0, uranium_available = 0, gold_ore_available = 0;
    int32_t minerals_earned = 0, uranium_earned = 0, gold_ore_earned = 0;
    int32_t stars = 0, shield_seconds = 0, damage_percent = 0;
    Ref<Dictionary> MapObjectsConfigOverrides;

    void Dispose();
    void Update();
    std::optional<Loot> UpdateResourcesForBuildingForDamage(int32_t id, int32_t hp_now);
    std::optional<Loot> GetResourcesLootForBuilding(int32_t id, int32_t hp_now);
};

class IntermediateBattleResults : public IntermediateBattleResultsBase {
public:
    static int32_t ComputeStars(int32_t damage_percents, bool cc_is_destroyed, bool one_star); // 0 to 5
};

} // namespace orvanta
