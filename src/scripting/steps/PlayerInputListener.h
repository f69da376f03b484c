#pragma once

namespace orvanta {

class PlayerInputListener { // It tells tutorials of the player's clicks.
public:
    inline static bool IgnoreNextClick = false;
};

} // namespace orvanta
