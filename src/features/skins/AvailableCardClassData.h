#pragma once

#include "features/skins/SkinsHelper.h"
#include "model/world/CostValueType.h"

namespace orvanta {

struct AvailableCardClassData { // A pack can hold cards of this class.
    std::string ClassId;
    bool Ship = false; // The card belongs to no hero.
    SkinsHelper::CcMinLevelAndCompensation CcMinLevelAndCompensation;

    // It leaves out what the player's fame or this month does not allow. It gives none for an empty list.
    static std::optional<std::vector<AvailableCardClassData>>
    GetAvailableClassData(const std::vector<std::string>& availableClasses);
    bool Locked() const; // The command center's level is too low.
};

} // namespace orvanta
