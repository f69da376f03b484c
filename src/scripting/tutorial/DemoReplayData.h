#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class DemoReplayData { // a battle that the tutorial shows
public:
    int32_t Length = 0;
    Ref<Dictionary> ToReplayData() const; // unit key to its deployments
};

} // namespace orvanta
