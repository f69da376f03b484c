/*
 * Turns a transform over several frames with coroutines. Both turns run on the one slot _rotate,
 * so starting either cancels the other, and each begins from the rotation it finds at that moment.
 * Aiming works in world rotation and goes on after the turn is complete; turning back works in
 * local rotation and ends.
 */
#include "visuals/projectiles/RotateTransformToTargetHelper.h"

#include "battle/combat/BattleMapObject.h"

namespace orvanta {

static float Remapped(const AnimationCurve& curve, float share) {
    return curve.IsEmpty() ? share : curve.Evaluate(share);
}

// Adds this frame's part of the turn: with 0.5 seconds and a frame of 0.1, the share grows by 0.2.
// A time of zero or less gives 1 at once, which avoids the division and makes the turn a snap.
static float Advanced(float share, float seconds) {
    return seconds > 0 ? share + Time::Delta() / seconds : 1;
}

RotateTransformToTargetHelper::RotateTransformToTargetHelper(
    Handle<Transform> tr, Callback<BattleMapObject*()> targetFunc, float rotateToTargetTime, float rotateBackTime,
    std::optional<Vector3> targetingPointOffset, AnimationCurve toTargetCurveRemap, AnimationCurve rotateBackCurveRemap)
    : _tr(tr)
    , _targetFunc(std::move(targetFunc))
    , _rotateToTargetTime(rotateToTargetTime)
    , _rotateBackTime(rotateBackTime)
    , _targetingPointOffset(targetingPointOffset)
    , _toTargetCurveRemap(std::move(toTargetCurveRemap))
    , _rotateBackCurveRemap(std::move(rotateBackCurveRemap)) {}

Quaternion RotateTransformToTargetHelper::ToTargetRotation(const Transform& tr, const Vector3& target,
                                                           const std::optional<Vector3>& offset) {
    const Vector3 way = target - tr.Position();
    const float distance = Length(way);
    // Without a distance there is nothing to divide by below.
    if (!offset || distance == 0) return LookRotation(way);
    // 90 minus the arc cosine is the arc sine: an x of 1 at distance 2 gives 90 - 60 = 30 degrees.
    // The clamp keeps acos in its domain when the target is nearer than the offset.
    const float angle = 90 - std::acos(std::clamp(offset->x / distance, -1.0f, 1.0f)) * Maths::ToDegrees;
    return AngleAxis(offset->x > 0 ? angle : -angle, {0, 1, 0}) * LookRotation(way);
}

Task<> RotateTransformToTargetHelper::StartRotateToTargetTask(CancellationToken parent) {
    const CancellationToken token = _rotate.Restart({parent});
    if (co_await Frame::Delay(ROTATE_DELAY * 0.001f, TimeKind::Game, token).Quietly() || !_tr) co_return;
    const Quaternion start = _tr->Rotation();
    // Reaching a share of 1 does not end the loop. It keeps aiming until the target or transform
    // is gone or the token is cancelled.
    for (float share = 0; _tr && Target();) {
        const Quaternion aim = ToTargetRotation(*_tr, Target()->DamagePosition(), _targetingPointOffset);
        share = Advanced(share, _rotateToTargetTime);
        // The aim is recomputed in each frame, so the blend runs from a fixed start to a moving
        // end. Unclamped, it lets a curve swing past the aim.
        _tr->SetRotation(share >= 1 ? aim : SlerpUnclamped(start, aim, Remapped(_toTargetCurveRemap, share)));
        if (co_await Frame::Next(token, share >= 1 ? FramePhase::Update : FramePhase::AfterUpdate).Quietly()) co_return;
    }
}

Task<> RotateTransformToTargetHelper::StartRotateBackTask(CancellationToken parent) {
    const CancellationToken token = _rotate.Restart({parent});
    if (!_tr || token.IsCancelled()) co_return;
    const Quaternion start = _tr->LocalRotation();
    // The first step is taken before any wait. With no time to turn, the loop is skipped and the
    // last line sets the rest pose.
    for (float share = Advanced(0, _rotateBackTime); share < 1; share = Advanced(share, _rotateBackTime)) {
        _tr->SetLocalRotation(Lerp(start, Quaternion(), Remapped(_rotateBackCurveRemap, share)));
        if (co_await Frame::Next(token, FramePhase::AfterUpdate).Quietly() || !_tr) co_return;
    }
    // Sets the exact end, whatever value the curve finishes on.
    _tr->SetLocalRotation({});
}

} // namespace orvanta
