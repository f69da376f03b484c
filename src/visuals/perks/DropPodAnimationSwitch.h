/*
 * Declares the component that plays a drop pod's landing and opening and later swaps its intact
 * visuals for the wreck. Enabling it shows the intact group, and disabling it cancels a swap still
 * waiting, so a pod that is used again does not turn into a wreck too early.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;

class DropPodAnimationSwitch : public Component { // the pod of a squad's units lands, opens, and is soon a wreck
public:
    enum class VisualGroupStateEnum : int32_t { Default = 0, Destroy = 1 };
    static constexpr int32_t SKIN_LANDING_ANIMATION_INDEX = 2, SKIN_OPENING_ANIMATION_INDEX = 3;

    ~DropPodAnimationSwitch() override;
    void OnEnable() override { SwitchVisualGroupState(VisualGroupStateEnum::Default); }
    void OnDisable() override { StopSelfDestroyAnimation(); }

    Handle<AnimatorViewController_OV_Wex> SkeletAnimatorVC;
    // The class only stores this; StartOpenAnimation does not wait for it, so the caller has to.
    int32_t OpenDelay = 0;                     // ms before the units are deployed
    int32_t StartDestroyAnimationDelay = 6000; // ms after it opens
    Handle<SceneObject> DefaultVisualGroup, DestroyVisualGroup;

    void SetAnimationLanding();
    void StartOpenAnimation();
    // Restarting the slot gives the new countdown its own token.
    void StartSelfDestroyAnimation() { SelfDestroyAnimationTask(_selfDestroy.Restart()).Forget(); }
    void StopSelfDestroyAnimation() { _selfDestroy.Cancel(); }
    void SwitchVisualGroupState(VisualGroupStateEnum state);

private:
    Task<> SelfDestroyAnimationTask(CancellationToken token);

    RunSlot _selfDestroy;

    BOOST_DESCRIBE_CLASS(DropPodAnimationSwitch, (Component),
                         (SkeletAnimatorVC, OpenDelay, StartDestroyAnimationDelay, DefaultVisualGroup,
                          DestroyVisualGroup),
                         (), ())
};

} // namespace orvanta
