#pragma once

#include "engine/base/Describe.h"
#include "engine/draw/particles/Particles.h"
#include "visuals/animation/ParticleBuffer.h"

namespace orvanta {

// Small components that trigger, copy or clear the particles of an effect.

class ParticlesSubEmitterSpawner : public Component { // each living particle triggers once in a round, in turn
public:
    ~ParticlesSubEmitterSpawner() override;
    void OnEnable() override { Clear(); }
    void OnFrame() override;

    Handle<ParticleSystem> Ps;
    std::vector<int32_t> SubEmitters{0};
    float DelayBetweenSpawns = 0.55f; // seconds of a round
    bool InitialSpawn = false;

    void Clear();

private:
    ParticleBuffer _buffer;
    int32_t _beganInFrame = 0;
    bool _hasBegun = false;
    size_t m_currentParticleToSpawnFrom = 0;
    float m_timeSinceLastSpawn = 0;

    BOOST_DESCRIBE_CLASS(ParticlesSubEmitterSpawner, (Component), (Ps, SubEmitters, DelayBetweenSpawns, InitialSpawn),
                         (), ())
};

class ParticleRingExplosion : public Component { // particles fly apart in a ring
public:
    ~ParticleRingExplosion() override;

    int32_t ParticleCount = 20;
    float RandomAngleInDegrees = 10, RandomVelocityK = 0.1f, RandomSizeK = 0.1f;

    void StartParticleExplosion();

    BOOST_DESCRIBE_CLASS(ParticleRingExplosion, (Component),
                         (ParticleCount, RandomAngleInDegrees, RandomVelocityK, RandomSizeK, StartParticleExplosion),
                         (), ())
};

// Steps the system beside it while the game stands still.
class UnscaledTimeSingleParticleController : public Component {
public:
    ~UnscaledTimeSingleParticleController() override;
    void OnEnable() override;
    void OnFrame() override;

    void SetParticleIsSimulate(bool simulate) { m_particleIsSimulate = simulate; }

private:
    bool m_particleIsSimulate = true;

    BOOST_DESCRIBE_CLASS(UnscaledTimeSingleParticleController, (Component), (), (), ())
};

class CloneParticlesState : public Component { // one system shows the particles of another
public:
    ~CloneParticlesState() override;
    void OnLateFrame() override { PsTarget->SetParticles(_buffer.Read(*PsSource)); }
    void OnDisable() override;

    Handle<ParticleSystem> PsSource, PsTarget;

private:
    ParticleBuffer _buffer;

    BOOST_DESCRIBE_CLASS(CloneParticlesState, (Component), (PsSource, PsTarget), (), ())
};

class ForceClearParticleOnEnable : public Component { // so that a pooled effect comes back empty
public:
    ~ForceClearParticleOnEnable() override;
    void OnDisable() override;

    BOOST_DESCRIBE_CLASS(ForceClearParticleOnEnable, (Component), (), (), ())
};

class ForceClearTrailOnEnable : public Component {
public:
    ~ForceClearTrailOnEnable() override;
    void OnDisable() override;

    BOOST_DESCRIBE_CLASS(ForceClearTrailOnEnable, (Component), (), (), ())
};

} // namespace orvanta
