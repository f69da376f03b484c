#pragma once

#include "battle/buildings/TimePeriod.h"

namespace orvanta {

class Transform;

struct EnginesScaler { // the flames of one group of a harvester's engines
    std::vector<Handle<Transform>> Transforms;

    void SetFlamesScale(float scale);
    Task<> ChangeFlameScale(float scale, TimePeriod period, CancellationToken cancel); // its owner outlives `cancel`

    float _lastScale = 0;
};
BOOST_DESCRIBE_STRUCT(EnginesScaler, (), (Transforms))

} // namespace orvanta
