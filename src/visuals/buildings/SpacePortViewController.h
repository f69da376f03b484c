#pragma once

#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

class SpacePortViewController : public BuildingViewController {
public:
    Rect UnitPlaceRect; // Units stand here: x and y are its own x and z.
};

} // namespace orvanta
