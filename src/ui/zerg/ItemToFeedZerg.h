#pragma once

#include "ui/army/AvailableTechnologyItem.h"

namespace orvanta {

class ItemToFeedZerg : public AvailableTechnologyItem { // units of one kind, which a zerg can be fed with
public:
    enum class States : int32_t { None = 0, Deselected, Selected, Locked };
    States State{};
};

} // namespace orvanta
