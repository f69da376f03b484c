#pragma once

namespace orvanta {

// How often the player may write to all: a few messages at once, then none until he has been silent for a while.
class CanSendGlobalChatMessageHelper {
public:
    static bool CanSendMessage();
    static int32_t GetAvailableToSendMessageTime(); // server second
    static void SendMsgGlobalChatUpdateState();     // counts one that is sent now
};

} // namespace orvanta
