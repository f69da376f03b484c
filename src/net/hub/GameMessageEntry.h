#pragma once

#include "net/messages/ChatMessages.h"

namespace orvanta {

class ChatMessage;

class GameMessageEntry : public RefCounted { // one chat message. Each list and each signal has a copy of its own.
public:
    explicit GameMessageEntry(Halvex::MessageEntry entry) : MessageEntry(std::move(entry)) {}
    const Halvex::MessageEntry MessageEntry;
    std::optional<Halvex::TranslateMessageResponse> TranslationResponse; // once it was translated

    Ref<ChatMessage> ToSyncDataChatMessage(); // what the text holds; none when it can't be read
};

} // namespace orvanta
