/*
 * Declares a component that starts a particle system for a given distance and can hold a gradient
 * between calls.
 */
#pragma once

#include "engine/motion/Gradient.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ParticleSystem;

class ParticleFadeByDistanceHelper : public Component { // Over a short way its particles fade early.
public:
    ~ParticleFadeByDistanceHelper() override;
    void OnCreate() override;

    Handle<ParticleSystem> particleSystem;
    float maxDistance = 5;

    void SetupAndPlay(float distance);

private:
    // Empty until a gradient is stored, which tells "none yet" from a default one.
    std::optional<Gradient> originalGradient;

    BOOST_DESCRIBE_CLASS(ParticleFadeByDistanceHelper, (Component), (particleSystem, maxDistance), (), ())
};

} // namespace orvanta
