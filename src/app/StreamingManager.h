/*
 * Declares how the live replay tool is created, as a cancellable task, and destroyed, as a plain
 * call.
 */
#pragma once

#include "engine/base/Task.h"

namespace orvanta {

class StreamingManager { // live replays
public:
    // The strings come by value, so the task need not rely on the caller's own copies staying
    // alive.
    Task<> CreateStreamingToolAndBlur(std::string uid, std::string ident, CancellationToken token);
    void DestroyStreamingTool();
};

} // namespace orvanta
