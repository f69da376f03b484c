#pragma once

namespace orvanta {

// How the request of a command is sent. The configuration lists the commands of each type.
enum class ActionType : int32_t {
    dry = 0,
    auto_ = 1,  // "auto" in the configuration
    server = 2, // asks the server to write the player's state at once; never kept for the next start
    user = 3,   // all that stand in no list
    fast = 4    // as server, but kept
};
BOOST_DESCRIBE_ENUM(ActionType, dry, auto_, server, user, fast)

} // namespace orvanta
