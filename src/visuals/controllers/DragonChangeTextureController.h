#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class DragonChangeTextureController : public Component { // the looks of the player's ship
public:
    void SetCheckMaterial();
};

} // namespace orvanta
