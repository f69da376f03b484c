/*
 * Raises OnTouch on a hit, and returns false instead when it has no handlers.
 */
#include "views/base/ObjectCollider.h"

#include "engine/scene/Fields.h"

namespace orvanta {

bool ObjectCollider::OnHit() {
    if (!OnTouch.HasHandlers()) return false;
    OnTouch();
    return true;
}

static const Registered<ObjectCollider> registered;

} // namespace orvanta
