#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class RenderCamera : public Component {}; // draws objects into pictures

} // namespace orvanta
