/*
 * Moves a hand-driven clock past the limit of silence and counts the restart offers that arrive on
 * the signal bus. It also covers the way back: a restart signal allows a new offer, and a disposed
 * checker no longer reacts.
 */
#include "model/rules/SyncQueueChecker.h"

#include "app/signals/AppSignals.h"
#include "engine/base/tasks/Time.h"
#include "sync/queue/TestSyncQueue.h"

namespace orvanta {
namespace {

TEST(SyncQueueChecker, OffersARestartOnceAfterALongSilence) {
    ManualTime clock;
    testsync::TestSyncQueue sync;
    sync.Signals.Declare<ShowRestartAppFormSignal>();
    std::vector<std::string> offers;
    sync.Signals.Subscribe<ShowRestartAppFormSignal>(
        [&](const ShowRestartAppFormSignal& signal) { offers.push_back(signal.Title); });
    SyncQueueChecker checker(sync.Signals, sync.Queue);
    checker.Initialize();

    clock.Move(240);
    checker.CheckLastSync();
    // It takes more than that.
    EXPECT_TRUE(offers.empty());
    clock.Move(1);
    for (int32_t frame = 0; frame < 3; ++frame) checker.CheckLastSync();
    EXPECT_EQ(offers, std::vector<std::string>{"Missing you"});
    // Clears the flag, and the response below then runs a check that still finds 241 seconds of
    // silence.
    sync.Signals.Fire(RestartAppSignal(false));
    sync.Signals.Fire(QueueResponseSignal());
    EXPECT_EQ(offers.size(), 2u);
    checker.Dispose();
    // With the flag cleared, only the ended subscription can keep the count at two.
    checker.ResetMissingDialog();
    sync.Signals.Fire(QueueResponseSignal());
    EXPECT_EQ(offers.size(), 2u);
}

} // namespace
} // namespace orvanta
