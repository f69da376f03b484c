#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class PauseManager : public Component {}; // pause, focus, the back key and the way out

} // namespace orvanta
