#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class SignalBus;
class UserOfflineInSquadGroupSignal;
class UserOnlineInSquadRoomSignal;

// Knows who of the squad is online.
class HalvexSquadRoom {
public:
    explicit HalvexSquadRoom(SignalBus& signalBus);
    void Dispose();
    // Holds names, some of which are user ids.
    const std::set<std::string, std::less<>>& UsersRepository() const { return _users; }

private:
    void OnUserOnline(const UserOnlineInSquadRoomSignal& signal);
    void OnUserOffline(const UserOfflineInSquadGroupSignal& signal);

    SignalBus& _signalBus;
    std::set<std::string, std::less<>> _users;
};

} // namespace orvanta
