#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class BubbleRotator : public RefCounted {}; // orders and sizes the bubbles over the map after each move of the camera

} // namespace orvanta
