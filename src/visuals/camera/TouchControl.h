#pragma once

#include "core/services/MonoSingleton.h"

namespace orvanta {

class TouchControl : public MonoSingleton<TouchControl> {
public:
    float lastTouchTime = 0; // seconds of real time
    bool IgnoreRightMouseForTutorial = false;
    void SetGuiMinDragPixels(int32_t in_minDragPixels);
    void SetGuiDefaultMinDragPixels();
};

} // namespace orvanta
