/*
 * Checks Strings with texts from several scripts, letters outside the basic plane and broken
 * bytes, mostly as pairs of input and expected result. The number tests list what must be refused
 * as well as what is read. The last test switches the whole process to a locale with a decimal
 * comma and repeats some parsing, formatting and JSON work there, so it has to switch back at the
 * end.
 */
#include "engine/base/text/Strings.h"

#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"

#include <locale.h>
#include <unistd.h>

namespace orvanta {

TEST(Strings, CountInUnits) {
    // The face takes two units.
    std::string_view text = "a\u00e9\U0001F600b";
    // One unit each for the three letters and two for the face make 5.
    EXPECT_EQ(Strings::Length(text), 5);
    EXPECT_EQ(Strings::Cut(text, 3), "a\u00e9"); // no half a face
    EXPECT_EQ(Strings::Cut(text, 4), "a\u00e9\U0001F600");
    EXPECT_EQ(Strings::Cut(text, 99), text);
    EXPECT_EQ(Strings::Units(text), u"a\u00e9\U0001F600b");
    EXPECT_EQ(Strings::FromUnits(u"a\u00e9\U0001F600b"), text);
    // The first half of a pair is followed by a plain letter: the half is replaced, the letter
    // survives.
    EXPECT_EQ(Strings::FromUnits(std::u16string{0xD83D, u'x'}), "\uFFFDx");
}

TEST(Strings, ElementsKeepMarksWithTheirLetter) {
    // The man and the woman are tied by a zero width joiner, so they count as one element.
    EXPECT_THAT(Strings::Elements("ae\u0301\U0001F468\u200D\U0001F469x"),
                testing::ElementsAre("a", "e\u0301", "\U0001F468\u200D\U0001F469", "x"));
    // Neighbouring broken bytes come back as one piece, unchanged.
    EXPECT_THAT(Strings::Elements("a\xFF\xFEz"), testing::ElementsAre("a", "\xFF\xFE", "z"));
}

TEST(Strings, HashIsTheSameEverywhere) {
    // Nothing is mixed in, so this is 5381 + 5381 * 1566083941, cut to 32 bits.
    EXPECT_EQ(Strings::Hash(""), 371857150);
    // a: (5381 * 33 ^ 97) + 5381 * 1566083941
    EXPECT_EQ(Strings::Hash("a"), static_cast<int32_t>((5381u * 33 ^ 97) + 5381u * 1566083941u));
    // The hash ends at the zero, so "b" has no influence.
    EXPECT_EQ(Strings::Hash(std::string_view("a\0b", 3)), Strings::Hash("a"));
    EXPECT_NE(Strings::Hash("ab"), Strings::Hash("ba"));
}

TEST(Strings, CaseInAnyScript) {
    EXPECT_EQ(Strings::Lower("ID \u0416\u00C9\u03A9"), "id \u0436\u00e9\u03c9");
    // The last letter has no single capital letter and stays small.
    EXPECT_EQ(Strings::Upper("id \u0436\u00e9\u03c9\u00df"), "ID \u0416\u00C9\u03A9\u00df");
    EXPECT_TRUE(Strings::EqualsAnyCase("\u0416d", "\u0436D"));
    EXPECT_FALSE(Strings::EqualsAnyCase("ab", "abc"));
    EXPECT_LT(Strings::CompareNames("", "a"), 0);
    EXPECT_GT(Strings::CompareNames("Zeta", "alpha"), 0);
    EXPECT_EQ(Strings::CompareNames("Alpha", "aLPHA"), 0);
}

TEST(Strings, RepairsBrokenBytes) {
    struct {
        std::string_view bytes, repaired;
    } cases[] = {{"fine \u0436", "fine \u0436"},
                 {"a\xFFz", "a\uFFFDz"},
                 {"a\xE2\x82", "a\uFFFD"},               // cut off
                 {"\xC0\xAF", "\uFFFD\uFFFD"},           // a slash in disguise
                 {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"}, // half a pair
                 {"\uFFFD", "\uFFFD"}};
    // E2 82 is the start of a real letter, so the two bytes share one replacement. In C0 AF and ED
    // A0 80 no byte goes on with a valid start, so each gets its own.
    for (const auto& [bytes, repaired] : cases) EXPECT_EQ(Strings::Repaired(bytes), repaired);
}

TEST(Strings, CutAndJoin) {
    EXPECT_THAT(Strings::Split("a,,b", ','), testing::ElementsAre("a", "", "b"));
    EXPECT_THAT(Strings::Split("", ','), testing::ElementsAre(""));
    EXPECT_EQ(Strings::Join("; ", Strings::Split("a,b", ',')), "a; b");
    // The search runs from the left, so the third "a" is what remains.
    EXPECT_EQ(Strings::Replace("aaa", "aa", "b"), "ba");
    EXPECT_EQ(Strings::Replace("abc", "", "x"), "abc");
    EXPECT_EQ(Strings::Trim(" \t\u00A0a b\u3000\n"), "a b");
    EXPECT_EQ(Strings::Trim(" \n"), "");
    EXPECT_EQ(Strings::Language("ru-RU"), "ru");
    EXPECT_EQ(Strings::Language("zh-Hans-CN"), "zh");
    // They fail for different reasons: no or too few letters, too many, an empty second part, a
    // digit in the language, and characters that look like a path.
    for (const char* wrong : {"", "r", "russian", "ru-", "r1", "../x"}) EXPECT_FALSE(Strings::Language(wrong)) << wrong;
}

TEST(Strings, Numbers) {
    EXPECT_EQ(Strings::ParseInt(" +42\n"), 42);
    EXPECT_EQ(Strings::ParseInt("-2147483648"), std::numeric_limits<int32_t>::min());
    // The commas of groups are allowed for fractions only, so "1,000" is no whole number.
    for (const char* wrong : {"", "2147483648", "1.0", "1 2", "+-1", "0x10", "1,000"})
        EXPECT_FALSE(Strings::ParseInt(wrong)) << wrong;
    EXPECT_EQ(Strings::ParseLong("3000000000"), 3'000'000'000);
    // The comma is dropped, which leaves 1234.5e1.
    EXPECT_EQ(Strings::ParseDouble("1,234.5e1"), 12345);
    EXPECT_EQ(Strings::ParseFloat(" 6.6 "), 6.6f);
    EXPECT_EQ(Strings::ParseFloat(".5"), 0.5f);
    // Too small for a float, which counts as 0, while 1e999 below is refused as too large.
    EXPECT_EQ(Strings::ParseFloat("1e-90"), 0);
    for (const char* wrong : {"", "-", ",5", "1,", "1.2,3", "nan", "inf", "1e999", "5f"})
        EXPECT_FALSE(Strings::ParseFloat(wrong)) << wrong;
    EXPECT_EQ(Strings::ParseBool(" TRUE"), true);
    EXPECT_EQ(Strings::ParseBool("false"), false);
    EXPECT_FALSE(Strings::ParseBool("1"));
}

TEST(Strings, TheDeviceMayWriteACommaForAPoint) {
    // Machines that build seldom have such a locale, but mostly what it takes to make one.
    std::string folder = testing::TempDir() + "comma-locale-" + std::to_string(getpid());
    std::filesystem::create_directories(folder);
    std::string make = "localedef -i de_DE -f UTF-8 " + folder + "/de_DE.UTF-8 >/dev/null 2>&1";
    bool made = std::system(make.c_str()) == 0;
    // Makes the C library look for locales in the new folder.
    setenv("LOCPATH", folder.c_str(), 1);
    bool set = made && setlocale(LC_ALL, "de_DE.UTF-8");
    // The locale has been loaded by now, so its files are no longer needed.
    std::filesystem::remove_all(folder);
    unsetenv("LOCPATH");
    if (!set) GTEST_SKIP() << "no locale with a comma can be made here";
    // Proves that the comma is in force: strtod stops at the point and reads only the 0.
    ASSERT_EQ(std::strtod("0.5", nullptr), 0);
    EXPECT_EQ(Strings::ParseFloat("6.6"), 6.6f);
    // Two places show 1.25 in full; with one place the half is rounded up to 1.3.
    EXPECT_EQ(Format("{0} {0:F2} {0:0.0}", 1.25), "1.25 1.25 1.3");
    EXPECT_EQ(Json::Write(Json::Read("[0.5,1e-7]")), "[0.5,1E-07]");
    EXPECT_EQ(Strings::Lower("ID"), "id");
    // The locale belongs to the process, so tests that run later would inherit the comma.
    setlocale(LC_ALL, "C");
}

} // namespace orvanta
