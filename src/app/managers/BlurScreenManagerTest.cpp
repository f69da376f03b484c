/*
 * Checks with a clock moved by hand that the screen counts as free only once the settle time has
 * passed.
 */
#include "app/managers/BlurScreenManager.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(BlurScreenManagerTest, TheScreenCountsAsFreeOnlyAfterAWhile) {
    ManualTime time;
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(false);
    EXPECT_FALSE(BlurScreenManager::IsBlurScreenOrPreloaderNotActive());
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(true);
    EXPECT_FALSE(BlurScreenManager::IsBlurScreenOrPreloaderNotActive());
    time.Move(10.5f);
    EXPECT_TRUE(BlurScreenManager::IsBlurScreenOrPreloaderNotActive());
    // The state is static and outlives this test. The new wait ends at 10.5 - 100 + 10 = -79.5
    // seconds, counted from the test's start.
    time.Move(-100);
    BlurScreenManager::SetIsBlurScreenOrPreloaderNotActive(true); // For other tests, that was long ago.
}

} // namespace
} // namespace orvanta
