#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class WebGLCopyAndPaste : public Component {};

} // namespace orvanta
