/*
 * Declares the component that cycles a speaker's animations, and an engineer variant with its own
 * calm list and two extra clips to trigger. Callers pass indices into the SpecialStateBind list of
 * the animator's Desc. The optional predicate of PlayAnimation is asked when a clip ends and
 * decides whether the cycle goes on.
 */
#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;

// A speaker who is shown in the interface does not stand still: his main animation and random idle ones take turns, or
// he holds one, as while he talks.
class Render3DRandomAnimationsController : public Component {
public:
    using Predicate = Callback<bool()>;
    static constexpr int32_t None = -1;

    ~Render3DRandomAnimationsController() override;
    bool Initialize();
    void PlayAnimations(int32_t mainAnimationIndex, bool onlyIdleRandom, bool randomNoAttention,
                        int32_t forcedAnimation);
    // If the predicate returns false, the finished clip is followed by nothing until something is
    // played again. Each started animation replaces the pending predicate, even with an empty one,
    // which counts as true.
    void PlayAnimation(int32_t animIndex, bool instantly, Predicate shouldStartNextAnimationOnCompleted = {});
    void PlayNextAnimation(bool forceDontFilter, bool onlyIdleRandom);
    void AnimationFinishedEvent(); // The clips of the model call it.
    // The clip that runs is not cut off; the cycle resumes at the next AnimationFinishedEvent.
    void ResetForcedAnimation() { _forcedAnimation = None; }

    static void StopForcedAnimation(const SceneObject* objToRender);
    static void PlayAvatarAnimations(const SceneObject* objToRender, int32_t mainAnimationIndex, bool randomNoAttention,
                                     int32_t forcedAnimation = None);

protected:
    virtual std::span<const int32_t> AnimationsNoAttention() const;

private:
    bool ShouldStartNextAnimationOnCompleted();

    Handle<AnimatorViewController_OV_Wex> _animatorController;
    int32_t _mainAnimationIndex = 0, _forcedAnimation = None, _currentAnimationIndex = None,
            _lastNotMainAnimationIndex = None;
    Predicate _shouldStartNextAnimationOnCompleted; // asked once
    BOOST_DESCRIBE_CLASS(Render3DRandomAnimationsController, (Component), (AnimationFinishedEvent), (), ())
};

class Render3DRandomEngineerAnimationsController : public Render3DRandomAnimationsController {
public:
    // The values are passed on as state indices, so their order must match the animator's list:
    // Work is 5.
    enum class EngineerAnimations : int32_t { Idle_1 = 0, Idle_2, Talk, BonusFingerUp, BonusKicked, Work };
    void PlayKickAnimation(bool instantly, Predicate goOn) {
        PlayAnimation(int32_t(EngineerAnimations::BonusKicked), instantly, std::move(goOn));
    }
    void PlayFingerUpAnimation(bool instantly, Predicate goOn = {}) {
        PlayAnimation(int32_t(EngineerAnimations::BonusFingerUp), instantly, std::move(goOn));
    }

protected:
    std::span<const int32_t> AnimationsNoAttention() const override;
    BOOST_DESCRIBE_CLASS(Render3DRandomEngineerAnimationsController, (Render3DRandomAnimationsController), (), (), ())
};

} // namespace orvanta
