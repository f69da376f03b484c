#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class DragonChangeTextureController : public Component { // the looks of the player's ship
public:
    void SetCheckMaterial() {} // Each look is a model of its own.
};

} // namespace orvanta
