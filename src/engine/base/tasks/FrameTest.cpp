/*
 * Checks in which order a frame runs posts, routines and waits, and when each kind of wait ends.
 * The coroutines append words to `log`, Frames runs some frames by hand and adds a bar after each,
 * and the resulting string is compared. Such a string reads as a timeline: what was logged before
 * the first frame stands in front with the words of that frame.
 */
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Routine.h"

namespace orvanta {
namespace {

struct FrameTest : testing::Test {
    ManualTime time;
    std::string log;

    Task<> Write(std::string name, Wait wait) {
        co_await wait;
        log += name + " ";
    }
    // Empties the log as it returns it, so the next call shows only what came since.
    std::string Frames(int32_t count, float seconds = 0.1f) {
        for (int32_t i = 0; i < count; ++i) {
            time.RunFrame(seconds);
            log += "| ";
        }
        return std::exchange(log, "");
    }
};

TEST_F(FrameTest, APhaseRunsPostsThenRoutinesThenWaits) {
    Routines routines;
    auto routine = [](std::string& log) -> Routine {
        log += "first ";
        co_yield {};
        log += "routine ";
        co_yield Step::EndOfFrame();
        log += "end ";
    };
    Write("late1", Frame::Reach(FramePhase::LateUpdate)).Forget();
    Write("wait1", Frame::Next()).Forget();
    Write("wait2", Frame::Next()).Forget();
    Write("late2", Frame::Reach(FramePhase::LateUpdate)).Forget();
    Write("last", Frame::Next({}, FramePhase::EndOfFrame)).Forget();
    Write("after", Frame::Reach(FramePhase::AfterUpdate)).Forget();
    Write("afterlate", Frame::Reach(FramePhase::AfterLateUpdate)).Forget();
    routines.Start(routine(log));
    Frame::Post([&] { log += "posted "; });
    // "first" comes from Start itself, before any frame. "end" precedes "last" because routines go
    // before waits in the EndOfFrame phase too.
    EXPECT_EQ(Frames(2), "first posted routine wait1 wait2 after late1 late2 afterlate end last | | ");
}

TEST_F(FrameTest, WaitsNeverEndInTheRunInWhichTheyBegan) {
    auto loop = [](std::string& log) -> Task<> {
        while (true) {
            co_await Frame::Next();
            log += "next ";
            co_await Frame::Delay(0, TimeKind::Game);
            log += "delay ";
            co_await Frame::Reach(FramePhase::Update);
            co_await Frame::Reach(FramePhase::LateUpdate);
            log += "late ";
        }
    };
    loop(log).Forget();
    Time::SetScale(0);
    // Even a delay of 0 costs a frame: it begins in the Update run of frame 1 and ends in that of
    // frame 2. Reach(Update) begins there and so ends in frame 3, whose LateUpdate is still to
    // come.
    EXPECT_EQ(Frames(4), "next | delay | late | next | ");
}

TEST_F(FrameTest, DelaysFollowTheirOwnClock) {
    Write("game", Frame::Delay(0.2f, TimeKind::Game)).Forget();
    Write("unscaled", Frame::Delay(0.2f, TimeKind::Unscaled)).Forget();
    Write("skip3", Frame::Skip(3)).Forget();
    Time::SetScale(0.5f);
    // At half speed a frame of 0.1 s adds 0.05 s of game time, so 0.2 s take four frames, but two
    // on the unscaled clock.
    EXPECT_EQ(Frames(4), "| unscaled | skip3 | game | ");
}

TEST_F(FrameTest, ConditionsAreAskedAtOnceAndThenOnceAFrame) {
    int32_t asked = 0;
    Write("now", Frame::Until([] { return true; })).Forget();
    Write("third", Frame::Until([&] { return ++asked == 3; })).Forget();
    EXPECT_EQ(log, "now ");
    // The first question came with the await, the second in frame 1, the third in frame 2.
    EXPECT_EQ(Frames(2), "now | third | ");

    auto failing = [](Callback<bool()> condition) -> Task<> { co_await Frame::Until(condition); };
    EXPECT_THROW(failing([]() -> bool { throw FormatError("bad"); }).Result(), FormatError);
    EXPECT_EQ(failing({}).Status(), TaskStatus::Cancelled) << "nobody can ever answer";
}

TEST_F(FrameTest, ACancelledWaitEndsInTheSameFrame) {
    auto loop = [](std::string& log, CancellationToken token) -> Task<> {
        while (!co_await Frame::Next(token).Quietly()) log += "step ";
        log += "cancelled ";
    };
    CancellationSource source = CancellationSource::Create();
    loop(log, source.Token()).Forget();
    // Drops the "step " of this frame along with the returned string.
    Frames(1);
    Write("x", Frame::Reach(FramePhase::AfterUpdate)).Forget();
    Frame::Post([&] { source.Cancel(); });
    // The post cancels at the start of Update, and the woken loop resumes before that phase ends,
    // hence ahead of "x" in AfterUpdate.
    EXPECT_EQ(Frames(2), "cancelled x | | ");
}

TEST_F(FrameTest, WhatIsPostedMeanwhileRunsInTheNextPhase) {
    Frame::Post([&] {
        log += "a ";
        Frame::Post([&] { log += "c "; });
        throw FormatError("ends this action alone");
    });
    Frame::Post([&] { log += "b "; });
    Write("wait", Frame::Next()).Forget();
    // "c" was posted during Update and runs in AfterUpdate, after the wait.
    EXPECT_EQ(Frames(1), "a b wait c | ");
}

} // namespace
} // namespace orvanta
