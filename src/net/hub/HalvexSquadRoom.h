#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class SignalBus;
class UserOfflineInSquadGroupSignal;
class UserOnlineInSquadRoomSignal;

class HalvexSquadRoom { // who of the squad is online
public:
    explicit HalvexSquadRoom(SignalBus& signalBus);
    void Dispose();
    const std::set<std::string, std::less<>>& UsersRepository() const { return _users; } // names, some of them user ids

private:
    void OnUserOnline(const UserOnlineInSquadRoomSignal& signal);
    void OnUserOffline(const UserOfflineInSquadGroupSignal& signal);

    SignalBus& _signalBus;
    std::set<std::string, std::less<>> _users;
};

} // namespace orvanta
