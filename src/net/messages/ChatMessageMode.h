/*
 * Numbers the kinds of chat message that a MessageEntry carries; peers exchange these numbers, so
 * a value once used stays.
 */
#pragma once

namespace orvanta {

enum class ChatMessageMode : int32_t {
    Message = 0,
    YesNoMessage = 1,
    DonateMessage = 2,
    ShareReplayMessage = 3,
    GlobalChatMessage = 4,
    Spinner = 5,
    MessageToRoom = 1000
};
BOOST_DESCRIBE_ENUM(ChatMessageMode, Message, YesNoMessage, DonateMessage, ShareReplayMessage, GlobalChatMessage,
                    Spinner, MessageToRoom)

} // namespace orvanta
