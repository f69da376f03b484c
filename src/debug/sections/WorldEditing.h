#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// The menu writes into worlds behind the back of the rules: no command tells of it, and nothing goes to the server.
class WorldEditing {
public:
    // Makes a new branch when there is none.
    static Dictionary& Branch(Dictionary& tree, std::string_view key);
    static void ReloadBattle(); // The map is made anew from the changed worlds.
};

} // namespace orvanta
