/*
 * Fills a grid with squares of size 3 to check where rows wrap and when it refuses.
 */
#include "debug/benchmarks/SyntheticWorlds.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(GridHelperTest, RowsFillAndAFullGridRefuses) {
    GridHelper grid;
    Int2 place;
    for (int32_t index = 0; index < 12; ++index) {
        ASSERT_TRUE(grid.TryPlace(3, place));
        EXPECT_EQ(place, Int2(-22 + 3 * index, -22));
    }
    // The thirteenth square would end at 17, past MAX_X.
    ASSERT_TRUE(grid.TryPlace(3, place));
    EXPECT_EQ(place, Int2(-22, -19));
    // Thirteen rows of twelve fit, and thirteen squares are already placed.
    int32_t more = 0;
    while (grid.TryPlace(3, place)) ++more;
    // Rows begin below cell 16 only.
    EXPECT_EQ(more, 12 * 13 - 13);
}

} // namespace orvanta
