/*
 * Wraps messages about the squad room in one signal type per event, so that a listener picks an
 * event by its type and reads the payload from the single public field. The signals only carry the
 * response and add no state or checks of their own.
 */
#pragma once

#include "net/messages/ChatMessages.h"
#include "net/messages/OnlineRecord.h"
#include "net/messages/SquadMessages.h"
#include "net/messages/SquadWarMessages.h"

namespace orvanta {

class UserOnlineInSquadRoomSignal { // a squad member came online
public:
    Halvex::UserJoinedResponse Response;
};

class UserOfflineInSquadGroupSignal {
public:
    Halvex::UserLeftResponse Response;
};

class OnSquadJoinedSignal {
public:
    Halvex::SquadJoinedResponse Response;
};

class OnSquadKickedSignal {
public:
    Halvex::SquadKickedResponse Response;
};

class OnSquadLeftSignal {
public:
    Halvex::SquadLeftResponse Response;
};

class OnSquadChangedSignal {
public:
    Halvex::SquadChangedResponse Response;
};

class OnlineUpdatedSignal {
public:
    Halvex::OnlineUpdateResponse Response;
};

// Here and in the state signal below, the field is named after its type and not Response, so
// generic code that reads Response will not compile with these two.
class OnSquadWarBattleSignal {
public:
    Halvex::SquadWarBattleResponse SquadWarBattleResponse;
};

class OnSquadWarStateChangedSignal {
public:
    Halvex::SquadWarStateChangedResponse SquadWarStateChangedResponse;
};

} // namespace orvanta
