#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class FactoryBuilderMapObject;

class AllFactoriesWorkAndFillStateViewController : public RefCounted { // shows whether factories work, and how full
public:
    void TryAddFactory(FactoryBuilderMapObject& factory);
    void Dispose();
};

} // namespace orvanta
