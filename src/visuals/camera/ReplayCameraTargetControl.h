#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class ReplayCameraTargetControl : public Component {}; // what the replay camera follows

} // namespace orvanta
