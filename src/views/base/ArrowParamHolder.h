#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/draw/particles/Particles.h"

namespace orvanta {

class VfxHolder;

// One particle effect that draws upgrade arrows, and the buffer in which its particles are written each frame.
class ArrowParamHolder : public RefCounted {
public:
    ArrowParamHolder();
    ~ArrowParamHolder() override;

    Task<> CreateArrowVfx(CancellationToken cancellation, std::string effectName);
    // Both set particle number `in_newArrowCount`, counted from 1.
    void AddParticle(int32_t in_newArrowCount, const Vector3& position, const Vector3& rotation, int32_t meshIndex);
    void AddParticle(int32_t in_newArrowCount, const Vector3& position, const Vector3& rotation,
                     float remainingLifetime, int32_t meshIndex);
    void ApplayBufferToParticleSystem(int32_t particleCount);
    void Dispose();

private:
    Ref<VfxHolder> _holderVfx;
    Handle<SceneObject> _gameObjVfx;
    Handle<ParticleSystem> _referencePS;
    Particle _particleRef; // gives every particle what the arrows do not set
    std::vector<Particle> _particleBuffer;
};

} // namespace orvanta
