#pragma once

#include "battle/buildings/TimePeriod.h"

namespace orvanta {

class Transform;

// The flames of one group of a harvester's engines.
struct EnginesScaler {
    std::vector<Handle<Transform>> Transforms;

    void SetFlamesScale(float scale);
    // The owner outlives `cancel`.
    Task<> ChangeFlameScale(float scale, TimePeriod period, CancellationToken cancel);

    float _lastScale = 0;
};
BOOST_DESCRIBE_STRUCT(EnginesScaler, (), (Transforms))

} // namespace orvanta
