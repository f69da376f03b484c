#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class UICamera : public Component {}; // sees the interface

} // namespace orvanta
