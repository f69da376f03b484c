#pragma once

#include "engine/base/Task.h"
#include "net/HalvexSafeHubResult.h"
#include "net/messages/SyncMessages.h"

namespace orvanta {

class HalvexSyncQueueActiveTransport { // takes sync requests over the realtime hub; gives up after 30 s
public:
    Task<HalvexSafeHubResult<Halvex::SyncQueueActiveTransportResponse>>
    Send(Ref<SystemRequest> systemRequest, std::string traceId, bool adviseCacheFlush, CancellationToken token);
};

} // namespace orvanta
