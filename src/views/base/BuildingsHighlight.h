#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class BuildingsHighlight : public Component {}; // marks buildings

} // namespace orvanta
