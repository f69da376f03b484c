#pragma once

#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

// It shows whether the barrier is loaded, and each of its casts.
class BarrierViewController : public BuildingViewController {
public:
    void OnChangeStateForCharge(bool charged, bool instant);
    void OnStartPerkDeploy(bool in_isLastDeploy, CancellationToken in_reloadToken);
};

} // namespace orvanta
