#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

enum class ShadowMode : int32_t { Disabled = 0, HardOnly = 1, HardAndSoft = 2 };

// Holds plain values that the renderer reads each frame. They are written one after the other, in any order.
class QualitySettings {
public:
    inline static ShadowMode Shadows = ShadowMode::HardAndSoft;
    // Is 0 for low, 1 for medium, 2 for high and 3 for very high.
    inline static int32_t ShadowResolution = 2;
    // Is 0 for close fit and 1 for stable fit.
    inline static int32_t ShadowProjection = 1;
    inline static int32_t ShadowmaskMode = 0;
    // Counts world units.
    inline static float ShadowDistance = 70;
    inline static float ShadowNearPlaneOffset = 5;
    // Is 0, 2 or 4.
    inline static int32_t ShadowCascades = 2;
    inline static float ShadowCascade2Split = 0.333f;
    inline static Vector3 ShadowCascade4Split{0.067f, 0.133f, 0.267f};
    // Counts samples.
    inline static int32_t AntiAliasing = 0;
    // Nobody waits for the display at 0.
    inline static int32_t VSyncCount = 1;
};

} // namespace orvanta
