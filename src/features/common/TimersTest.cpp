/*
 * Tests Timers with a server clock and frame time moved by hand. Each NotingTimer adds its letter
 * to a shared log when its action runs, so the log shows which timers ran and in what order.
 * TickAt sets the clock and calls Start, whose first tick runs inside the call, so the log can be
 * checked right after it.
 */
#include "features/common/Timers.h"

#include "core/tasks/TillTimer.h"
#include "sync/queue/SyncQueue.h"
#include "sync/queue/TestSyncQueue.h"

namespace orvanta {
namespace {

class NotingTimer : public ITimer {
public:
    NotingTimer(std::string& log, char name, int32_t at, std::function<void()> action = {})
        : _log(log)
        , _name(name)
        , _at(at)
        , _action(std::move(action)) {}
    int32_t FinishAtSeconds() const override { return _at; }
    void FinishAction() override {
        _log += _name;
        if (_action) _action();
    }

private:
    std::string& _log;
    char _name;
    int32_t _at;
    std::function<void()> _action;
};

class TimersTest : public testing::Test {
protected:
    ManualTime time;
    testsync::TestSyncQueue sync;
    Ref<Timers> timers = New<Timers>(sync.Queue);
    std::string log;

    void Add(char name, int32_t at, std::function<void()> action = {}) {
        timers->AddTimer(New<NotingTimer>(log, name, at, std::move(action)));
    }
    void TickAt(int64_t second) {
        sync.Queue.UpdateServerTime(second * 1000);
        timers->Start();
    }
};

TEST_F(TimersTest, ATimerIsDueOnceItsSecondHasPassed) {
    Add('b', 101);
    Add('a', 100);
    Add('c', 102);
    TickAt(101);
    // At 101 only second 100 has passed; the timer for 101 has to wait.
    EXPECT_EQ(log, "a");
    TickAt(103);
    EXPECT_EQ(log, "abc");
    TickAt(200);
    EXPECT_EQ(log, "abc");
}

TEST_F(TimersTest, AnActionMayAddTimersOrEndAll) {
    Add('a', 100, [this] { Add('n', 50); });
    TickAt(101);
    EXPECT_EQ(log, "a"); // The new one waits for the next tick.
    TickAt(101);
    EXPECT_EQ(log, "an");
    Add('d', 100, [this] { timers->Dispose(); });
    Add('e', 100);
    TickAt(101);
    // The timer e was due in the same tick, but d emptied the list before its turn came.
    EXPECT_EQ(log, "and");
    EXPECT_FALSE(timers->HasTimer([](const ITimer&) { return true; }));
}

TEST_F(TimersTest, ItLooksOnceASecond) {
    Add('a', 100);
    TickAt(100);
    sync.Queue.UpdateServerTime(101'000);
    // Nine frames make 0.9 seconds, still short of the next look; the three after them reach 1.2
    // seconds and pass it.
    for (int32_t i = 0; i < 9; ++i) time.RunFrame(0.1f);
    EXPECT_EQ(log, "");
    for (int32_t i = 0; i < 3; ++i) time.RunFrame(0.1f);
    EXPECT_EQ(log, "a");
}

} // namespace
} // namespace orvanta
