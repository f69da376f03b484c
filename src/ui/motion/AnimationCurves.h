#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class RectTransform;

// Drives the scale, opacity, offset and rotation of one element from curves, in unscaled time. Each curve drives its
// value up to its last key; the run ends with the longest, and leaves the element as the last frame had it.
class AnimationCurves : public Component {
public:
    enum class OffsetType : int32_t { MaxAbsCurveValue = 0, AtFirstPoint = 1, AtLastPoint = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(OffsetType, MaxAbsCurveValue, AtFirstPoint, AtLastPoint)

    ~AnimationCurves() override;

    AnimationCurve AnimationScaleCurve; // It wins over the two below.
    AnimationCurve AnimationScaleXCurve, AnimationScaleYCurve, AnimationOpacityCurve;
    AnimationCurve AnimationXOffsetCurve, AnimationYOffsetCurve;
    AnimationCurve AnimationRotationEulerAngleXCurve, AnimationRotationEulerAngleYCurve,
        AnimationRotationEulerAngleZCurve;   // 1 is 90 degrees.
    OffsetType XOffsetType{}, YOffsetType{}; // This value of the curve stands for the whole offset.
    float XOffset = 0, YOffset = 0;          // canvas units
    float StartDelayInSeconds = 0, CurveTimeOffsetInSeconds = 0;
    Callback<void(float)> GotCurveValueOpacity;

    void StartAnimation(SceneObject* target, Callback<void()> cb = {}); // The callback runs when it ends by itself.
    void StopAnimation() { _run.Cancel(); }
    bool Running() const { return _run.IsRunning(); }

    static float GetOpacity(const SceneObject& element);
    static void SetOpacity(SceneObject& element, float opacity);

private:
    Task<> Animate(Handle<SceneObject> target, Callback<void()> cb, CancellationToken token);
    bool Apply(SceneObject& target, float time); // false when all curves are over
    bool ApplyOffsets(SceneObject& target, float time) const;

    RunSlot _run;
    Handle<SceneObject> _lastTarget;
    Vector2 _restingPosition;
    BOOST_DESCRIBE_CLASS(AnimationCurves, (Component),
                         (AnimationScaleCurve, AnimationScaleXCurve, AnimationScaleYCurve, AnimationOpacityCurve,
                          AnimationXOffsetCurve, AnimationYOffsetCurve, AnimationRotationEulerAngleXCurve,
                          AnimationRotationEulerAngleYCurve, AnimationRotationEulerAngleZCurve, XOffsetType,
                          YOffsetType, XOffset, YOffset, StartDelayInSeconds, CurveTimeOffsetInSeconds),
                         (), ())
};

} // namespace orvanta
