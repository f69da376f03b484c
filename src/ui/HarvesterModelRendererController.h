#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Component.h"

namespace orvanta {

class HarvesterModelRendererController : public Component { // of a drone that carries a container, in the interface
public:
    float AnimationsSpeed = 1;
    void ControlAnimationSpeed(); // from now on
    void GoToOpenState(float delay, Callback<void()> rotatedCallback);
    void SetupMaterials(int32_t inContainerIndex, int32_t inTagIndex);
};

} // namespace orvanta
