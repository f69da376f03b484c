#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class InfoItemData : public RefCounted { // A zerg's card is about this.
public:
    int32_t Code = 0;
    int32_t CellId = 0;
    bool PlacedInCell() const;
};

} // namespace orvanta
