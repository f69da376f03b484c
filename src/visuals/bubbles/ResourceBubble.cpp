#include "visuals/bubbles/ResourceBubble.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ResourceBubble> registered;

ResourceBubble::~ResourceBubble() = default;

bool ResourceBubble::OnHit() {
    // The delegate is copied because collecting may take the bubble away.
    const ResourceTouchDelegate collect = OnResourceTouchCallback;
    if (!collect) return false;
    collect();
    return true;
}

} // namespace orvanta
