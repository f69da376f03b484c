/*
 * Picks how long an effect is shown: a positive override wins, then the component's own value,
 * then 1 for an effect without the component.
 */
#include "visuals/effects/LifetimeHolder.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<LifetimeHolder> registered;

LifetimeHolder::~LifetimeHolder() = default;

float LifetimeHolder::GetLifetime(const SceneObject& effect, float overrideLifetime) {
    if (overrideLifetime > 0) return overrideLifetime;
    const LifetimeHolder* holder = effect.GetComponent<LifetimeHolder>();
    return holder ? holder->Lifetime : 1;
}

} // namespace orvanta
