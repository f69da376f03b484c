#pragma once

#include "engine/base/Observable.h"

namespace orvanta {

enum class ConnectionState : int32_t { Disconnected = 0, Connecting = 1, Connected = 2 };
BOOST_DESCRIBE_ENUM(ConnectionState, Disconnected, Connecting, Connected)

class IHalvexConnection { // one attempt at a connection with the realtime server
public:
    Observable<ConnectionState> State;
};

} // namespace orvanta
