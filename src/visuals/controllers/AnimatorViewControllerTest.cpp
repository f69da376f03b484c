/*
 * Checks the animator view against a small model with three clips, where requests go in through
 * the view and results are read from the animator or from the view's own getters. The fixture
 * builds the controller and the view's description from the same names and codes, so a code set by
 * the view meets exactly one transition. Frames move only when a test calls Run, which lets the
 * tests tell a request that waits from one that acts at once.
 */
#include <gtest/gtest.h>

#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorController.h"
#include "engine/motion/FrameOfTest.h"
#include "engine/scene/SceneObject.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"

namespace orvanta {
namespace {

struct AnimatorViewControllerTest : testing::Test {
    AnimatorViewControllerTest() {
        auto& controller = Frames.Make<AnimatorController>();
        auto& desc = Frames.Make<AnimatorViewControllerDesc_OV_Wex>();
        std::vector<AnimatorState> states;
        std::vector<AnimatorTransition> transitions;
        // The transition reads code before the group's code++ raises it, so both carry the same
        // number: Idle 0, Move 1, Death 2. These numbers also equal the indexes in
        // SpecialStateBind, which SetSpecialState takes.
        for (int32_t code = 0; const char* name : {"Idle", "Move", "Death"}) {
            auto& clip = Frames.Make<AnimationClip>();
            clip.SetName(name);
            clip.SetLength(2);
            states.push_back({name, &clip});
            transitions.push_back({"", name, {{"DoSwitch"}, {"Code", ConditionTest::Equal, float(code)}}});
            desc.SpecialStateBind.push_back({.Code = code++, .StartClip = &clip});
        }
        controller.SetParameters({{"Code", ParameterKind::Whole}, {"DoSwitch", ParameterKind::Trigger}});
        controller.SetStates(std::move(states));
        controller.SetTransitions(std::move(transitions));
        Model.SetController(&controller);
        View.ChangeStateAnimator = &Model;
        View.Desc = &desc;
        // The first test expects Idle without running a frame itself, so the starting frame has to
        // pass here.
        Frames.Run(0.1f);
    }

    FrameOfTest Frames;
    // Model and View are initialised from Object, so it must stay declared above them.
    SceneObject& Object = SceneObject::Create("Model");
    Animator& Model = Object.AddComponent<Animator>();
    AnimatorViewController_OV_Wex& View = Object.AddComponent<AnimatorViewController_OV_Wex>();
};

TEST_F(AnimatorViewControllerTest, TheLastRequestOfAFrameCounts) {
    View.SetSpecialState(1, /*instantly=*/false);
    View.SetSpecialState(2, /*instantly=*/false);
    // A smooth request only stores the index and flags, so the animator is still untouched here;
    // the next frame reads index 2 alone.
    EXPECT_TRUE(Model.State().Is("Idle"));
    Frames.Run(0.1f, 2);
    EXPECT_TRUE(Model.State().Is("Death"));
    View.SetSpecialState(1, /*instantly=*/true);
    Frames.Run(0.1f, 2);
    EXPECT_TRUE(Model.State().Is("Move"));
}

TEST_F(AnimatorViewControllerTest, AnUnknownStateKeepsTheOldOne) {
    View.SetSpecialState(1, /*instantly=*/true);
    // Three groups give the valid indexes 0 to 2, so 3 is refused and the target stays at 1.
    View.SetSpecialState(3, /*instantly=*/true);
    EXPECT_EQ(View.GetCurrentAnimationName(), "Move");
    View.SetSpeed(1.5f);
    // The clip's length 2 times the speed 1.5 gives 3.
    EXPECT_EQ(View.GetCurrentAnimationTimelenght(), 3);
    Object.SetActive(false);
    EXPECT_EQ(View.GetCurrentAnimationName(), "") << "the pool gives it to another unit";
}

} // namespace
} // namespace orvanta
