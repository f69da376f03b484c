#pragma once

#include "core/services/SignalRecord.h"
#include "net/hub/GameMessageEntry.h"

namespace orvanta {

// The message is as it came; the chat stores it, then tells with the next signal.
class ChatNewSquadMessageFromServerSignal {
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

// An empty answer means that there is no more.
class ChatSquadChatHistoryReceivedSignal {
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
