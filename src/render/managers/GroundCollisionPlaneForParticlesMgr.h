#pragma once

#include "engine/scene/Fwd.h"
#include "render/managers/SubsystemMgrBase.h"

namespace orvanta {

class GroundCollisionPlaneForParticlesMgr : public SubsystemMgrBase<GroundCollisionPlaneForParticlesMgr> {
public:
    Transform& CollisionPlane(); // the ground on which all particles bounce

private:
    Handle<Transform> _tr;
};

} // namespace orvanta
