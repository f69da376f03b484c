#pragma once

#include "engine/base/Task.h"

namespace orvanta {

class IHalvexConnection;
enum class ConnectionState : int32_t;

class HalvexGame { // owns the one connection to the realtime server
public:
    IHalvexConnection* Connection() const; // may be none
    Task<ConnectionState> ConnectAsync(CancellationToken token, bool force);
    Task<> DisconnectAsync(bool lockConnection); // locked: only a forced connect opens it again
    void Ping();
};

} // namespace orvanta
