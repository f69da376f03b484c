/*
 * Passes the removal of a scene object on to an owner, with the metadata given to Initialize.
 */
#include "visuals/effects/DestroyNotifier.h"

#include "visuals/controllers/ViewSteps.h"

namespace orvanta {

void DestroyNotifier::Initialize(Handle<RefCounted> parent, Value metadata) {
    _itemToNotify = parent;
    _metadata = std::move(metadata);
}

void DestroyNotifier::OnRemoved() {
    // The cast gives null if the owner is gone or isn't an IDestroyNotifiable; then nothing is
    // called.
    if (auto* owner = dynamic_cast<IDestroyNotifiable*>(std::exchange(_itemToNotify, {}).Get()))
        owner->DestroyCalled(GetSceneObject(), _metadata);
}

static const AllRegistered<DestroyNotifier> registered;

} // namespace orvanta
