/*
 * Moves a manual clock through bursts of speed changes and checks which speeds come out of the
 * gate, and when.
 */
#include "ui/replay/ReplaySpeedGate.h"

#include "engine/base/tasks/Time.h"

namespace orvanta {
namespace {

TEST(ReplaySpeedGate, LetsTheFirstSpeedThroughAndThenOneEachHalfSecond) {
    ManualTime time;
    ReplaySpeedGate gate;
    EXPECT_TRUE(gate.Report(1));
    EXPECT_EQ(gate.TakeDue(), 1);

    time.RunFrame(0.2f);
    for (const int32_t speed : {2, 4, 4}) EXPECT_FALSE(gate.Report(speed));
    time.RunFrame(0.4f);
    // Changed at 0.2 s and so due at 0.7 s; the clock stands at 0.6 s.
    EXPECT_EQ(gate.TakeDue(), std::nullopt);
    time.RunFrame(0.2f);
    EXPECT_EQ(gate.TakeDue(), 4);
    EXPECT_EQ(gate.TakeDue(), std::nullopt);

    gate.Report(2);
    gate.Report(4); // It is what it was.
    time.RunFrame(0.6f);
    EXPECT_EQ(gate.TakeDue(), std::nullopt);
}

} // namespace
} // namespace orvanta
