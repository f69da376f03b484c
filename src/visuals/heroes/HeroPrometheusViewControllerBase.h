/*
 * Declares the common base of hero views that turn the upper body towards a target and run a flame
 * with its own effect and sounds. The flame is started and stopped by private methods, so a
 * subclass shapes it through the virtual hooks and FlameSounds. A subclass that overrides a hook
 * has to call this version to keep the base behaviour.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Transform.h"
#include "visuals/audio/LoopSoundHelper.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/HeroViewControllerBase.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/projectiles/RotateTransformToTargetHelper.h"

namespace orvanta {

class GameObjectState;
class MapObject;
class RefCounted;

// All models of Prometheus burn their target with a flamethrower, at which the upper body aims.
class HeroPrometheusViewControllerBase : public HeroViewControllerBase {
public:
    static constexpr float PRE_ATTACK_TARGETING_TIME = 0.666f, TO_DEFAULT_ROTATE_TIME = 1;
    // These indices have gaps (0, 1, 4 and 7), so they cannot be walked as a range.
    static constexpr int32_t FLAMETHROWER_ON_ANIMATION_INDEX = 0, FLAMETHROWER_OFF_ANIMATION_INDEX = 1,
                             ABOVE_WALL_ANIMATION_INDEX = 4, ABILITY_ANIMATION_INDEX = 7;
    static constexpr Vector3 OFFSET{-0.6646618f, -0.19002435f, 0.9804212f}; // of the nozzle
    static constexpr auto PrometheusAttackSound = "hero_Prometheus_flamethrower_loop",
                          PrometheusFlamethrowerStartSound = "hero_Prometheus_flamethrower_start",
                          PrometheusFlamethrowerEndSound = "hero_Prometheus_flamethrower_end";

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void OnStateChangedImpl(GameObjectState* state) override;
    void OnAnimationChangeImpl(MapObject* parentLogicObj) override;
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override;

    Handle<Transform> TargetingLocator;
    AnimationCurve AimingCurve;
    VfxInstantiateProperties FlamethrowerVfx;

protected:
    // The order is part of the contract: element 0 is the start, 1 the loop and 2 the end. An
    // override that swaps them would loop a one-off sound.
    virtual std::array<std::string, 3> FlameSounds() const; // for its start, its course and its end

private:
    void StartFlamethrowerAttack();
    void StopFlamethrowerAttack();

    // Both helpers are optional and hold nothing until they are set, so test them before use.
    std::optional<RotateTransformToTargetHelper> _rotateToTargetBodyHelper;
    std::optional<LoopSoundHelper> _flameSound; // while he attacks
    Ref<VfxHolder> _flamethrowerVfxHolder;
    RunSlot _flame;

    BOOST_DESCRIBE_CLASS(HeroPrometheusViewControllerBase, (HeroViewControllerBase),
                         (TargetingLocator, AimingCurve, FlamethrowerVfx), (), ())
};

} // namespace orvanta
