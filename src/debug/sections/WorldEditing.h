#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// The menu writes into worlds behind the back of the rules: no command tells of it, and nothing goes to the server.
class WorldEditing {
public:
    static Dictionary& Branch(Dictionary& tree, std::string_view key); // a new one when there is none
    // The map is made anew from the changed worlds.
    static void ReloadBattle();
};

} // namespace orvanta
