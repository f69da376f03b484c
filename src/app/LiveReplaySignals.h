#pragma once

#include "net/messages/InstantReplayMessages.h"

namespace orvanta {

class OnInstantReplayStartSignal { // the battle that we want to watch
public:
    Halvex::InstantReplayStartResponse Res;
};

class OnInstantReplaySubscribeFromUserSignal { // somebody wants to watch ours
public:
    Halvex::InstantReplaySubscribeFromUserRequest Res;
};

class OnInstantReplayUpdateSignal {
public:
    Halvex::InstantReplayUpdateForUserRequest Res;
};

class OnInstantReplayBattleMessageSignal {
public:
    Halvex::InstantReplayBattleMessageData Res;
};

} // namespace orvanta
