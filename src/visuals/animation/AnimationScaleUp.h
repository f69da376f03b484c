/*
 * Declares a component that animates an element away from a remembered look and can restore it.
 * Creation stores the look, and removal stops whatever still runs.
 */
#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

class AnimationScaleUp : public Component { // An element grows, rises and fades.
public:
    void OnCreate() override { CacheDefaultParams(); }
    // Ends the sequence with the component, so it does not go on driving the target.
    void OnRemoved() override { StopAnimation(); }
    void StartAnimation(Callback<void()> onComplete); // always from the element's first look
    void ResetAnimation();
    void StopAnimation(); // where it stands
    void CacheDefaultParams();

    Handle<RectTransform> target;
    // Optional: without it the fade is left out. The target is required.
    Handle<CanvasGroup> canvasGroup;
    float duration = 0.5f, scale = 3, movePosY = 100;
    Ease ease = Ease::Linear;

private:
    // Empty while nothing has been started or after a stop.
    Ref<Tween> _sequence;
    Vector3 _initialScale{1, 1, 1};
    Vector2 _initialPosition;
    float _initialAlpha = 1;
    BOOST_DESCRIBE_CLASS(AnimationScaleUp, (Component), (target, canvasGroup, duration, scale, movePosY, ease), (), ())
};

} // namespace orvanta
