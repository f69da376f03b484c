#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class CCWithCannonModuleVC : public EffectsControllerBase { // the command center that carries a cannon
public:
    void ChangeModule(int32_t level, bool playIdle);
    void CheckScaffolding(bool isBuildingProgressNow, bool instant);
};

} // namespace orvanta
