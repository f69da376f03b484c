#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

struct ShareReplayParams;

class SharingHelpers { // It shares replays and invitations.
public:
    Task<> ShareReplay(const ShareReplayParams& params, std::string message); // It asks for a short link first.
};

} // namespace orvanta
