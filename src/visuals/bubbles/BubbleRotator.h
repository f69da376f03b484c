#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class BubbleRotator : public RefCounted { // orders and sizes the bubbles over the map after each move of the camera
public:
    void Clear(); // forgets all of them
};

} // namespace orvanta
