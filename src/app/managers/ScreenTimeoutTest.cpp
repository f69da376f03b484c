#include "app/managers/ScreenTimeout.h"

#include "engine/base/tasks/Time.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(ScreenTimeoutTest, ALoadingPhaseKeepsTheScreenAwakeForThreeMinutes) {
    ManualTime clock;
    ScreenTimeout timeout;
    timeout.Loading();
    EXPECT_FALSE(timeout.CanSleep());
    clock.RunFrame(120);
    // The time counts anew.
    timeout.Loading();
    clock.RunFrame(120);
    EXPECT_FALSE(timeout.CanSleep());
    clock.RunFrame(61);
    EXPECT_TRUE(timeout.CanSleep());

    timeout.Loading();
    timeout.InBattle();
    clock.RunFrame(200);
    // A battle may last longer than the timeout.
    EXPECT_FALSE(timeout.CanSleep());
    timeout.BattleEnded();
    EXPECT_TRUE(timeout.CanSleep());
}

} // namespace
} // namespace orvanta
