#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimatorController.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Animator;

// What models hang on their animators and on the states of these.

class SetRandomState_SMB : public StateBehaviour { // draws the variant that the animator goes on with
public:
    struct StateWeightPair {
        int32_t TargetValue = 0, Weight = 0;

        BOOST_DESCRIBE_CLASS(StateWeightPair, (), (TargetValue, Weight), (), ())
    };

    ~SetRandomState_SMB() override;
    void Entered(Animator& animator) override;

    std::string IntPropertyName;
    std::vector<StateWeightPair> ElementsList;

    BOOST_DESCRIBE_CLASS(SetRandomState_SMB, (StateBehaviour), (IntPropertyName, ElementsList), (), ())
};

class ChangeBoolPropOnStateChange_SMB : public StateBehaviour {
public:
    ~ChangeBoolPropOnStateChange_SMB() override;
    void Entered(Animator& animator) override;
    void Left(Animator& animator) override;

    std::string IntPropertyName; // of a flag, despite its name
    bool UseOnStateEnterEvent = false, IsEnableOnStateEnterEvent = true;
    bool UseOnStateExitEvent = false, IsEnableOnStateExitEvent = false;

    BOOST_DESCRIBE_CLASS(ChangeBoolPropOnStateChange_SMB, (StateBehaviour),
                         (IntPropertyName, UseOnStateEnterEvent, IsEnableOnStateEnterEvent, UseOnStateExitEvent,
                          IsEnableOnStateExitEvent),
                         (), ())
};

class SyncAnimators : public Component { // keeps an animator in step with another one
public:
    ~SyncAnimators() override;
    void OnEnable() override;
    void OnLateFrame() override;

    Handle<orvanta::Animator> RefAnimator, Animator; // the second is the one beside it, unless set
    bool SyncStartFrameOnEnable = false, SyncAnimatorSpeedOnLateUpdate = false;

    BOOST_DESCRIBE_CLASS(SyncAnimators, (Component),
                         (RefAnimator, Animator, SyncStartFrameOnEnable, SyncAnimatorSpeedOnLateUpdate), (), ())
};

class UpdateAnimatorOnEnable : public Component { // shows the first pose at once
public:
    ~UpdateAnimatorOnEnable() override;
    void OnEnable() override;

    BOOST_DESCRIBE_CLASS(UpdateAnimatorOnEnable, (Component), (), (), ())
};

class RandomStartFrame : public Component { // so that equal models do not move in step
public:
    ~RandomStartFrame() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    std::string StateName;
    float StartTime = 0; // a share of the clip
    bool RandomStartTime = false, KeepStateIfDisabledDuringSingleFrame = true;

    float GetCurrentNormalizedTime() const;

private:
    int32_t m_frameDisabled = -1;
    float m_lastNormalizedTime = 0;

    BOOST_DESCRIBE_CLASS(RandomStartFrame, (Component),
                         (StateName, StartTime, RandomStartTime, KeepStateIfDisabledDuringSingleFrame), (), ())
};

} // namespace orvanta
