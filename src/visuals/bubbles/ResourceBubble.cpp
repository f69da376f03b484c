#include "visuals/bubbles/ResourceBubble.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ResourceBubble> registered;

ResourceBubble::~ResourceBubble() = default;

bool ResourceBubble::OnHit() {
    const ResourceTouchDelegate collect = OnResourceTouchCallback; // collecting may take it away
    if (!collect) return false;
    collect();
    return true;
}

} // namespace orvanta
