/*
 * Checks hex and base64 in both directions with fixed pairs and with texts that must be refused,
 * then the written form of a new Guid.
 */
#include "engine/base/Bytes.h"
#include "engine/base/Guid.h"

namespace orvanta {

TEST(Bytes, HexAndBack) {
    Bytes data{0, 15, 255, 128};
    EXPECT_EQ(ToHex(data), "000fff80");
    EXPECT_EQ(FromHex("000FfF80"), data);
    for (const char* wrong : {"0", "0g", "00 1"}) EXPECT_FALSE(FromHex(wrong)) << wrong;
}

TEST(Bytes, Base64AndBack) {
    // The lengths leave 0, 1 and 2 bytes over after groups of three; the last pair adds bytes
    // above 127 and the letter '/'.
    for (auto [text, coded] :
         {std::pair("", ""), {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"fo\xFF\xFE", "Zm///g=="}}) {
        Bytes data(text, text + std::strlen(text));
        EXPECT_EQ(ToBase64(data), coded);
        EXPECT_EQ(FromBase64(coded), data);
    }
    EXPECT_EQ(FromBase64(" Zm 9v\r\n"), FromBase64("Zm9v"));
    for (const char* wrong : {"Zg=", "Zg", "Z===", "Zg==Zg==", "Zm-v", "===="})
        EXPECT_FALSE(FromBase64(wrong)) << wrong;
}

// The fixed 4 and the [89ab] are the version and variant digits of a random UUID.
TEST(Guid, IsRandomAndWritten) {
    std::string text = Guid::Create().ToText();
    EXPECT_THAT(text, testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    EXPECT_NE(text, Guid::Create().ToText());
}

} // namespace orvanta
