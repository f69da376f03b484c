/*
 * Holds small components that act on particle systems and trails. The spawner walks through the
 * living particles and triggers sub-emitters from them at even pauses; the ring explosion emits
 * one particle and multiplies it into a circle. Another steps a system by unscaled time while the
 * time scale is 0. The rest empty their systems or trail in OnDisable, so nothing old is left for
 * the next enabling.
 */
#include "visuals/animation/ParticleHelpers.h"

#include "engine/base/Random.h"
#include "engine/draw/Lines.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<ParticlesSubEmitterSpawner> registeredParticlesSubEmitterSpawner;
static const Registered<ParticleRingExplosion> registeredParticleRingExplosion;
static const Registered<UnscaledTimeSingleParticleController> registeredUnscaledTimeSingleParticleController;
static const Registered<CloneParticlesState> registeredCloneParticlesState;
static const Registered<ForceClearParticleOnEnable> registeredForceClearParticleOnEnable;
static const Registered<ForceClearTrailOnEnable> registeredForceClearTrailOnEnable;

ParticlesSubEmitterSpawner::~ParticlesSubEmitterSpawner() = default;
ParticleRingExplosion::~ParticleRingExplosion() = default;
UnscaledTimeSingleParticleController::~UnscaledTimeSingleParticleController() = default;
CloneParticlesState::~CloneParticlesState() = default;
ForceClearParticleOnEnable::~ForceClearParticleOnEnable() = default;
ForceClearTrailOnEnable::~ForceClearTrailOnEnable() = default;

static void Rewind(ParticleSystem& system) {
    system.Stop(/*withChildren=*/true, /*clear=*/true);
    system.SetTime(0);
}

void ParticlesSubEmitterSpawner::Clear() {
    Ps->Clear();
    _buffer = {};
    // OnFrame skips the frame noted here, so the first trigger comes a frame after the clearing at
    // the earliest.
    _beganInFrame = Time::FrameNumber();
    _hasBegun = false;
    m_currentParticleToSpawnFrom = 0;
    m_timeSinceLastSpawn = 0;
}

void ParticlesSubEmitterSpawner::OnFrame() {
    if (Time::FrameNumber() == _beganInFrame) return;
    // The first working frame after Clear may trigger without a particle; it then returns, so its
    // time does not count towards the round.
    if (!std::exchange(_hasBegun, true) && InitialSpawn) {
        for (const int32_t emitter : SubEmitters) Ps->TriggerSubEmitter(emitter);
        return;
    }
    const std::span<const Particle> particles = _buffer.Read(*Ps);
    m_timeSinceLastSpawn += Time::Delta();
    if (particles.empty() || DelayBetweenSpawns <= 0) return;
    // With a delay of 0.55 and 11 particles the pause is 0.05 seconds; a frame of 0.12 triggers
    // two and keeps 0.02 for the next.
    for (const float pause = DelayBetweenSpawns / float(particles.size()); m_timeSinceLastSpawn >= pause;
         m_timeSinceLastSpawn -= pause) {
        // The index outlives the frame while the number of particles may shrink, so it is checked
        // before each read.
        if (m_currentParticleToSpawnFrom >= particles.size()) m_currentParticleToSpawnFrom = 0;
        for (const int32_t emitter : SubEmitters)
            Ps->TriggerSubEmitter(emitter, particles[m_currentParticleToSpawnFrom]);
        ++m_currentParticleToSpawnFrom;
    }
}

void ParticleRingExplosion::StartParticleExplosion() {
    ParticleSystem* system = GetComponent<ParticleSystem>();
    if (!system) return;
    system->Clear();
    system->SetTime(0);
    system->Emit(1);
    Particle sample;
    system->GetParticles({&sample, 1});

    // The emitted particle is the pattern for all. A negative count gives an empty ring, and at 0
    // the loop with its division by ParticleCount does not run.
    std::vector<Particle> ring(std::max(ParticleCount, 0), sample);
    float degrees = 0;
    for (Particle& particle : ring) {
        // The random turn adds to the running angle, so deviations carry over to later particles.
        // With 20 particles the regular step is 18 degrees.
        degrees += Random::Range(-RandomAngleInDegrees, RandomAngleInDegrees);
        const float speed = Length(sample.Velocity) * (1 + Random::Range(-RandomVelocityK, RandomVelocityK));
        particle.Velocity = AngleAxis(degrees, {0, 0, 1}) * Vector3{speed, 0, 0};
        particle.AxisOfRotation = {0, 0, 1};
        particle.SetRotation(degrees);
        particle.SetStartSize(sample.StartSize() * (1 + Random::Range(-RandomSizeK, RandomSizeK)));
        degrees += 360 / float(ParticleCount);
    }
    system->SetParticles(ring);
}

void UnscaledTimeSingleParticleController::OnEnable() {
    ParticleSystem* system = GetComponent<ParticleSystem>();
    if (!system) return;
    Rewind(*system);
    system->Play();
}

void UnscaledTimeSingleParticleController::OnFrame() {
    // At any other time scale the component leaves the system alone.
    ParticleSystem* system = m_particleIsSimulate && Time::Scale() == 0 ? GetComponent<ParticleSystem>() : nullptr;
    if (system) system->Simulate(Time::UnscaledDelta(), /*withChildren=*/false, /*restart=*/false);
}

void CloneParticlesState::OnDisable() {
    _buffer = {};
    if (PsSource) PsSource->Clear();
    if (PsTarget) PsTarget->Clear();
}

void ForceClearParticleOnEnable::OnDisable() {
    if (ParticleSystem* system = GetComponent<ParticleSystem>()) Rewind(*system);
}

void ForceClearTrailOnEnable::OnDisable() {
    if (TrailRenderer* trail = GetComponent<TrailRenderer>()) trail->Clear();
}

} // namespace orvanta
