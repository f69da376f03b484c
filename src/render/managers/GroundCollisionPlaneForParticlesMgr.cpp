/*
 * Creates one scene object on first request, keeps it across scenes and returns its transform,
 * making another if the handle has become none.
 */
#include "render/managers/GroundCollisionPlaneForParticlesMgr.h"

#include "engine/scene/Transform.h"

namespace orvanta {

Transform& GroundCollisionPlaneForParticlesMgr::CollisionPlane() {
    if (!_tr) {
        SceneObject& plane = SceneObject::Create("GroundCollisionPlaneForParticles(GENERATED)");
        plane.KeepAcrossScenes();
        _tr = &plane.GetTransform();
    }
    return *_tr;
}

} // namespace orvanta
