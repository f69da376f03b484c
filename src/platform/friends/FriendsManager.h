#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class FriendsManager { // friends from the player's accounts
public:
    Task<> BindFriendsWithTimeout(CancellationToken token); // reads them, and the favourite squads, from the server
};

} // namespace orvanta
