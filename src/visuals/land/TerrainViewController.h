#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class LightingDescriptionHolder;

class TerrainViewController : public Component { // on the root of a land skin
public:
    LightingDescriptionHolder* LightingDescription() const; // none: the default
};

} // namespace orvanta
