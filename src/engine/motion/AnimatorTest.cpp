/*
 * Tests the two clip players, Animator and Animation, on a small scene of a "Model" object with a
 * child "Part". Each test builds clips and a controller through the fixture, moves time on by
 * frames or by Evaluate, and then reads Part's position, the current state and the text that
 * ClipListener gathered from events. Frames.Run takes the seconds of a frame and, where given, the
 * number of frames. The first frame after a state begins shows its starting value, so n frames
 * move a clip on by n - 1 steps.
 */
#include "engine/motion/Animator.h"
#include "engine/motion/KeepAnimatorState.h"

#include "engine/motion/Animation.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/AnimatorController.h"
#include "engine/motion/FrameOfTest.h"
#include "engine/scene/Fields.h"

namespace orvanta {

// Hears the events of clips, and remembers a form's resting state over a deactivation.
class ClipListener : public Component {
public:
    std::string Heard;
    // Runs inside the event call, after the text is added, so a test can change or destroy the
    // player in the middle of its events.
    std::function<void()> Action;
    float LiftValue = 0;
    // An id from the animator; 0 means that nothing was saved.
    int32_t SavedState = 0;

    void OnShot() { Hear("shot "); }
    void OnOpened() { Hear("opened "); }
    void PlaySound(const std::string& name) { Hear(name + " "); }
    void OnDisable() override {
        if (auto* animator = GetComponent<Animator>(); animator && animator->State().Is("Idle")) {
            SavedState = animator->State().Id;
        }
    }
    void OnEnable() override {
        // The exchange clears the saved id, so one deactivation is answered by one Play. Starting
        // at normalized time 1 puts the form at the end of Idle instead of opening it again.
        if (SavedState != 0) GetComponent<Animator>()->Play(std::exchange(SavedState, 0), 1);
    }

private:
    // Clips reach the listener by these names: events call the three methods, and a curve drives
    // LiftValue.
    BOOST_DESCRIBE_CLASS(ClipListener, (Component), (OnShot, OnOpened, PlaySound, LiftValue), (), ())
    void Hear(const std::string& what) {
        Heard += what;
        if (Action) Action();
    }
};
static const Registered<ClipListener> registered;

namespace {

// Both keys carry the slope of the line between them, which makes the curve straight: from 0 to -5
// in 0.2 seconds the slope is -25, and halfway the value is -2.5. The seconds must not be zero.
ClipCurve Slide(const char* path, float from, float to, float seconds = 1) {
    float slope = (to - from) / seconds;
    return {path, "Transform", "LocalPosition.x",
            AnimationCurve({{0, from, slope, slope}, {seconds, to, slope, slope}})};
}

// Frames is declared first, so it is set up before the scene objects are created. The listener is
// added before any animator.
struct AnimatorTest : testing::Test {
    FrameOfTest Frames;
    SceneObject& Object = SceneObject::Create("Model");
    Transform& Part = SceneObject::Create("Part", &Object.GetTransform()).GetTransform();
    ClipListener& Listener = Object.AddComponent<ClipListener>();

