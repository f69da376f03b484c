#pragma once

#include "battle/units/OverheatLevel.h"
#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

class MapObject;

// It shows the charge, the heat and the beams of the ray.
class PrismaticRayViewController : public BuildingViewController {
public:
    void SetAttackMode(bool multitarget);
    void SetChargeValue(float level, bool smooth);
    void SetVisualPowerEffectTargetValue(OverheatLevel level);
    void RefreshMultiAttackTargets(const std::vector<Ref<MapObject>>& in_targets);
};

} // namespace orvanta
