#pragma once

#include "net/hub/GameMessageEntry.h"

namespace orvanta {

// The messages of one room, newest first. Live ones come in at the front, each once by its nonce; older pages are added
// at the back.
class HalvexChatRepository {
public:
    // The server has nothing older.
    bool HistoryCompleted = false;

    void AddMessage(Ref<GameMessageEntry> message, const std::string& nonce);
    // Our own message gets its moment from the server, so that the history begins before it.
    void ReplaceMessage(const Ref<GameMessageEntry>& message, std::string_view nonce);
    // The message stays refused.
    void RemoveMessageByNonce(std::string_view nonce);
    void AddHistory(const Halvex::ChatHistoryResponse& page);
    void Clear();

    std::vector<Ref<GameMessageEntry>> MessagesOldestFirst() const;
    // Our own messages have none until the server has them.
    std::optional<DateTime> OldestTimestamp() const;

private:
    struct MessageEntryWithNonce {
        Ref<GameMessageEntry> Entry;
        // Is empty for those of the history.
        std::string Nonce;
    };
    std::deque<MessageEntryWithNonce> _messages;
    std::unordered_set<std::string> _nonces;
};

} // namespace orvanta
