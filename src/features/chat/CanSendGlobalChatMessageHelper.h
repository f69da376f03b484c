#pragma once

namespace orvanta {

// How often the player may write to all: a few messages at once, then none until he has been silent for a while.
class CanSendGlobalChatMessageHelper {
public:
    static bool CanSendMessage();
    // Gives a server second.
    static int32_t GetAvailableToSendMessageTime();
    static void SendMsgGlobalChatUpdateState();
};

} // namespace orvanta
