/*
 * Holds a clip's curves and events, and builds the plans for posing from them only when needed.
 */
#include "engine/motion/AnimationClip.h"

#include "engine/motion/ClipPose.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<AnimationClip> registered;

AnimationClip::AnimationClip() = default;
AnimationClip::~AnimationClip() = default;

void AnimationClip::SetCurves(std::vector<ClipCurve> curves) {
    _curves = std::move(curves);
    // Both plans were built from the former curves. A player that shares one keeps it alive.
    _plan.reset();
    _alone.reset();
}

void AnimationClip::SetEvents(std::vector<ClipEvent> events) {
    _events = std::move(events);
    // Stable, so events at the same moment keep their given order.
    std::stable_sort(_events.begin(), _events.end(),
                     [](const ClipEvent& a, const ClipEvent& b) { return a.Time < b.Time; });
}

const std::shared_ptr<const ClipPlan>& AnimationClip::Plan() const {
    if (!_plan) _plan = std::make_shared<ClipPlan>(_curves);
    return _plan;
}

void AnimationClip::Sample(SceneObject& object, float time) const {
    Handle<AnimationClip> self(const_cast<AnimationClip*>(this));
    if (!_alone) _alone = std::make_shared<PosePlan>(std::span(&self, 1));
    // Does not loop: time 5 in a 2 second clip shows 2.
    ClipPose(object, _alone).Show(0, std::clamp(time, 0.0f, std::max(0.0f, _length)));
}

} // namespace orvanta
