#pragma once

#include "engine/outside/Peer.h"

namespace orvanta {

class LibModel;

// Tells whoever watches over a replay checker how it is: which battle it fights, and how many it has fought. Any path
// of http://127.0.0.1:PORT answers with that, as JSON.
class GameHttpServer {
public:
    GameHttpServer(LibModel& libModel, std::string_view httpServerPort); // RpcError when the port is taken
    int32_t Port() const { return _server->Port(); }
    void CountBattle() { ++_battles; }
    void Destroy() { _server.reset(); }

private:
    Task<WebAnswer> Answer() const;

    LibModel& _libModel;
    std::unique_ptr<WebServer> _server;
    int32_t _battles = 0;
};

} // namespace orvanta
