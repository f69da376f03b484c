#pragma once

namespace orvanta {

// How the request of a command is sent. The configuration lists the commands of each type.
enum class ActionType : int32_t {
    // The configuration calls it "auto".
    // Asks the server to write the player's state at once, and is never kept for the next start.
    // All commands that stand in no list have this type.
    // Works as the type server does, but is kept.
    dry = 0,
    auto_ = 1,
    server = 2,
    user = 3,
    fast = 4
};
BOOST_DESCRIBE_ENUM(ActionType, dry, auto_, server, user, fast)

} // namespace orvanta
