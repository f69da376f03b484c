#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class DroneWorkerViewController : public EffectsControllerBase { // the looks of a builder
public:
    void PlayWorkAnimation();
};

} // namespace orvanta
