/*
 * Gives Simulation an empty body, then the default constructors and destructors of the system and
 * renderer.
 */
#include "engine/draw/Particles.h"

#include "engine/draw/Mesh.h"

namespace orvanta {

class ParticleSystem::Simulation {};

ParticleSystem::ParticleSystem() = default;
ParticleSystem::~ParticleSystem() = default;
ParticleRenderer::ParticleRenderer() = default;
ParticleRenderer::~ParticleRenderer() = default;

} // namespace orvanta
