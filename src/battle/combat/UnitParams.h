#pragma once

#include "core/values/Int2.h"
#include "engine/base/Ref.h"
#include "model/world/CostValueType.h"

namespace orvanta {

class MapObject;

// Describes a unit that a map view shall make.
struct UnitParams {
    int32_t UnitCode = 0;
    bool Hero = false;
    bool HeroPerk = false; // A hero's perk has no defending variant.
    int32_t ZergCellId = 0;
    Int2 FactoryPos;       // The unit comes out of this cell, when it is set.
    bool SetState = false; // The view gives the unit its first state.
    bool SquadArmy = false, DefendersArmy = false;
    MapObject* MilitaryBase = nullptr; // The unit lives there on the home base.
    bool DefendersSquad = false;       // The defender is a gift of the base's squad.
    int32_t SkinClass = 0, SkinCode = 0;
    int32_t HeroId = 0;
    bool SummonedUnit = false;
};

// Describes a zerg that waits in one of the player's cells.
struct ZergData {
    int32_t CellId = 0, ClassId = 0;
    CostValueType DeployCost;
};

} // namespace orvanta
