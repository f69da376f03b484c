/*
 * Checks number patterns, braces and wrong formats, and that foreign text changes nothing around
 * it. The first two tests use Format and TryFormat directly; the last goes through FormatOrAsIs,
 * which wraps texts in ContainedText.
 */
#include "engine/base/text/Format.h"

#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Maths.h"
#include "engine/base/text/FormatOrAsIs.h"

namespace orvanta {

TEST(Format, Patterns) {
    struct {
        const char* format;
        // A Value, so that one table holds every kind of argument; this also tests how a Value is
        // unpacked.
        Value argument;
        const char* text;
    } cases[] = {{"{0}", 5, "5"},
                 {"{0}", -0.0, "0"},
                 {"{0:0}", 2.5, "3"},
                 {"{0:0}", -2.5f, "-3"},
                 {"{0:0.0}", 0.05, "0.1"},
                 {"{0:0.00}", 2.675, "2.68"},
                 {"{0:0.#}", 3.0, "3"},
                 {"{0:0.##}", 0.126f, "0.13"},
                 {"{0:0.##}", 99.999, "100"},
                 {"{0:00}", 7, "07"},
                 {"{0:#,##0}", 1234567, "1,234,567"},
                 {"{0:N0}", 1234567, "1,234,567"},
                 {"{0:N0}", 999.5, "1,000"},
                 {"{0:N2}", -1234.5, "-1,234.50"},
                 {"{0:F8}", 0.1f, "0.10000000"},
                 {"{0:F0}", -0.4, "0"},
                 {"{0:D3}", -7, "-007"},
                 {"{0:D2}", 123, "123"},
                 {"{0:X2}", 10, "0A"},
                 {"{0:x}", -1, "ffffffff"},
                 {"{0:x}", int64_t(-1), "ffffffffffffffff"},
                 {"{0:N0}", "text", "text"},
                 {"{0:N0}", INFINITY, "Infinity"},
                 {"{0}", {}, ""}};
    for (const auto& [format, argument, text] : cases) EXPECT_EQ(Format(format, argument), text) << format;
}

TEST(Format, BracesAndArguments) {
    // The argument {1} is put in as it stands and not read as a place.
    EXPECT_EQ(Format("{{{0}}} {1} {0}", "{1}", 2, "surplus"), "{{1}} 2 {1}");
    // The empty optional writes nothing, which leaves two spaces, and a uint8_t counts as a
    // number, not a character.
    EXPECT_EQ(Format("{0} {1} {2} {3}", true, 'c', std::optional<int>(), uint8_t(200)), "True c  200");
    EXPECT_EQ(Format("{0} {1}", Vector3{1, 2.5f, 3}, ValueKind::Text), "(1, 2.5, 3) 6");
    for (const char* wrong :
         {"{1}", "{0", "0}", "{}", "{a}", "{0:Q}", "{0:D999}", "{0,5}", "{-1}", "{99999999999999999999}", "{0:N2x}"}) {
        EXPECT_THROW(Format(wrong, 5), FormatError) << wrong;
        // A failed try must leave the old text.
        std::string kept = "kept";
        EXPECT_FALSE(TryFormat(kept, wrong, 5));
        EXPECT_EQ(kept, "kept");
    }
}

TEST(Format, AValueChangesNothingAroundIt) {
    // These leave no mark open, so they must come through unchanged, even with a ## right behind
    // them.
    constexpr std::string_view plain[] = {"Nemo",           "#G+5##", "<b>bold</b> <sprite=place_1>",
                                          "#@1700000000##", "5 < 6",  "Player #1"};
    for (const std::string_view value : plain) EXPECT_EQ(FormatOrAsIs("{0}##", value), std::string(value) + "##");
    // The size mark is left open, so U+FEFF, which is not drawn, goes behind its < and it no
    // longer counts.
    EXPECT_EQ(FormatOrAsIs("{0} has {1}", "<size=90>Big", 5), "<\uFEFFsize=90>Big has 5");
    // Only checks that something changes, not where.
    for (const char* value : {"#R", "red##", "</b>", "<b", "#", "<i></b>#@5"})
        EXPECT_NE(FormatOrAsIs("{0}", value), value) << value;
}

} // namespace orvanta
