#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class ParticleFadeByDistanceHelper : public Component { // Its particles have faded when they reach the target.
public:
    void SetupAndPlay(float distance);
};

} // namespace orvanta
