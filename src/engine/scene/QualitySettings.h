#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

enum class ShadowMode : int32_t { Disabled = 0, HardOnly = 1, HardAndSoft = 2 };

class QualitySettings { // plain values that the renderer reads each frame; written one after the other, in any order
public:
    inline static ShadowMode Shadows = ShadowMode::HardAndSoft;
    inline static int32_t ShadowResolution = 2; // 0 low, 1 medium, 2 high, 3 very high
    inline static int32_t ShadowProjection = 1; // 0 close fit, 1 stable fit
    inline static int32_t ShadowmaskMode = 0;
    inline static float ShadowDistance = 70; // world units
    inline static float ShadowNearPlaneOffset = 5;
    inline static int32_t ShadowCascades = 2; // 0, 2 or 4
    inline static float ShadowCascade2Split = 0.333f;
    inline static Vector3 ShadowCascade4Split{0.067f, 0.133f, 0.267f};
    inline static int32_t AntiAliasing = 0; // samples
    inline static int32_t VSyncCount = 1;   // 0 = not waiting for the display
};

} // namespace orvanta
