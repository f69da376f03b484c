#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class TopCamera : public Component {}; // sees what lies over the interface

} // namespace orvanta
