#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SquadWarV2Tool : public ToolBase { // It is the root tool of the second kind of squad war.
public:
    inline static std::optional<int32_t> ClaimedSquadExp; // The last battle has brought it.
};

} // namespace orvanta
