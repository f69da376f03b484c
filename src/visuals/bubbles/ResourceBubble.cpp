#include "visuals/bubbles/ResourceBubble.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ResourceBubble> registered;

ResourceBubble::~ResourceBubble() = default;

} // namespace orvanta
