/*
 * Checks the collection, enum, text and log helpers against fixed inputs, several of them JSON
 * texts read into a Value tree. Such a tree stays in a local for the whole test, because the
 * Dictionary pointers handed to the helpers point into it. The tests share no state and can run in
 * any order. The expected values pin down the edge cases: null against missing, numbers out of
 * range, empty input and equal items.
 */
#include "core/collections/DictionaryUtils.h"
#include "core/collections/EnumUtils.h"
#include "core/collections/EnumerableUtils.h"
#include "core/collections/Extentions.h"
#include "core/log/LogSecrets.h"
#include "core/values/CoreStringUtils.h"
#include "engine/base/Error.h"
#include "engine/base/text/Json.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(DictionaryUtils, MergingKeepsWhatTheTargetHas) {
    const Value target = Json::Read(R"({"a":1,"b":{"x":1},"l":[1],"n":3,"m":{"y":1},"z":null})");
    const Value source = Json::Read(R"({"a":2,"b":{"x":2,"y":3},"c":[1],"l":[2],"n":{"q":1},"m":5,"z":4,"new":null})");
    Extensions::DictionaryUtils::DeepMerge(*target.AsDictionary(), *source.AsDictionary());
    // Only "b" is a dictionary on both sides, so only there do members join. "n" and "m" differ in
    // kind and stay as the target has them, and its null "z" counts as present. New keys follow in
    // the order of the source, "new" even with its null.
    EXPECT_EQ(Json::Write(target),
              R"({"a":1,"b":{"x":1,"y":3},"l":[1],"n":3,"m":{"y":1},"z":null,"c":[1],"new":null})");
}

TEST(DictionaryUtils, TypedGetters) {
    const Value tree = Json::Read(R"({"none":null,"text":" 12 ","half":2.5,"big":3000000000,"flag":true,"list":["a"],
                                      "world":{"map":{"5":{"state":3}}}})");
    Dictionary* record = tree.AsDictionary();
    // "none" is present and gives 0, while the missing "?" gives the default 7. The text " 12 " is
    // read despite its spaces, and 2.5 loses its fraction.
    const std::pair<const char*, int32_t> numbers[] = {{"none", 0}, {"text", 12}, {"half", 2}, {"flag", 1}, {"?", 7}};
    for (const auto& [key, number] : numbers)
        EXPECT_EQ(DictionaryUtils::GetIntOrDefault(record, key, 7), number) << key;
    // 3000000000 is above the int32_t limit of 2147483647, and a list or a dictionary does not
    // convert to a number, so the default holds.
    for (const char* misfit : {"big", "list", "world"})
        EXPECT_EQ(DictionaryUtils::GetIntOrDefault(record, misfit, 7), 7) << misfit;
    EXPECT_EQ(DictionaryUtils::GetStringOrDefault(record, "half", "x"), "x"); // numbers are no texts
    EXPECT_TRUE(DictionaryUtils::GetBoolOrDefault(record, "none", true));
    EXPECT_EQ(DictionaryUtils::GetListOrEmpty(record, "list"), std::vector<std::string>{"a"});

    // No keys lead to the dictionary itself. "list" is no dictionary, so the path ends there with
    // a null pointer.
    EXPECT_EQ(DictionaryUtils::GetSection(record, {}), record);
    EXPECT_EQ(DictionaryUtils::GetSection(record, {"list", "a"}), nullptr);
    const Dictionary& world = *DictionaryUtils::GetSection(record, {"world"});
    EXPECT_EQ(DictionaryUtils::Get(world, "map", IntKey(5), "state"), 3);
    EXPECT_EQ(DictionaryUtils::Get(world, "map", "6", "state"), 0);
    EXPECT_EQ(DictionaryUtils::Get(world, "map", "5"), 0); // no number
}

TEST(DictionaryUtils, ReadsWithoutConverting) {
    const Value tree = Json::Read(R"({"small":5,"large":5000000000,"none":null})");
    EXPECT_EQ(DictionaryUtils::GetValueOrDefault(tree.AsDictionary(), "small", 1).AsInt(), 5);
    // The key is found, so the default 1 is not used: the empty result comes from AsInt, as
    // 5000000000 does not fit 32 bits.
    EXPECT_EQ(DictionaryUtils::GetValueOrDefault(tree.AsDictionary(), "large", 1).AsInt(), std::nullopt);
    EXPECT_TRUE(DictionaryUtils::GetValueOrDefault(tree.AsDictionary(), "none", 1).IsNone());
    EXPECT_EQ(DictionaryUtils::GetValueOrDefault(tree.AsDictionary(), "other", 1).AsInt(), 1);
    EXPECT_EQ(DictionaryUtils::GetValueOrDefault(nullptr, "small", 1).AsInt(), 1);
    EXPECT_EQ(DictionaryUtils::ToZoJson(tree), R"({"small":5,"large":5000000000})");
}

TEST(DictionaryUtils, ParsesTexts) {
    const auto texts = Extensions::DictionaryUtils::ParseToDictionaryStringString(R"({"a":1,"b":null,"c":"x"})");
    ASSERT_TRUE(texts);
    EXPECT_EQ(texts->Count(), 2);
    EXPECT_EQ(texts->Get("a", ""), "1");
    // Broken JSON and a JSON null both give an empty optional, not an empty map.
    EXPECT_FALSE(Extensions::DictionaryUtils::ParseToDictionaryStringString("[1"));
    EXPECT_FALSE(Extensions::DictionaryUtils::ParseToDictionaryStringString("null"));
}

