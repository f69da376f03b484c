#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ParticleSystem;

// What an effect does to its surroundings each time it is shown.

class JoltObjectProperties : public Component { // shakes the camera
public:
    ~JoltObjectProperties() override;
    void OnEnable() override { _needSendJolt = true; }
    void OnFrame() override; // by then it stands in its place

    float effectTime = 1, amplitude = 1;

private:
    bool _needSendJolt = false;

    BOOST_DESCRIBE_CLASS(JoltObjectProperties, (Component), (effectTime, amplitude), (), ())
};

class SetGroundCollisionPlane : public Component { // lets its particles bounce on the ground
public:
    ~SetGroundCollisionPlane() override;
    void OnEnable() override;

    std::vector<Handle<ParticleSystem>> ParticleSystemList;

    BOOST_DESCRIBE_CLASS(SetGroundCollisionPlane, (Component), (ParticleSystemList), (), ())
};

} // namespace orvanta
