#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class FactoryBuilderMapObject;

class AllFactoriesUnitsViewController : public RefCounted { // shows the units that stand at factories
public:
    void TryAddFactory(FactoryBuilderMapObject& factory);
    void Dispose();
};

} // namespace orvanta
