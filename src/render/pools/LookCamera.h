#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Camera;

class LookCamera : public Component { // sees the battle with a hero's eyes
public:
    ~LookCamera() override;
    void Enable(SceneObject* unit); // only a hero that has a place for it
    void Disable();

private:
    Handle<Camera> _lookCamera;
    BOOST_DESCRIBE_CLASS(LookCamera, (Component), (), (), (_lookCamera))
};

} // namespace orvanta
