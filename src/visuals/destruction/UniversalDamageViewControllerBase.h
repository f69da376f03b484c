#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class UniversalDamageViewControllerBase : public Component {}; // moves a model when it is hit

} // namespace orvanta
