#pragma once

#include "core/services/SignalRecord.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

namespace orvanta {

class SquadInfo;
class SquadsTournamentsData;
enum class SquadWarVisualStates : int32_t;

class SquadInfoReceivedSignal {
public:
    // The world's own list by id; a listener may take a squad out of it.
    OrderedMap<std::string, Ref<SquadInfo>>& Squads;
};

// Our own squad has changed.
class SquadInfoChangedSignal {
public:
    Ref<SquadInfo> Data;
};

class OurSquadInfoCleared {
public:
    SIGNAL_RECORD(OurSquadInfoCleared)
};

class CurrentSquadWarChangedSignal {
public:
    SIGNAL_RECORD(CurrentSquadWarChangedSignal)
};

// Comes with every answer that has any data of tournaments.
class SquadsTournamentsDataSignal {
public:
    Ref<SquadsTournamentsData> Data;
};

// Comes only when the data differ.
class SquadsTournamentsChangedSignal {
public:
    bool StateChanged = false;
};

class SquadsTournamentNotificationsChangedSignal {};

class GotTournamentRegistrationResultSignal {
public:
    Ref<SquadsTournamentsData> Data;
};

class CurrentSquadWarVisualStateChangedSignal {
public:
    SquadWarVisualStates VisualState{};
    SIGNAL_RECORD(CurrentSquadWarVisualStateChangedSignal, VisualState)
};

class OnlineUpdatedForUidSignal {
public:
    std::string uid;
    SIGNAL_RECORD(OnlineUpdatedForUidSignal, uid)
};

// The units that the squad's building holds have changed.
class OnSquadUnitsChangedSignal {};

} // namespace orvanta
