#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class InsectorRefuelingBubbleActivator : public Component { // It tells over the insector ship when it is refuelled.
public:
    void ShowBubble();
};

} // namespace orvanta
