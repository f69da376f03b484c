/*
 * Checks what routines wait for, how they end by their own step or by an error, and that a Routine
 * can be stepped without an owner. The coroutines write to `log`, and Frames runs frames of 0.1 s
 * with a bar after each. Words from the first step appear before those of the first frame, since
 * Start takes that step itself.
 */
#include "engine/base/tasks/Routine.h"

namespace orvanta {
namespace {

struct RoutineTest : testing::Test {
    ManualTime time;
    std::string log;
    // Held by pointer so that a routine can destroy its owner in the middle of a step.
    std::unique_ptr<Routines> routines = std::make_unique<Routines>();

    std::string Frames(int32_t count) {
        for (int32_t i = 0; i < count; ++i) {
            time.RunFrame(0.1f);
            log += "| ";
        }
        return std::exchange(log, "");
    }
};

TEST_F(RoutineTest, StepsWaitForWhatTheyYield) {
    bool busy = true;
    CompletionSource<> task;
    auto inner = [](std::string& log) -> Routine {
        co_yield {};
        log += "inner ";
    };
    auto routine = [](std::string& log, bool& busy, Task<> task, RoutineHandle other) -> Routine {
        log += "start ";
        Step pause = Step::Seconds(0.2f, TimeKind::Game);
        co_yield pause;
        log += "paused ";
        co_yield pause; // counts anew
        log += "again ";
        co_yield Step::After(other);
        co_yield Step::While([&busy] { return busy; });
        log += "free ";
        co_yield Step::After(task);
        log += "task ";
    };
    RoutineHandle other = routines->Start(inner(log));
    RoutineHandle handle = routines->Start(routine(log, busy, task.Awaited(), other));
    // A pause of 0.2 s ends in frame 2; yielded again there, it ends in frame 4.
    EXPECT_EQ(Frames(4), "start inner | paused | | again | ");
    // `other` ended long ago, yet the yield still costs frame 5. The condition is then asked in
    // frame 6 and holds the routine back.
    EXPECT_EQ(Frames(2), "| | ");
    busy = false;
    task.TrySetResult();
    // The task has already ended when it is yielded in frame 7, so "task" follows in frame 8.
    EXPECT_EQ(Frames(2), "free | task | ");
    EXPECT_FALSE(handle.IsRunning());
}

TEST_F(RoutineTest, AStepMayStopItsOwnRoutineOrDestroyItsOwner) {
    struct Guard {
        std::string& log;
        ~Guard() { log += "released "; }
    };
    auto suicidal = [](std::string& log, std::unique_ptr<Routines>& routines) -> Routine {
        Guard guard{log};
        // Ends this run while it is stepping, so the coroutine goes on to its next yield and only
        // then is released, with its guard.
        routines = nullptr;
        log += "alive ";
        co_yield {};
        log += "never ";
    };
    RoutineHandle handle = routines->Start(suicidal(log, routines));
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_EQ(Frames(1), "alive released | ");

    Routines others;
    RoutineHandle own;
    auto stops = [](std::string& log, Routines& others, RoutineHandle& own) -> Routine {
        Guard guard{log};
        co_yield {};
        others.Stop(own);
        // Finds the routine no longer running and does nothing.
        others.Stop(own);
        log += "stopped ";
        co_yield {};
        log += "never ";
    };
    // `own` is assigned after the first step has returned; the routine uses it only from the
    // second on.
    own = others.Start(stops(log, others, own));
    EXPECT_EQ(Frames(2), "stopped released | | ");
}

TEST_F(RoutineTest, AnErrorEndsThatRoutineAlone) {
    auto bad = []() -> Routine {
        co_yield {};
        throw FormatError("bad step");
    };
    auto good = [](std::string& log) -> Routine {
        while (true) {
            log += "good ";
            co_yield {};
        }
    };
    RoutineHandle broken = routines->Start(bad());
    routines->Start(good(log));
    // The first "good" is from Start, the second from frame 1, in which the other routine throws.
    EXPECT_EQ(Frames(2), "good good | good | ");
    EXPECT_FALSE(broken.IsRunning());
    routines->StopAll();
    EXPECT_EQ(Frames(1), "| ");
}

Routine Count(int32_t to) {
    // Stepped by hand, nobody waits out these seconds; each MoveNext goes straight to the next
    // yield.
    for (int32_t i = 0; i < to; ++i) co_yield Step::Seconds(static_cast<float>(i), TimeKind::Game);
}

TEST_F(RoutineTest, IsAPlainIteratorWithAName) {
    Routine routine = Count(2);
    EXPECT_EQ(routine.Name(), "Count");
    EXPECT_TRUE(routine.MoveNext());
    EXPECT_TRUE(routine.MoveNext());
    // The third call leaves the loop and ends the coroutine; the fourth finds it done.
    EXPECT_FALSE(routine.MoveNext());
    EXPECT_FALSE(routine.MoveNext());
    EXPECT_FALSE(Count(0).MoveNext());
}

} // namespace
} // namespace orvanta
