#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Camera;

class LookCamera : public Component {
public:
    ~LookCamera() override;
    // Works only for a hero that has a place for it.
    void Enable(SceneObject* unit);
    void Disable();

private:
    Handle<Camera> _lookCamera;
    BOOST_DESCRIBE_CLASS(LookCamera, (Component), (), (), (_lookCamera))
};

} // namespace orvanta
