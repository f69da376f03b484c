/*
 * Tests that the two gzip helpers can read each other's output, and that empty, damaged or
 * oversized input is turned down. Decompress and UnGzip report damage by throwing,
 * DecompressImmediatelyToString by returning nothing.
 */
#include "model/rules/GZipHelper.h"

#include "engine/base/Error.h"

namespace orvanta {
namespace {

Bytes BytesOf(std::string_view text) {
    return {text.begin(), text.end()};
}

TEST(GZipHelper, BothHelpersReadEachOther) {
    // At 100003 bytes the text spans many pieces of the streaming helper, and the differing end
    // would show a lost tail.
    const Bytes text = BytesOf(std::string(100000, 'a') + "end");
    GZipHelper whole;
    MsGZipHelper pieces;
    for (ICompressHelper* packer : {static_cast<ICompressHelper*>(&whole), static_cast<ICompressHelper*>(&pieces)}) {
        const Bytes packed = *packer->Compress(text).Result();
        EXPECT_LT(packed.size(), 1000u);
        EXPECT_EQ(*whole.Decompress(packed).Result(), text);
        EXPECT_EQ(*pieces.Decompress(packed).Result(), text);
        EXPECT_EQ(GZipHelper::DecompressImmediatelyToString(packed)->size(), text.size());
    }
}

TEST(GZipHelper, NothingAndDamage) {
    GZipHelper helper;
    EXPECT_EQ(helper.Decompress({}).Result(), std::nullopt);
    EXPECT_EQ(GZipHelper::DecompressImmediatelyToString({}), std::nullopt);

    const Bytes packed = *helper.Compress(BytesOf("some text")).Result();
    const auto spoilt = [&](size_t place, uint8_t value) {
        Bytes data = packed;
        data[place] = value;
        return data;
    };
    // The first is too short to state a size. Index 12 lies past the fixed ten-byte gzip header,
    // and the xor makes sure that the byte really changes.
    const Bytes damaged[] = {BytesOf("abc"), spoilt(packed.size() - 1, 0xff), // claims 4 GB
                             spoilt(packed.size() - 4, 5),                    // claims less than it holds
                             spoilt(12, packed[12] ^ 0xff)};
    for (const Bytes& data : damaged) {
        EXPECT_THROW(helper.Decompress(data).Result(), FormatError);
        EXPECT_EQ(GZipHelper::DecompressImmediatelyToString(data), std::nullopt);
    }
    // Intact data: it states 9 bytes, which is over the limit of 5.
    EXPECT_THROW(GZipHelper::UnGzip(packed, 5), FormatError);
}

} // namespace
} // namespace orvanta
