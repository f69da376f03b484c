/*
 * Passes the messages of live battle watching on to listeners, each wrapped unchanged in a signal
 * of its own. The separate types let a listener tell the roles apart: we watch somebody, or
 * somebody watches us.
 */
#pragma once

#include "core/services/SignalRecord.h"
#include "net/messages/InstantReplayMessages.h"

namespace orvanta {

class OnInstantReplayStartSignal { // the battle that we want to watch
public:
    Halvex::InstantReplayStartResponse Res;
    // The field is named here as well as declared, so renaming it means changing both places.
    SIGNAL_RECORD(OnInstantReplayStartSignal, Res)
};

class OnInstantReplaySubscribeFromUserSignal { // somebody wants to watch ours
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
