#pragma once

#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

// It shows whether the devastator is awake and loaded.
class DevastatorViewController : public BuildingViewController {
public:
    void OnChangeActivationState(bool active, bool instant);
    void OnChangeStateForCharge(bool charged, bool instant);
};

} // namespace orvanta
