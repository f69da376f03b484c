#pragma once

#include "visuals/campaign/CustomAsteroidMapObject.h"

namespace orvanta {

class GalacticPortObject : public CustomAsteroidMapObject { // the port beside the base
public:
    void UpdateBubble();
};

} // namespace orvanta
