/*
 * Turns calls from the realtime server into signals on the bus, one for each call. It keeps no
 * state and makes no decisions, so all reactions belong to the listeners. Some signals are only a
 * first stage: a chat message goes from here to HalvexGameChatClient, which files it and fires a
 * second signal.
 */
#include "net/hub/HalvexGameHubReceiver.h"

#include "app/signals/AppSignals.h"
#include "app/signals/ChatSignals.h"
#include "app/signals/DonationSignals.h"
#include "app/signals/LiveReplaySignals.h"
#include "app/signals/SquadRoomSignals.h"
#include "engine/base/SignalBus.h"

namespace orvanta {

// The signal says "Room" where the method says "Group", so a search for one name will miss the
// other.
void HalvexGameHubReceiver::OnUserOnlineInSquadGroup(const Halvex::UserJoinedResponse& message) {
    _signalBus.Fire(UserOnlineInSquadRoomSignal{message});
}

void HalvexGameHubReceiver::OnUserOfflineInSquadGroup(const Halvex::UserLeftResponse& message) {
    _signalBus.Fire(UserOfflineInSquadGroupSignal{message});
}

// Listeners that want the message already stored should take ChatNewSquadMessageSignal, which the
// chat client fires after filing it.
void HalvexGameHubReceiver::OnChatNewMessageInSquadChat(const Halvex::ChatAddMessageResponse& message) {
    _signalBus.Fire(ChatNewSquadMessageFromServerSignal{message});
}

// Follows the same two stages as squad chat, ending in ChatNewGlobalMessageSignal.
void HalvexGameHubReceiver::OnChatNewMessageInGlobalChat(const Halvex::ChatAddMessageResponse& message) {
    _signalBus.Fire(ChatNewGlobalMessageFromServerSignal{message});
}

void HalvexGameHubReceiver::OnOnlineUpdated(const Halvex::OnlineUpdateResponse& message) {
    _signalBus.Fire(OnlineUpdatedSignal{message});
}

void HalvexGameHubReceiver::OnUnitDonatedToSomeone(const Halvex::UnitDonatedToSomeoneResponse& message) {
    _signalBus.Fire(UnitDonatedToSomeoneSignal{message});
}

// Distinct from DonateUnitSignal, which HalvexGameDonateClient fires for the answer to our own
// donation.
void HalvexGameHubReceiver::OnUnitDonatedToUs(const Halvex::UnitDonatedToUsResponse& message) {
    _signalBus.Fire(UnitDonatedToUsSignal{message});
}

// HalvexGameChat has a handler for this signal and another for OnSquadLeftSignal, so being kicked
// and leaving stay separate events.
void HalvexGameHubReceiver::OnSquadKicked(const Halvex::SquadKickedResponse& message) {
    _signalBus.Fire(OnSquadKickedSignal{message});
}

void HalvexGameHubReceiver::OnSquadJoined(const Halvex::SquadJoinedResponse& message) {
    _signalBus.Fire(OnSquadJoinedSignal{message});
}

void HalvexGameHubReceiver::OnSquadLeft(const Halvex::SquadLeftResponse& message) {
    _signalBus.Fire(OnSquadLeftSignal{message});
}

void HalvexGameHubReceiver::OnSquadChanged(const Halvex::SquadChangedResponse& message) {
    _signalBus.Fire(OnSquadChangedSignal{message});
}

void HalvexGameHubReceiver::OnSquadWarBattle(const Halvex::SquadWarBattleResponse& message) {
    _signalBus.Fire(OnSquadWarBattleSignal{message});
}

void HalvexGameHubReceiver::OnSquadWarStateChanged(const Halvex::SquadWarStateChangedResponse& message) {
    _signalBus.Fire(OnSquadWarStateChangedSignal{message});
}

// Does not close the connection itself; that is left to whoever handles the signal.
void HalvexGameHubReceiver::OnForceDisconnect(const Halvex::ForceDisconnectResponse& message) {
    _signalBus.Fire(HalvexForceDisconnectSignal{message});
}

void HalvexGameHubReceiver::OnForceReload(const Halvex::ForceReloadResponse& message) {
    _signalBus.Fire(OnForceReloadSignal{message});
}

void HalvexGameHubReceiver::OnInGameNotice(const Halvex::InGameNoticeResponse& message) {
    _signalBus.Fire(OnInGameNoticeSignal{message});
}

void HalvexGameHubReceiver::OnInstantReplayStart(const Halvex::InstantReplayStartResponse& message) {
    _signalBus.Fire(OnInstantReplayStartSignal{message});
}

// The payload is of the type that HalvexGameInstantReplay::SendStartReplay takes as its
// subscriber, with the user and the ident to answer.
void HalvexGameHubReceiver::OnInstantReplaySubscribeFromUser(
    const Halvex::InstantReplaySubscribeFromUserRequest& message) {
    _signalBus.Fire(OnInstantReplaySubscribeFromUserSignal{message});
}

// The receiving side of a live replay; HalvexGameInstantReplay sends such updates through
// SendUpdateReplay.
void HalvexGameHubReceiver::OnInstantReplayUpdate(const Halvex::InstantReplayUpdateForUserRequest& message) {
    _signalBus.Fire(OnInstantReplayUpdateSignal{message});
}

void HalvexGameHubReceiver::OnInstantReplayBattleMessage(const Halvex::InstantReplayBattleMessageData& message) {
    _signalBus.Fire(OnInstantReplayBattleMessageSignal{message});
}

} // namespace orvanta
