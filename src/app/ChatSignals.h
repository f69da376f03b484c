#pragma once

#include "net/GameMessageEntry.h"

namespace orvanta {

class ChatNewSquadMessageFromServerSignal { // as it came; the chat stores it, then tells with the next one
public:
    Halvex::ChatAddMessageResponse Response;
};

class ChatNewSquadMessageSignal {
public:
    Ref<GameMessageEntry> Message;
};

class ChatNewGlobalMessageFromServerSignal {
public:
    Halvex::ChatAddMessageResponse Response;
};

class ChatNewGlobalMessageSignal {
public:
    Ref<GameMessageEntry> Message;
};

class ChatSquadChatHistoryReceivedSignal { // an empty answer when there is no more
public:
    Halvex::ChatHistoryResponse chatHistoryResponse;
};

class ChatGlobalChatHistoryReceivedSignal {
public:
    Halvex::ChatHistoryResponse chatHistoryResponse;
};

} // namespace orvanta
