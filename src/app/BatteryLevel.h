#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class BatteryLevel : public Component {}; // how full the battery is

} // namespace orvanta
