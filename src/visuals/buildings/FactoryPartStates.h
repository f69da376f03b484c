#pragma once

#include "visuals/army/FactoryAddress.h"

namespace orvanta {

// What the views of a factory's group are told of their factory.
class IFactoryPartWithWorkState {
public:
    virtual ~IFactoryPartWithWorkState() = default;
    virtual void SetFactoryWorkState(bool works) = 0;
};

class IFactoryPartWithFillState {
public:
    virtual ~IFactoryPartWithFillState() = default;
    virtual void SetFactoryFillState(FactoryFillStateType state) = 0;
};

} // namespace orvanta
