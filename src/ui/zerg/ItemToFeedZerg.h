#pragma once

#include "ui/army/AvailableTechnologyItem.h"

namespace orvanta {

// Describes units of one kind, which a zerg can be fed with.
class ItemToFeedZerg : public AvailableTechnologyItem {
public:
    enum class States : int32_t { None = 0, Deselected, Selected, Locked };
    States State{};
};

} // namespace orvanta
