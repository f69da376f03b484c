/*
 * Checks the list slices, the query parameters and the capital letters of Extentions with inputs
 * that need no scene objects.
 */
#include "core/collections/Extentions.h"

#include <gtest/gtest.h>

namespace orvanta {

TEST(Extentions, ListsAreWalkedFromAnyPlace) {
    const std::vector<int32_t> list{1, 2, 3, 4};
    // Index 2 holds the 3, which both directions include: down gives 3, 2, 1 and up gives 3, 4.
    EXPECT_EQ(Extentions::DownFrom(list, 2), (std::vector<int32_t>{3, 2, 1}));
    EXPECT_EQ(Extentions::DownFrom(list, 3), (std::vector<int32_t>{4, 3, 2, 1}));
    EXPECT_EQ(Extentions::UpFrom(list, 2), (std::vector<int32_t>{3, 4}));
    for (const int32_t index : {-1, 4}) {
        EXPECT_TRUE(Extentions::DownFrom(list, index).empty());
        EXPECT_TRUE(Extentions::UpFrom(list, index).empty());
    }
}

TEST(Extentions, ParametersJoinAnAddress) {
    const auto with = [](std::string_view address) { return Extentions::AddQueryParameter(address, "to", "a b&c"); };
    EXPECT_EQ(with("https://host.example/shop"), "https://host.example/shop?to=a%20b%26c");
    EXPECT_EQ(with("https://host.example/shop?id=7#top"), "https://host.example/shop?id=7&to=a%20b%26c#top");
    // The new value takes the place of the old "to" in front of "id"; it is not moved to the end.
    EXPECT_EQ(with("https://host.example/shop?to=x&id=7"), "https://host.example/shop?to=a%20b%26c&id=7");
}

TEST(Extentions, FirstLettersGrow) {
    EXPECT_EQ(Extentions::CapitalizeFirstLetter(""), "");
    // Each Cyrillic letter takes two bytes in UTF-8, so upper-casing a single byte would fail
    // here.
    EXPECT_EQ(Extentions::CapitalizeFirstLetter("база"), "База");
}

} // namespace orvanta
