/*
 * Grades overheating in three steps, held as the numbers 0 to 2.
 */
#pragma once

namespace orvanta {

enum class OverheatLevel : int32_t { no_over_heat = 0, overheat1 = 1, overheat2 = 2 };

} // namespace orvanta
