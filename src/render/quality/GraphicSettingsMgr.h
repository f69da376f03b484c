#pragma once

#include "engine/base/Event.h"

namespace orvanta {

class BackPlateRenderMgr;
class WallRenderMgr;

enum class SURFACE_SHADER_QUALITY : int32_t { UNLIT = 0, STANDART = 1 };
BOOST_DESCRIBE_ENUM(SURFACE_SHADER_QUALITY, UNLIT, STANDART)

enum class SHADOW_QUALITY_ENUM : int32_t { NONE = 0, SIMPLE = 1, GOOD = 2, EXCELLENT = 3 };
BOOST_DESCRIBE_ENUM(SHADOW_QUALITY_ENUM, NONE, SIMPLE, GOOD, EXCELLENT)

// Turns the player's choice of shadows and of metallic surfaces into the state of the engine and of the map.
class GraphicSettingsMgr {
public:
    static constexpr float SHADOW_OPTIMAL_DISTANCE = 70, SHADOW_NEAR_PLANE_OFFSET = 5;
    static constexpr int32_t UNLIT_LOD = 0, STANDART_LOD = 400;
    static constexpr SURFACE_SHADER_QUALITY HIGHEST_SURFACE_SHADER_QUALITY = SURFACE_SHADER_QUALITY::STANDART;

    GraphicSettingsMgr(BackPlateRenderMgr& backPlateRender, WallRenderMgr& wallRenderMgr)
        : _backPlateRender(backPlateRender)
        , _wallRenderMgr(wallRenderMgr) {}

    void SetShadowQuality(SHADOW_QUALITY_ENUM in_type);
    void DisableShadows();
    void SetOldWalls(bool isOn); // for walls that join their neighbours from now on
    bool ShadowmapEnable() const { return _shadowmapEnable; }
    Event<SHADOW_QUALITY_ENUM> ShadowsSettingsChanged;

    void ApplySurfaceShaderQuality(); // the best that the player wants and the device can show
    void SetSurfaceShaderQuality(SURFACE_SHADER_QUALITY in_quality);
    void SetSurfaceShaderQuality_forDebug(SURFACE_SHADER_QUALITY in_quality) { SetSurfaceShaderQuality(in_quality); }
    SURFACE_SHADER_QUALITY GetMaximumAvalibleSurfaceShaderQuality() const;
    bool IsMetallicShaderAvalible() const;
    bool IsMetallicShaderOn() const { return CurrentSurfaceShaderQuality != SURFACE_SHADER_QUALITY::UNLIT; }

    SURFACE_SHADER_QUALITY MaxSurfaceShaderQualityByDeviceFeature = HIGHEST_SURFACE_SHADER_QUALITY;
    SURFACE_SHADER_QUALITY CurrentSurfaceShaderQuality = HIGHEST_SURFACE_SHADER_QUALITY;

private:
    BackPlateRenderMgr& _backPlateRender;
    WallRenderMgr& _wallRenderMgr;
    bool _shadowmapEnable = false;
};

} // namespace orvanta
