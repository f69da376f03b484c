/*
 * Pairs a camera with two lights whose intensities come from a property holder. The lights are
 * open to callers, while the camera's handle is private and given out as a plain pointer.
 */
#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Lighting.h"

namespace orvanta {

class UIRenderer3DConfigCustomLightPropHolder;

class RenderCamera : public Component { // draws single objects into pictures, between two lights of its own
public:
    ~RenderCamera() override;
    orvanta::Camera* Camera() const { return _camera.Get(); }
    void SetLight(const UIRenderer3DConfigCustomLightPropHolder* lightPropHolder);

    Handle<Light> RTT_Light_1, RTT_Light_2;
    // SetLight does not fall back to this one; a caller has to pass it.
    Handle<UIRenderer3DConfigCustomLightPropHolder> DefaultLightPropHolder;

private:
    Handle<orvanta::Camera> _camera;
    BOOST_DESCRIBE_CLASS(RenderCamera, (), (RTT_Light_1, RTT_Light_2, DefaultLightPropHolder), (), (_camera))
};

} // namespace orvanta
