#pragma once

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

namespace orvanta {

class SquadInfo;
class SquadsTournamentsData;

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

class UserOnlineInSquadRoomSignal { // a squad member came online
public:
    std::string Name;
};

class UserOfflineInSquadGroupSignal {
public:
    std::string Name;
};

} // namespace orvanta
