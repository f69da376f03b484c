#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class BadgeRTTController : public Component { // the squad's badge on its building
public:
    void RenderToTextureBadge() {} // The badge is part of the model.
};

} // namespace orvanta
