#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class MapObject;

// The cannon shows a shot at each target of an attack.
class ICCWithAttackOnTargetsVC {
public:
    virtual void MakeShotsToTargets(const std::vector<Ref<MapObject>>& targets) = 0;

protected:
    ~ICCWithAttackOnTargetsVC() = default;
};

} // namespace orvanta
