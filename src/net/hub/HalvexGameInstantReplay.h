/*
 * Declares how a battle travels to those who watch it. A watcher asks with SubscribeWatchLive; the
 * side that fights answers with one SendStartReplay for that subscriber and then with updates. No
 * list of subscribers is kept between calls, so each send has to be told whom to reach.
 */
#pragma once

#include "engine/base/Log.h"
#include "engine/base/tasks/Task.h"
#include "net/Fwd.h"
#include "net/hub/HalvexSafeHubResult.h"

namespace orvanta {

class BattleData;
class BattleUpdateData;
class HalvexSafeHub;

// Battles that others watch while they are fought. Who watches is known to the battle's view, not here.
class HalvexGameInstantReplay {
public:
    HalvexGameInstantReplay(LoggerOf<HalvexGameInstantReplay>& logger, HalvexSafeHub& hub)
        : _logger(logger)
        , _hub(hub) {}

    Task<HalvexSafeHubResult<Halvex::InstantReplaySubscribeResponse>> SubscribeWatchLive(std::string uid,
                                                                                         std::string ident);
    Task<> SendStartReplay(Halvex::InstantReplaySubscribeFromUserRequest subscriber, const BattleData& data,
                           int32_t opponentWorldId, int32_t opponentWorldCreatedAt, int64_t timeElapsed);
    Task<> SendUpdateReplay(const BattleUpdateData& data, std::vector<Halvex::UserName> subscribers);
    Task<HalvexSafeHubResult<NoValue>> SendInBattleMessage(std::vector<Halvex::UserName> to,
                                                           Halvex::InstantReplayBattleMessageData message);

private:
    // Logger and hub are held by reference, so both have to outlive this object.
    Logger& _logger;
    HalvexSafeHub& _hub;
};

} // namespace orvanta
