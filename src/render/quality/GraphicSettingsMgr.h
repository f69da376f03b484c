#pragma once

#include "engine/base/Event.h"
namespace orvanta {

enum class SurfaceShaderQuality : int32_t { UNLIT = 0, STANDART = 1 };
BOOST_DESCRIBE_ENUM(SurfaceShaderQuality, UNLIT, STANDART)

enum class SHADOW_QUALITY_ENUM : int32_t { NONE = 0, SIMPLE = 1, GOOD = 2, EXCELLENT = 3 };
BOOST_DESCRIBE_ENUM(SHADOW_QUALITY_ENUM, NONE, SIMPLE, GOOD, EXCELLENT)

class GraphicSettingsMgr {
public:
    void SetShadowQuality(SHADOW_QUALITY_ENUM type);
    Event<SHADOW_QUALITY_ENUM> ShadowsSettingsChanged;
    void SetMaxSurfaceShaderQualityByDeviceFeature(SurfaceShaderQuality quality);
    void ApplySurfaceShaderQuality();
};

} // namespace orvanta
