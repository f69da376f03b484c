#pragma once

#include "ui/motion/ILocalAnimationSpeedChangable.h"
#include "ui/mvvm/views/MotionViews.h"

namespace orvanta {

enum class AnimationItemState : int32_t {
    Initial = 0, // waits at the box
    Fly = 1,
    Final = 2 // lies in its deck
};
BOOST_DESCRIBE_ENUM(AnimationItemState, Initial, Fly, Final)

struct UniversalContainerItemParams {
    orvanta::AnimationItemState AnimationItemState = orvanta::AnimationItemState::Initial;
    Handle<Transform> FinalPositionTransformParent, StartPositionTransformParent;
    float FlyDuration = 0;
    bool operator==(const UniversalContainerItemParams&) const = default;
};

// One card of an opened box: flies from the box to its place.
class UniversalContainerItemAnimationView
    : public AnimatedView<std::optional<UniversalContainerItemParams>, CanvasGroup>,
      public ILocalAnimationSpeedChangable {
public:
    using Params = UniversalContainerItemParams;
    void PlayFlyAnimation();
    void ChangeItemParent(Transform* parent); // stays where it is seen
    void KillSequence() { _sequence.Kill(); }
    void ChangeSpeed(float timeScale) override;

private:
    void Show(CanvasGroup& group, const std::optional<Params>& value) override;
    std::optional<Params> _params;
    float _timeScale = 1;
    BOOST_DESCRIBE_CLASS(UniversalContainerItemAnimationView, (ValueView), (), (), ())
};

} // namespace orvanta
