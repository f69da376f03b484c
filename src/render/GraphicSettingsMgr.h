/*
 * Declares two surface shader qualities and a manager with separate calls to cap and to apply
 * them.
 */
#pragma once

namespace orvanta {

enum class SurfaceShaderQuality : int32_t { UNLIT = 0, STANDART = 1 };
BOOST_DESCRIBE_ENUM(SurfaceShaderQuality, UNLIT, STANDART)

class GraphicSettingsMgr {
public:
    void SetMaxSurfaceShaderQualityByDeviceFeature(SurfaceShaderQuality quality);
    void ApplySurfaceShaderQuality();
};

} // namespace orvanta
