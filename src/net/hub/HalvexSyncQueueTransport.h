/*
 * Lets code written for an HTTP transport send over the realtime hub instead, through the
 * interface that it already knows; the logger and the game have to outlive it.
 */
#pragma once

#include "core/io/HttpTransport.h"

namespace orvanta {

class HalvexGame;

class HalvexSyncQueueTransport : public IBaseHttpTransport { // carries ready request bodies over the realtime hub
public:
    HalvexSyncQueueTransport(Logger& logger, HalvexGame& halvexGame) : _logger(logger), _halvexGame(halvexGame) {}
    Task<Ref<HttpResponse>> SendHttpRequest(Ref<HttpRequest> request,
                                            std::optional<SendHttpRequestOptions> options = {}) override;

private:
    Logger& _logger;
    HalvexGame& _halvexGame;
};

} // namespace orvanta
