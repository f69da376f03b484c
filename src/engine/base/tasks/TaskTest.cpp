/*
 * Checks tasks, their sources, groups, workers and cancellation under a clock that moves when a
 * test calls RunFrame. The usual path is to start coroutines, settle or cancel what they wait for,
 * run a frame, and then look at the shared log or at the reports of unobserved errors. The order
 * matters: settling a source does not resume its waiters, so their results are read after the next
 * frame. The later tests count live objects to show how long a coroutine holds what it uses.
 */
#include "engine/base/Log.h"
#include "engine/base/tasks/Frame.h"

namespace orvanta {
namespace {

struct TaskTest : testing::Test {
    ManualTime time;
    std::string log;
    std::vector<std::string> unobserved;
    TaskTest() {
        Frame::SetUnobserved([this](const std::exception_ptr& error, std::string_view task) {
            unobserved.push_back(std::string(task) + ": " + ErrorMessage(error));
        });
    }
    // Members go after this body, and the end of time still runs Frame::Shutdown when unobserved
    // is already gone. The reporter writes to unobserved, so it has to be taken away first.
    ~TaskTest() override { Frame::SetUnobserved(nullptr); }

    Task<> Write(std::string name, Task<int32_t> number) {
        // Quietly hands cancellation back as a value, so that the next line can log it: "left- "
        // for a cancelled wait, "a11 " for a result of 11.
        Outcome<int32_t> outcome = co_await number.Quietly();
        log += name + (outcome.Cancelled ? "-" : std::to_string(outcome.Value)) + " ";
    }
};

Task<int32_t> Add(Task<int32_t> number) {
    co_return co_await number + 1;
}
Task<int32_t> FailLater(std::string message) {
    // Moves the throw to a later frame, when the caller has already kept or forgotten the task.
    co_await Frame::Next();
    throw FormatError(message);
}

TEST_F(TaskTest, FinishedWorkDoesNotWait) {
    Task<int32_t> chain = Task<int32_t>::Done(0);
    // No frame runs in this test. Each Add finds its number finished and ends within its own call,
    // so ten links turn 0 into 10 at once.
    for (int32_t i = 0; i < 10; ++i) chain = Add(chain);
    EXPECT_EQ(chain.Result(), 10);
    EXPECT_EQ(Task<std::string>().Status(), TaskStatus::Succeeded) << "none counts as ended";
}

TEST_F(TaskTest, AChainContinuesInTheFrameInWhichItsLastLinkEnds) {
    CompletionSource<int32_t> source;
    Task<int32_t> chain = source.Awaited();
    // Here the first link is pending, so all ten wait. The 1 set below comes out as 11.
    for (int32_t i = 0; i < 10; ++i) chain = Add(chain);
    Write("a", chain).Forget();
    Write("b", chain).Forget();
    time.RunFrame(0.1f);
    source.TrySetResult(1);
    EXPECT_TRUE(chain.IsPending()) << "nobody resumes inside the call";
    EXPECT_THROW((void)chain.Result(), InvalidOperationError);
    time.RunFrame(0.1f);
    EXPECT_EQ(log, "a11 b11 ") << "in the order in which they began to wait";
    // A source settles once: the second value is refused and the chain keeps its 11.
    EXPECT_FALSE(source.TrySetResult(2));
    EXPECT_EQ(chain.Result(), 11);
}

TEST_F(TaskTest, EachCallerGetsItsOwnAnswer) {
    CompletionSource<int32_t> work;
    CancellationSource left = CancellationSource::Create(), right = CancellationSource::Create();
    // It takes both frames to pass the limit: the game clock stands at 0.1 after the first and at
    // 0.2 after the second.
    Task<int32_t> timed = work.Awaited().Within(0.15f, TimeKind::Game);
    Write("left", work.Awaited().With(left.Token())).Forget();
    Write("right", work.Awaited().With(right.Token())).Forget();
    Write("plain", work.Awaited()).Forget();
    // Ends this one wait. The work itself stays pending and can still answer the others.
    left.Cancel();
    time.RunFrame(0.1f);
    time.RunFrame(0.1f);
    EXPECT_EQ(log, "left- ");
    EXPECT_THROW((void)timed.Result(), TimeoutError);
    work.TrySetResult(7);
    right.Cancel(); // too late
    time.RunFrame(0.1f);
    EXPECT_EQ(log, "left- plain7 right7 ");
    // Result threw the timeout to this test, so it counts as seen, and the cancelled wait is not
    // reported either.
    EXPECT_THAT(unobserved, testing::IsEmpty());
}

TEST_F(TaskTest, AnErrorThatNobodySawIsToldOnceWithItsFunction) {
    Task<int32_t> kept = FailLater("kept");
    FailLater("dropped").Forget();
    // The error passes through a second task here, yet it is reported once and under the function
    // that threw it.
    FailLater("limited").With({}).Forget();
    time.RunFrame(0.1f);
    EXPECT_THAT(unobserved, testing::UnorderedElementsAre("FailLater: dropped", "FailLater: limited"));
    for (int32_t i = 0; i < 2; ++i) EXPECT_THROW((void)kept.Result(), FormatError);
    // Result has already shown the error, so letting go of the task adds no third report.
    kept = {};
    EXPECT_EQ(unobserved.size(), 2u);
}

struct Lines : LogHandler {
    void Message(LogKind, const RefCounted*, std::string_view format, std::span<const FormatArg> args) override {
        lines.push_back(FormatList(format, args));
    }
    void Exception(const std::exception_ptr& error, const RefCounted*) override { lines.push_back(ErrorText(error)); }
    std::vector<std::string> lines;
};

TEST_F(TaskTest, WithoutAReporterTheLogGetsOneLine) {
    // The handler in place is remembered and put back before the checks, because log is a local
    // that ends with this test.
    LogHandler& console = Log::Handler();
    Lines log;
    Log::SetHandler(log);
    Frame::SetUnobserved(nullptr);
    FailLater("dropped").Forget();
    time.RunFrame(0.1f);
    Log::SetHandler(console);
    EXPECT_THAT(log.lines, testing::ElementsAre(testing::StartsWith("FailLater failed")));
}

TEST_F(TaskTest, CancellationIsSilent) {
    // The token is a parameter and not a capture: a coroutine copies its parameters into its own
    // frame, while captures stay in the lambda object.
    auto wait = [](CancellationToken token) -> Task<> { co_await Frame::Next(token); };
    CancellationSource source = CancellationSource::Create();
    Task<> task = wait(source.Token());
    source.Cancel();
    // Cancel does not resume the waiter inside the call; the task ends in the next frame.
    EXPECT_TRUE(task.IsPending());
    time.RunFrame(0.1f);
    EXPECT_EQ(task.Status(), TaskStatus::Cancelled);
    EXPECT_THROW(task.Result(), CancelledError);

    // Held in an optional so that the source can be destroyed in mid-test. A source that goes
    // without an answer cancels those who wait for it.
    std::optional<CompletionSource<int32_t>> form(std::in_place);
    Write("closed", form->Awaited()).Forget();
    form.reset(); // the window it waited for is gone
    time.RunFrame(0.1f);
    EXPECT_EQ(log, "closed- ");
    EXPECT_THAT(unobserved, testing::IsEmpty());
}

TEST_F(TaskTest, GroupsEndWithAllOrWithTheFirst) {
    CompletionSource<int32_t> a, b, c;
    // Results keep the order of the list, not of completion: b is set first and a last, and the
    // answer is still 1, 2, 3.
    auto all = WhenAll(std::vector<Task<int32_t>>{a.Awaited(), b.Awaited(), Task<int32_t>::Done(3)});
    // The answer is the position of the first task to end. That is b at 1; the delay of 9 seconds
    // is never reached.
    Task<int32_t> any = WhenAny({a.Awaited(), b.Awaited(), Frame::Delay(9, TimeKind::Game)});
    auto failing = WhenAll(std::vector<Task<>>{c.Awaited(), a.Awaited(), Task<>()});
    b.TrySetResult(2);
    time.RunFrame(0.1f);
    EXPECT_EQ(any.Result(), 1);
    EXPECT_TRUE(all.IsPending());
    c.TrySetError(std::make_exception_ptr(TimeoutError("c")));
    time.RunFrame(0.1f);
    EXPECT_THROW(failing.Result(), TimeoutError) << "does not wait for the others";
    a.TrySetResult(1);
    time.RunFrame(0.1f);
    EXPECT_THAT(all.Result(), testing::ElementsAre(1, 2, 3));
    EXPECT_EQ(WhenAny({Task<>::Done(), Task<>::Done()}).Result(), 0);
}

struct Window : RefCounted {
    // The counter belongs to the test and must outlive each window, since the destructor still
    // writes to it.
    explicit Window(int32_t& alive) : alive(alive) { ++alive; }
    ~Window() override { --alive; }
    Task<> Load() const { co_await loaded.Awaited(); }
    static Task<> Show(Ref<Window> window) { co_await Frame::Next(); }
    int32_t& alive;
    CompletionSource<> loaded;
    Task<> shown;
};

struct LoadingWindow : Window {
    // Starts the coroutine before New has returned, when no Ref to the object exists yet.
    explicit LoadingWindow(int32_t& alive) : Window(alive) { Load().Forget(); }
};

TEST_F(TaskTest, AMemberFunctionKeepsItsObjectUntilItEnds) {
    using End = void (*)(const Window& window);
    const std::pair<const char*, End> ends[] = {
        {"success", [](const Window& window) { window.loaded.TrySetResult(); }},
        {"error",
         [](const Window& window) { window.loaded.TrySetError(std::make_exception_ptr(FormatError("none"))); }},
        {"cancellation", [](const Window& window) { window.loaded.TrySetCancelled(); }},
        {"end of the program", [](const Window&) { Frame::Shutdown(); }},
    };
    for (const auto& [name, end] : ends) {
        // Each of the four ends is tried with Load called from outside and from the constructor,
        // eight runs in all.
        for (const bool inConstructor : {false, true}) {
            SCOPED_TRACE(name);
            int32_t alive = 0;
            Ref<Window> owned = inConstructor ? New<LoadingWindow>(alive) : New<Window>(alive);
            if (!inConstructor) owned->Load().Forget();
            // A plain reference does not keep the window. Once owned is cleared, only the waiting
            // Load does, so the ASSERT must stop the test before end touches a window that is
            // gone.
            const Window& window = *owned;
            owned = nullptr;
            ASSERT_EQ(alive, 1);
            end(window);
            time.RunFrame(0.1f);
            EXPECT_EQ(alive, 0);
        }
    }
}

struct Farewell : RefCounted {
    // Starts a coroutine on an object whose last Ref is already gone, so the coroutine cannot keep
    // it alive.
    ~Farewell() override { Wave().Forget(); }
    Task<> Wave() { co_await Frame::Next(); }
    static void* operator new(size_t) { return memory.data(); }
    // The storage is static and stays readable after deletion. A late write by the coroutine, such
    // as to a reference count, would show as a byte that is not 'x'.
    static void operator delete(void*) { memory.fill('x'); }
    alignas(std::max_align_t) static inline std::array<char, 64> memory;
};

TEST_F(TaskTest, WhatADestructorStartsLeavesTheFreedMemoryAlone) {
    // The operator new above ignores the size it is asked for, so the fit is checked here.
    static_assert(sizeof(Farewell) <= sizeof(Farewell::memory));
    New<Farewell>();
    time.RunFrame(0.1f);
    EXPECT_THAT(Farewell::memory, testing::Each('x'));
}

TEST_F(TaskTest, ArgumentsAndLocalsGoWhenTheTaskEnds) {
    int32_t alive = 0;
    {
        auto window = New<Window>(alive);
        // Makes a ring: the window holds the task, and the coroutine holds the window as its
        // argument. The ring opens when the coroutine ends and lets go of its arguments.
        window->shown = Window::Show(window);
        window->Load().Forget();
        // The owner of a window does this at its end.
        window->loaded.TrySetCancelled();
    }
    EXPECT_EQ(alive, 1);
    time.RunFrame(0.1f);
    EXPECT_EQ(alive, 0);
}

TEST_F(TaskTest, ShutdownDestroysWhatWaits) {
    int32_t alive = 0;
    auto loop = [](Ref<Window> window) -> Task<> {
        while (true) co_await Frame::Next();
    };
    auto outer = [](Task<> inner, Ref<Window> window) -> Task<> { co_await inner; };
    // One window belongs to the endless loop and one to the coroutine that awaits it. Shutdown has
    // to free both without running another frame.
    outer(loop(New<Window>(alive)), New<Window>(alive)).Forget();
    EXPECT_EQ(alive, 2);
    Frame::Shutdown();
    EXPECT_EQ(alive, 0);
}

TEST_F(TaskTest, WorkersHandTheirResultToTheMainThread) {
    Task<std::thread::id> there = RunOnWorker<std::thread::id>([] { return std::this_thread::get_id(); });
    Task<> failed = RunOnWorker<void>([] { throw FormatError("broken file"); });
    auto back = [](std::thread::id& at) -> Task<> {
        co_await Frame::OnMainThread();
        at = std::this_thread::get_id();
    };
    std::thread::id resumedAt;
    // The join makes sure that the coroutine has begun on the other thread before the frames below
    // run. It then writes through a reference to resumedAt, which must still exist.
    std::thread([&] { back(resumedAt).Forget(); }).join();
    while (there.IsPending() || failed.IsPending()) time.RunFrame(0);
    EXPECT_NE(there.Result(), std::this_thread::get_id());
    EXPECT_THROW(failed.Result(), FormatError);
    EXPECT_EQ(resumedAt, std::this_thread::get_id());
}

TEST_F(TaskTest, LazyWorkStartsOnceAndAnObservableTellsEveryChange) {
    int32_t starts = 0;
    LazyTask<int32_t> lazy([&] { return Task<int32_t>::Done(++starts); });
    EXPECT_EQ(starts, 0);
    // Both calls get the same task, so the sum is 1 + 1. A second start would make it 1 + 2.
    EXPECT_EQ(lazy.Get().Result() + lazy.Get().Result(), 2);

    Observable<int32_t> state(1);
    // The subscriber is called at once with the present value and then within each Set, even for
    // an equal value. The waiter on Next resumes with the frame, so its entry comes last.
    state.Subscribe([&](const int32_t& now) { log += std::to_string(now) + " "; });
    Write("next", state.Next()).Forget();
    state.Set(2);
    state.Set(2);
    time.RunFrame(0.1f);
    EXPECT_EQ(log, "1 2 2 next2 ");
}

} // namespace
} // namespace orvanta
