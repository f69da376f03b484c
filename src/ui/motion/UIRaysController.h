#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Animation;
class CanvasGroup;
class ParticleSystem;
class SceneObject;

class UIRaysController : public Component { // It lights up behind a reward. An Animation and a CanvasGroup stand by it.
public:
    ~UIRaysController() override;
    void OnCreate() override;

    Handle<ParticleSystem> rays;
    Handle<SceneObject> raysGlow;

    void ShowHideRays(bool show);

private:
    Handle<Animation> _raysAppearanceController;
    Handle<CanvasGroup> _raysGroup;

    BOOST_DESCRIBE_CLASS(UIRaysController, (Component), (rays, raysGlow), (), ())
};

} // namespace orvanta
