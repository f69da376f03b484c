/*
 * Packs repeatable sample data whole and in pieces, and checks that each way can be read by the
 * other. Further tests damage good members and expect a code from GUnzip or a FormatError from the
 * stream.
 */
#include "engine/outside/Compression.h"

#include "engine/base/Error.h"

namespace orvanta {
namespace {

Bytes Sample(size_t size) {
    Bytes data(size);
    uint32_t state = 1;
    // The shift keeps the top three of 32 bits, so bytes run from 0 to 7 and can be packed. The
    // fixed start gives the same data in each run.
    for (uint8_t& byte : data) byte = static_cast<uint8_t>((state = state * 1664525 + 1013904223) >> 29);
    return data;
}

Bytes ThroughStream(GzipStream::Direction direction, BytesView input) {
    GzipStream stream(direction);
    Bytes output;
    const auto add = [&output](const Bytes& more) { output.insert(output.end(), more.begin(), more.end()); };
    // An input of 4097 bytes is fed as 4096 and 1.
    for (size_t at = 0; at < input.size(); at += 4096)
        add(stream.Feed(input.subspan(at, std::min<size_t>(4096, input.size() - at))));
    add(stream.Finish());
    return output;
}

TEST(Compression, WholeAndPiecesAreOneFormat) {
    // These sizes lie at and just past one fed piece, and 300000 needs many rounds of output.
    for (const size_t size : {1, 4096, 4097, 300000}) {
        const Bytes data = Sample(size);
        for (const Bytes& packed :
             {Gzip(data), Gzip(data, 99), Gzip(data, -1), ThroughStream(GzipStream::Direction::Compress, data)}) {
            Bytes unpacked;
            EXPECT_EQ(GUnzip(packed, unpacked), static_cast<int32_t>(size));
            EXPECT_EQ(unpacked, data);
            EXPECT_EQ(ThroughStream(GzipStream::Direction::Decompress, packed), data);
        }
    }
}

TEST(Compression, BrokenMembersGiveACodeAndNoMemory) {
    Bytes unpacked;
    // Packed emptiness is valid, and its 0 is a true byte count.
    EXPECT_EQ(GUnzip(Gzip({}), unpacked), 0);
    const Bytes good = Gzip(Sample(5000));
    Bytes huge = good, small = good, bit = good;
    // The trailer states 2 GB.
    huge[huge.size() - 1] = 0x7f;
    // 5000 ends in the byte 0x88, which becomes 0x98: the trailer now states 5016. That is still
    // plausible, so only unpacking finds it out.
    small[small.size() - 4] ^= 0x10;
    bit[bit.size() / 2] ^= 1;
    // 17 bytes are one fewer than header and trailer need.
    for (const Bytes& broken : {Bytes(), Bytes(17), huge, small, bit, Bytes(good.begin(), good.end() - 3)}) {
        EXPECT_LE(GUnzip(broken, unpacked), 0);
        // Clearing keeps the capacity, so a large reservation from an earlier round would show as
        // well.
        EXPECT_EQ(unpacked.capacity() > 1'000'000, false);
    }
}

TEST(Compression, AStreamThatEndsTooEarlyRaises) {
    const Bytes packed = Gzip(Sample(5000));
    // Only the last byte of the trailer is gone, yet the end is not reached and Finish raises.
    EXPECT_THROW(ThroughStream(GzipStream::Direction::Decompress, BytesView(packed).first(packed.size() - 1)),
                 FormatError);
    // These bytes do not begin like gzip, so Feed raises already.
    EXPECT_THROW(ThroughStream(GzipStream::Direction::Decompress, Bytes(100, 7)), FormatError);
}

} // namespace
} // namespace orvanta
