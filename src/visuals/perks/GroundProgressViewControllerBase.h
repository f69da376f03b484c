#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

// An area on the ground shows how long its perk still works. Times are seconds.
class GroundProgressViewControllerBase : public EffectsControllerBase {
public:
    void SetupPerkProgressTimeProp(float activationTime, float workTime, float timeToLiveAfterDestroy);
};

} // namespace orvanta
