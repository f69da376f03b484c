/*
 * Checks the colouring on an open map and on a walled square, counting cells by colour.
 */
#include "battle/paths/PathFinderWalls.h"

#include "battle/objects/MapObject.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using enum NodeColor;

struct PathFinderWallsTest : testing::Test {
    int32_t Count(NodeColor color) const {
        int32_t count = 0;
        for (int32_t cell = 0; cell < 400; ++cell) count += finder.GetLocationColor(cell % 20, cell / 20) == color;
        return count;
    }
    // Declared before the finder, which keeps references to both; a test can therefore change
    // `kinds` later and the finder sees it.
    Grid<MapObjectType> kinds{20, 20, MapObjectType::Walkable};
    ObjectsByType buildings;
    PathFinderWalls finder{kinds, buildings, 20, 0, 0, 20};
};

TEST_F(PathFinderWallsTest, ABuildingInTheOpenIsWorthReachingFromThreeCellsAway) {
    finder.InitialFillMap();
    EXPECT_EQ(Count(Red), 400);
    finder.ProcessCell(10, 10, Orange, 0);
    // Three steps each way from the centre make a square of 7 by 7.
    EXPECT_EQ(Count(Yellow), 49);
}

TEST_F(PathFinderWallsTest, AFallenWallOpensItsCompartment) {
    for (int32_t i = 5; i <= 11; ++i) kinds(i, 5) = kinds(i, 11) = kinds(5, i) = kinds(11, i) = MapObjectType::Wall;
    finder.InitialFillMap();
    finder.ProcessCell(8, 8, Orange, 0);
    // The ring from 5 to 11 has 7 * 7 - 5 * 5 = 24 wall cells around 25 inner ones.
    EXPECT_EQ(Count(Black), 24);
    EXPECT_EQ(Count(Orange), 25);
    bool hasNeighborWalls = false;
    EXPECT_EQ(finder.GetMinMaxDifferenceAroundLocation(5, 8, hasNeighborWalls), finder.ORANGE_WEIGHT());
    EXPECT_TRUE(hasNeighborWalls);

    kinds(5, 8) = MapObjectType::Walkable;
    finder.WaveFromDestroyedWall(5, 8);
    EXPECT_EQ(Count(Orange), 0);
    // Red gains the 25 inner cells and the gap, so only the 23 standing walls are left out.
    EXPECT_EQ(Count(Red), 400 - 23);
}

} // namespace
} // namespace orvanta
