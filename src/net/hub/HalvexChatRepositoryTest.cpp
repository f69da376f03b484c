/*
 * Pins down how the chat repository merges live messages with pages of history, and how the text
 * of a chat entry is parsed. The fixture feeds both sources into one room and reads the result
 * back as a single string, oldest first, so one expectation shows content, order and duplicates
 * together. The last test needs no room, since parsing works on an entry alone.
 */
#include "net/hub/HalvexChatRepository.h"

#include "sync/records/ChatMessage.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

Halvex::MessageEntry Entry(std::string text, int64_t second = 0) {
    Halvex::MessageEntry entry;
    entry.Message = std::move(text);
    // Zero leaves Timestamp unset; Add relies on this for live messages.
    if (second > 0) entry.Timestamp = DateTime::FromUnixSeconds(second);
    return entry;
}

class HalvexChatRepositoryTest : public testing::Test {
protected:
    void Add(std::string text, const std::string& nonce) {
        room.AddMessage(New<GameMessageEntry>(Entry(std::move(text))), nonce);
    }
    std::string Texts() const {
        std::string all;
        for (const auto& message : room.MessagesOldestFirst()) all += *message->MessageEntry.Message + " ";
        return all;
    }
    HalvexChatRepository room;
};

TEST_F(HalvexChatRepositoryTest, KeepsEachLiveMessageOnceBeforeTheHistory) {
    Add("live", "1");
    // A nonce already seen and an empty nonce both leave the room unchanged.
    Add("again", "1");
    Add("without a nonce", "");
    // The page arrives after the live message yet must be listed before it. Its two entries match
    // Amount 2 and the history stays open; the empty page below closes it.
    Halvex::ChatHistoryResponse page;
    page.History = {Entry("old", 5), Entry("older than live", 6)};
    page.Amount = 2;
    room.AddHistory(page);
    Add("newest", "2");
    EXPECT_EQ(Texts(), "old older than live live newest ");
    EXPECT_FALSE(room.HistoryCompleted);
    room.AddHistory(Halvex::ChatHistoryResponse());
    EXPECT_TRUE(room.HistoryCompleted);

    room.RemoveMessageByNonce("2");
    Add("a refused nonce stays refused", "2");
    EXPECT_EQ(Texts(), "old older than live live ");
    room.Clear();
    EXPECT_EQ(Texts(), "");
    EXPECT_FALSE(room.HistoryCompleted);
}

TEST_F(HalvexChatRepositoryTest, TheHistoryGoesOnFromTheOldestMessageThatHasATime) {
    EXPECT_FALSE(room.OldestTimestamp());
    Add("ours", "1");
    // Otherwise nothing older would ever be found.
    EXPECT_FALSE(room.OldestTimestamp());
    Halvex::ChatHistoryResponse page;
    page.History = {Entry("old", 5)};
    room.AddHistory(page);
    EXPECT_EQ(room.OldestTimestamp()->UnixSeconds(), 5);
}

TEST(GameMessageEntryTest, OtherClientsMayWriteAnything) {
    const auto read = [](std::string text) { return New<GameMessageEntry>(Entry(text))->ToSyncDataChatMessage(); };
    // Not JSON, JSON that is no object, and fields of the wrong type: each gives no message
    // instead of an exception.
    for (const char* text : {"", "hello", "[1]", "null", R"({"msg": {"a": 1}, "id": "x"})"}) {
        EXPECT_FALSE(read(text)) << text;
    }
    const auto message = read(R"({"id": 5, "tp": 3, "msg": "look", "stars": null, "unknown": 1})");
    ASSERT_TRUE(message);
    EXPECT_EQ(message->message, "look");
    EXPECT_EQ(message->type, ChatMessageMode::ShareReplayMessage);
    EXPECT_TRUE(message->HalvexGameMessageEntry);
}

} // namespace
} // namespace orvanta
