#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

// The view of a summoner shows each summons.
class ISummonUnitDeploy {
public:
    virtual void PlayVfxEffectOnSummonUnitDeploy() = 0;

protected:
    ~ISummonUnitDeploy() = default;
};

} // namespace orvanta
