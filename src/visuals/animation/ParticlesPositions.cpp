/*
 * Emits particles at a set of places and can keep them attached. The map from id to transform is
 * the shared state: OnEnable fills it from the positions list, AddPlace and RemovePlace change it
 * later. Each particle carries its place's id as random seed, by which OnLateFrame and RemovePlace
 * find it again. Clear drops places and particles and ends the spawning loop.
 */
#include "visuals/animation/ParticlesPositions.h"

#include "core/log/zoLog.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/particles/Particles.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<ParticlesPositions> registered;

ParticlesPositions::~ParticlesPositions() = default;

void ParticlesPositions::OnEnable() {
    // Clear must come first: it resets m_isInit, without which TryInit would return at once. It
    // also drops places added before enabling.
    Clear();
    TryInit();
    if (spawnParticlesAutomatically) SpawnAutomatically(_spawning.Restart()).Forget();
}

void ParticlesPositions::TryInit() {
    if (std::exchange(m_isInit, true)) return;
    if (ps->Main().Space != SimulationSpace::World)
        zoLog::Warn(this, "Для корректной работы компонента ParticlePositions у системы частиц следует установить "
                          "Simulation Space = World");
    // Listed places take their index as id: three of them use 0, 1 and 2, so AddPlace with id 1
    // would throw.
    for (uint32_t id = 0; id < positions.size(); ++id) m_placeMap[id] = positions[id].tr;
}

void ParticlesPositions::Clear() {
    if (ps) ps->Clear();
    _buffer = {};
    m_placeMap.clear();
    m_isInit = false;
    _spawning.Cancel();
}

Task<> ParticlesPositions::SpawnAutomatically(CancellationToken token) {
    co_await Frame::Next(token);
    for (;;) {
        Emit(particlesPerPlace);
        // A delay of 0 or less emits once a frame.
        co_await (delayBetweenSpawns > 0
                      ? Frame::Delay(delayBetweenSpawns, useUnscaledTime ? TimeKind::Real : TimeKind::Game, token)
                      : Frame::Next(token));
    }
}

void ParticlesPositions::Emit(int32_t numParticlesPerPlace) {
    for (const auto& [id, place] : m_placeMap) EmitParticlesAtPlace(id, numParticlesPerPlace);
}

void ParticlesPositions::EmitParticlesAtPlace(uint32_t placeID, int32_t numParticles) {
    const auto found = m_placeMap.find(placeID);
    if (found != m_placeMap.end() && found->second)
        ps->Emit({.Position = found->second->Position() + offset, .RandomSeed = placeID}, numParticles);
}

void ParticlesPositions::AddPlace(Transform* transform, uint32_t placeID, bool withEmit) {
    if (!transform) return;
    // When the id is taken, the place already stored stays as it was.
    if (!m_placeMap.emplace(placeID, transform).second) throw ArgumentError("placeID", "there is such a place already");
    if (withEmit) EmitParticlesAtPlace(placeID, particlesPerPlace);
}

void ParticlesPositions::RemovePlace(uint32_t placeID, bool withCleanup) {
    m_placeMap.erase(placeID);
    if (!withCleanup) return;
    const std::span<Particle> particles = _buffer.Read(*ps);
    // The particles are marked as expired rather than taken out, so the span goes back at its full
    // length.
    for (Particle& particle : particles)
        if (particle.RandomSeed == placeID) particle.RemainingLifetime = -1;
    ps->SetParticles(particles);
}

void ParticlesPositions::OnLateFrame() {
    if (!particlesFollowPlaces) return;
    const std::span<Particle> particles = _buffer.Read(*ps);
    for (Particle& particle : particles)
        if (const auto found = m_placeMap.find(particle.RandomSeed); found != m_placeMap.end() && found->second)
            particle.Position = found->second->Position() + offset;
    ps->SetParticles(particles);
}

} // namespace orvanta
