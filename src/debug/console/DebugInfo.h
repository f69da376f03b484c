#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class DebugInfo : public Component { // the overlay of test builds
public:
    void Init();
};

} // namespace orvanta
