#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class PirateLookLikeMaterialSetter : public Component { // It gives a model the look of the pirates.
public:
    static void SetPirateLook(SceneObject* model);
};

} // namespace orvanta
