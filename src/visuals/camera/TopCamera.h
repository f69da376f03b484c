#pragma once

#include "engine/draw/Camera.h"

namespace orvanta {

class TopCamera : public Component { // sees what lies over the interface
public:
    ~TopCamera() override;
    orvanta::Camera* Camera() const { return _camera.Get(); }
    void SetCamera(const Handle<orvanta::Camera>& camera) { _camera = camera; }

private:
    Handle<orvanta::Camera> _camera;
    BOOST_DESCRIBE_CLASS(TopCamera, (), (), (), (_camera))
};

} // namespace orvanta