TEST(EnumerableUtils, CountsByBuckets) {
    constexpr auto Lower = BucketizeDirectionEnum::LowerBoundInclusive;
    constexpr auto Upper = BucketizeDirectionEnum::UpperBoundInclusive;
    using Counts = std::vector<int32_t>;
    const std::vector<double> spread{0, 5, 10}, equal{3, 3, 3};
    // The width is (10 - 0) / 2 = 5, so the quotients are 0, 1 and 2. Upper takes ceil - 1, which
    // gives -1, 0 and 1 and drops the value 0; Lower keeps 0, 1 and 2 and drops the value 10.
    EXPECT_EQ(EnumerableUtils::Bucketize(spread, 2, Upper), (Counts{1, 1}));
    EXPECT_EQ(EnumerableUtils::Bucketize(spread, 2, Lower), (Counts{1, 1}));
    EXPECT_EQ(EnumerableUtils::Bucketize(equal, 4, Lower), (Counts{3, 0, 0, 0}));
    EXPECT_EQ(EnumerableUtils::Bucketize(equal, 4, Upper), (Counts{0, 0, 0, 0}));
}

TEST(EnumUtils, WantsExactNames) {
    RarityType rarity = RarityType::Epic;
    EXPECT_FALSE(EnumUtils::TryParse("rare", rarity));
    // The failed parse has overwritten Epic with the zero value, so a caller can't keep a fallback
    // in the variable.
    EXPECT_EQ(rarity, RarityType::Common);
    EXPECT_TRUE(EnumUtils::TryParse("Rare", rarity));
    EXPECT_EQ(rarity, RarityType::Rare);
    // A text is only compared with names, so "1" fails although the number 1 is Rare.
    EXPECT_FALSE(EnumUtils::TryParse("1", rarity));
    EXPECT_TRUE(EnumUtils::TryParse(4, rarity));
    EXPECT_FALSE(EnumUtils::TryParse(5, rarity));
    EXPECT_EQ(EnumUtils::GetBorderSpriteId(static_cast<RarityType>(9)), "ui_item_border_common_silver");
    // One common bit is enough.
    EXPECT_TRUE(FlagsHelper::IsSet(6, 3));
}

TEST(Extentions, TakesTheEarliestOfEqualMinima) {
    const std::vector<std::pair<float, char>> items{{2, 'a'}, {1, 'b'}, {1, 'c'}};
    EXPECT_EQ(Extentions::MinBy(items, [](const auto& item) { return item.first; }).second, 'b');
    EXPECT_THROW(Extentions::MinBy(std::vector<int32_t>(), [](int32_t item) { return item; }), InvalidOperationError);
    std::vector<int32_t> list{1};
    Extentions::AddUnique(list, 1);
    Extentions::AddUnique(list, 2);
    EXPECT_EQ(list, (std::vector{1, 2}));
    EXPECT_EQ(Extentions::Last(std::vector<int32_t>()), 0);
}

TEST(CoreStringUtils, HexDigitsAndUnits) {
    using Core::StringUtils;
    EXPECT_EQ(StringUtils::ToHexString(std::vector<uint8_t>{0x0A, 0xFF}), "0aff");
    EXPECT_EQ(StringUtils::HexToByteArray("0aF"), (Bytes{0x0A}));
    EXPECT_THROW(StringUtils::HexToByteArray("xy"), FormatError);
    // The bytes are UTF-16 with the low byte first: "Ж" is U+0416 and becomes 0x16, 0x04. A single
    // byte is half a unit, hence the ArgumentError below.
    EXPECT_EQ(StringUtils::GetBytes("aЖ"), (Bytes{0x61, 0, 0x16, 0x04}));
    EXPECT_EQ(StringUtils::GetString(Bytes{0x61, 0, 0x16, 0x04}), "aЖ");
    EXPECT_THROW(StringUtils::GetString(Bytes{1}), ArgumentError);
    EXPECT_EQ(StringUtils::GetNumbers("a1b٣c9"), "1٣9");
    EXPECT_EQ(StringUtils::GenerateRandomString(40).size(), 41u);
    EXPECT_EQ(StringUtils::GenerateRandomString(-1), "");
    EXPECT_EQ(StringUtils::FormatJson(R"({"a":{"b":1}})"), "{\n\t\"a\": {\n\t\t\"b\": 1\n\t\t}\n}");
    EXPECT_EQ(HelpExtensions::ToInt(2.5f), 2);
    EXPECT_EQ(HelpExtensions::ToInt(-2.5f), -2);
    EXPECT_THROW(HelpExtensions::ToInt(3e9f), ConversionError);
    EXPECT_FALSE(HelpExtensions::Contains(INT32_MIN, 31));
    // The second argument is a bit's index, not a mask: 4 has bit 2 set, while 4 & 2 would be 0.
    EXPECT_TRUE(HelpExtensions::Contains(4, 2));
}

TEST(LogSecrets, HidesValuesUnderEveryName) {
    // The value of "android_token" must also vanish where it is repeated: under a harmless name,
    // inside a longer text and as a key. "BuildTime" has to stay, since "key" is no secret name.
    const Value command = Json::Read(
        R"({"android_token":"abcd1234","copy":"abcd1234","list":["x abcd1234 y"],"key":"BuildTime","tokens":{"abcd1234":1}})");
    const std::string text = LogSecrets::ToLogText(command);
    EXPECT_EQ(text.find("abcd1234"), std::string::npos) << text;
    EXPECT_NE(text.find("BuildTime"), std::string::npos) << text;
    EXPECT_TRUE(LogSecrets::IsSecret("Authorization"));
    EXPECT_FALSE(LogSecrets::IsSecret("key"));
}

} // namespace
} // namespace orvanta
