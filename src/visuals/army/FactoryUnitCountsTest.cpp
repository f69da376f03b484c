/*
 * Checks how unit changes are collected, netted and split between units that stand at a factory
 * and units that still wait at its gate. Changes take effect on ProcessAllUnitSignals, and
 * TakeNextWaiting then moves the waiting units over one by one.
 */
#include "engine/scene/SceneTest.h"
#include "visuals/army/SingleFactoryUnitsViewController.h"

namespace orvanta {
namespace {

using Counts = std::vector<SingleClassUnitsCountStruct>;

// Turns the map into a list, so that a comparison also covers the order of the classes.
Counts ListOf(const OrderedMap<int32_t, int32_t>& counts) {
    Counts list;
    for (const auto& [classId, count] : counts) list.push_back({classId, count});
    return list;
}

class FactoryUnitCountsTest : public SceneTest {};

TEST_F(FactoryUnitCountsTest, ChangesAreShownTogether) {
    struct Row {
        std::string Name;
        Counts Army, Changes, Later, Standing, Waiting;
    };
    // In the third row one unit waits and two stand; removing two takes the waiting one first,
    // then one of those standing, which leaves one. In the last row removing five of two leaves no
    // entry, not a negative count.
    for (const Row& row : std::initializer_list<Row>{
             {"new units wait at the gate", {{1, 2}}, {{1, 1}, {6, 2}, {1, 1}}, {}, {{1, 2}}, {{1, 2}, {6, 2}}},
             {"a removal takes who still waits", {{1, 2}}, {{1, 3}}, {{1, -2}}, {{1, 2}}, {{1, 1}}},
             {"and then who stands there", {{1, 2}}, {{1, 1}}, {{1, -2}}, {{1, 1}}, {}},
             {"opposite changes cancel out", {{1, 2}}, {{1, 3}, {1, -3}}, {}, {{1, 2}}, {}},
             {"more cannot go than there are", {{1, 2}}, {}, {{1, -5}, {6, -1}}, {}, {}},
         }) {
        SCOPED_TRACE(row.Name);
        FactoryUnitCounts counts;
        counts.Change({1, 100}); // The whole army is counted after it, and contains it.
        counts.SetArmy(row.Army);
        for (const auto& change : row.Changes) counts.Change(change);
        counts.ProcessAllUnitSignals();
        // A second round, so these changes meet units that are already waiting instead of being
        // netted with the first ones.
        for (const auto& change : row.Later) counts.Change(change);
        counts.ProcessAllUnitSignals();
        EXPECT_EQ(ListOf(counts.LogicUnitsMap), row.Standing);
        EXPECT_EQ(ListOf(counts.LogicUnitsWaitingCreateAnimationMap), row.Waiting);
    }
}

TEST_F(FactoryUnitCountsTest, TheyLeaveTheGateOneByOne) {
    FactoryUnitCounts counts;
    counts.Change({1, 2});
    counts.Change({6, 1});
    counts.ProcessAllUnitSignals();
    // Both units of class 1 leave before the one of class 6; after that the call reports that
    // nobody waits.
    for (const int32_t next : {1, 1, 6}) EXPECT_EQ(counts.TakeNextWaiting(), next);
    EXPECT_FALSE(counts.TakeNextWaiting());
    EXPECT_EQ(ListOf(counts.LogicUnitsMap), (Counts{{1, 2}, {6, 1}}));
}

} // namespace
} // namespace orvanta
