/*
 * Declares the view of a builder drone, whose animation reports its welds through a method listed
 * in the class description. A counter that lives from instantiation to release thins these reports
 * out before an effect is made.
 */
#pragma once

#include "visuals/animation/Randomizers.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

// A builder. Every few welds are seen and heard.
class DroneWorkerViewController : public EffectsControllerWithAnimator {
public:
    // The index of the state that PlayWorkAnimation starts, so it must match the animator.
    static constexpr int32_t WorkAnimationIndex = 3;
    static constexpr Int2 MAKE_WELDING_VFX_EVERY_ANIMATION_RANGE{3, 7};

    ~DroneWorkerViewController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;

    VfxInstantiatePropertiesHolderWithTr WeldingVfxHolderTr;

    void PlayWorkAnimation();
    void MakeWeldingVfx_fromAnimator();

private:
    void Weld();

    std::optional<RandomizedTriggerCounter> _weldingVfxRandomTrigger;

    BOOST_DESCRIBE_CLASS(DroneWorkerViewController, (EffectsControllerWithAnimator),
                         (WeldingVfxHolderTr, MakeWeldingVfx_fromAnimator), (), ())
};

} // namespace orvanta
