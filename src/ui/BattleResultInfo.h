#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class BattleResultInfo : public RefCounted { // a finished battle, as the result screen shows it
public:
    bool IsVictoryInBattle() const; // of the player of this device
    bool GotResourcesInBattle() const;
    bool LostAnyUnits(bool calcWithoutRuzoz) const;
    bool HasLostUnitsToReturn() const;
    bool HasRestPoints() const;
    bool ShouldShowRestPoints() const;
};

} // namespace orvanta
