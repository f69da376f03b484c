#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

namespace orvanta {

class SquadInfo;
class SquadsTournamentsData;
enum class SquadWarVisualStates : int32_t;

class SquadInfoReceivedSignal {
public:
    OrderedMap<std::string, Ref<SquadInfo>> Squads; // by id
};

class SquadInfoChangedSignal { // of our own squad
public:
    Ref<SquadInfo> Data;
};

class OurSquadInfoCleared {};

class CurrentSquadWarChangedSignal {};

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
    bool operator==(const CurrentSquadWarVisualStateChangedSignal&) const = default;
};

class OnlineUpdatedForUidSignal {
public:
    std::string uid;
    bool operator==(const OnlineUpdatedForUidSignal&) const = default;
};

class OnSquadUnitsChangedSignal {}; // those that the squad's building holds

} // namespace orvanta
