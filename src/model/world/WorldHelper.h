#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class WorldHelper {
public:
    // A copy of the world whose army is what was deployed: unit key to the list of its deploy records.
    static Ref<Dictionary> CreateAttackerWorldForDemoReplay(const Ref<Dictionary>& originalWorld,
                                                            const Ref<Dictionary>& deployedUnits);
    static void CheckLaboratoryUnits(); // the scripts decide whether the laboratory's units must be added
};

} // namespace orvanta
