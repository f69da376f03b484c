/*
 * Checks the sort by rank: 7777 is no hero, gets -1 and so goes before the others.
 */
#include "ui/forms/UIHelper.h"

namespace orvanta {

TEST(UIHelperTest, HeroesHaveAnOrderAndOthersComeFirst) {
    const auto own = [](int32_t id) { return id; };
    EXPECT_EQ(UIHelper::GetSortedHeroes(std::vector<int32_t>{6100, 9200, 7777, 6000}, own),
              (std::vector<int32_t>{7777, 9200, 6000, 6100}));
}

} // namespace orvanta
