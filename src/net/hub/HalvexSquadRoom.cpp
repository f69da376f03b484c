/*
 * Keeps the set of names that are online in the squad room: one signal inserts a name, the other
 * erases it.
 */
#include "net/hub/HalvexSquadRoom.h"

#include "app/signals/SquadRoomSignals.h"
#include "engine/base/SignalBus.h"

namespace orvanta {

HalvexSquadRoom::HalvexSquadRoom(SignalBus& signalBus) : _signalBus(signalBus) {
    _signalBus.Subscribe<UserOnlineInSquadRoomSignal>(this, &HalvexSquadRoom::OnUserOnline);
    _signalBus.Subscribe<UserOfflineInSquadGroupSignal>(this, &HalvexSquadRoom::OnUserOffline);
}

// To be called before the object goes, as no destructor unsubscribes.
void HalvexSquadRoom::Dispose() {
    _signalBus.TryUnsubscribe<UserOnlineInSquadRoomSignal>(this, &HalvexSquadRoom::OnUserOnline);
    _signalBus.TryUnsubscribe<UserOfflineInSquadGroupSignal>(this, &HalvexSquadRoom::OnUserOffline);
}

void HalvexSquadRoom::OnUserOnline(const UserOnlineInSquadRoomSignal& signal) {
    // A name announced twice is held once, so a single offline signal removes it.
    _users.insert(signal.Response.Name.ToString());
}

void HalvexSquadRoom::OnUserOffline(const UserOfflineInSquadGroupSignal& signal) {
    _users.erase(signal.Response.Name.ToString());
}

} // namespace orvanta
