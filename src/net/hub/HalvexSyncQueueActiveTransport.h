#pragma once

#include "engine/base/Log.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "net/hub/HalvexSafeHubResult.h"
#include "net/messages/SyncMessages.h"

namespace orvanta {

class HalvexGame;

// Takes sync requests over the realtime hub. After 30 s it stops waiting; the call itself runs on, and its
// answer is dropped. Resending is the queue's business.
class HalvexSyncQueueActiveTransport {
public:
    using Result = HalvexSafeHubResult<Halvex::SyncQueueActiveTransportResponse>;
    static constexpr float Timeout = 30;

    HalvexSyncQueueActiveTransport(LoggerOf<HalvexSyncQueueActiveTransport>& logger, HalvexGame& halvexGame)
        : _logger(logger)
        , _halvexGame(halvexGame) {}
    Task<Result> Send(Ref<SystemRequest> systemRequest, std::string traceId, bool adviseCacheFlush,
                      CancellationToken token);

private:
    Logger& _logger;
    HalvexGame& _halvexGame;
};

} // namespace orvanta
