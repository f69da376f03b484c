#pragma once

namespace orvanta {

// The world stores a resource under its name here.
enum class ResourceType : int32_t {
    none = 0,
    builders = 1,
    uranium = 2,
    minerals = 3,
    spice = 4,
    currency = 5,
    energy = 6,
    gold_ore = 7,
    dark_matter = 8,
    larva = 9,
    ornament = 10,
    zo_coins = 11
};
BOOST_DESCRIBE_ENUM(ResourceType, none, builders, uranium, minerals, spice, currency, energy, gold_ore, dark_matter,
                    larva, ornament, zo_coins)

} // namespace orvanta
