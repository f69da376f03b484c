#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class GalacticPortCargoShipVC : public EffectsControllerBase { // the ship that calls at the port
public:
    Handle<SceneObject> PlateObj;
};

} // namespace orvanta
