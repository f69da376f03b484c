#include "visuals/bubbles/BubblesRotation.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<BubblesRotation> registered;

BubblesRotation::~BubblesRotation() = default;

} // namespace orvanta
