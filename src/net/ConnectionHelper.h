#pragma once

#include "engine/base/Log.h"
#include "engine/base/Task.h"

namespace orvanta {

class HalvexGame;

// Keeps the connection to the realtime server useful: a ping every 5 s while it stands, and connecting with a few
// tries.
class ConnectionHelper {
public:
    ConnectionHelper(HalvexGame& halvexGame, LoggerOf<ConnectionHelper>& logger)
        : _halvexGame(halvexGame)
        , _logger(logger) {}
    void Start(); // once

    // Raises nothing: the caller learns from the connection whether it stands. Callers at the same time share one
    // attempt; only the token of the first one ends it.
    Task<> ConnectAsync(CancellationToken cancellationToken, bool force);

private:
    Task<> CheckConnection();
    Task<> ConnectAsyncInternal(CancellationToken cancellationToken, bool force);

    HalvexGame& _halvexGame;
    LoggerOf<ConnectionHelper>& _logger;
    Task<> _connectionTask;
};

} // namespace orvanta
