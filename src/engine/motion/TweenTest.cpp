/*
 * Checks tweens and sequences from outside: it runs frames of chosen length by hand, then reads
 * the node's transform, a task's status or the words that callbacks left in one string, so that
 * their order and number are a single comparison. A tween's first frame counts no time, so the
 * sums below leave that frame out.
 */
#include "engine/motion/FrameOfTest.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Transform.h"

namespace orvanta {

namespace {

// Members come up in the order written, so Frames exists before the node is created. The
// destructor body runs while Told, which the callbacks write to, is still there.
struct TweenTest : testing::Test {
    FrameOfTest Frames;
    Transform& Node = SceneObject::Create("Node").GetTransform();
    std::string Told;

    ~TweenTest() override { Frames.End(); }
    void Listen(const Ref<Tween>& tween) {
        tween->OnStart([this] { Told += "start "; });
        tween->OnComplete([this] { Told += "complete "; });
        tween->OnEnd([this] { Told += "end "; });
    }
};

} // namespace

TEST_F(TweenTest, TheFirstFrameShowsTheFirstValueAndTheLastOneTheExactEnd) {
    Node.SetLocalPosition({1, 0, 0});
    Ref<Tween> tween = Tweens::LocalMoveX(Node, 3, 1)->SetEase(Ease::Linear)->SetDelay(0.5f);
    Listen(tween);
    Frames.Run(30); // a long loading frame swallows nothing
    EXPECT_EQ(Told, "");
    // The long frame was the first and counted nothing. Three of 0.25 make 0.75; less the delay of
    // 0.5 this is a quarter of the way: 1 + (3 - 1) * 0.25 = 1.5.
    Frames.Run(0.25f, 3);
    EXPECT_EQ(Told, "start ");
    EXPECT_FLOAT_EQ(Node.LocalPosition().x, 1.5f);
    Frames.Run(0.3f, 3);
    EXPECT_EQ(Node.LocalPosition().x, 3);
}

TEST_F(TweenTest, EndsExactlyOnceHoweverItEnds) {
    struct Case {
        const char* Name;
        std::function<void(Ref<Tween>)> End;
        const char* Told;
    };
    // The case that destroys the node has to stay last, as the ones before it move that same node.
    const Case cases[] = {
        {"natural", [&](Ref<Tween>) { Frames.Run(0.2f, 10); }, "start complete end "},
        {"killed",
         [&](Ref<Tween> tween) {
             tween->Kill();
             tween->Kill();
         },
         "start end "},
        {"completed",
         [&](Ref<Tween> tween) {
             tween->Complete();
             tween->Kill();
         },
         "start complete end "},
        {"target",
         [&](Ref<Tween>) {
             DestroyObject(&Node.GetSceneObject());
             Frames.Run(0.1f, 2);
         },
         "start end "},
    };
    for (const Case& one : cases) {
        Told.clear();
        Ref<Tween> tween = Tweens::LocalMoveX(Node, 5, 1);
        Listen(tween);
        Frames.Run(0.1f, 2);
        EXPECT_TRUE(tween->IsPlaying());
        one.End(tween);
        Frames.Run(0.1f, 3);
        EXPECT_EQ(Told, one.Told) << one.Name;
        EXPECT_FALSE(tween->IsActive());
    }

    SceneObject& owner = SceneObject::Create("Owner");
    Told.clear();
    Ref<Tween> owned = Tweens::Run(0, 1, 1, [](float) {})->SetOwner(owner);
    Listen(owned);
    // This takes the place of the callback set in Listen, or the end would be told twice. Its Kill
    // comes from inside the end and must not bring about another.
    owned->OnEnd([&] {
        Told += "end ";
        owned->Kill();
    });
    Frames.Run(0.1f);
    DestroyObject(&owner);
    Frames.Run(0.1f, 3);
    EXPECT_EQ(Told, "start end ");
}

TEST_F(TweenTest, ASequenceRunsItsPartsInTurnAlsoInOneLongFrame) {
    auto sequence = TweenSequence::Create();
    auto say = [this](const char* text) { return [this, text] { Told += text; }; };
    // The parts lie at 0 to 0.1 (move), 0.1 (step), 0.1 to 0.2 (wait, with the scaling joined to
    // it) and 0.2 to 0.25 (back).
    sequence->Append(Tweens::LocalMoveX(Node, 1, 0.1f)->OnComplete(say("moved ")));
    sequence->Call(say("step "));
    sequence->Wait(0.1f).Join(Tweens::Scale(Node, 2, 0.1f)->OnStart(say("scaling ")));
    sequence->Append(Tweens::LocalMoveX(Node, 0, 0.05f)->OnStart(say("back ")));
    sequence->OnComplete(say("done"));
    sequence->SetUnscaled();
    Transform& neighbour = SceneObject::Create("Neighbour").GetTransform();
    Tweens::LocalMoveX(neighbour, 5, 0.1f);
    Time::SetScale(0);
    Frames.Run(0.1f);
    EXPECT_EQ(Told, "");
    Frames.Run(10);
    EXPECT_EQ(Told, "moved step scaling back done");
    EXPECT_EQ(neighbour.LocalPosition().x, 0) << "scaled ones stand still";
    EXPECT_EQ(Node.LocalPosition().x, 0);
    EXPECT_EQ(Node.LocalScale(), (Vector3{2, 2, 2}));
}

TEST_F(TweenTest, AnEndlessSequenceBeginsEachCycleFromTheFirstValues) {
    auto sequence = TweenSequence::Create();
    int32_t turns = 0;
    // The lengths 0.125, 0.125 and 0.25 and the frames of 0.125 are exact in binary, so frames
    // fall right on the borders of the cycle of 0.5.
    sequence->Wait(0.125f);
    sequence->Append(Tweens::LocalTurn(Node, {0, 0, -90}, 0.125f)->OnComplete([&] { ++turns; }));
    sequence->Append(Tweens::Punch(Node, {0.5f, 0.5f, 0}, 0.25f, 3, 0.5f));
    sequence->SetRepeats(-1);
    Frames.Run(0.1f);
    for (int32_t cycle = 1; cycle <= 3; ++cycle) {
        // At 0.375 the turn is done, -90 being read back as 270, and the punch is half through: at
        // place 2 of 4 it stands on its second swing, 1 - 0.5 * 0.5 * 2 / 3 = 0.833.
        Frames.Run(0.125f, 3);
        EXPECT_NEAR(Node.LocalEuler().z, 270, 0.01f) << cycle;
        EXPECT_NE(Node.LocalScale(), (Vector3{1, 1, 1}));
        Frames.Run(0.125f);
        EXPECT_NEAR(Node.LocalEuler().z, 0, 0.01f) << cycle;
        EXPECT_EQ(Node.LocalScale(), (Vector3{1, 1, 1}));
        EXPECT_EQ(turns, cycle);
    }
    // Having no end of its own, the sequence jumps to the end of one cycle, with the turn done but
    // its callback not run.
    sequence->Complete();
    EXPECT_FALSE(sequence->IsActive());
    EXPECT_NEAR(Node.LocalEuler().z, 270, 0.01f);
    EXPECT_EQ(turns, 3) << "what was still to come is skipped";
}

TEST_F(TweenTest, APartWhoseTargetIsGoneLeavesTheOthersTheirNextCycle) {
    SceneObject& other = SceneObject::Create("Other");
    const Ref<TweenSequence> sequence = TweenSequence::Create();
    sequence->Append(Tweens::LocalMoveX(other.GetTransform(), 3, 1)).Append(Tweens::LocalMoveX(Node, 3, 1));
    sequence->SetRepeats(-1);
    Frames.Run(0.5f, 4);
    DestroyObject(&other);
    Frames.Run(0.5f, 7); // into the middle of the next cycle
    EXPECT_TRUE(sequence->IsActive());
    EXPECT_GT(Node.LocalPosition().x, 0);
    EXPECT_LT(Node.LocalPosition().x, 3);
}

TEST_F(TweenTest, FourQuarterTurnsGoTheSameWayRound) {
    Node.SetLocalEuler({0, 0, 0});
    // Angles are read back between 0 and 360, so the start of 0 is written as 360 to count down
    // from: 315 halfway, 270 after the first turn.
    float before = 360;
    for (int32_t step = 1; step <= 4; ++step) {
        // From the second turn on the plain difference is -450, from 270 to -180 for one; the
        // short way makes it -90 each time.
        Tweens::LocalTurn(Node, {0, 0, -90.0f * float(step)}, 0.2f)->SetEase(Ease::Linear);
        Frames.Run(0.1f, 2);
        EXPECT_NEAR(Node.LocalEuler().z, before - 45, 0.01f);
        Frames.Run(0.1f);
        before -= 90;
    }
}

TEST_F(TweenTest, BackAndForthEndsWhereItBegan) {
    Ref<Tween> tween = Tweens::LocalMoveX(Node, 1, 0.1f)->SetEase(Ease::Linear)->SetRepeats(2, true);
    Frames.Run(0.1f);
    Frames.Run(0.05f, 3);
    EXPECT_NEAR(Node.LocalPosition().x, 0.5f, 1e-4f);
    Frames.Run(0.05f, 2);
    EXPECT_EQ(Node.LocalPosition().x, 0);
    EXPECT_FALSE(tween->IsActive());
}

TEST_F(TweenTest, TheLaterOfTwoTweensWinsAndEasesHaveTheirShapes) {
    Tweens::LocalMoveX(Node, 10, 0.2f);
    Tweens::LocalMoveX(Node, -10, 0.2f);
    Frames.Run(0.1f, 3);
    EXPECT_EQ(Node.LocalPosition().x, -10);

    const std::pair<Ease, float> halfWay[] = {
        {Ease::Unset, 0.75f},      {Ease::Linear, 0.5f},      {Ease::InSine, 0.29289f},   {Ease::OutSine, 0.70711f},
        {Ease::InOutSine, 0.5f},   {Ease::InQuad, 0.25f},     {Ease::OutQuad, 0.75f},     {Ease::InCirc, 0.13397f},
        {Ease::InBack, -0.08770f}, {Ease::OutBack, 1.08770f}, {Ease::OutBounce, 0.76563f}};
    for (auto [ease, way] : halfWay) EXPECT_NEAR(Eased(ease, 0.5f), way, 1e-4f) << int(ease);
}

TEST_F(TweenTest, WaitersHearOfTheEndInItsOwnFrame) {
    Ref<Tween> tween = Tweens::LocalMoveX(Node, 1, 0.1f);
    CancellationSource source = CancellationSource::Create();
    Task<> natural = tween->UntilEnd();
    Frames.Run(0.1f, 2);
    EXPECT_EQ(natural.Status(), TaskStatus::Succeeded);

    Ref<Tween> other = Tweens::LocalMoveX(Node, 1, 10);
    Task<> killed = other->UntilEnd(source.Token());
    Frames.Run(0.1f);
    // Cancel ends the tween at once, without another frame. The waiting task still counts as
    // succeeded, not as cancelled.
    source.Cancel();
    EXPECT_FALSE(other->IsActive());
    EXPECT_EQ(killed.Status(), TaskStatus::Succeeded);
}

TEST_F(TweenTest, ShakesAndJumpsComeToTheirPlace) {
    Node.SetLocalPosition({3, 4, 0});
    Tweens::Shake(Node, 0.3f, {10, 0, 0}, 6, 20, true, true);
    float furthest = 0;
    for (int32_t i = 0; i < 5; ++i) {
        Frames.Run(0.06f);
        furthest = std::max(furthest, std::abs(Node.LocalPosition().x - 3));
    }
    EXPECT_GT(furthest, 2);
    Frames.Run(0.1f);
    EXPECT_EQ(Node.LocalPosition(), (Vector3{3, 4, 0}));

    Tweens::Jump(Node, {5, 4, 0}, 2, 1, 0.2f)->SetEase(Ease::Linear);
    // Halfway through a single jump the arc adds its full height: y = 4 + 4 * 2 * 0.5 * 0.5 = 6.
    Frames.Run(0.1f, 2);
    EXPECT_EQ(Node.Position(), (Vector3{4, 6, 0}));
    Frames.Run(0.1f);
    EXPECT_EQ(Node.Position(), (Vector3{5, 4, 0}));
}

} // namespace orvanta
