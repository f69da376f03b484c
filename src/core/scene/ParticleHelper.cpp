/*
 * Turns a particle into the parameters for emitting more like it, either from a given particle or
 * from one that a system is made to emit, and switches a system's emission.
 */
#include "core/scene/ParticleHelper.h"

namespace orvanta {

EmitParameters ParticleHelper::GetReferenceParticleFromSystem(ParticleSystem& system) {
    Particle particle;
    // Cleared first so that the one particle read back is the one just emitted, and again
    // afterwards so that this sample is not left in the system.
    system.Clear();
    system.Emit(1);
    system.GetParticles({&particle, 1});
    system.Clear();
    return GetEmitParams(particle);
}

// Takes the starting colour, lifetime and size, not values changed during the particle's life.
EmitParameters ParticleHelper::GetEmitParams(const Particle& particle) {
    EmitParameters parameters;
    parameters.AngularVelocity = particle.AngularVelocity();
    parameters.AngularVelocity3D = particle.AngularVelocity3D;
    parameters.AxisOfRotation = particle.AxisOfRotation;
    parameters.Position = particle.Position;
    parameters.RandomSeed = particle.RandomSeed;
    parameters.Rotation = particle.Rotation();
    parameters.Rotation3D = particle.Rotation3D;
    parameters.StartColor = particle.StartColor;
    parameters.StartLifetime = particle.StartLifetime;
    parameters.StartSize = particle.StartSize();
    parameters.Velocity = particle.Velocity;
    return parameters;
}

void ParticleHelper::EnableEmission(ParticleSystem* system, bool value) {
    if (system != nullptr) {
        system->Emission().Enabled = value;
    }
}

} // namespace orvanta
