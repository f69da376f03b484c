/*
 * Asks every two seconds of manual time for a sound with a four-second cooldown: it plays at 0, 4
 * and 8 and is refused at 2 and 6.
 */
#include "render/pools/SoundCooldownLimiterMgr.h"

#include "engine/base/tasks/Time.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(SoundCooldownLimiterMgrTest, LoudSoundsWait) {
    ManualTime time;
    using enum SoundCooldownLimiterMgr::SoundTag;
    SoundCooldownLimiterMgr limiter;
    std::string heard;
    for (int32_t second = 0; second < 10; second += 2) {
        heard += limiter.CanPlay(Lurker_RoarSfx) ? "x" : "-";
        time.Move(2);
    }
    EXPECT_EQ(heard, "x-x-x");
}

} // namespace orvanta