    AnimationClip& MakeClip(const char* name, float length, bool loop, std::vector<ClipCurve> curves = {},
                            std::vector<ClipEvent> events = {}) {
        AnimationClip& clip = Frames.Make<AnimationClip>();
        clip.SetName(name);
        clip.SetLength(length);
        clip.SetLoop(loop);
        clip.SetCurves(std::move(curves));
        clip.SetEvents(std::move(events));
        return clip;
    }
    Animator& Run(std::vector<AnimatorParameter> parameters, std::vector<AnimatorState> states,
                  std::vector<AnimatorTransition> transitions) {
        AnimatorController& controller = Frames.Make<AnimatorController>();
        controller.SetParameters(std::move(parameters));
        controller.SetStates(std::move(states));
        controller.SetTransitions(std::move(transitions));
        Animator& animator = Object.AddComponent<Animator>();
        animator.SetController(&controller);
        return animator;
    }
    // A form that waits in Hide until the trigger Show, slides Part from -5 to 0, goes on to Idle
    // when Show has played once, and returns to Hide on the trigger Hide. No default state is set,
    // so it begins in Hide, the first one listed.
    Animator& RunForm() {
        AnimationClip& hide = MakeClip("Hide", 0.2f, false, {Slide("Part", 0, -5, 0.2f)});
        AnimationClip& show = MakeClip("Show", 0.2f, false, {Slide("Part", -5, 0, 0.2f)}, {{0.2f, "OnOpened"}});
        AnimationClip& idle = MakeClip("Idle", 0.1f, true, {Slide("Part", 0, 0, 0.1f)});
        return Run({{"Show", ParameterKind::Trigger}, {"Hide", ParameterKind::Trigger}},
                   {{"Hide", &hide}, {"Show", &show}, {"Idle", &idle}},
                   {{"Hide", "Show", {{"Show"}}}, {"Show", "Idle", {}, 1}, {"Idle", "Hide", {{"Hide"}}}});
    }
};

} // namespace

// A form that was open when its object was switched off must be open at once when it is switched
// on, without playing Show or its event again.
TEST_F(AnimatorTest, AFormStandsOpenAgainAfterItsReturn) {
    Animator& animator = RunForm();
    Frames.Run(0.1f);
    EXPECT_TRUE(animator.State().Is("Hide"));
    animator.SetTrigger("Show");
    Frames.Run(0.1f);
    EXPECT_TRUE(animator.State().Is("Show"));
    EXPECT_EQ(Part.LocalPosition().x, -5) << "the first frame shows the first value";
    // Two frames of 0.15 seconds pass the 0.2 of Show, so its event at the very end is raised and
    // the exit at normalized time 1 leads to Idle.
    Frames.Run(0.15f, 2);
    EXPECT_EQ(Part.LocalPosition().x, 0);
    EXPECT_TRUE(animator.State().Is("Idle"));
    EXPECT_EQ(Listener.Heard, "opened ");

    Object.SetActive(false);
    // This trigger is ignored.
    animator.SetTrigger("Hide");
    EXPECT_EQ(Listener.SavedState, Animator::Id("Idle"));
    Object.SetActive(true);
    EXPECT_TRUE(animator.State().Is("Idle")) << "at once";
    EXPECT_GE(animator.State().NormalizedTime, 1);
    // Five more frames would reveal a trigger Hide that had been kept from the time of inactivity.
    Frames.Run(0.1f, 5);
    EXPECT_TRUE(animator.State().Is("Idle"));
    EXPECT_EQ(Part.LocalPosition().x, 0);
    // Still a single "opened ", so coming back did not replay Show.
    EXPECT_EQ(Listener.Heard, "opened ");
}

TEST_F(AnimatorTest, ReturnsWholeAndInItsDefaultStateUnlessItWasDisabled) {
    // Moved before the animator is added, so 7 is the value it finds on Part and has to put back
    // at deactivation.
    Part.SetLocalPosition({7, 0, 0});
    Animator& animator = RunForm();
    // The listener would otherwise be able to choose a state on return, and this test is about
    // what the animator does alone.
    Listener.SetEnabled(false);
    animator.Play("Show", 0.5f);
    Frames.Run(0.1f);
    // Show runs from -5 to 0, so at half its length Part stands at -5 + 5 * 0.5 = -2.5; the frame
    // after Play has not moved the time on yet.
    EXPECT_EQ(Part.LocalPosition().x, -2.5f);
    Object.SetActive(false);
    EXPECT_EQ(Part.LocalPosition().x, 7);
    Object.SetActive(true);
    EXPECT_TRUE(animator.State().Is("Hide"));

    animator.Play("Show", 0.5f);
    Frames.Run(0.1f);
    // From here the animator itself is off, unlike above, where its object was. It writes nothing
    // more, so neither the frames nor the deactivation may move Part, while the state still goes
    // back to the default.
    animator.SetEnabled(false);
    Frames.Run(0.1f, 3);
    EXPECT_EQ(Part.LocalPosition().x, -2.5f) << "frozen";
    Object.SetActive(false);
    Object.SetActive(true);
    EXPECT_EQ(Part.LocalPosition().x, -2.5f) << "a disabled animator keeps its pose";
    EXPECT_TRUE(animator.State().Is("Hide"));
}

// With KeepAnimatorState beside it, the animator neither restores Part nor returns to Hide.
TEST_F(AnimatorTest, OneThatKeepsItsStateGoesOnWhereItWas) {
    Animator& animator = RunForm();
    Object.AddComponent<KeepAnimatorState>();
    animator.Play("Show", 0.5f);
    Frames.Run(0.1f);
    Object.SetActive(false);
    EXPECT_EQ(Part.LocalPosition().x, -2.5f);
    Object.SetActive(true);
    EXPECT_TRUE(animator.State().Is("Show"));
    // Show was left at 0.1 of its 0.2 seconds, so three frames of 0.1 are enough to finish it and
    // reach Idle.
    Frames.Run(0.1f, 3);
    EXPECT_TRUE(animator.State().Is("Idle"));
    EXPECT_EQ(Part.LocalPosition().x, 0);
}

TEST_F(AnimatorTest, EventsComeOncePerPass) {
    AnimationClip& loop = MakeClip("Loop", 0.5f, true, {}, {{0.25f, "OnShot"}});
    AnimationClip& once = MakeClip("Once", 0.5f, false, {}, {{0, "PlaySound", "begin"}, {0.5f, "PlaySound", "end"}});
    Animator& animator = Run({}, {{"Loop", &loop}, {"Once", &once}, {"After", nullptr}}, {{"Once", "After", {}, 1}});
    // The event at 0.25 of a 0.5 second loop comes at 0.25, 0.75, 1.25 and 1.75; the next one, at
    // 2.25, lies beyond 2.2. One long evaluation must raise all four.
    animator.Evaluate(2.2f);
    EXPECT_EQ(Listener.Heard, "shot shot shot shot ");
    Listener.Heard.clear();
    animator.Play("Once");
    // This step covers the clip from its first to its last moment, so the events at both ends are
    // due although the state is left in the same evaluation.
    animator.Evaluate(0.5f);
    EXPECT_TRUE(animator.State().Is("After"));
    // A further step in After must not bring either event again.
    animator.Evaluate(0.5f);
    EXPECT_EQ(Listener.Heard, "begin end ");
}

// One evaluation of a second passes both events, so the second is already waiting when the handler
// of the first changes what plays.
TEST_F(AnimatorTest, AHandlerMayPlayAnotherStateOrDestroyTheObject) {
    AnimationClip& burst = MakeClip("Burst", 1, false, {}, {{0.1f, "OnShot"}, {0.2f, "OnShot"}});
    Animator& animator = Run({}, {{"Burst", &burst}, {"Rest", nullptr}}, {});
    Listener.Action = [&] { animator.Play("Rest"); };
    animator.Evaluate(1);
    EXPECT_EQ(Listener.Heard, "shot ") << "the rest belonged to the state that is gone";

    // Now the handler takes away the object that owns the animator and the listener. One more shot
    // may be heard, and the frames that follow must run without them.
    Listener.Action = [&] { DestroyObject(&Object); };
    animator.Play("Burst");
    animator.Evaluate(1);
    EXPECT_EQ(Listener.Heard, "shot shot ");
    Frames.Run(0.1f, 2);
}

// The transition has an empty From, so it may start in any state, Shoot included.
TEST_F(AnimatorTest, EveryShotIsARequestOfItsOwn) {
    AnimationClip& idle = MakeClip("Idle", 1, true);
    AnimationClip& shoot = MakeClip("Shoot", 0.3f, false, {}, {{0.1f, "OnShot"}});
    Animator& animator = Run(
        {{"Code", ParameterKind::Whole}, {"DoSwitch", ParameterKind::Trigger}}, {{"Idle", &idle}, {"Shoot", &shoot}},
        {{"", "Shoot", {{"DoSwitch"}, {"Code", ConditionTest::Equal, 3}}}, {"Shoot", "Idle", {}, 1}});
    // Three frames of 0.1 seconds pass the event at 0.1 but do not finish the 0.3 of Shoot. The
    // second request therefore arrives while Shoot still plays, and has to start it again.
    for (int32_t shot = 1; shot <= 2; ++shot) {
        animator.SetInt("Code", 3);
        animator.SetTrigger("DoSwitch");
        Frames.Run(0.1f, 3);
        EXPECT_TRUE(animator.State().Is("Shoot"));
        // "shot " has five characters, so the length counts the shots: 5 after the first round, 10
        // after the second.
        EXPECT_EQ(Listener.Heard.size(), size_t(shot) * 5);
    }
    // An unknown parameter reads as 0, and setting one is put up with.
    EXPECT_EQ(animator.Int("Missing"), 0);
    animator.SetInt("Missing", 5);
}

TEST_F(AnimatorTest, BlendsAndDrivesOnlyWhatItsClipsBind) {
    Transform& turret = SceneObject::Create("Turret", &Object.GetTransform()).GetTransform();
    AnimationClip& low = MakeClip("Low", 1, true, {Slide("Part", 0, 0)});
    AnimationClip& high =
        MakeClip("High", 1, true, {Slide("Part", 10, 10), {"", "ClipListener", "LiftValue", AnimationCurve({{0, 4}})}});
    high.SetParameterCurves({{"Weight", AnimationCurve({{0, 0.5f}})}});
    Animator& animator = Run({{"Weight"}, {"Up", ParameterKind::Flag}}, {{"Low", &low}, {"High", &high}},
                             {{"Low", "High", {{"Up"}}, -1, 0.4f}});
    Frames.Run(0.1f);
    // No clip binds the turret, so the turn given here must last through the blend.
    turret.SetLocalEuler({0, 45, 0});
    animator.SetBool("Up", true);
    Frames.Run(0.1f);
    EXPECT_TRUE(animator.IsBlending());
    Frames.Run(0.1f, 2);
    // Two frames after the blend began, 0.2 of its 0.4 seconds have passed: Part is halfway from 0
    // to 10, and LiftValue halfway from 0 to 4.
    EXPECT_NEAR(Part.LocalPosition().x, 5, 0.01f);
    EXPECT_NEAR(Listener.LiftValue, 2, 0.01f);
    // With three more frames 0.5 seconds have passed, so the blend is over and High alone decides
    // the values.
    Frames.Run(0.1f, 3);
    EXPECT_FALSE(animator.IsBlending());
    EXPECT_EQ(Part.LocalPosition().x, 10);
    EXPECT_EQ(animator.Float("Weight"), 0.5f);
    EXPECT_NEAR(turret.LocalEuler().y, 45, 0.01f);
}

// Frames go on at scale zero, but an animator on scaled time gets no seconds from them.
TEST_F(AnimatorTest, AtTimeScaleZeroOnlyTheUnscaledOneMoves) {
    AnimationClip& clip = MakeClip("Move", 1, false, {Slide("Part", 0, 1)});
    Animator& animator = Run({}, {{"Move", &clip}}, {});
    Time::SetScale(0);
    Frames.Run(0.25f, 3);
    EXPECT_EQ(Part.LocalPosition().x, 0);
    animator.SetUnscaledTime(true);
    Frames.Run(0.25f, 2);
    EXPECT_FLOAT_EQ(Part.LocalPosition().x, 0.5f);
    // A frame far longer than the clip leaves Part at the last value, while the normalized time
    // counts on past 1.
    Frames.Run(20);
    EXPECT_EQ(Part.LocalPosition().x, 1);
    EXPECT_GT(animator.State().NormalizedTime, 1);
}

// Replacements go by the name of the clip, "Walk", and not by that of the state, "Move". States
// and transitions come from the controller it is based on.
TEST_F(AnimatorTest, AControllerBasedOnAnotherHasOtherClips) {
    AnimationClip& plain = MakeClip("Walk", 1, false, {Slide("Part", 1, 1)});
    AnimationClip& other = MakeClip("Run", 1, false, {Slide("Part", 2, 2)});
    Animator& animator = Run({}, {{"Move", &plain}}, {});
    AnimatorController& derived = Frames.Make<AnimatorController>();
    derived.SetBasedOn(animator.Controller());
    derived.SetReplacedClips({{"Walk", &other}});
    animator.SetController(&derived);
    Frames.Run(0.1f);
    EXPECT_EQ(Part.LocalPosition().x, 2);
}

TEST_F(AnimatorTest, TheClipPlayerEndsItsClipAndTellsLast) {
    AnimationClip& wave = MakeClip("Wave", 0.3f, false, {Slide("Part", 0, 3, 0.3f)}, {{0.3f, "OnShot"}});
    AnimationClip& rest = MakeClip("Rest", 0.2f, true, {Slide("Part", 9, 9, 0.2f)});
    Animation& player = Object.AddComponent<Animation>();
    player.SetClips({&wave, &rest});
    EXPECT_FALSE(player.Play("Missing"));
    EXPECT_TRUE(player.Play("Wave"));
    EXPECT_TRUE(player.IsPlaying("Wave"));
    std::string atEvent;
    Listener.Action = [&] { atEvent = player.IsPlaying() ? "playing" : "ended"; };
    // The event sits at the clip's last moment, and its handler must already find the player
    // stopped, so that it could start another clip from there.
    Frames.Run(0.2f, 3);
    EXPECT_EQ(atEvent, "ended");
    EXPECT_EQ(Part.LocalPosition().x, 3);
    // The clip that ended stays the current one.
    EXPECT_EQ(player.Current()->Name(), "Wave");

    // Playing backwards has to begin at the end. The three frames show 0.3, 0.2 and 0.1 seconds,
    // and at 10 units per second the last one puts Part at 1.
    player.State("Wave")->SetSpeed(-1);
    player.State("Wave")->SetNormalizedTime(1);
    player.Play("Wave");
    Frames.Run(0.1f, 3);
    EXPECT_NEAR(Part.LocalPosition().x, 1, 0.01f);
    // Rest waits until Wave has run back to its start, then takes over and holds Part at 9.
    player.Queue("Rest");
    Frames.Run(0.1f, 3);
    EXPECT_TRUE(player.IsPlaying("Rest"));
    EXPECT_EQ(Part.LocalPosition().x, 9);
    Object.SetActive(false);
    EXPECT_FALSE(player.IsPlaying());
}

// The scale is zero, so only SetTime moves the clip: 0.25, 0.5, 0.75 and 1. It still plays before
// each of these moves and has ended after the fourth; the event at 0.5 is passed once.
TEST_F(AnimatorTest, ATimeMovedByHandEndsAClipAlsoAtTimeScaleZero) {
    AnimationClip& wave = MakeClip("Wave", 1, false, {Slide("Part", 0, 1)}, {{0.5f, "OnShot"}});
    Animation& player = Object.AddComponent<Animation>();
    player.SetClips({&wave});
    player.Play("Wave");
    Time::SetScale(0);
    Frames.Run(0.1f);
    for (int32_t i = 0; i < 4; ++i) {
        EXPECT_TRUE(player.IsPlaying());
        AnimationState& state = *player.State("Wave");
        state.SetTime(state.Time() + 0.25f);
        Frames.Run(0.1f);
    }
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(Part.LocalPosition().x, 1);
    EXPECT_EQ(Listener.Heard, "shot ");
}

// The third curve names a node that does not exist and must not keep the other two from being
// applied.
TEST_F(AnimatorTest, AClipCanBeSampledWithoutAPlayer) {
    AnimationClip& clip = MakeClip("Pose", 1, true,
                                   {Slide("Part", 2, 4),
                                    {"Part", "SceneObject", "Active", AnimationCurve({{0, 0}})},
                                    {"Nowhere", "Transform", "LocalScale.x", AnimationCurve({{0, 0}})}},
                                   {{0.5f, "OnShot"}});
    clip.Sample(Object, 0.5f);
    EXPECT_EQ(Part.LocalPosition().x, 3);
    EXPECT_FALSE(Part.GetSceneObject().ActiveSelf());
    // Far past the end the last value holds, although the clip loops; wrapping round would give 2.
    // Part is inactive by now and is driven all the same.
    clip.Sample(Object, 9);
    EXPECT_EQ(Part.LocalPosition().x, 4);
    EXPECT_EQ(Listener.Heard, "");
}

} // namespace orvanta
