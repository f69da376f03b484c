#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Collider;
class Renderer;
class Rigidbody;

// On the hull of a wreck: it tells the ship's view, once, that the hull has reached the ground.
class FallingShipDestroyHelper : public Component {
public:
    ~FallingShipDestroyHelper() override;
    void OnCreate() override;
    void OnEnable() override { _hasReported = false; }

    Handle<Renderer> DecalRenderer; // the scorch mark
    AnimationCurve DecalFadeOutAnimationCurve;
    Handle<SceneObject> ObjectToSendCallMessage;

private:
    void OnTriggerEnter(Collider& other);

    bool _hasReported = false;

    BOOST_DESCRIBE_CLASS(FallingShipDestroyHelper, (Component), (DecalRenderer, DecalFadeOutAnimationCurve), (), ())
};

} // namespace orvanta
