#pragma once

#include "visuals/controllers/UnitViewControllerBase.h"

namespace orvanta {

class PetDronesBaseViewController : public UnitViewControllerBase { // the view of a hero's drone
public:
    Handle<Transform> TargetingLocator; // the part that hovers and turns
};

} // namespace orvanta
