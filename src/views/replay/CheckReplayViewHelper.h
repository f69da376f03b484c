#pragma once

#include "net/messages/SystemRequest.h"

namespace orvanta {

class CheckReplayViewHelper { // fights a recorded battle again, as fast as it can, and compares the results
public:
    static inline std::deque<SystemRequestReplayCheckDataOptions> ReplayCheckDataList; // one leaves with each request
};

} // namespace orvanta
