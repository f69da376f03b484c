#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class OrvantaPassHelper {
public:
    static Dictionary* GetPassConfig(int32_t ccLevel, bool golden, int32_t seasonId);
};

} // namespace orvanta
