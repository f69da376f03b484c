/*
 * Names the phases of a squad war, numbered from 0.
 */
#pragma once

namespace orvanta {

enum class SquadWarState : int32_t { none, searching, preparing, active, results };
BOOST_DESCRIBE_ENUM(SquadWarState, none, searching, preparing, active, results)

} // namespace orvanta
