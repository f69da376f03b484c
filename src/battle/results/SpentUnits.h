#pragma once

#include <cstdint>

namespace orvanta {

// How many units of this code the running battle has used up, as the rules will count them. A medic is gone as soon as
// his apprentice takes over, but only falls with him.
int32_t SpentUnits(int32_t code);

} // namespace orvanta
