/*
 * Adds two availability tests to a building, one that needs only a config and no object, and one
 * for the object itself; ccLevel may be empty in both.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class Asteroid : public BuilderMapObject { // of the asteroid map
public:
    static bool CheckIsAvailableByAvailabilityPeriodAnCcLevel(const Dictionary* config,
                                                              bool resultIfNoAvailabilityPeriod,
                                                              std::optional<int32_t> ccLevel);
    bool IsAvailableByAvailabilityPeriodAndCcLevel(std::optional<int32_t> ccLevel) const;
};

} // namespace orvanta
