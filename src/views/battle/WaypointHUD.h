#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class WaypointHUD : public Component {}; // shows the camera's waypoints

} // namespace orvanta
