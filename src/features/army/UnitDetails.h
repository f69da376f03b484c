#pragma once

namespace orvanta {

class UnitDetails { // one class of units as catalogues and screens show it
public:
    int32_t DonateCcLevelRequired() const; // of the command center of a squad mate who gets it as a gift
};

} // namespace orvanta
