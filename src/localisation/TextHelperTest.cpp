/*
 * Checks how numbers and names are written, first without a LocaleManager and then in Russian.
 * Without one, groups stand apart by a non-breaking space and the point stays. A TestLocale
 * registers a manager for as long as it lives, so the place where it is made decides which rules
 * apply.
 */
#include "localisation/TextHelper.h"

#include "localisation/TestLocale.h"

namespace orvanta {
namespace {

// A macro, so that the compiler joins it with the literals beside it.
#define SPACE "\u00A0"

TEST(TextHelper, WholeNumbers) {
    // Signs are the edge cases: "-100" has four characters but needs no separator, and the
    // smallest int32_t has no positive counterpart.
    const std::pair<int32_t, const char*> cases[] = {{0, "0"},
                                                     {-5, "-5"},
                                                     {999, "999"},
                                                     {1000, "1" SPACE "000"},
                                                     {-100, "-100"},
                                                     {-1000, "-1" SPACE "000"},
                                                     {1234567, "1" SPACE "234" SPACE "567"},
                                                     {INT32_MIN, "-2" SPACE "147" SPACE "483" SPACE "648"}};
    for (const auto& [number, text] : cases) EXPECT_EQ(TextHelper::ToDigitNumber(number, false), text);
    EXPECT_EQ(TextHelper::ToDigitNumber(1234, true), "1<size=50%>" SPACE "</size>234");
}

TEST(TextHelper, Fractions) {
    EXPECT_EQ(TextHelper::ToDigitNumber(1234.5f, false, 2), "1" SPACE "234.50");
    // A fraction of zeros is dropped whole, while "234.50" above keeps its last zero.
    EXPECT_EQ(TextHelper::ToDigitNumber(1234.0f, false, 2), "1" SPACE "234");
    // Whoever asks for too many digits gets two.
    EXPECT_EQ(TextHelper::ToDigitNumber(-123.25f, false, 100), "-123.25");
    EXPECT_EQ(TextHelper::ToDigitNumber(2500.0f, false, 0), "2" SPACE "500");

    // No manager is registered yet, so the text comes back unchanged.
    EXPECT_EQ(TextHelper::WithDecimalSign("1,234.5%"), "1,234.5%");
    TestLocale locale;
    locale.manager.SetCurrentLocale("ru");
    EXPECT_EQ(TextHelper::ToDigitNumber(1234.5f, false, 2), "1" SPACE "234,50");
    EXPECT_EQ(TextHelper::WithDecimalSign("1,234.5 sec."), "1" SPACE "234,5 sec.");
}

TEST(TextHelper, ComparisonIgnoresSpacesOrCommas) {
    EXPECT_TRUE(TextHelper::CompareDigitNumber("1 234", "1234"));
    EXPECT_TRUE(TextHelper::CompareDigitNumber("1,234", "1234"));
    EXPECT_FALSE(TextHelper::CompareDigitNumber("1" SPACE "234", "1234"));
}

TEST(TextHelper, Names) {
    EXPECT_EQ(TextHelper::ToFirstCapital("éclair"), "Éclair");
    EXPECT_EQ(TextHelper::ToFirstCapital(""), "");
    EXPECT_EQ(TextHelper::GetValueWithGoldenPassTagCheck("Ann", true), "#&Ann##");
    EXPECT_EQ(TextHelper::GetValueWithGoldenPassTagCheck("Ann", false), "Ann");
}

} // namespace
} // namespace orvanta
