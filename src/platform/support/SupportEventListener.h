#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class SupportEventListener : public Component {}; // opens the support form on its gesture

} // namespace orvanta
