#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ParticleSystem;

// What an effect does to its surroundings each time it is shown.

// Shakes the camera.
class JoltObjectProperties : public Component {
public:
    ~JoltObjectProperties() override;
    void OnEnable() override { _needSendJolt = true; }
    // By then the object stands in its place.
    void OnFrame() override;

    float effectTime = 1, amplitude = 1;

private:
    bool _needSendJolt = false;

    BOOST_DESCRIBE_CLASS(JoltObjectProperties, (Component), (effectTime, amplitude), (), ())
};

// Lets its particles bounce on the ground.
class SetGroundCollisionPlane : public Component {
public:
    ~SetGroundCollisionPlane() override;
    void OnEnable() override;

    std::vector<Handle<ParticleSystem>> ParticleSystemList;

    BOOST_DESCRIBE_CLASS(SetGroundCollisionPlane, (Component), (ParticleSystemList), (), ())
};

} // namespace orvanta
