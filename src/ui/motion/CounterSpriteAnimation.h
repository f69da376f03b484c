#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AnimationCurves;

// Runs the curves of a group of elements together, once or again and again, and puts the elements back.
class CounterSpriteAnimation : public Component {
public:
    using Completed = Callback<void(CounterSpriteAnimation&, bool normalFinish)>;

    ~CounterSpriteAnimation() override;
    void OnRemoved() override { StopAnimation(); }

    std::vector<Handle<AnimationCurves>> Animations;
    bool AlwaysAnimate = false;
    float AlwaysAnimationSecondsLength = 0; // 0: until it is stopped
    bool StopAnimationsWhenFirstAnimationCompleted = false;
    // Callers may tag an animation with these two.
    std::vector<Value> UserTokenData;
    Value UserTokenObject;

    void StartAnimation(Completed completedCallback = {}, std::optional<float> animationStartTime = {});
    void StopAnimation();
    void Restore();
    bool Running() const;
    bool Restarting() const { return _restart.IsRunning(); }

private:
    struct RestoreData {
        Vector2 Position, Size;
        float Opacity = 1;
        Vector3 Scale, EulerAngles;
    };
    void Capture();
    void OnMemberFinished();
    Task<> Repeat(CancellationToken token);

    std::optional<std::map<size_t, RestoreData>> _restoreData; // by the member's index
    Completed _completedCallback;
    RunSlot _restart;
    float _startTime = 0;
    bool _isStarting = false;
    BOOST_DESCRIBE_CLASS(CounterSpriteAnimation, (Component),
                         (Animations, AlwaysAnimate, AlwaysAnimationSecondsLength,
                          StopAnimationsWhenFirstAnimationCompleted),
                         (), ())
};

} // namespace orvanta
