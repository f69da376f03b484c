#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class PerformanceMonitor : public Component {
public:
    float FrameDefaultBudget() const; // milliseconds
    void LoadLastPerformanceStatus();
    void UpdateStatus(float averageFps);
    int32_t Status() const; // 0 to 2, higher is a lighter load
};

} // namespace orvanta
