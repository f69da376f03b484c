#pragma once

#include "visuals/controllers/EffectsControllerWithAnimator.h"

namespace orvanta {

// This is the pool that a dead bug leaves.
class ZergBugPerkViewController : public EffectsControllerWithAnimator {
public:
    void SetupPerkTime(int32_t lifeTime); // It counts in milliseconds.
};

} // namespace orvanta
