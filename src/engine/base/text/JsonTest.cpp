/*
 * Pins down how Json reads and writes: which kind a literal gets, what a tree keeps, how an error
 * names its place, and what becomes of broken, deep or huge input. Several tests go in a circle: a
 * text is read into a Value, written and read again, and SameTree compares the two ends. One test
 * also feeds its hostile strings to the formatter and to Regex, and the last one builds data that
 * contains itself.
 */
#include "engine/base/text/Json.h"

#include "engine/base/Error.h"
#include "engine/base/text/DictionaryConverter.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Regex.h"

namespace orvanta {

namespace {

// Kinds are compared at the root only; for what lies below, the verdict is that of SameData.
bool SameTree(const Value& a, const Value& b) {
    return a.Kind() == b.Kind() && values::SameData(a, b);
}

struct Chained : RefCounted { // described and counted: written by its description, cycles left out
    int32_t id = 0;
    Ref<Chained> next;
};
BOOST_DESCRIBE_STRUCT(Chained, (), (id, next))

} // namespace

TEST(Json, KindsOfWhatItReads) {
    // The whole numbers sit at the limits: 2147483648 is one too many for 32 signed bits and
    // becomes a Long, 9223372036854775808 is one too many for 64 and becomes a Double. A point or
    // an exponent makes a Double even of a whole value, and a date stays Text.
    struct {
        const char* text;
        ValueKind kind;
    } cases[] = {{"5", ValueKind::Int},
                 {"-2147483648", ValueKind::Int},
                 {"2147483648", ValueKind::Long},
                 {"-9223372036854775808", ValueKind::Long},
                 {"9223372036854775808", ValueKind::Double},
                 {"5.0", ValueKind::Double},
                 {"1e2", ValueKind::Double},
                 {"true", ValueKind::Bool},
                 {"\"2026-12-18\"", ValueKind::Text},
                 {"null", ValueKind::None}};
    for (const auto& [text, kind] : cases) EXPECT_EQ(Json::Read(text).Kind(), kind) << text;
}

TEST(Json, KindsOfLists) {
    // A list has an element kind only if its elements agree. 1 is an Int and 3000000000 a Long, so
    // together they give None, as does a null among texts.
    struct {
        const char* text;
        ValueKind element;
    } cases[] = {{"[1,2]", ValueKind::Int},
                 {"[1,3000000000]", ValueKind::None},
                 {"[3000000000,4000000000]", ValueKind::Long},
                 {"[\"a\",1]", ValueKind::None},
                 {"[]", ValueKind::None},
                 {"[{},{}]", ValueKind::Dictionary},
                 {"[\"a\",null]", ValueKind::None},
                 {"[\"a\",\"b\"]", ValueKind::Text}};
    for (const auto& [text, element] : cases) {
        EXPECT_EQ(Json::Read(text).AsList()->ElementKind(), element) << text;
    }
}

TEST(Json, TreesKeepOrderNullsAndTheLastOfEqualNames) {
    // The input starts with a byte order mark, has comments in three places and names "b" twice.
    Value tree =
        Json::Read("\xEF\xBB\xBF/* head */ {\"b\":1, \"a\" /*why*/ : null, \"b\":{\"x\":[1,2.5,\"t\\u0416\"]}} // end");
    EXPECT_TRUE(tree.AsDictionary()->Contains("a"));
    std::string text = Json::Write(tree);
    EXPECT_EQ(text, "{\"b\":{\"x\":[1,2.5,\"t\u0416\"]},\"a\":null}");
    EXPECT_TRUE(SameTree(Json::Read(text), tree));
    EXPECT_EQ(Json::Write(tree, {.SkipNone = true}), "{\"b\":{\"x\":[1,2.5,\"t\u0416\"]}}");
    EXPECT_TRUE(SameTree(Json::Read(Json::Write(tree, {.Indented = true})), tree));
}

TEST(Json, PlainValuesAreWhatWritingAndReadingGives) {
    enum class Colour : int32_t { Red = 7 };
    const auto chained = New<Chained>();
    chained->id = 3;
    // The values are ones that reading does not produce as such: a described object, a float, a
    // small number in 64 bits, an enum member.
    const Value tree = New<Dictionary>(Dictionary{{"object", chained},
                                                  {"float", 0.1f},
                                                  {"small", int64_t{5}},
                                                  {"large", int64_t{5'000'000'000}},
                                                  {"member", Colour::Red},
                                                  {"list", New<List>(List{chained, "text", true, Value()})}});
    const Value plain = JsonUtils::ToObject(tree);
    EXPECT_TRUE(SameTree(plain, Json::Read(Json::Write(tree)))) << Json::Write(plain);
    // The plain tree is a copy, so a later change to the object must not show in it.
    chained->id = 4;
    EXPECT_EQ((*(*plain.AsDictionary())["object"].AsDictionary())["id"].AsInt(), 3);
}

TEST(Json, SaysWhereATextIsWrong) {
    try {
        Json::Read("{\n  \"secret\": tru\n}");
        FAIL();
    } catch (const JsonError& error) {
        // The text looked for stops inside the column number, so column 13, where "tru" begins,
        // fits too.
        EXPECT_THAT(error.Message(), testing::HasSubstr("line 2, column 1"));
        // Messages may end up in logs, so they must not quote the text that was read.
        EXPECT_THAT(error.Message(), testing::Not(testing::HasSubstr("secret")));
    }
    // A failed TryRead leaves the target as it was, here 7, and fills in the reason.
    Value kept = 7;
    std::string reason;
    EXPECT_FALSE(Json::TryRead("[1,", kept, &reason));
    EXPECT_EQ(kept.AsInt(), 7);
    EXPECT_FALSE(reason.empty());
}

TEST(Json, HostileTextsEndInAnErrorOrAValue) {
    // The limit lies at 200 levels: "deep" has just as many and is read, one more pair of brackets
    // is refused.
    std::string opened(100'000, '['), deep = std::string(200, '[') + std::string(200, ']');
    // FF occurs nowhere in UTF-8, C0 AF is an overlong slash and ED A0 80 half a surrogate pair.
    // Reading replaces such bytes by U+FFFD, even in a name.
    std::string broken = "{\"\xFF\":\"\xC0\xAF\xED\xA0\x80\"}", comment = "[1] /* never closed";
    EXPECT_THROW(Json::Read(opened), JsonError);
    EXPECT_NO_THROW(Json::Read(deep));
    EXPECT_THROW(Json::Read("[" + deep + "]"), JsonError);
    EXPECT_TRUE(Json::Read(broken).AsDictionary()->Contains("\uFFFD"));
    EXPECT_THROW(Json::Read(comment), JsonError);
    EXPECT_THROW(Json::Read(""), JsonError);

    for (const std::string& text : {opened, broken, comment, std::string(100'000, '{'), std::string("{0")}) {
        std::string result;
        // As a format the text may fail, but must not throw; as an argument it has to come back
        // unchanged.
        TryFormat(result, text, 1);
        EXPECT_EQ(Format("{0}", text), text);
        for (const char* pattern : {"(a+)+$", "(.*)*\\1x", "[^\\u0020-\\u007E]", "(\\[+)+b"}) Regex(pattern).Test(text);
        // A text that is no valid pattern may throw FormatError; any other exception fails the
        // test.
        try {
            Regex(text).Test("abc");
        } catch (const FormatError&) {
        }
    }
}

TEST(Json, NumbersAtTheEdgesAreRightOrRefused) {
    const std::pair<std::string, double> cases[] = {{"0." + std::string(400, '0') + "1", 0},
                                                    {"0e60", 0},
                                                    {"1e-325", 0},
                                                    {"-1.5e2", -150},
                                                    {"1.7976931348623157e308", std::numeric_limits<double>::max()},
                                                    {"18446744073709551616", 0x1p64}};
    // Numbers too small for a double become 0. The number stands in a list here, so it is read up
    // to the bracket and not to the end of the text.
    for (const auto& [text, number] : cases)
        EXPECT_EQ(*Json::Read("[" + text + "]").AsList()->begin()->AsDouble(), number) << text;
    // Too large a number is an error instead of infinity.
    for (const char* text : {"9e308", "92233720683547758071e308", "-1e999"})
        EXPECT_THROW(Json::Read(text), JsonError) << text;
}

TEST(Json, WritingNeverFailsOnData) {
    auto data = New<Dictionary>();
    data->Set("nan", NAN);
    data->Set("text", "a\xFF\"\n");
    data->Set("whole", 5.0);
    data->Set("small", 0.1f);
    data->Set("big", 1e300);
    // The dictionary now contains itself, directly and soon through the list as well. Both ways
    // back are left out of the output, which is why the list is written as [1].
    data->Set("self", data);
    auto list = New<List>();
    list->Add(data);
    list->Add(1);
    data->Set("list", list);
    EXPECT_EQ(Json::Write(data),
              "{\"nan\":null,\"text\":\"a\uFFFD\\\"\\n\",\"whole\":5.0,\"small\":0.1,\"big\":1E+300,\"list\":[1]}");
    // Counted references in a circle would keep each other alive, so the circle is opened by hand.
    data->Clear();

    auto first = New<Chained>(), second = New<Chained>();
    second->id = 2;
    first->next = second;
    second->next = first;
    EXPECT_EQ(Json::Write(first), R"({"id":0,"next":{"id":2}})");
    // A member that is null is written as null, while one that leads back into the circle is
    // missing altogether.
    second->next = nullptr;
    EXPECT_EQ(Json::Write(first), R"({"id":0,"next":{"id":2,"next":null}})");
}

} // namespace orvanta
