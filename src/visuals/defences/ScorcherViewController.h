#pragma once

#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

// It shows whether the scorcher is loaded.
class ScorcherViewController : public BuildingViewController {
public:
    void OnChangeStateForCharge(bool charged, bool instant);
};

} // namespace orvanta
