// Rest points, by the rules that client and practice server share.
#include "battle/objects/TestMapObjects.h"
#include "core/services/StaticDependenciesHolder.h"
#include "sync/commands/QuestActions.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {
namespace {

using PracticeRestPoints = TestMapObjects;

// Sets a count and a due time, runs CheckRestPointsAction at once and reads the count back. All
// steps share one model, and each call of check overwrites what the last one left.
TEST_F(PracticeRestPoints, ComeByThemselvesUpToANumber) {
    const auto check = [&](int32_t count, int32_t nextAt) {
        game.model.Set("user", "rest_points", "count", count);
        game.model.Set("user", "rest_points", "next_at", nextAt);
        EXPECT_FALSE(New<CheckRestPointsAction>()->ExecuteImmediate());
        return game.model.Get("user", "rest_points", "count");
    };
    const int32_t now = StaticDependenciesHolder::SyncQueue->ServerTimeSec(), halfDay = 43200;
    EXPECT_EQ(check(0, 0), 2) << "a player begins with all";
    EXPECT_EQ(check(0, now + 60), 0);
    EXPECT_EQ(check(0, now), 1);
    EXPECT_EQ(game.model.Get("user", "rest_points", "next_at"), now + halfDay);
    // By half days four points would be due here, yet the one he has grows only to 2.
    EXPECT_EQ(check(1, now - 3 * halfDay), 2);
}

} // namespace
} // namespace orvanta
