#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class BackplatePlatformViewController : public EffectsControllerBase { // the platform on which a building flies
public:
    Task<> OnLiftUpTask(Vector3 in_startPoint, CancellationToken in_token);
    Task<> OnLiftDownTask(Vector3 in_destination, CancellationToken in_token);
};

} // namespace orvanta
