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
    OrderedMap<std::string, Ref<SquadInfo>>& Squads; // by id; the world's own, from which a listener may take one out
};

class SquadInfoChangedSignal { // of our own squad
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

class SquadsTournamentsDataSignal { // with every answer that has any
public:
    Ref<SquadsTournamentsData> Data;
};

class SquadsTournamentsChangedSignal { // only when they differ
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

class OnSquadUnitsChangedSignal {}; // those that the squad's building holds

} // namespace orvanta
