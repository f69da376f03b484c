#pragma once

namespace orvanta {

enum class SquadType : int32_t { open = 0, invite_only = 1, closed = 2 }; // who may join
BOOST_DESCRIBE_ENUM(SquadType, open, invite_only, closed)

} // namespace orvanta
