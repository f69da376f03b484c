/*
 * Reports what happens to the factories and their units, so that the visuals can follow. Apart
 * from the upgrade of a unit class, each signal names its factory by address, and a listener has
 * to compare that with its own before it reacts.
 */
#pragma once

#include "engine/base/Ref.h"
#include "visuals/army/FactoryAddress.h"

namespace orvanta {

class SceneObject;

class Factory_AddUnitsSignal {
public:
    FactoryAddress location;
    SingleClassUnitsCountStruct units;
};

class Factory_RemoveUnitsSignal {
public:
    FactoryAddress location;
    // Removing three units is sent as -3, so the count is added to a total, not subtracted from
    // it.
    SingleClassUnitsCountStruct units; // a count of 0 or below
};

class Factory_SendFullArmySignal {
public:
    FactoryAddress location;
    // A whole army, one entry for each class and count, where the two signals above carry a single
    // entry.
    std::vector<SingleClassUnitsCountStruct> army;
};

class Factory_FactoryVisualPartChangeSignal {
public:
    FactoryAddress location;
    FactoryVisualPartType partType{};
    FactoryVisualPartExistStateType existState{};
    Handle<SceneObject> gameObjWptr;
};

class Factory_OnFactoryGateAnimationEventSignal {
public:
    FactoryAddress location;
    FactoryAnimationEventType animationEventType{};
};

class Factory_WorkStateChangeSignal {
public:
    FactoryAddress location;
    FactoryWorkStateType workState{};
};

class Factory_FillStateChangeSignal {
public:
    FactoryAddress address;
    FactoryFillStateType fillState{};
};

class Factory_UnitUpgradedSignal {
public:
    int32_t UnitClass = 0;
};

} // namespace orvanta
