#pragma once

#include "visuals/army/FactoryAddress.h"

namespace orvanta {

class Renderer;

class FactoryPartWithFillStateHelper { // The lamp of a factory or its base tells how full that is.
public:
    void SetFactoryFillState(const Handle<Renderer>& lamp, FactoryFillStateType state);
    void Dispose(const Handle<Renderer>& lamp);

private:
    FactoryFillStateType _currentState = FactoryFillStateType::Default_Gray;
};

} // namespace orvanta
