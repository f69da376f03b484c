#pragma once

#include "core/services/SignalRecord.h"

namespace orvanta {

class ChatsHelper {
public:
    class ResetNewSquadMessagesEventSignal { // all messages of the squad are read
    public:
        SIGNAL_RECORD(ResetNewSquadMessagesEventSignal)
    };
}; // squad and global chat for the screens

} // namespace orvanta
