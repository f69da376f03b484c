#include "net/hub/ConnectionHelper.h"

#include "engine/base/tasks/Time.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class Keeper : public ConnectionKeeper {
public:
    using ConnectionKeeper::ConnectionKeeper;
    bool Stands = false, Lost = false, Reachable = false;
    int32_t Pings = 0, Allowed = 2;
    std::vector<std::pair<float, bool>> Attempts; // when, and whether forced

protected:
    bool IsConnected() const override { return Stands; }
    bool IsLost() const override { return Lost; }
    void Ping() override { ++Pings; }
    Task<bool> Connect(CancellationToken token, bool force) override {
        // Finishes immediately, so the gaps between attempts come from the keeper's own waits.
        Attempts.emplace_back(Time::UnscaledNow(), force);
        return Task<bool>::Done(Reachable);
    }
    int32_t Tries() const override { return Allowed; }
};

class ConnectionHelperTest : public testing::Test {
protected:
    void Run(float seconds) {
        // Steps of 0.1 s; the small bound keeps float rounding from adding a frame.
        for (float left = seconds; left > 0.001f; left -= 0.1f) Clock.RunFrame(0.1f);
    }
    ManualTime Clock;
    LoggerFactory Loggers;
    // Declared last, so it is destroyed first, while the logger it refers to still exists.
    Keeper Connection{Loggers.Get("test")};
};

TEST_F(ConnectionHelperTest, PingsOnlyAConnectionThatStands) {
    Connection.Start();
    // Two checks fall into these 11 s, and the second of margin keeps frame rounding from deciding
    // the count. The next 10 s hold two more.
    Run(11);
    EXPECT_EQ(Connection.Pings, 0);
    Connection.Stands = true;
    Run(10);
    EXPECT_EQ(Connection.Pings, 2);
}

TEST_F(ConnectionHelperTest, WhatIsLostIsTriedAgainSoonThenMoreRarely) {
    Connection.Start();
    Run(60);
    // Nobody has connected yet, or somebody has closed it.
    EXPECT_EQ(Connection.Attempts.size(), 0u);
    // The second round shows that the pause starts small again after a recovery.
    for (int32_t losses = 0; losses < 2; ++losses) {
        Connection.Attempts.clear();
        Connection.Lost = true;
        const float begin = Time::UnscaledNow();
        // Tries come after about 5, 15, 35, 75, 135 and 195 s; a seventh would need 255.
        Run(205);
        ASSERT_EQ(Connection.Attempts.size(), 6u);
        EXPECT_LT(Connection.Attempts[0].first - begin, 5.2f);
        const float pauses[] = {10, 20, 40, 60, 60};
        for (size_t i = 0; i < std::size(pauses); ++i) {
            EXPECT_NEAR(Connection.Attempts[i + 1].first - Connection.Attempts[i].first, pauses[i], 1.5f) << i;
            EXPECT_FALSE(Connection.Attempts[i].second);
        }
        Connection.Lost = false;
        // Long enough for a check to see that nothing is lost, which resets the pause.
        Run(10);
    }
}

TEST_F(ConnectionHelperTest, CallersShareOneAttempt) {
    const auto first = Connection.ConnectAsync({}, false);
    const CancellationSource impatience = CancellationSource::Create();
    const auto second = Connection.ConnectAsync(impatience.Token(), false);
    Run(1);
    impatience.Cancel();
    // One frame lets the cancelled caller return; the shared attempt goes on.
    Run(0.1f);
    EXPECT_FALSE(second.IsPending());
    EXPECT_TRUE(first.IsPending());
    Run(6);
    EXPECT_FALSE(first.IsPending());
    ASSERT_EQ(Connection.Attempts.size(), 2u);
    EXPECT_NEAR(Connection.Attempts[0].first, 0.5f, 0.15f);
    EXPECT_NEAR(Connection.Attempts[1].first, 5.5f, 0.25f);
    EXPECT_FALSE(Connection.Attempts[0].second);
    EXPECT_TRUE(Connection.Attempts[1].second);
}

TEST_F(ConnectionHelperTest, TriesAtLeastOnceUnlessItIsCancelled) {
    Connection.Allowed = 0;
    const CancellationSource token = CancellationSource::Create();
    // Cancelled within the half second before the first try, so none is made.
    const auto cancelled = Connection.ConnectAsync(token.Token(), false);
    token.Cancel();
    Run(1);
    EXPECT_FALSE(cancelled.IsPending());
    EXPECT_EQ(Connection.Attempts.size(), 0u);
    Connection.ConnectAsync({}, false).Forget();
    // A second try would come at about 5.5 s, so 10 s prove there is none.
    Run(10);
    EXPECT_EQ(Connection.Attempts.size(), 1u);
}

} // namespace
} // namespace orvanta
