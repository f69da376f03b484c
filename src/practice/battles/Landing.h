#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class Raid;

// Where and how an army of the computer's comes ashore.
struct Landing {
    enum class Plan {
        Storm, // Close together and the toughest first, to where most guns stand: these fall before they can do much.
        BackDoor, // The same, but to where the fewest guns reach. A replay then shows where the base is weak.
        Scatter,  // One by one from all sides, as beginners do.
    };

    static Landing For(const Raid& raid, const Dictionary& config, Plan plan);
    static Landing Any(int32_t number); // Neighbouring numbers give different sides.

    std::pair<int32_t, int32_t> CellOf(int32_t number) const; // of the unit that lands after so many others

    bool IsLow = false, IsOnX = false; // the side of the map, which runs along one of the axes
    bool IsAllAround = false;          // each unit comes from another side
    int32_t Middle = 0, Width = 13;    // cells along the side
    int32_t Interval = 200;            // milliseconds between two units
    std::vector<std::string> Order;    // codes of the units; none: that of the cards
};

} // namespace orvanta
