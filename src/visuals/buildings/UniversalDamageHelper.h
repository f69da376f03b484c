#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class UniversalDamageHelper : public Component { // It stands on an effect that shows damage.
public:
    void ParticleSystemEmissionOff();
};

} // namespace orvanta
