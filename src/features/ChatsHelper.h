#pragma once

namespace orvanta {

class ChatsHelper {
public:
    class ResetNewSquadMessagesEventSignal;
}; // squad and global chat for the screens

} // namespace orvanta
