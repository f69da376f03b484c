/*
 * Runs every type that allmessages::ForEachType lists through encoding and decoding with random
 * contents. The first test demands an unchanged round trip, the second tolerates arrays longer or
 * shorter than the struct, and the third damages valid bytes and demands that decoding either
 * succeeds or throws MessageError. Messages are compared by their encoded bytes, so the types need
 * no equality of their own.
 */
#include "net/messages/AllMessages.h"

#include "engine/base/TestHeap.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

TEST(MessagesFuzzTest, EveryMessageComesBackAsItWas) {
    // A fixed seed, so a failure comes back on the next run.
    SeededRandom random(1);
    allmessages::ForEachType([&]<class Message>() {
        for (int32_t round = 0; round < 20; ++round) {
            Message message = Message();
            allmessages::Fill(message, random);
            const Bytes sent = EncodeMessage(message);
            ASSERT_EQ(ToHex(EncodeMessage(DecodeMessage<Message>(sent))), ToHex(sent)) << TypeName<Message>();
        }
    });
}

TEST(MessagesFuzzTest, ShortAndLongArraysAreRead) {
    SeededRandom random(2);
    allmessages::ForEachType([&]<class Message>() {
        Message message = Message();
        allmessages::Fill(message, random);
        // A newer server may write it like this.
        MessageWriter longer;
        const Bytes sent = EncodeMessage(message);
        MessageReader reader(sent);
        const uint32_t elements = reader.Array();
        // The header promises two elements more than the struct has: 91 becomes 93. The old
        // elements follow unchanged, then a map and three binary bytes that the reader has to
        // skip.
        longer.Array(elements + 2);
        longer.Raw(reader.Rest());
        longer.Any(New<Dictionary>());
        longer.Binary(Bytes{1, 2, 3});
        EXPECT_EQ(ToHex(EncodeMessage(DecodeMessage<Message>(longer.Take()))), ToHex(sent)) << TypeName<Message>();
        // 0x90 is an empty array, so every member has to keep its starting value.
        EXPECT_NO_THROW(DecodeMessage<Message>(Bytes{0x90})) << TypeName<Message>();
    });
}

using Try = void (*)(const Bytes& input);

template <class Message> void TryToRead(const Bytes& input) {
    // The dearest element is a member of a squad war, which may come as a single byte.
    constexpr int64_t perByte = 2 * sizeof(Halvex::SquadWarSquadMember), atLeast = 1 << 16;
    // Taken before decoding, so the difference shows what the message holds. 100 bytes of input
    // may cost 200 times the size of a SquadWarSquadMember plus 65536 bytes; a forged length that
    // reserved more would fail.
    const int64_t before = TestHeap::Bytes;
    try {
        const Message message = DecodeMessage<Message>(input);
        ASSERT_LE(TestHeap::Bytes - before, perByte * static_cast<int64_t>(input.size()) + atLeast) << ToHex(input);
        // What was accepted must also be writable. An exception other than MessageError leaves the
        // function and fails the test.
        EncodeMessage(message);
    } catch (const MessageError&) { // refused: as good as read
    }
}

void Mutate(Bytes& input, SeededRandom& random) {
    static constexpr uint8_t heads[] = {0xc0, 0xc1, 0xc6, 0xc9, 0xcf, 0xd9, 0xdb,
                                        0xdc, 0xdd, 0xde, 0xdf, 0xff, 0x9f, 0x8f};
    for (int32_t changes = random.Next(1, 4); changes > 0 && !input.empty(); --changes) {
        // Chosen anew for each change, since erase and insert invalidate iterators.
        const auto place = input.begin() + random.Next(static_cast<int32_t>(input.size()));
        switch (random.Next(5)) {
        case 0:
            *place = static_cast<uint8_t>(random.Next(256));
            break;
        case 1:
            *place = heads[random.Next(std::size(heads))];
            break;
        case 2:
            input.erase(place, place + random.Next(static_cast<int32_t>(input.end() - place)));
            break;
        case 3:
            input.insert(place, static_cast<size_t>(random.Next(1, 9)), heads[random.Next(std::size(heads))]);
            break;
        default:
            *place ^= static_cast<uint8_t>(1 << random.Next(8));
        }
    }
}

// ORVANTA_FUZZ=1000000 for a long run.
TEST(MessagesFuzzTest, DamagedMessagesAreRefusedOrReadButNeverHarm) {
    const char* wanted = std::getenv("ORVANTA_FUZZ");
    const int32_t rounds = wanted ? std::atoi(wanted) : 50000;
    std::vector<std::pair<Bytes, Try>> seeds;
    // Without the variable the seed is 3 and the run repeats itself; with it the clock seeds, so
    // each long run tries other damage.
    SeededRandom random(wanted ? static_cast<int32_t>(std::time(nullptr)) : 3);
    allmessages::ForEachType([&]<class Message>() {
        for (int32_t variant = 0; variant < 4; ++variant) {
            Message message = Message();
            allmessages::Fill(message, random);
            // The function pointer remembers the type, so messages of all types fit into one list.
            seeds.emplace_back(EncodeMessage(message), &TryToRead<Message>);
        }
    });
    // A failed ASSERT only leaves TryToRead, so the loop itself has to stop.
    for (int32_t round = 0; round < rounds && !HasFatalFailure(); ++round) {
        const auto& [seed, read] = seeds[static_cast<size_t>(random.Next(static_cast<int32_t>(seeds.size())))];
        // A copy, so that damage does not pile up in the seed.
        Bytes input = seed;
        Mutate(input, random);
        read(input);
    }
}

} // namespace
} // namespace orvanta
