/*
 * Static helpers for particle systems; the one that takes a pointer accepts null and then does
 * nothing.
 */
#pragma once

#include "engine/draw/particles/Particles.h"

namespace orvanta {

class ParticleHelper {
public:
    static EmitParameters GetReferenceParticleFromSystem(ParticleSystem& system); // clears it
    static EmitParameters GetEmitParams(const Particle& particle);
    static void EnableEmission(ParticleSystem* system, bool value);
    // Runs a simulation step of zero length.
    static void RecalculateBoundsForSystem(ParticleSystem& system) { system.Simulate(0, true, false); }
};

} // namespace orvanta
