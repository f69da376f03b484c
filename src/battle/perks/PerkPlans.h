// What the views of some perks ask of them.
#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class Unit;
struct AtCoordPair;

class IPerkWithPlannedStrikes {
public:
    virtual const std::vector<AtCoordPair>& PlannedStrikes() const = 0;

protected:
    ~IPerkWithPlannedStrikes() = default;
};

class IPerkWithGatheredUnits {
public:
    virtual const std::vector<Ref<Unit>>& GatheredUnits() const = 0;

protected:
    ~IPerkWithGatheredUnits() = default;
};

} // namespace orvanta
