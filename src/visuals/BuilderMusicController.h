#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class BuilderMusicController : public Component {}; // music of the base

} // namespace orvanta
