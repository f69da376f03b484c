#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class DeepIntegrationObject : public Component {}; // a partner's object on the asteroid map

} // namespace orvanta
