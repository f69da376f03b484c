#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class WebGLCopyAndPaste : public Component {}; // the clipboard of web pages

} // namespace orvanta
