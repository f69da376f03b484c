/*
 * Moves, scales, turns and fades a scene object along curves, in time that ignores the time scale.
 * StartAnimation notes the resting position and restarts the run. Animate then calls Apply once a
 * frame until no curve has a value left, and reports through the callback. Offsets are added to
 * the noted position, not to the current one, so they do not pile up from frame to frame.
 */
#include "ui/motion/AnimationCurves.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<AnimationCurves> registered;

// No value means that the curve is empty or has run out, and what it drives is then left alone. A
// time exactly at the length still gives one.
static std::optional<float> ValueAt(const AnimationCurve& curve, float time) {
    if (curve.IsEmpty() || time > curve.Length()) return {};
    return curve.Evaluate(time);
}

static std::optional<float> OffsetAt(const AnimationCurve& curve, float time, float amplitude,
                                     AnimationCurves::OffsetType type) {
    // An amplitude of 0 counts as no curve, so it does not prolong the animation.
    const std::optional<float> value = amplitude != 0 ? ValueAt(curve, time) : std::nullopt;
    if (!value) return {};
    // The value is scaled so that the chosen key matches the amplitude. With keys 0, 2 and 4,
    // AtLastPoint and amplitude 100, a value of 2 gives 50. If that key is 0, the largest absolute
    // key is used, and 1 if all are 0, to avoid a division by zero.
    float whole = 0;
    if (type == AnimationCurves::OffsetType::AtFirstPoint) whole = std::abs(curve.Keys().front().Value);
    if (type == AnimationCurves::OffsetType::AtLastPoint) whole = std::abs(curve.Keys().back().Value);
    if (whole == 0)
        for (const CurveKey& key : curve.Keys()) whole = std::max(whole, std::abs(key.Value));
    return *value * amplitude / (whole != 0 ? whole : 1);
}

AnimationCurves::~AnimationCurves() = default;

float AnimationCurves::GetOpacity(const SceneObject& element) {
    if (const auto* group = element.GetComponent<CanvasGroup>()) return group->Alpha();
    const auto* graphic = element.GetComponent<Graphic>();
    return graphic ? graphic->GetColor().a : 1;
}

void AnimationCurves::SetOpacity(SceneObject& element, float opacity) {
    if (auto* group = element.GetComponent<CanvasGroup>()) group->SetAlpha(opacity);
    if (auto* graphic = element.GetComponent<Graphic>()) graphic->SetAlpha(opacity);
}

void AnimationCurves::StartAnimation(SceneObject* target, Callback<void()> cb) {
    // With nothing to animate, the callback runs before this method returns.
    if (!target || !target->ActiveSelf()) return cb();
    if (_lastTarget != target) { // A restart in mid-flight keeps the first resting position.
        const auto* rectangle = RectTransform::Of(&target->GetTransform());
        const Vector3 place = target->GetTransform().Position();
        _restingPosition = rectangle ? rectangle->AnchoredPosition() : Vector2{place.x, place.y};
        _lastTarget = target;
    }
    Animate(target, std::move(cb), _run.Restart({DestroyToken()})).Forget();
}

Task<> AnimationCurves::Animate(Handle<SceneObject> target, Callback<void()> cb, CancellationToken token) {
    if (StartDelayInSeconds > 0) co_await Frame::Delay(StartDelayInSeconds, TimeKind::Real, token);
    // The handle is tested again each frame, as the target may be destroyed during the wait; the
    // callback still follows.
    for (float time = CurveTimeOffsetInSeconds; target && Apply(*target, time); time += Time::UnscaledDelta())
        co_await Frame::Next(token);
    _run.End(token);
    cb();
}

bool AnimationCurves::Apply(SceneObject& target, float time) {
    Transform& transform = target.GetTransform();
    // While the common curve has a value it overrides the X and Y curves; they take over once it
    // has run out.
    const auto scale = ValueAt(AnimationScaleCurve, time);
    const auto scaleX = scale ? scale : ValueAt(AnimationScaleXCurve, time);
    const auto scaleY = scale ? scale : ValueAt(AnimationScaleYCurve, time);
    if (const Vector3 now = transform.LocalScale(); scaleX || scaleY)
        transform.SetLocalScale({scaleX.value_or(now.x), scaleY.value_or(now.y), 0});

    const bool moves = ApplyOffsets(target, time);

    const auto x = ValueAt(AnimationRotationEulerAngleXCurve, time);
    const auto y = ValueAt(AnimationRotationEulerAngleYCurve, time);
    const auto z = ValueAt(AnimationRotationEulerAngleZCurve, time);
    if (x || y || z) {
        const Vector3 now = transform.LocalEuler();
        // A curve value of 1 is a quarter turn, so 0.5 sets 45 degrees. An axis without a value
        // keeps its angle.
        transform.SetLocalEuler({x ? *x * 90 : now.x, y ? *y * 90 : now.y, z ? *z * 90 : now.z});
    }

    const auto opacity = ValueAt(AnimationOpacityCurve, time);
    if (opacity) {
        // With a group present only the group is written, unlike in SetOpacity, so a graphic
        // beside it keeps its own alpha.
        if (auto* group = target.GetComponent<CanvasGroup>())
            group->SetAlpha(*opacity);
        else
            SetOpacity(target, *opacity);
        GotCurveValueOpacity(*opacity);
    }
    return scaleX || scaleY || moves || x || y || z || opacity;
}

bool AnimationCurves::ApplyOffsets(SceneObject& target, float time) const {
    const auto x = OffsetAt(AnimationXOffsetCurve, time, XOffset, XOffsetType);
    const auto y = OffsetAt(AnimationYOffsetCurve, time, YOffset, YOffsetType);
    if (!x && !y) return false;
    if (auto* rectangle = RectTransform::Of(&target.GetTransform())) {
        const Vector2 now = rectangle->AnchoredPosition();
        rectangle->SetAnchoredPosition({x ? _restingPosition.x + *x : now.x, y ? _restingPosition.y + *y : now.y});
    }
    // The offsets count as running even without a rectangle to move, so the length does not depend
    // on the target.
    return true;
}

} // namespace orvanta
