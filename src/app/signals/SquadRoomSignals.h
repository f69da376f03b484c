/*
 * Passes on what the server tells about the squad: who is online, who joins or leaves, and how the
 * squad war goes. Each signal holds one server message by value, so a listener gets the whole
 * answer and picks out what it needs. The type of the signal alone says what kind of event it was.
 */
#pragma once

#include "core/services/SignalRecord.h"
#include "net/messages/ChatMessages.h"
#include "net/messages/OnlineRecord.h"
#include "net/messages/SquadMessages.h"
#include "net/messages/SquadWarMessages.h"

namespace orvanta {

class UserOnlineInSquadRoomSignal { // a squad member came online
public:
    Halvex::UserJoinedResponse Response;
    SIGNAL_RECORD(UserOnlineInSquadRoomSignal, Response)
};

class UserOfflineInSquadGroupSignal {
public:
    Halvex::UserLeftResponse Response;
    SIGNAL_RECORD(UserOfflineInSquadGroupSignal, Response)
};

class OnSquadJoinedSignal {
public:
    Halvex::SquadJoinedResponse Response;
    SIGNAL_RECORD(OnSquadJoinedSignal, Response)
};

// Apart from OnSquadLeftSignal, so that a listener can treat being removed differently from
// leaving.
class OnSquadKickedSignal {
public:
    Halvex::SquadKickedResponse Response;
    SIGNAL_RECORD(OnSquadKickedSignal, Response)
};

class OnSquadLeftSignal {
public:
    Halvex::SquadLeftResponse Response;
    SIGNAL_RECORD(OnSquadLeftSignal, Response)
};

class OnSquadChangedSignal {
public:
    Halvex::SquadChangedResponse Response;
    SIGNAL_RECORD(OnSquadChangedSignal, Response)
};

class OnlineUpdatedSignal {
public:
    Halvex::OnlineUpdateResponse Response;
    SIGNAL_RECORD(OnlineUpdatedSignal, Response)
};

class OnSquadWarBattleSignal {
public:
    // Unlike the signals above, this one and the next name the field after its type and not
    // Response, which matters to code that handles them alike.
    Halvex::SquadWarBattleResponse SquadWarBattleResponse;
    SIGNAL_RECORD(OnSquadWarBattleSignal, SquadWarBattleResponse)
};

class OnSquadWarStateChangedSignal {
public:
    Halvex::SquadWarStateChangedResponse SquadWarStateChangedResponse;
    SIGNAL_RECORD(OnSquadWarStateChangedSignal, SquadWarStateChangedResponse)
};

} // namespace orvanta
