/*
 * Numbers the shop's categories from Supply = 0 to None = 8, so a zero-initialised category is
 * Supply and not None.
 */
#pragma once

namespace orvanta {

enum class ShopCategory : int32_t { Supply, Resources, Decorations, Army, Defences, Specials, Shield, Drones, None };
BOOST_DESCRIBE_ENUM(ShopCategory, Supply, Resources, Decorations, Army, Defences, Specials, Shield, Drones, None)

} // namespace orvanta
