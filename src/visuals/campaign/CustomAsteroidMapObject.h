#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class CustomAsteroidMapObject : public Component { // something beside the base that is no object of the world
public:
    void Clear();
};

} // namespace orvanta
