/*
 * Counts the sent requests to check that a dirty list is fetched, a list just set is not, and one
 * marked dirty again is.
 */
#include "ui/replay/ReplayHelper.h"

#include "model/rules/TestGame.h"
#include "sync/records/Attack.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(ReplayHelperTest, TheListIsFetchedOnlyWhenItIsDirty) {
    TestGame game(R"({"items": {"40101": {"code": 40101, "classes": ["global"]}},
                      "actions": {"global": {"-1": {"load_replays": []}}}})");
    game.LoadWorld("{}");
    int32_t told = 0;
    ReplayHelper helper;
    helper.ReplaysFetchedCallback.Add([&] { ++told; });
    helper.FetchReplays();
    EXPECT_EQ(game.sent.size(), 1u);
    helper.SetReplays({New<Attack>()});
    helper.FetchReplays();
    EXPECT_EQ(game.sent.size(), 1u);
    // The one call comes from SetReplays; neither FetchReplays tells the listeners.
    EXPECT_EQ(told, 1);
    helper.Set_dirty(true);
    EXPECT_TRUE(helper.Replays().empty());
    helper.FetchReplays();
    EXPECT_EQ(game.sent.size(), 2u);
}

} // namespace
} // namespace orvanta
