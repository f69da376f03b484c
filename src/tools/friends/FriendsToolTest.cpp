/*
 * Checks how GetFriends sorts known friends into rows of two, with the player himself and an
 * unbound friend left out and the order of the list kept.
 */
#include "tools/friends/FriendsTool.h"

#include "ui/friends/UIFriend.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(FriendsToolTest, BoundFriendsStandTwoInARowWithoutThePlayer) {
    std::vector<Ref<Friend>> known;
    for (const char* name : {"Ann", "Me", "Bo", "Unbound", "Cy"}) {
        known.push_back(New<Friend>(New<User>()));
        known.back()->Name = name;
        known.back()->IsBinded = name != std::string_view("Unbound");
    }
    const auto rows = FriendsTool::GetFriends(known, "Me");
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[0]->Friend1->Name + rows[0]->Friend2->Name, "AnnBo");
    EXPECT_EQ(rows[1]->Friend1->Name, "Cy");
    // Three of the five names remain, so the second row is half filled.
    EXPECT_FALSE(rows[1]->Friend2);
}

} // namespace orvanta
