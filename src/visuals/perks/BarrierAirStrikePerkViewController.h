#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

struct AtCoordPair;

// It shows each strike of a barrier at its time and cell.
class BarrierAirStrikePerkViewController : public EffectsControllerBase {
public:
    void PerkDeployed(int64_t time, const std::vector<AtCoordPair>& strikes);
};

} // namespace orvanta
