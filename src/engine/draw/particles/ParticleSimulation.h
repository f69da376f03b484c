// What a particle system does over time.
#pragma once

#include "engine/draw/particles/Particles.h"

namespace orvanta {

// A small generator of its own, so that no picture disturbs what the rules draw. The same seed gives the same numbers.
class ParticleRandom {
public:
    explicit ParticleRandom(uint32_t seed) : _state(seed * 747796405u + 2891336453u) {}
    uint32_t Next() {
        _state = _state * 747796405u + 2891336453u;
        const uint32_t word = (_state >> (_state >> 28 & 15)) ^ _state;
        return word * 277803737u;
    }
    float Unit() { return static_cast<float>(Next() >> 8) / 16777216.0f; }
    float Between(float low, float high) { return low + (high - low) * Unit(); }

private:
    uint32_t _state;
};

class ParticleSimulation {
public:
    enum class Phase : uint8_t { Stopped, Playing, Paused };

    explicit ParticleSimulation(ParticleSystem& system);

    void Play();
    void Pause();
    void Stop();
    void Clear() { Particles.clear(); }
    void Restart(); // from time 0, without particles
    void Advance(float seconds);
    void Simulate(float seconds, bool restart);
    void Emit(const EmitParameters& parameters, int32_t count);

    ParticleSystem::MainSettings Main;
    ParticleSystem::EmissionSettings Emission;
    ParticleSystem::ShapeSettings Shape;
    ParticleSystem::LifetimeSettings OverLifetime;
    ParticleSystem::SheetSettings Sheet;
    ParticleSystem::CollisionSettings Collision;
    std::vector<Handle<ParticleSystem>> SubEmitters;
    std::vector<Particle> Particles; // in order of birth
    Phase State = Phase::Stopped;
    float Time = 0; // below 0: the start delay is running

    Matrix4 ToWorld() const;   // from the simulation space
    Matrix4 FromShape() const; // from the emitter's shape into the simulation space
    float WorldScale() const;  // of sizes

private:
    struct Birth {
        Vector3 Place, Way;
    };
    void UseDelay();
    void Age(float seconds);
    void GiveBirth(float from, float to); // times within one cycle
    void SkipCycles(float& seconds);
    float LongestLife() const;
    Birth FindBirth();
    Birth FindBirthOnSurface();
    void Collide(Particle& particle, std::span<const Vector4> spheres) const;
    std::span<const Vector4> FindSpheres() const;

    ParticleSystem& _system;
    ParticleRandom _random;
    float _owed = 0; // shares of particles still to be born
    bool _awaitsDelay = false;
    Ref<Mesh> _surface; // of the body it is emitted from, as it stood in that frame
    int32_t _surfaceFrame = -1;
};

} // namespace orvanta
