/*
 * Keeps a chat room's messages in a deque, newest at the front, and reads it from the back for the
 * oldest.
 */
#include "net/hub/HalvexChatRepository.h"

namespace orvanta {

void HalvexChatRepository::AddMessage(Ref<GameMessageEntry> message, const std::string& nonce) {
    // A message without a nonce is dropped too, since a repeat couldn't be recognized.
    if (nonce.empty() || !_nonces.insert(nonce).second) return;
    _messages.push_front({std::move(message), nonce});
}

// The entry keeps its place and nonce; an unknown nonce changes nothing.
void HalvexChatRepository::ReplaceMessage(const Ref<GameMessageEntry>& message, std::string_view nonce) {
    const auto sent = std::ranges::find(_messages, nonce, &MessageEntryWithNonce::Nonce);
    if (sent != _messages.end()) sent->Entry = message;
}

void HalvexChatRepository::RemoveMessageByNonce(std::string_view nonce) {
    std::erase_if(_messages, [nonce](const MessageEntryWithNonce& message) { return message.Nonce == nonce; });
}

void HalvexChatRepository::AddHistory(const Halvex::ChatHistoryResponse& page) {
    if (page.History) {
        // Read from its end, so a page of 1, 2, 3 is appended as 3, 2, 1.
        for (auto entry = page.History->rbegin(); entry != page.History->rend(); ++entry) {
            _messages.push_back({New<GameMessageEntry>(*entry), ""});
        }
    }
    HistoryCompleted = page.Amount == 0;
}

void HalvexChatRepository::Clear() {
    _messages.clear();
    HistoryCompleted = false;
}

std::vector<Ref<GameMessageEntry>> HalvexChatRepository::MessagesOldestFirst() const {
    std::vector<Ref<GameMessageEntry>> messages;
    for (auto message = _messages.rbegin(); message != _messages.rend(); ++message) messages.push_back(message->Entry);
    return messages;
}

std::optional<DateTime> HalvexChatRepository::OldestTimestamp() const {
    for (auto message = _messages.rbegin(); message != _messages.rend(); ++message) {
        // Zero ticks means no moment yet, so the search moves on to newer ones.
        if (message->Entry->MessageEntry.Timestamp.Ticks() != 0) return message->Entry->MessageEntry.Timestamp;
    }
    return {};
}

} // namespace orvanta
