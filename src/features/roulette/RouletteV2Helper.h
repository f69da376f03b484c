#pragma once

namespace orvanta {

class RouletteV2Helper { // the roulette
public:
    bool CheckRoulettes();
};

} // namespace orvanta
