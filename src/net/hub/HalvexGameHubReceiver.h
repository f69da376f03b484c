/*
 * Declares the receiver that the server's calls reach through IGameHubReceiver. Its only
 * dependency is the signal bus, so the network side needs to know nothing of chat, squads or
 * replays. A new server call needs a method in the interface, an override here and a signal to
 * carry its message.
 */
#pragma once

#include "net/hub/IGameHubReceiver.h"

namespace orvanta {

class SignalBus;

// Whatever the server tells becomes one signal.
class HalvexGameHubReceiver : public IGameHubReceiver {
public:
    // Subscribes to nothing: the receiver only fires, so it has no subscriptions to take back at
    // the end.
    explicit HalvexGameHubReceiver(SignalBus& signalBus) : _signalBus(signalBus) {}
    // With override, a signature that drifts from the interface fails to compile instead of
    // silently becoming a method that is not called through it.
    void OnUserOnlineInSquadGroup(const Halvex::UserJoinedResponse& message) override;
    void OnUserOfflineInSquadGroup(const Halvex::UserLeftResponse& message) override;
    void OnChatNewMessageInSquadChat(const Halvex::ChatAddMessageResponse& message) override;
    void OnChatNewMessageInGlobalChat(const Halvex::ChatAddMessageResponse& message) override;
    void OnOnlineUpdated(const Halvex::OnlineUpdateResponse& message) override;
    void OnUnitDonatedToSomeone(const Halvex::UnitDonatedToSomeoneResponse& message) override;
    void OnUnitDonatedToUs(const Halvex::UnitDonatedToUsResponse& message) override;
    void OnSquadKicked(const Halvex::SquadKickedResponse& message) override;
    void OnSquadJoined(const Halvex::SquadJoinedResponse& message) override;
    void OnSquadLeft(const Halvex::SquadLeftResponse& message) override;
    void OnSquadChanged(const Halvex::SquadChangedResponse& message) override;
    void OnSquadWarBattle(const Halvex::SquadWarBattleResponse& message) override;
    void OnSquadWarStateChanged(const Halvex::SquadWarStateChangedResponse& message) override;
    void OnForceDisconnect(const Halvex::ForceDisconnectResponse& message) override;
    void OnForceReload(const Halvex::ForceReloadResponse& message) override;
    void OnInGameNotice(const Halvex::InGameNoticeResponse& message) override;
    void OnInstantReplayStart(const Halvex::InstantReplayStartResponse& message) override;
    void OnInstantReplaySubscribeFromUser(const Halvex::InstantReplaySubscribeFromUserRequest& message) override;
    void OnInstantReplayUpdate(const Halvex::InstantReplayUpdateForUserRequest& message) override;
    void OnInstantReplayBattleMessage(const Halvex::InstantReplayBattleMessageData& message) override;

private:
    // Not owned; the bus must live as long as calls can still arrive.
    SignalBus& _signalBus;
};

} // namespace orvanta
