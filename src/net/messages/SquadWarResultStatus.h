/*
 * Gives a war's outcome a number that rises from loss to win.
 */
#pragma once

namespace orvanta {

enum class SquadWarResultStatus : int32_t { LOST = 0, TIE = 1, WON = 2 };
BOOST_DESCRIBE_ENUM(SquadWarResultStatus, LOST, TIE, WON)

} // namespace orvanta
