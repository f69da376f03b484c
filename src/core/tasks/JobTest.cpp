/*
 * Tests the jobs, timers, keyed runs, the batch queue, the back-off and the message broker. The
 * scene tests advance time by hand with Frame and compare what the routines wrote into one shared
 * text, so they check the frame in which something happens as well as its order.
 */
#include "core/tasks/Job.h"

#include "core/services/ParamSignalBase.h"
#include "core/tasks/ActionQueue.h"
#include "core/tasks/AsyncMessageBroker.h"
#include "core/tasks/AsyncTaskExtensions.h"
#include "core/tasks/TillTimer.h"
#include "core/tasks/zoTimer.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/SceneTest.h"

namespace orvanta {
namespace {

// Told empties this, so a check sees what came since the last one.
std::string told;

Routine Tell(std::string_view name, int32_t steps) {
    for (int32_t step = 1; step <= steps; ++step) {
        told += Format("{0}{1} ", name, step);
        co_yield Step();
    }
}
std::string Told() {
    return std::exchange(told, {});
}

class Jobs : public SceneTest {
protected:
    // start() does nothing without a manager, so it has to be there before the first job.
    Jobs() {
        told.clear();
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
    }
    void Frames(int32_t count) {
        while (count-- > 0) {
            Frame();
        }
    }
};

TEST_F(Jobs, BeginAtOnceAndGoOnWithTheirChildrenInTheSameFrame) {
    const auto job = Job::make(Tell("a", 2), false);
    job->createAndAddChildJob(Tell("b", 1));
    // c goes in and out again before the start, so c1 must not appear.
    job->removeChildJob(job->createAndAddChildJob(Tell("c", 1)));
    std::vector<bool> ends;
    job->jobComplete.Add([&](bool killed) { ends.push_back(killed); });
    job->start();
    EXPECT_EQ(Told(), "a1 ");
    Frame();
    EXPECT_EQ(Told(), "a2 ");
    // a ends in this frame and b takes its first step in the same one.
    Frame();
    EXPECT_EQ(Told(), "b1 ");
    EXPECT_TRUE(job->running());
    // b has ended and no child is left, so this frame raises jobComplete with false.
    Frame();
    EXPECT_FALSE(job->running());
    EXPECT_EQ(ends, std::vector{false});
}

TEST_F(Jobs, ArePausedAndKilledAtTheNextStep) {
    const auto job = Job::make(Tell("a", 9));
    std::vector<bool> ends;
    job->jobComplete.Add([&](bool killed) { ends.push_back(killed); });
    // a1 was told inside make. The three paused frames add nothing, and a2 comes after unpause.
    job->pause();
    Frames(3);
    job->unpause();
    Frame();
    EXPECT_EQ(Told(), "a1 a2 ");
    job->kill();
    EXPECT_TRUE(ends.empty());
    Frame();
    EXPECT_EQ(ends, std::vector{true});
    EXPECT_EQ(Told(), "");
    JobHelper::kill_job(nullptr);
    EXPECT_FALSE(JobHelper::is_running(nullptr));
}

TEST_F(Jobs, LeaveNothingOfAnOwnerWhoKeepsThem) {
    // The owner keeps the job and the job's routines keep the owner, so it can go only when the
    // job gives them up.
    struct Owner : RefCounted {
        ~Owner() override { told += "gone "; }
        void Work(int32_t steps) {
            job = Job::make(
                [](Ref<Owner> self, int32_t left) -> Routine {
                    while (left-- > 0) co_yield Step();
                }(this, steps),
                false);
            job->addChildJob(Job::make([](Ref<Owner> self) -> Routine { co_yield Step(); }(this), false));
            job->start();
        }
        Ref<Job> job;
    };
    // With 0 steps the first routine ends inside start() and the child takes over at once, so a
    // single frame finishes both.
    New<Owner>()->Work(0);
    Frame();
    EXPECT_EQ(Told(), "gone ");
    New<Owner>()->Work(9);
    Frame();
    EXPECT_EQ(Told(), "");
    // The suspended work goes with the manager, so the owner is freed although its routine had
    // steps left.
    DestroyObject(&JobManager::instance()->GetSceneObject());
    Frame();
    EXPECT_EQ(Told(), "gone ");
    // No frame is needed this time: start() finds no runner and releases the routine and the child
    // before it returns.
    New<Owner>()->Work(9); // Nobody is left to step it.
    EXPECT_EQ(Told(), "gone ");
}

TEST_F(Jobs, OfANameAreCounted) {
    // make starts the job, so it is counted before the first frame.
    const auto job = Core::Job::make(Tell("a", 1), "load");
    EXPECT_EQ(Core::Job::LiveJobs("load"), 1);
    Frame();
    EXPECT_EQ(Core::Job::LiveJobs("load"), 0);
}

TEST_F(Jobs, CallBackLater) {
    std::vector<std::string> calls;
    const auto note = [&calls](std::string name) { return [&calls, name] { calls.push_back(name); }; };
    // Zero frames means a call at once, inside SkipFrames.
    zoTimer::SkipFrames(note("now"), 0);
    zoTimer::SkipFrames(note("two frames"), 2);
    zoTimer::WaitForNextFrame(note("next"));
    zoTimer::Wait(0.35f, note("seconds"));
    EXPECT_EQ(calls, std::vector<std::string>{"now"});
    Frame();
    EXPECT_EQ(calls.back(), "next");
    Frame();
    EXPECT_EQ(calls.back(), "two frames");
    // The 0.35 seconds are over by the fourth frame.
    Frames(2);
    EXPECT_EQ(calls, (std::vector<std::string>{"now", "next", "two frames", "seconds"}));
}

class Fetcher : public Component {
public:
    Task<> Fetch(CancellationToken token) {
        told += "fetch ";
        co_await Frame::Delay(1, TimeKind::Game, token);
        told += "done ";
    }
    Task<> Fail(std::string reason, CancellationToken) {
        co_await Frame::Next();
        throw Error(reason);
    }
    BOOST_DESCRIBE_CLASS(Fetcher, (Component), (), (), ())
};
const Registered<Fetcher> registeredFetcher;

TEST_F(Jobs, RunsOfAMethodReplaceEachOtherAndEndWithTheirObject) {
    SceneObject& object = SceneObject::Create("fetcher");
    auto& fetcher = object.AddComponent<Fetcher>();
    auto [key, first] = AsyncTaskExtensions::RunTask(&fetcher, &Fetcher::Fetch);
    Frames(5);
    // Owner and method are the same, so this cancels the first run and gives an equal key.
    auto [secondKey, second] = AsyncTaskExtensions::RunTask(&fetcher, &Fetcher::Fetch);
    EXPECT_EQ(key, secondKey);
    // Twelve frames after its start the first run would have told "done" had it not been
    // cancelled; the second has had seven and still waits.
    Frames(7);
    EXPECT_FALSE(first.IsPending());
    EXPECT_TRUE(second.IsPending());
    EXPECT_TRUE(AsyncTaskExtensions::IsRunning(&fetcher, key));
    Frames(5);
    EXPECT_EQ(Told(), "fetch fetch done ");
    EXPECT_FALSE(AsyncTaskExtensions::IsRunning(&fetcher, key));

    // The parameter's type comes from the method alone, so the literal converts to a string.
    auto failing = AsyncTaskExtensions::RunTask(&fetcher, &Fetcher::Fail, "no luck").second;
    // Another method has another key, so this doesn't cancel the failing run.
    auto third = AsyncTaskExtensions::RunTask(&fetcher, &Fetcher::Fetch).second;
    Frame();
    EXPECT_FALSE(failing.IsPending());
    // The failure is told to the log alone.
    failing.Result();
    // No tokens were given, so the component's destroy token ends the third run before its "done".
    DestroyObject(&object);
    Frames(2);
    EXPECT_FALSE(third.IsPending());
    EXPECT_EQ(Told(), "fetch ");
}

TEST_F(Jobs, FailedBatchesGoBackAndWait) {
    std::vector<std::string> batches;
    bool fails = true;
    // The closure is stored in the queue, so its captures stay usable across the await.
    ActionQueue<std::string> queue(3, [&](std::vector<std::string> batch) -> Task<> {
        batches.push_back(Strings::Join(",", batch));
        co_await Frame::Next();
        if (fails) {
            throw Error("offline");
        }
    });
    for (const char* item : {"a", "b", "c", "d"}) {
        queue.Enqueue(item);
    }
    const auto send = [&] {
        const Task<> task = queue.SendQueue();
        // The queue sends one batch at a time.
        const Task<> second = queue.SendQueue();
        Frames(2);
    };
    time.Move(100);
    // Takes a, b, c and fails; they return behind d, so the count is 4 again.
    send();
    EXPECT_EQ(batches, std::vector<std::string>{"c,b,a"});
    EXPECT_EQ(queue.Count(), 4);
    for (int32_t failure = 2; failure <= 4; ++failure) {
        // The pause is now 8 seconds, give or take one.
        queue.UpdateBackoff();
    }
    send();
    EXPECT_EQ(batches.size(), 1u);
    fails = false;
    // Longer than the longest possible pause of 9 seconds.
    time.Move(9.1f);
    // The queue holds d, c, b, a: three are taken and reversed to b, c, d, and a stays.
    send();
    EXPECT_EQ(batches.back(), "b,c,d");
    EXPECT_EQ(queue.Count(), 1);
}

TEST(BackOffTest, GrowsWithTheRetriesAndEnds) {
    ExponentialBackOff exponential(TimeSpan::FromSeconds(0.5), 3);
    LinearBackOff linear(TimeSpan::FromSeconds(0.25), 3);
    // The pauses vary within their spread, so they are drawn many times.
    for (int32_t round = 0; round < 50; ++round) {
        // The middle value doubles with each retry, from 1 second at the first to 4 at the third,
        // give or take the 0.5 of the constructor.
        EXPECT_NEAR(exponential.GetNextBackOff(1).TotalSeconds(), 1, 0.5);
        EXPECT_NEAR(exponential.GetNextBackOff(3).TotalSeconds(), 4, 0.5);
        EXPECT_NEAR(linear.GetNextBackOff(1).TotalSeconds(), 0, 0.25);
        EXPECT_NEAR(linear.GetNextBackOff(3).TotalSeconds(), 4, 0.25);
    }
    // The fourth retry is beyond the limit of 3. Retries count from 1, so 0 is refused below.
    EXPECT_EQ(exponential.GetNextBackOff(4).Ticks(), IBackOff::NoFurtherBackOff);
    EXPECT_THROW(linear.GetNextBackOff(0), ArgumentError);
    EXPECT_THROW(LinearBackOff(TimeSpan::FromSeconds(2)), ArgumentError);
}

TEST(TillTimerTest, AreOneWhenAllThatTheyTellIsTheSame) {
    class Ended : public ParamSignalBase<std::string> {
        using ParamSignalBase::ParamSignalBase;
    };
    struct Passed {};
    using Timer = TillTimerWithParam<Ended, std::string>;
    const auto timer = New<Timer>(5, "pass");
    const TillTimer<Passed> plain(5);
    EXPECT_TRUE(timer->Equals(Timer(5, "pass")));
    EXPECT_FALSE(timer->Equals(Timer(5, "other")));
    EXPECT_FALSE(timer->Equals(Timer(6, "pass")));
    // The time is the same, but the other timer is of another type.
    EXPECT_FALSE(timer->Equals(plain));
    EXPECT_TRUE(plain.Equals(plain));
}

TEST(MessageBroker, EverySubscriberReadsInItsOwnTime) {
    AsyncMessageBroker<int32_t> broker;
    // Nobody has subscribed yet, so 1 reaches no one.
    broker.Publish(1);
    auto early = broker.Subscribe();
    broker.Publish(2);
    auto late = broker.Subscribe();
    broker.Publish(3);
    EXPECT_EQ(early.Next().Result(), 2);
    // late subscribed after 2 was published, so its first value is 3.
    const auto waiting = late.Next();
    EXPECT_EQ(waiting.Result(), 3);
    auto next = late.Next();
    EXPECT_TRUE(next.IsPending());
    // The end discards nothing: early still reads its 3 and then gets none.
    broker.Dispose();
    EXPECT_EQ(early.Next().Result(), 3);
    EXPECT_EQ(early.Next().Result(), std::nullopt);
}

} // namespace
} // namespace orvanta
