#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class UnitDetails : public RefCounted { // one class of units as catalogues and screens show it
public:
    int32_t DonateCcLevelRequired() const; // of the command center of a squad mate who gets it as a gift
    int32_t ClassId() const;
    int32_t Code() const;
    int32_t UnlockerCode() const;
    bool LabUnit() const;
    int32_t RequiredFactoryLevel() const;
    int32_t RequiredUnitLabLevel() const;
};

} // namespace orvanta
