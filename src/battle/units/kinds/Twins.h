#pragma once

#include "battle/units/UnitTargeted.h"

namespace orvanta {

// A kind that can also defend is a template over its base: `Unit` for the attacker, `UnitTargeted` for its twin.
template <class Base> constexpr bool IsDefendingTwin = std::is_base_of_v<UnitTargeted, Base>;

} // namespace orvanta
