#pragma once

namespace orvanta {

class UserOnlineInSquadRoomSignal { // a squad member came online
public:
    std::string Name;
};

class UserOfflineInSquadGroupSignal {
public:
    std::string Name;
};

} // namespace orvanta
