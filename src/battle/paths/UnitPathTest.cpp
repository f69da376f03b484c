/*
 * Checks the ways that a unit finds from {0, 0} to a building at {8, 0}, with and without a fence
 * between them. Each test gets a new ground with only the building, may add the fence, and then
 * asks for a way.
 */
#include "battle/paths/PathFinderFixed.h"
#include "battle/paths/TestPathGround.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class UnitPathTest : public testing::Test, protected TestPathGround {
protected:
    void SetUp() override { Put(MapObjectType::Resource, {8, 0}, 3, 500); }
    void BuildFence(int32_t hitPoints) { // between the unit and the building
        // The three walls stand at x = 3, and the middle one blocks the straight way.
        for (int32_t y = -1; y <= 1; ++y) {
            MapObject& wall = Put(MapObjectType::Wall, {3, y}, 1, hitPoints);
            if (y == 0) middle = &wall;
        }
    }
    std::vector<Int2> Way(bool jumpsWalls = false) {
        bool isValid = false;
        const std::vector<Int2> way = Paths(jumpsWalls).GetPath({0, 0}, {}, isValid);
        EXPECT_TRUE(isValid);
        return way;
    }
    static bool CrossesFence(const std::vector<Int2>& way) {
        // It looks at cells and not at walls, so it also sees a way through the gap of a fallen
        // wall.
        return std::ranges::any_of(way, [](const Int2& cell) { return cell.x == 3 && std::abs(cell.y) <= 1; });
    }

    // Null until BuildFence has run.
    MapObject* middle = nullptr;
};

TEST_F(UnitPathTest, OpenGroundIsCrossedInAStraightLine) {
    // The way leaves out the start cell and ends at x = 6, two cells before the building's
    // position.
    EXPECT_EQ(Way(), (std::vector<Int2>{{1, 0}, {2, 0}, {3, 0}, {4, 0}, {5, 0}, {6, 0}}));
}

TEST_F(UnitPathTest, AStepCostsFortyAndADiagonalOneFiftySix) {
    const PathFinderFixed& finder = *Paths().PathFinder;
    const auto costOf = [&](int32_t x, int32_t y) {
        return finder.GetNode(x - MapGeometry::MapOffset, y - MapGeometry::MapOffset).G;
    };
    // The building can be hit from here.
    EXPECT_EQ(costOf(10, 0), 0);
    EXPECT_EQ(costOf(11, 0), 40);
    EXPECT_EQ(costOf(12, 0), 80);
    // One diagonal step from {10, 1}, which costs 0 as well; {12, 3} is two such steps away, 2 *
    // 56 = 112.
    EXPECT_EQ(costOf(11, 2), 56);
    EXPECT_EQ(costOf(12, 3), 112);
}

TEST_F(UnitPathTest, AWeakWallIsBroken) {
    BuildFence(5);
    EXPECT_TRUE(CrossesFence(Way()));
}

TEST_F(UnitPathTest, AStrongWallIsWalkedAroundUntilItFalls) {
    BuildFence(5000);
    const std::vector<Int2> around = Way();
    EXPECT_FALSE(CrossesFence(around));

    Paths().SetDirty(true);
    EXPECT_EQ(Way(), around) << "Both ends of the fence are equally far: the same one must win every time.";

    Destroy(*middle);
    EXPECT_TRUE(CrossesFence(Way()));
}

TEST_F(UnitPathTest, JumpersGoOverWalls) {
    BuildFence(5000);
    EXPECT_TRUE(CrossesFence(Way(/*jumpsWalls=*/true)));
}

} // namespace
} // namespace orvanta
