#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class GuiVfxEffectController : public Component {}; // plays effects over the interface

} // namespace orvanta
