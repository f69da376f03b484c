/*
 * Declares a component that ties particles to places by id, with places from a list or added by
 * code.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"
#include "visuals/animation/ParticleBuffer.h"

namespace orvanta {

class ParticleSystem;

// Emits particles at places that come and go. A particle's seed is the id of its place.
class ParticlesPositions : public Component {
public:
    struct ParticlePlace {
        Handle<Transform> tr;

        BOOST_DESCRIBE_CLASS(ParticlePlace, (), (tr), (), ())
    };

    ~ParticlesPositions() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override { Clear(); }

    Handle<ParticleSystem> ps; // in the world's space
    // Read when TryInit runs after a Clear; later edits to the list do not reach the map before
    // that.
    std::vector<ParticlePlace> positions;
    Vector3 offset;
    bool particlesFollowPlaces = false, spawnParticlesAutomatically = true, useUnscaledTime = false;
    float delayBetweenSpawns = 0.5f;
    int32_t particlesPerPlace = 1;

    // Does nothing on a second call until Clear has run.
    void TryInit();
    void Emit(int32_t numParticlesPerPlace);
    void EmitParticlesAtPlace(uint32_t placeID, int32_t numParticles);
    void AddPlace(Transform* transform, uint32_t placeID, bool withEmit);
    // Without cleanup the place's particles live on but no longer follow it.
    void RemovePlace(uint32_t placeID, bool withCleanup);
    void Clear();

private:
    Task<> SpawnAutomatically(CancellationToken token);

    bool m_isInit = false;
    // A handle may be empty; such a place emits nothing and moves no particles.
    std::map<uint32_t, Handle<Transform>> m_placeMap;
    ParticleBuffer _buffer;
    // Holds the running spawn loop, which Clear cancels.
    RunSlot _spawning;

    BOOST_DESCRIBE_CLASS(ParticlesPositions, (Component),
                         (ps, positions, offset, particlesFollowPlaces, spawnParticlesAutomatically, useUnscaledTime,
                          delayBetweenSpawns, particlesPerPlace),
                         (), ())
};

} // namespace orvanta
