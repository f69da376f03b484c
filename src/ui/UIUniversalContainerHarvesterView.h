#pragma once

#include "engine/base/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class UIUniversalContainerHarvesterView : public Component { // the model of a box, among elements of the interface
public:
    Task<> SetupHarvesterToRenderer(int32_t containerIndex, int32_t tagIndex, CancellationToken cancellation);
    Task<> MoveFromTo(Vector3 from, Vector3 to, float duration, float startAlpha, CancellationToken cancellation);
    void StartOpenAnimation();
};

} // namespace orvanta
