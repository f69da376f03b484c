/*
 * Checks the fame table against a small config: reading, sorting by rank, lookup by place and the
 * final amount.
 */
#include "features/squad/LoyaltyHelper.h"
#include "model/rules/TestGame.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(LoyaltyHelperTest, APlaceDecidesWhatShareOfFameTheSquadGets) {
    // "x" isn't a row and is skipped, so it doesn't break the count of places.
    TestGame game(R"({"SquadFame": {"1": {"code": 2, "place": 3, "fame_pct": 50}, "x": 1,
                                    "2": {"code": 1, "place": 10, "fame_pct": 15}}})");
    const LoyaltyHelper::Items items = LoyaltyHelper::GetFameToSquadItems();
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0].from_place, 4); // They stand in the order of their ranks, and count on as written.
    EXPECT_EQ(items[1].from_place, 1);
    EXPECT_EQ(LoyaltyHelper::GetFameToSquadPercentsBySquadMemberPlace(10), 15);
    EXPECT_EQ(LoyaltyHelper::GetFameToSquadPercentsBySquadMemberPlace(11), 0);
    // 15 percent of 1234 is 185.1, and the fraction is cut off.
    EXPECT_EQ(LoyaltyHelper::GetFame(1234, 100, 15), 185);
}

} // namespace orvanta
