#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class UnitDetails;

class AllUnits { // It lists the units that the player may produce.
public:
    static OrderedMap<std::string, Ref<UnitDetails>> GetAllUnits(); // by class
    static std::vector<Ref<UnitDetails>> GetAllUnitsByType(std::string_view productionType);
    static void UpdateAllUnits();
    static void UpdateUnit(int32_t unitCode); // Its class has reached this code.
};

} // namespace orvanta
