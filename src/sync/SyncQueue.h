#pragma once

namespace orvanta {

class SyncQueue {
public:
    int32_t ServerTimeSec() const; // the server's clock, in whole seconds
};

} // namespace orvanta
