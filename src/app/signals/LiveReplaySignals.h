#pragma once

#include "core/services/SignalRecord.h"
#include "net/messages/InstantReplayMessages.h"

namespace orvanta {

// The battle that we want to watch has begun.
class OnInstantReplayStartSignal {
public:
    Halvex::InstantReplayStartResponse Res;
    SIGNAL_RECORD(OnInstantReplayStartSignal, Res)
};

// Somebody wants to watch our battle.
class OnInstantReplaySubscribeFromUserSignal {
public:
    Halvex::InstantReplaySubscribeFromUserRequest Res;
    SIGNAL_RECORD(OnInstantReplaySubscribeFromUserSignal, Res)
};

class OnInstantReplayUpdateSignal {
public:
    Halvex::InstantReplayUpdateForUserRequest Res;
    SIGNAL_RECORD(OnInstantReplayUpdateSignal, Res)
};

class OnInstantReplayBattleMessageSignal {
public:
    Halvex::InstantReplayBattleMessageData Res;
    SIGNAL_RECORD(OnInstantReplayBattleMessageSignal, Res)
};

} // namespace orvanta
