#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class OrvantaPassHelper {
public:
    static inline Ref<Dictionary> TokenAcceptedDelayedActionData; // runs when the season begins
    static Dictionary* GetPassConfig(int32_t ccLevel, bool golden, int32_t seasonId);
};

} // namespace orvanta
