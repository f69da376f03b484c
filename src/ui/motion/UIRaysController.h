#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class ParticleSystem;
class SceneObject;

class UIRaysController : public Component { // It lights up behind a reward. An Animation and a CanvasGroup stand by it.
public:
    ~UIRaysController() override;

    Handle<ParticleSystem> rays;
    Handle<SceneObject> raysGlow;

    void ShowHideRays(bool show);

private:
    BOOST_DESCRIBE_CLASS(UIRaysController, (Component), (rays, raysGlow), (), ())
};

} // namespace orvanta
