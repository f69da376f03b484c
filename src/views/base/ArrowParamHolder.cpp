/*
 * Draws many arrows through a single particle system. Once CreateArrowVfx has fetched the system
 * and a sample particle, the caller writes arrows 1 to n with AddParticle and hands them over with
 * ApplayBufferToParticleSystem(n). Until then, or if loading failed, handing over does nothing.
 */
#include "views/base/ArrowParamHolder.h"

#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

ArrowParamHolder::ArrowParamHolder() = default;
ArrowParamHolder::~ArrowParamHolder() = default;

Task<> ArrowParamHolder::CreateArrowVfx(CancellationToken cancellation, std::string effectName) {
    VfxInstantiateProperties effect;
    effect.Name = std::move(effectName);
    effect.Type = ObjectPrefabType::Unknown;
    effect.UseAutoDisable = false;
    effect.ForceDelete = true;
    _holderVfx = co_await VfxInstantiateHelper::CreateVFXHolderAsync(effect, cancellation);
    if (!_holderVfx || !_holderVfx->ObjWptr) co_return;
    auto* particles = _holderVfx->ObjWptr->GetComponent<ParticleSystem>();
    if (!particles) co_return;
    _gameObjVfx = _holderVfx->ObjWptr;
    _referencePS = particles;
    // Restarted and made to emit one, the system has a live particle for GetParticles to copy as
    // the sample.
    particles->Stop();
    particles->Play();
    particles->Emit(1);
    particles->GetParticles({&_particleRef, 1});
    // What was written while the effect loaded has no look.
    _particleBuffer.clear();
}

void ArrowParamHolder::AddParticle(int32_t in_newArrowCount, const Vector3& position, const Vector3& rotation,
                                   int32_t meshIndex) {
    const auto count = static_cast<size_t>(in_newArrowCount);
    // The buffer grows to a power of two: arrow 5 makes it 8 long, the new slots being copies of
    // the sample. The count must be at least 1, since arrow n lives at n - 1.
    if (_particleBuffer.size() < count) _particleBuffer.resize(std::bit_ceil(count), _particleRef);
    Particle& particle = _particleBuffer[count - 1];
    particle.Position = position;
    particle.Rotation3D = rotation;
    particle.MeshIndex = meshIndex;
}

void ArrowParamHolder::AddParticle(int32_t in_newArrowCount, const Vector3& position, const Vector3& rotation,
                                   float remainingLifetime, int32_t meshIndex) {
    AddParticle(in_newArrowCount, position, rotation, meshIndex);
    _particleBuffer[in_newArrowCount - 1].RemainingLifetime = remainingLifetime;
}

void ArrowParamHolder::ApplayBufferToParticleSystem(int32_t particleCount) {
    // The count must not exceed the slots written since loading.
    if (_referencePS) _referencePS->SetParticles(std::span(_particleBuffer).first(particleCount));
}

void ArrowParamHolder::Dispose() {
    VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(_holderVfx);
}

} // namespace orvanta
