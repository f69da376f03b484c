#pragma once

#include "engine/draw/particles/Particles.h"

namespace orvanta {

class ParticleBuffer { // room to read a system's particles into, which grows and shrinks by doubling
public:
    static constexpr uint32_t MINIMUM_PARTICLE_BUFFER_SIZE = 32;

    std::span<Particle> Read(const ParticleSystem& system) { // the living ones
        const size_t room = std::bit_ceil(std::max(uint32_t(system.ParticleCount()), MINIMUM_PARTICLE_BUFFER_SIZE));
        if (_particles.size() != room) _particles = std::vector<Particle>(room);
        return std::span(_particles).first(system.GetParticles(_particles));
    }

private:
    std::vector<Particle> _particles;
};

} // namespace orvanta
