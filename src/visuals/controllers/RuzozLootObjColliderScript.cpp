/*
 * Passes a hit on to the touch handlers with the reward type, or returns false when there are
 * none.
 */
#include "visuals/controllers/RuzozLootObjColliderScript.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<RuzozLootObjColliderScript> registered;

RuzozLootObjColliderScript::~RuzozLootObjColliderScript() = default;

bool RuzozLootObjColliderScript::OnHit() {
    if (!OnTouch.HasHandlers()) return false;
    OnTouch(MissionReward(rewardType));
    return true;
}

} // namespace orvanta
