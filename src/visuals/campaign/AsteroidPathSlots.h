#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class AsteroidPathSlots : public RefCounted { // the ring of places at which paths reach an asteroid
public:
    void HoldSlotByIndex(int32_t in_index);
    void ReleaseSlotByIndex(int32_t in_index);
};

} // namespace orvanta
