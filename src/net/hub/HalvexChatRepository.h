#pragma once

#include "net/hub/GameMessageEntry.h"

namespace orvanta {

// The messages of one room, newest first. Live ones come in at the front, each once by its nonce; older pages are added
// at the back.
class HalvexChatRepository {
public:
    bool HistoryCompleted = false; // the server has nothing older

    void AddMessage(Ref<GameMessageEntry> message, const std::string& nonce);
    // Our own message gets its moment from the server, so that the history begins before it.
    void ReplaceMessage(const Ref<GameMessageEntry>& message, std::string_view nonce);
    void RemoveMessageByNonce(std::string_view nonce); // it stays refused
    void AddHistory(const Halvex::ChatHistoryResponse& page);
    void Clear();

    std::vector<Ref<GameMessageEntry>> MessagesOldestFirst() const;
    std::optional<DateTime> OldestTimestamp() const; // our own have none until the server has them

private:
    struct MessageEntryWithNonce {
        Ref<GameMessageEntry> Entry;
        std::string Nonce; // empty for those of the history
    };
    std::deque<MessageEntryWithNonce> _messages;
    std::unordered_set<std::string> _nonces;
};

} // namespace orvanta
