/*
 * Takes one watcher through creation, stop, restart and removal, holding its own reference so it
 * can still be asked after the map has dropped it.
 */
#include "debug/console/Diagnostics.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(DiagnosticsTest, AWatcherKeepsItsTimeUnderItsName) {
    const Ref<DiagnosticsWatcher> watcher = Diagnostics::CreateWatcher("load");
    // Spins until a whole tick has passed; otherwise the stopped time could be 0.
    while (watcher->ElapsedTicks() == 0) {
    }
    EXPECT_EQ(Diagnostics::CreateWatcher("load"), watcher);
    watcher->Stop();
    const int64_t stopped = watcher->ElapsedTicks();
    EXPECT_GT(stopped, 0);
    EXPECT_EQ(watcher->ElapsedTicks(), stopped);
    watcher->Start();
    EXPECT_GE(watcher->ElapsedTicks(), stopped);

    Diagnostics::DestroyWatcher("load");
    EXPECT_FALSE(watcher->IsRunning());
    EXPECT_FALSE(Diagnostics::GetWatcher("load"));
    EXPECT_FALSE(Diagnostics::CreateWatcher("load", /*start=*/false)->IsRunning());
    // Empties the static map's entry again for whatever runs next in this process.
    Diagnostics::DestroyWatcher("load");
}

} // namespace orvanta
