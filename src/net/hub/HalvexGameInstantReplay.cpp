/*
 * Builds the hub requests for watching a battle live: subscribing, starting, updating and sending
 * messages during it. Battle data travels as JSON text inside the typed requests. The methods
 * return the hub's task directly and pass an empty token, so callers cannot cancel through them.
 */
#include "net/hub/HalvexGameInstantReplay.h"

#include "engine/base/text/Json.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/hub/LiveBattleData.h"
#include "net/messages/InstantReplayMessages.h"

namespace orvanta {

using namespace Halvex;

Task<HalvexSafeHubResult<InstantReplaySubscribeResponse>>
HalvexGameInstantReplay::SubscribeWatchLive(std::string uid, std::string ident) {
    return _hub.InstantReplaySubscribe({UserName(uid), InstantReplayIdent(ident)}, {});
}

// Not a coroutine, so data is turned into text before the task is returned and need not outlive
// this call.
Task<> HalvexGameInstantReplay::SendStartReplay(InstantReplaySubscribeFromUserRequest subscriber,
                                                const BattleData& data, int32_t opponentWorldId,
                                                int32_t opponentWorldCreatedAt, int64_t timeElapsed) {
    _logger.Write(LogLevel::Information, "Sending start replay");
    InstantReplayBattleData battle;
    battle.BattleDataJson = Json::WriteRecord(data, {.SkipNone = true});
    // The kind and the mission are also set outside the JSON: is_squadwar true gives SquadWar,
    // false gives Normal.
    battle.Type = data.is_squadwar ? InstantReplayBattleType::SquadWar : InstantReplayBattleType::Normal;
    battle.Mission = data.mission;
    return _hub.InstantReplayStart({subscriber.FromUser, subscriber.Ident,
                                    WorldIdentifierWithCreatedDay{opponentWorldId, opponentWorldCreatedAt},
                                    std::move(battle), timeElapsed, UserName(data.attacker_name)},
                                   {});
}

// One request carries the whole list of subscribers, so the update is written to JSON once.
Task<> HalvexGameInstantReplay::SendUpdateReplay(const BattleUpdateData& data, std::vector<UserName> subscribers) {
    _logger.Write(LogLevel::Information, "Sending update replay");
    return _hub.InstantReplayUpdate({std::move(subscribers), Json::WriteRecord(data, {.SkipNone = true})}, {});
}

// Returns a result without a value, so the caller can still see an error; the start and update
// tasks carry none.
Task<HalvexSafeHubResult<NoValue>>
HalvexGameInstantReplay::SendInBattleMessage(std::vector<UserName> to, InstantReplayBattleMessageData message) {
    return _hub.InstantReplayBattleMessage({std::move(to), std::move(message)}, {});
}

} // namespace orvanta
