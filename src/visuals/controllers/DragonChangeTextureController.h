#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

// Changes the looks of the player's ship.
class DragonChangeTextureController : public Component {
public:
    void SetCheckMaterial() {} // Each look is a model of its own.
};

} // namespace orvanta
