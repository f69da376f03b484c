/*
 * Checks Regex from outside: groups and their byte places, both ways of replacing, the spellings
 * that are translated before compiling, and how bad patterns, costly ones and broken bytes end.
 */
#include "engine/base/text/Regex.h"

#include "engine/base/Error.h"

namespace orvanta {

TEST(Regex, FindsGroupsAndPlaces) {
    Regex pattern("(?<name>[a-z]+)(?:=(?<value>\\d+))?");
    std::string text = "-- hp=12 speed";
    RegexMatch first = pattern.First(text);
    ASSERT_TRUE(first);
    EXPECT_EQ(first.Text(), "hp=12");
    EXPECT_EQ(first.Group("value"), "12");
    EXPECT_EQ(first.Group(1), "hp");
    EXPECT_EQ(first.Start(), 3u);
    EXPECT_EQ(first.End(), 8u);
    // Goes on at byte 8, right behind "hp=12", so the next word found is "speed".
    RegexMatch second = pattern.First(text, first.End());
    EXPECT_EQ(second.Group("name"), "speed");
    EXPECT_FALSE(second.Group("value")); // took no part
    EXPECT_FALSE(second.Group("other"));
    EXPECT_FALSE(pattern.First("123"));
    EXPECT_EQ(pattern.All(text).size(), 2u);
}

TEST(Regex, Replaces) {
    EXPECT_EQ(Regex("\\s{2,}").Replace("a  b \n c", " "), "a b c");
    // "$x" is none of the known forms and stays as it is, while "$$" gives a single dollar.
    EXPECT_EQ(Regex("(?<a>\\w)(\\d)").Replace("x1y2", "${a}-$2$$ $& $x "), "x-1$ x1 $x y-2$ y2 $x ");
    // An empty match takes no letter with it.
    EXPECT_EQ(Regex("x*").Replace("a\u0416x", "-"), "-a-\u0416--");
    int count = 0;
    EXPECT_EQ(
        Regex("[#][@].*?[#]{2}").Replace("a #@5## b #@6##", [&](const RegexMatch&) { return std::to_string(++count); }),
        "a 1 b 2");
}

TEST(Regex, KnowsTheSpellingsOfTheGamesPatterns) {
    // The tab lies below U+0020, so it goes along with the letters beyond U+007E; the spaces stay.
    EXPECT_EQ(Regex("[^\\u0020-\\u007E]").Replace("J\u00f6rg\u2019s\tphone \U0001F600", ""), "Jrgsphone ");
    EXPECT_TRUE(Regex("\\p{IsArabic}").Test("abc \u0639"));
    EXPECT_FALSE(Regex("\\p{IsArabic}").Test("abc"));
    EXPECT_EQ(Regex("\\w+").First("e\u0301te\u0301 x").Text(), "e\u0301te\u0301"); // marks belong to the word
    EXPECT_TRUE(Regex("^[\\w]+$").Test("\u0434\u0435\u0301"));
    EXPECT_FALSE(Regex("\\W").Test("e\u0301"));
    EXPECT_EQ(Regex("[^A-Za-z\\d\\.&\\@\\$\\<\\>\\=\\^\\*\\-\\+_]").Replace("a\\b[c]@1", ""), "abc@1");
    EXPECT_TRUE(Regex("\u0416UK", true).Test("\u0436uk"));
}

TEST(Regex, BadPatternsAndHostileOnes) {
    for (const char* wrong : {"(", "[a", "*", "\\", "(?<n>", "\\u12"}) EXPECT_THROW(Regex{wrong}, FormatError) << wrong;
    // Nested repeats can split the letters in a huge number of ways, so the step limit ends the
    // search and the answer is no match.
    EXPECT_FALSE(Regex("^(a+)+$").Test(std::string(5000, 'a') + "b")); // gives up
    EXPECT_TRUE(Regex("b").Test("\xFF\xFE b"));
    // This view has a null pointer as well as no length.
    EXPECT_FALSE(Regex("a").Test({}));
}

} // namespace orvanta
