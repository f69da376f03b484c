/*
 * Checks the queue with stub objects whose Update only notes their id. With no time left in the
 * frame nothing wakes, and once there is time, those due wake in order.
 */
#include "battle/ai/AI.h"

#include "battle/objects/MapObject.h"
#include "engine/base/tasks/Time.h"
#include "render/pools/FrameBudgetManager.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

struct Sleeper : MapObject {
    explicit Sleeper(std::vector<int32_t>& woken) : woken(woken) {}
    void Update(int64_t, bool) override { woken.push_back(ObjectId()); }
    BudgetType BugdetCode() const override { return BudgetType::AIUnit; }
    std::vector<int32_t>& woken;
};

TEST(AIQueue, WakesByTimeThenByIdAndWaitsForAFrameAtMostThreeTimes) {
    SortedUnits units;
    ObjectsById buildings;
    MapObjectList heroes;
    // Run never reads these tables, so empty ones can serve in several roles.
    const auto queue = New<AI>(units, buildings, units, units, heroes, heroes);
    std::vector<int32_t> woken;
    std::vector<Ref<Sleeper>> sleepers;
    // Ids 3 and 1 share time 20 and are queued in the wrong order on purpose, while 4 at 31 lies
    // just past the limit of 30.
    for (const auto& [id, at] : {std::pair(3, 20), {2, 10}, {1, 20}, {4, 31}}) {
        sleepers.push_back(New<Sleeper>(woken));
        sleepers.back()->SetObjectId(id);
        queue->EnqueueAction({sleepers.back().get(), at, id});
    }
    ManualTime clock;
    clock.RunFrame(1);
    FrameBudgetManager::timeInFrameLeft = 0;
    for (int32_t refusals = 0; refusals < 3; ++refusals) EXPECT_FALSE(queue->Run(30));
    EXPECT_TRUE(woken.empty());
    FrameBudgetManager::timeInFrameLeft = 1000;
    EXPECT_TRUE(queue->Run(30));
    EXPECT_EQ(woken, (std::vector{2, 1, 3}));
    EXPECT_EQ(queue->LastPerformedActionTime, 20);
}

} // namespace
} // namespace orvanta
