#pragma once

namespace orvanta {

// What the forge improves of the units of a zerg cell; the world stores it under these names.
enum class ZergForgeBuffName : int32_t { none = 0, dmg = 1, hp = 2, wall_x = 3, ms = 4, as = 5 };
BOOST_DESCRIBE_ENUM(ZergForgeBuffName, none, dmg, hp, wall_x, ms, as)

} // namespace orvanta
