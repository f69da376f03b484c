/*
 * Pins down what Event and Callback do when a handler changes things under a running raise.
 * Listener::On appends its name and the number to the fixture's log, so one string shows who ran
 * and in which order. Its `then` action lets a test remove handlers, destroy receivers or throw
 * from inside a handler. Further tests use Callback directly, for equality, dead receivers and
 * closures with an owner.
 */
#include "engine/base/Event.h"

namespace orvanta {
namespace {

class Listener : public RefCounted {
public:
    explicit Listener(std::string name, std::string& log) : _name(std::move(name)), _log(log) {}
    void On(int32_t number) {
        _log += _name + std::to_string(number) + " ";
        // Taken out before it runs: a nested raise cannot run it twice, and it stays alive as a
        // local even if it destroys this listener.
        if (auto action = std::exchange(then, nullptr)) action();
    }
    virtual std::string Who() { return _name; }
    std::function<void()> then;

private:
    std::string _name;
    std::string& _log;
};

struct EventTest : testing::Test {
    // Stands before the listeners, since they keep a reference to it and must be destroyed first.
    std::string log;
    Ref<Listener> a = New<Listener>("a", log), b = New<Listener>("b", log), c = New<Listener>("c", log);
    // On the heap, so that a test can destroy the event in the middle of a raise.
    std::unique_ptr<Event<int32_t>> event = std::make_unique<Event<int32_t>>();
};

TEST_F(EventTest, RunsInOrderAndRemovesTheNewestEqualHandler) {
    (*event)(0);
    event->Add(a.get(), &Listener::On);
    event->Add(b.get(), &Listener::On);
    event->Add(a.get(), &Listener::On);
    event->Remove(c.get(), &Listener::On);
    (*event)(1);
    // Of a, b, a the last one goes, so the next raise logs "a2 b2"; without the first one it would
    // be "b2 a2".
    event->Remove(a.get(), &Listener::On);
    (*event)(2);
    event->Set({c.get(), &Listener::On});
    (*event)(3);
    EXPECT_EQ(log, "a1 b1 a1 a2 b2 c3 ");
}

TEST_F(EventTest, WalksTheListAsItStoodButSkipsWhoWasDestroyed) {
    event->Add(a.get(), &Listener::On);
    event->Add(b.get(), &Listener::On);
    event->Add(c.get(), &Listener::On);
    a->then = [&] {
        // The handler is still called in this raise.
        event->Remove(b.get(), &Listener::On);
        // The handler is called only in the next raise.
        event->Add(a.get(), &Listener::On);
        c = nullptr;
    };
    (*event)(1);
    EXPECT_EQ(log, "a1 b1 ");
}

TEST_F(EventTest, AHandlerMayDestroyItselfClearTheEventAndRaiseItAgain) {
    event->Add(a.get(), &Listener::On);
    event->Add(b.get(), &Listener::On);
    a->then = [&] {
        a = nullptr;
        event->Clear();
        event->Add(b.get(), &Listener::On);
        (*event)(2);
        event = nullptr;
    };
    (*event)(1);
    // The inner raise sees only the new list and logs b2. The outer one then goes on over the list
    // it began with and logs b1, though the event is gone by then.
    EXPECT_EQ(log, "a1 b2 b1 ");
}

TEST_F(EventTest, AnExceptionSkipsTheRestAndReachesTheRaiser) {
    event->Add(a.get(), &Listener::On);
    event->Add(b.get(), &Listener::On);
    a->then = [] { throw std::runtime_error("stop"); };
    EXPECT_THROW((*event)(1), std::runtime_error);
    EXPECT_EQ(log, "a1 ");
}

int32_t Five() {
    return 5;
}

TEST_F(EventTest, CallbacksCompareByReceiverAndMethod) {
    using Text = Callback<std::string()>;
    Text first(a.get(), &Listener::Who);
    EXPECT_EQ(first, Text(a.get(), &Listener::Who));
    EXPECT_NE(first, Text(b.get(), &Listener::Who));
    EXPECT_EQ(first.WithReceiver(b.get())(), "b");
    EXPECT_EQ(first.Receiver(), a.get());

    Text closure = [] { return std::string("x"); }, copy = closure;
    EXPECT_EQ(closure, copy);
    // A closure equals its copies, but not another closure with the same body.
    EXPECT_NE(closure, Text([] { return std::string("x"); }));
    EXPECT_EQ(Callback<int32_t()>(&Five)(), 5);
    // An empty function makes an empty callback, not one that throws when called.
    EXPECT_FALSE(Callback<int32_t()>(std::function<int32_t()>()));

    a = nullptr;
    EXPECT_FALSE(first);
    // Without a live receiver the call returns an empty result instead of failing.
    EXPECT_EQ(first(), "");
    EXPECT_EQ(Text()(), "");
}

TEST_F(EventTest, AClosureHoldsItsOwnerWhileItRunsAndEndsWithHim) {
    std::string told;
    const Handle<Listener> watched = a;
    const Callback<int32_t()> closure = Owned(a.get(), [&] {
        // This drops the fixture's reference to the owner, yet `watched` still works on the next
        // line, because the running call holds him.
        a = nullptr;
        told += watched->Who();
        return 5;
    });
    EXPECT_EQ(closure(), 5);
    EXPECT_FALSE(watched);
    EXPECT_FALSE(closure);
    EXPECT_EQ(closure(), 0);
    EXPECT_EQ(told, "a");

    using Text = Callback<std::string()>;
    // Needs both the owner b and the inner receiver c: once c is gone the result is empty, though
    // b lives.
    const Text both = Owned(b.get(), Text(c.get(), &Listener::Who));
    EXPECT_EQ(both(), "c");
    c = nullptr;
    EXPECT_EQ(both(), "");
    // `a` is null by now, so the closure is empty from the start.
    EXPECT_FALSE(Text(Owned(a.get(), [] { return std::string("x"); })));
}

TEST_F(EventTest, ACallbackMayDropItselfWhileItRuns) {
    std::string result;
    Callback<void()> callback;
    callback = [&, kept = std::string("a text too long to be stored in place")] {
        callback = nullptr;
        // `kept` is part of the closure, so this works only while the running call holds what
        // `callback` has let go.
        result = kept;
    };
    callback();
    EXPECT_EQ(result.size(), 37u);
    EXPECT_FALSE(callback);
}

} // namespace
} // namespace orvanta
