#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class ShipBuilderMapObject : public BuilderMapObject { // the ship that stands on the base
public:
    static constexpr int32_t ShipClass = 90100;
    static std::string GetOurShipID(); // "": there is none yet
};

} // namespace orvanta
