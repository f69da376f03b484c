#pragma once

#include "net/messages/ChatMessages.h"

namespace orvanta {

class ChatMessage;

// Is one chat message. Each list and each signal has a copy of its own.
class GameMessageEntry : public RefCounted {
public:
    explicit GameMessageEntry(Halvex::MessageEntry entry) : MessageEntry(std::move(entry)) {}
    const Halvex::MessageEntry MessageEntry;
    std::optional<Halvex::TranslateMessageResponse> TranslationResponse;

    // Gives what the text holds, and none when it can't be read.
    Ref<ChatMessage> ToSyncDataChatMessage();
};

} // namespace orvanta
