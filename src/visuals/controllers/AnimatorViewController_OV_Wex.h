#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class AnimationClip;
class Animator;

class AnimatorViewControllerDesc_OV_Wex : public DataAsset { // the animations of a model, by the numbers that views use
public:
    struct AnimationGroup {
        std::string StartStateName; // empty: the clip's name
        int32_t Code = 0;           // the animator's "Code" for a smooth switch
        Handle<AnimationClip> StartClip;
        bool IsLoop = false;

        const std::string& StartStateNameWithOverride() const;
        float StartClipLenght() const; // seconds
        bool StartClipIsLoop() const { return IsLoop; }

        mutable bool m_isInit = false; // a missing clip was reported

        BOOST_DESCRIBE_CLASS(AnimationGroup, (), (StartStateName, Code, StartClip, IsLoop), (), ())
    };

    ~AnimatorViewControllerDesc_OV_Wex() override;

    std::vector<AnimationGroup> SpecialStateBind;

    BOOST_DESCRIBE_CLASS(AnimatorViewControllerDesc_OV_Wex, (DataAsset), (SpecialStateBind), (), ())
};

// Switches a model's animator between its groups: at once, or by the animator's own transitions.
class AnimatorViewController_OV_Wex : public Component {
public:
    using AnimationGroup = AnimatorViewControllerDesc_OV_Wex::AnimationGroup;
    static constexpr std::string_view PARAMETR_NAME_CODE = "Code", PARAMETR_NAME_DO_SWITCH = "DoSwitch";

    ~AnimatorViewController_OV_Wex() override;
    void OnFrame() override;
    void OnDisable() override;

    Handle<Animator> ChangeStateAnimator;
    Handle<AnimatorViewControllerDesc_OV_Wex> Desc;

    void SetSpecialState(int32_t index, bool instantly); // the last request of a frame counts
    void SetSpeed(float speed);
    std::string GetCurrentAnimationName() const;
    float GetCurrentAnimationTimelenght() const; // the clip's seconds times the speed
    static const AnimationGroup* GetRandomAnimationGroup(std::span<const AnimationGroup> groups);

private:
    const AnimationGroup* TargetGroup() const;

    int32_t _targetIndex = -1;
    bool m_needUpdateAnimationState = false, m_setAnimatorStateInstantly = false;
    std::optional<bool> m_parametersExist;

    BOOST_DESCRIBE_CLASS(AnimatorViewController_OV_Wex, (Component), (ChangeStateAnimator, Desc), (), ())
};

} // namespace orvanta
