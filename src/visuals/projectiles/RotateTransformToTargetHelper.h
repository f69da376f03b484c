#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class BattleMapObject;

// Turns one part of a model to its target, keeps it aimed, and turns it back. A new turn ends the one before.
class RotateTransformToTargetHelper {
public:
    static constexpr int32_t ROTATE_DELAY = 15; // ms

    // Times are seconds. Of the offset only x counts: so far the gun stands beside the axis.
    RotateTransformToTargetHelper(Handle<Transform> tr, Callback<BattleMapObject*()> targetFunc,
                                  float rotateToTargetTime, float rotateBackTime,
                                  std::optional<Vector3> targetingPointOffset = {},
                                  AnimationCurve toTargetCurveRemap = {}, AnimationCurve rotateBackCurveRemap = {});
    RotateTransformToTargetHelper(const RotateTransformToTargetHelper&) = delete;
    ~RotateTransformToTargetHelper() { Dispose(); }

    BattleMapObject* Target() const { return _targetFunc(); }
    Task<> StartRotateToTargetTask(CancellationToken token);
    Task<> StartRotateBackTask(CancellationToken token);
    void StopRotateCts() { _rotate.Cancel(); }
    void Dispose() { StopRotateCts(); }
    static Quaternion ToTargetRotation(const Transform& tr, const Vector3& target,
                                       const std::optional<Vector3>& offset);

private:
    Handle<Transform> _tr;
    Callback<BattleMapObject*()> _targetFunc;
    float _rotateToTargetTime, _rotateBackTime;
    std::optional<Vector3> _targetingPointOffset;
    AnimationCurve _toTargetCurveRemap, _rotateBackCurveRemap;
    RunSlot _rotate;
};

} // namespace orvanta
