#pragma once

#include "core/services/SignalRecord.h"
#include "net/hub/GameMessageEntry.h"

namespace orvanta {

class ChatNewSquadMessageFromServerSignal { // as it came; the chat stores it, then tells with the next one
public:
    Halvex::ChatAddMessageResponse Response;
    SIGNAL_RECORD(ChatNewSquadMessageFromServerSignal, Response)
};

class ChatNewSquadMessageSignal {
public:
    Ref<GameMessageEntry> Message;
    SIGNAL_RECORD(ChatNewSquadMessageSignal, Message)
};

class ChatNewGlobalMessageFromServerSignal {
public:
    Halvex::ChatAddMessageResponse Response;
    SIGNAL_RECORD(ChatNewGlobalMessageFromServerSignal, Response)
};

class ChatNewGlobalMessageSignal {
public:
    Ref<GameMessageEntry> Message;
    SIGNAL_RECORD(ChatNewGlobalMessageSignal, Message)
};

class ChatSquadChatHistoryReceivedSignal { // an empty answer when there is no more
public:
    Halvex::ChatHistoryResponse chatHistoryResponse;
    SIGNAL_RECORD(ChatSquadChatHistoryReceivedSignal, chatHistoryResponse)
};

class ChatGlobalChatHistoryReceivedSignal {
public:
    Halvex::ChatHistoryResponse chatHistoryResponse;
    SIGNAL_RECORD(ChatGlobalChatHistoryReceivedSignal, chatHistoryResponse)
};

} // namespace orvanta
