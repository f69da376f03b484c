/*
 * Drives cancellation through its public handles: linked sources, late and removed handlers,
 * disposal, timers and run slots. Handlers write to a local log or flag, which is read straight
 * after Cancel(), so the tests also hold the rule that they run inside that call.
 */
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Frame.h"

namespace orvanta {
namespace {

TEST(Cancellation, ReachesHandlersAndLinkedSourcesInsideTheCall) {
    CancellationSource parent = CancellationSource::Create(), other = CancellationSource::Create();
    CancellationSource child = CancellationSource::Create({parent.Token(), other.Token()});
    std::string log;
    Callback<void()> dropped = [&] { log += "dropped "; };
    child.Token().Add([&] { log += child.IsCancelled() ? "child " : "early "; });
    child.Token().Add(dropped);
    // Remove() finds the handler by equality, so the callback has to be a named one that can be
    // passed twice.
    child.Token().Remove(dropped);
    parent.Cancel();
    parent.Cancel();
    EXPECT_EQ(log, "child ");
    EXPECT_FALSE(other.IsCancelled());

    child.Token().Add([&] { log += "late "; });
    EXPECT_EQ(log, "child late ");
    // The cancelled parent comes second, so the first is already linked when the new source learns
    // of it.
    EXPECT_TRUE(CancellationSource::Create({other.Token(), parent.Token()}).IsCancelled()) << "from birth";
}

TEST(Cancellation, AnyOrderOfEndsIsHarmless) {
    CancellationSource none;
    none.Cancel();
    none.CancelAfter(1);
    none.Dispose();
    EXPECT_FALSE(none.Token().IsCancelled());

    CancellationToken token;
    {
        CancellationSource parent = CancellationSource::Create();
        CancellationSource child = CancellationSource::Create({parent.Token()});
        token = child.Token();
        // Cuts the link but does not cancel: the parent no longer reaches it, its own Cancel()
        // still does.
        child.Dispose();
        parent.Cancel();
        EXPECT_FALSE(token.IsCancelled()) << "it had let go of its parent";
        child.Cancel();
        child.Dispose();
    }
    EXPECT_TRUE(token.IsCancelled()) << "a token outlives its source";
}

TEST(Cancellation, OneBadHandlerKeepsNobodyFromHearing) {
    CancellationSource source = CancellationSource::Create();
    bool heard = false;
    source.Token().Add([] { throw std::runtime_error("bad"); });
    source.Token().Add([&] { heard = true; });
    EXPECT_THROW(source.Cancel(), std::runtime_error);
    EXPECT_TRUE(heard);
}

TEST(Cancellation, ATimerCountsFrames) {
    ManualTime time;
    CancellationSource source = CancellationSource::Create(), dropped = CancellationSource::Create();
    source.CancelAfter(0.25f);
    dropped.CancelAfter(0.1f);
    // Drops the last handle while its timer is pending; the frame below must not meet it.
    dropped = {};
    // This moves the clock alone; the deadline is looked at in a frame.
    time.Move(10);
    EXPECT_FALSE(source.IsCancelled()) << "no frames, no expiry";
    time.RunFrame(0);
    EXPECT_TRUE(source.IsCancelled());
}

TEST(Cancellation, ASlotRunsOnlyTheLatest) {
    RunSlot slot;
    CancellationToken first = slot.Restart();
    CancellationToken second = slot.Restart();
    EXPECT_TRUE(first.IsCancelled());
    slot.End(first);
    EXPECT_TRUE(slot.IsRunning()) << "a former run does not end the present one";
    slot.End(second);
    EXPECT_FALSE(slot.IsRunning());
    // End() is a finish, not a cancel, so the token stays quiet.
    EXPECT_FALSE(second.IsCancelled());
}

} // namespace
} // namespace orvanta
