#pragma once

#include "engine/outside/Rpc.h"

namespace orvanta {

struct PracticeFaults;

// The server's half of the protection of the hub's frames. Every frame that it sends carries the next number; the
// client sends back the last one it has seen. So a frame that was recorded, on this connection or another one, is
// noticed when it comes again: then the stream ends, and the client connects anew.
class PracticeLine {
public:
    static DuplexCall Protect(DuplexCall call, std::shared_ptr<PracticeFaults> faults);
    static Bytes CryptKey();
    static Bytes AuthKey();
};

} // namespace orvanta
