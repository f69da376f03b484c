/*
 * Checks how a battle fought on an older copy of a base is merged into a world that has moved on
 * since, with three snapshots as JSON.
 */
#include "practice/battles/Raiders.h"

#include "engine/base/text/Json.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

// He has spent something since the battle, his mine grows, and one of his heroes learns.
TEST(Raiders, TakeOnlyWhatTheBattleHasTaken) {
    const Value before = Json::Read(R"({
        "user": {"resources": {"minerals": 900, "uranium": 50}, "stats": {"fame": 100}},
        "map": {"1": {"code": 5, "state": 2, "at": 0}, "2": {"code": 7, "state": 2}, "3": {"code": 8, "state": 2},
                "4": {"code": 9, "state": 2}, "5": {"code": 5, "state": 2, "at": 0}}})"),
                after = Json::Read(R"({
        "user": {"resources": {"minerals": 600, "uranium": 0}, "stats": {"fame": 91, "win_defends": 1}},
        "map": {"1": {"code": 5, "state": 4, "at": 70}, "2": {"code": 7, "state": 2}, "3": {"code": 8, "state": 4},
                "5": {"code": 5, "state": 4, "at": 70}}})"),
                world = Json::Read(R"({
        "user": {"resources": {"minerals": 800, "uranium": 20}, "stats": {"fame": 100}},
        "map": {"1": {"code": 5, "state": 2, "at": 0}, "2": {"code": 7, "state": 1, "at": 40},
                "3": {"code": 88, "state": 1}, "4": {"code": 9, "state": 2}, "5": {"code": 5, "state": 3, "at": 90}}})");
    // Resources fall by what the battle took, not to what it left: minerals 800 - (900 - 600) =
    // 500, while uranium 20 - 50 stops at 0.
    Raiders::TakeOver(*world.AsDictionary(), *before.AsDictionary(), *after.AsDictionary());
    // Object 1 is still as it was before, so it takes the battle's state, and 4 disappears.
    // Objects 2, 3 and 5 have changed in the world and stay so, although the battle hit 3 and 5.
    EXPECT_EQ(Json::Write(world), Json::Write(Json::Read(R"({
        "user": {"resources": {"minerals": 500, "uranium": 0}, "stats": {"fame": 91, "win_defends": 1}},
        "map": {"1": {"code": 5, "state": 4, "at": 70}, "2": {"code": 7, "state": 1, "at": 40},
                "3": {"code": 88, "state": 1}, "5": {"code": 5, "state": 3, "at": 90}}})")));
}

} // namespace
} // namespace orvanta
