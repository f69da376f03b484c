#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class ParticleSystem;

class ParticlesPositions : public Component { // It emits particles at places that come and go.
public:
    Handle<ParticleSystem> ps;
    void AddPlace(Transform* transform, uint32_t placeID, bool withEmit);
    void RemovePlace(uint32_t placeID, bool withCleanup);
};

} // namespace orvanta
