/*
 * Gives each kind of message that the server pushes a method of its own with a typed record. The
 * handlers are all pure, so a new kind has to be added to every implementer before it compiles
 * again. Messages come by const reference: what is needed after a handler returns has to be
 * copied.
 */
#pragma once

#include "net/Fwd.h"

namespace orvanta {

// Hears what the realtime server tells of its own accord.
class IGameHubReceiver {
public:
    // Virtual, so that a receiver can be deleted through this interface.
    virtual ~IGameHubReceiver();
    virtual void OnUserOnlineInSquadGroup(const Halvex::UserJoinedResponse& message) = 0;
    virtual void OnUserOfflineInSquadGroup(const Halvex::UserLeftResponse& message) = 0;
    virtual void OnChatNewMessageInSquadChat(const Halvex::ChatAddMessageResponse& message) = 0;
    virtual void OnChatNewMessageInGlobalChat(const Halvex::ChatAddMessageResponse& message) = 0;
    virtual void OnOnlineUpdated(const Halvex::OnlineUpdateResponse& message) = 0;
    virtual void OnUnitDonatedToSomeone(const Halvex::UnitDonatedToSomeoneResponse& message) = 0;
    virtual void OnUnitDonatedToUs(const Halvex::UnitDonatedToUsResponse& message) = 0;
    virtual void OnSquadKicked(const Halvex::SquadKickedResponse& message) = 0;
    virtual void OnSquadJoined(const Halvex::SquadJoinedResponse& message) = 0;
    virtual void OnSquadLeft(const Halvex::SquadLeftResponse& message) = 0;
    virtual void OnSquadChanged(const Halvex::SquadChangedResponse& message) = 0;
    virtual void OnSquadWarBattle(const Halvex::SquadWarBattleResponse& message) = 0;
    virtual void OnSquadWarStateChanged(const Halvex::SquadWarStateChangedResponse& message) = 0;
    virtual void OnForceDisconnect(const Halvex::ForceDisconnectResponse& message) = 0;
    virtual void OnForceReload(const Halvex::ForceReloadResponse& message) = 0;
    virtual void OnInGameNotice(const Halvex::InGameNoticeResponse& message) = 0;
    virtual void OnInstantReplayStart(const Halvex::InstantReplayStartResponse& message) = 0;
    // This one is heard by the player whose battle somebody wants to watch. The start and the
    // updates go the other way, to the watcher.
    virtual void OnInstantReplaySubscribeFromUser(const Halvex::InstantReplaySubscribeFromUserRequest& message) = 0;
    virtual void OnInstantReplayUpdate(const Halvex::InstantReplayUpdateForUserRequest& message) = 0;
    virtual void OnInstantReplayBattleMessage(const Halvex::InstantReplayBattleMessageData& message) = 0;
};

} // namespace orvanta
