#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class BattleMusicController : public Component {}; // music of battles

} // namespace orvanta
