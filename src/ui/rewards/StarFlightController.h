#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "engine/base/tasks/Task.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Camera;
class Canvas;
class CanvasGroup;
class Image;
class RectTransform;

class StarFlightController : public Component { // This star arcs over its canvas into a counter.
public:
    static constexpr float EtalonDifferential = 1.5f, EtalonDX = 0.001f;
    ~StarFlightController() override;

    Event<StarFlightController&> AnimationCompleted; // The flight has ended by itself.
    AnimationCurve ScaleCurve, AlphaCurve;           // by the flight's progress, 0 to 1
    Handle<orvanta::CanvasGroup> CanvasGroup;
    Handle<Image> StarGlow;
    Handle<RectTransform> StarScaleGroup;
    float StarMoveSpeed = 1;

    // A copy of this star on the canvas, where the camera sees that place of the world. None: it has no place there.
    StarFlightController* CopyTo(Canvas& canvas, const Vector3& worldPosition, bool uiCamera) const;
    // A star whose target cannot be projected destroys itself, and raises nothing.
    void StartFlightAnimation(RectTransform* star, RectTransform* targetRect, bool uiCamera,
                              std::optional<float> MaxYAdditionOverride = {});
    void StopAnimations() { _flight.Cancel(); }

private:
    Task<> Fly(Handle<RectTransform> star, Vector2 target, float maxRise, CancellationToken token);
    void Show(float progress);

    float _maxXpercent = 0.5f, _maxYpercent = 0.3f, _maxYAddition = 100;
    RunSlot _flight;
    BOOST_DESCRIBE_CLASS(StarFlightController, (Component),
                         (ScaleCurve, AlphaCurve, CanvasGroup, StarGlow, StarScaleGroup, StarMoveSpeed), (),
                         (_maxXpercent, _maxYpercent, _maxYAddition))
};

} // namespace orvanta
