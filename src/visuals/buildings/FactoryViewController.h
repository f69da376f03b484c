#pragma once

#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

class FactoryViewController : public BuildingViewController { // A signal tells when its gate has opened or closed.
public:
    enum class UnitType : int32_t { Ground = 0, Air = 1 };

    Transform* GetUnitTransform(UnitType unitType) const;
    void StartOpenGateAnimation(UnitType unitType);
    void StartCloseGateAnimation();
};

} // namespace orvanta
