#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class AnimationClip;
class Animator;

// Lists the animations of a model, by the numbers that views use.
class AnimatorViewControllerDesc_OV_Wex : public DataAsset {
public:
    struct AnimationGroup {
        // An empty name stands for the clip's name.
        std::string StartStateName;
        // It is the animator's "Code" for a smooth switch.
        int32_t Code = 0;
        Handle<AnimationClip> StartClip;
        bool IsLoop = false;

        const std::string& StartStateNameWithOverride() const;
        // Counts seconds.
        float StartClipLenght() const;
        bool StartClipIsLoop() const { return IsLoop; }

        // When it is set, a missing clip was reported.
        mutable bool m_isInit = false;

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

    // The last request of a frame counts.
    void SetSpecialState(int32_t index, bool instantly);
    void SetSpeed(float speed);
    std::string GetCurrentAnimationName() const;
    // Gives the clip's seconds times the speed.
    float GetCurrentAnimationTimelenght() const;
    static const AnimationGroup* GetRandomAnimationGroup(std::span<const AnimationGroup> groups);

private:
    const AnimationGroup* TargetGroup() const;

    int32_t _targetIndex = -1;
    bool m_needUpdateAnimationState = false, m_setAnimatorStateInstantly = false;
    std::optional<bool> m_parametersExist;

    BOOST_DESCRIBE_CLASS(AnimatorViewController_OV_Wex, (Component), (ChangeStateAnimator, Desc), (), ())
};

} // namespace orvanta
