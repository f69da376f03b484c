/*
 * Two components act when their effect object is enabled: one asks for a camera jolt from the
 * effect's position, the other gives the ground's collision plane to its particle systems.
 */
#include "visuals/effects/EffectTriggers.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/particles/Particles.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "render/managers/GroundCollisionPlaneForParticlesMgr.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<JoltObjectProperties> registeredJoltObjectProperties;
static const Registered<SetGroundCollisionPlane> registeredSetGroundCollisionPlane;

JoltObjectProperties::~JoltObjectProperties() = default;
SetGroundCollisionPlane::~SetGroundCollisionPlane() = default;

void JoltObjectProperties::OnFrame() {
    // The exchange withdraws the request before the camera is checked, so a frame without a game
    // camera drops the jolt instead of keeping it for later.
    if (std::exchange(_needSendJolt, false) && StaticDependenciesHolder::GameCamera)
        StaticDependenciesHolder::GameCamera->ViewControl()->AddNewJolt(effectTime, amplitude,
                                                                        GetTransform().Position());
}

void SetGroundCollisionPlane::OnEnable() {
    for (const Handle<ParticleSystem>& particles : ParticleSystemList)
        if (particles)
            particles->Collision().Planes[0] = &GroundCollisionPlaneForParticlesMgr::instance().CollisionPlane();
}

} // namespace orvanta
