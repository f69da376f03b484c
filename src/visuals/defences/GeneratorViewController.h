#pragma once

#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

// It shows whether the generator is loaded.
class GeneratorViewController : public BuildingViewController {
public:
    void OnChangeStateForCharge(bool charged, bool instant);
};

} // namespace orvanta
