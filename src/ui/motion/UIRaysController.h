#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class SceneObject;
class Tween;

class UIRaysController : public Component { // This light turns behind a reward. A CanvasGroup stands beside it.
public:
    ~UIRaysController() override;

    Handle<SceneObject> raysGlow;
    float appearanceTime = 0.3f;

    void ShowHideRays(bool show);

private:
    Ref<Tween> _appearance;
    BOOST_DESCRIBE_CLASS(UIRaysController, (Component), (raysGlow, appearanceTime), (), ())
};

} // namespace orvanta
