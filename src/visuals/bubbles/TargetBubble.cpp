#include "visuals/bubbles/TargetBubble.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<TargetBubble> registered;

TargetBubble::~TargetBubble() = default;

} // namespace orvanta
