#pragma once

namespace orvanta {

class QualityManager {
public:
    void SetAutoFpsValue(int32_t value); // applied at once
    void SetAutoShadowsValue(int32_t value);
};

} // namespace orvanta
