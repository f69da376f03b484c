/*
 * Carries a chosen shadow quality and surface quality over to the engine's global settings, the
 * walls, the back plates and the current map. Shadows go through SetShadowQuality, which ends by
 * telling its listeners. Surfaces go through ApplySurfaceShaderQuality, which weighs the player's
 * wish against the device before SetSurfaceShaderQuality changes the shaders.
 */
#include "render/quality/GraphicSettingsMgr.h"

#include "app/root/AppViews.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "engine/draw/CameraGlow.h"
#include "engine/draw/DrawSystem.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/QualitySettings.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "render/managers/SceneRenderMgr.h"
#include "render/managers/walls/WallRenderMgr.h"
#include "render/quality/QualityManager.h"
#include "views/map/MapView.h"

namespace orvanta {

static const RegisteredService<GraphicSettingsMgr> service;

// The practice game's models are drawn with the last two.
constexpr std::array<std::string_view, 4> SURFACE_SHADER_NAME_ARRAY{
    "ZOVR/HalfLambert/Main", "ZOVR/HalfLambert/Incineration", "Models/Painted", "Models/Burning"};

// Writes every one of these settings for each type, so nothing is left over from the preset
// before. SIMPLE gets resolution 2 and GOOD gets 3, both without cascades; EXCELLENT adds four
// cascades to GOOD.
static void ApplyPreset(SHADOW_QUALITY_ENUM type) {
    constexpr int32_t low = 0, high = 2, veryHigh = 3, closeFit = 0, stableFit = 1;
    const bool isOn = type != SHADOW_QUALITY_ENUM::NONE, isBest = type == SHADOW_QUALITY_ENUM::EXCELLENT;
    QualitySettings::Shadows = isOn ? ShadowMode::HardAndSoft : ShadowMode::Disabled;
    QualitySettings::ShadowResolution = !isOn ? low : type == SHADOW_QUALITY_ENUM::SIMPLE ? high : veryHigh;
    QualitySettings::ShadowProjection = isOn ? stableFit : closeFit;
    QualitySettings::ShadowDistance = isOn ? GraphicSettingsMgr::SHADOW_OPTIMAL_DISTANCE : 0;
    QualitySettings::ShadowNearPlaneOffset = isOn ? GraphicSettingsMgr::SHADOW_NEAR_PLANE_OFFSET : 0;
    QualitySettings::ShadowCascades = isBest ? 4 : 0;
    QualitySettings::ShadowCascade2Split = 0;
    QualitySettings::ShadowCascade4Split = isBest ? Vector3{0.067f, 0.133f, 0.267f} : Vector3();
    QualitySettings::ShadowmaskMode = 0;
}

void GraphicSettingsMgr::SetShadowQuality(SHADOW_QUALITY_ENUM in_type) {
    _shadowmapEnable = in_type != SHADOW_QUALITY_ENUM::NONE;
    zoLog::Info(this,
                Format("GraphicSettingsMgr -> SetShadowQuality: {0}, shadowExist: {1}", in_type, _shadowmapEnable));
    ApplyPreset(in_type);
    SceneRenderMgr::instance().SetupMainDirectionalLightShadow(_shadowmapEnable);
    _wallRenderMgr.SetupShadows(_shadowmapEnable);
    _backPlateRender.SetupShadows(_shadowmapEnable);

    using Quality = BackPlateRenderMgr::MaterialQualityEnum;
    const Quality plates = _shadowmapEnable ? Quality::Default : Quality::Low;
    const AppViews* views = StaticDependenciesHolder::AppViews.Get();
    // With a map on screen the plate quality goes through the map, which also resets its plates.
    // With no views or no current map it is set on the manager directly.
    if (MapView* map = views ? views->GetCurrentMapView() : nullptr) {
        map->CheckShadowToAllViewObjects();
        map->SetBackplateQualityAndResetBackplateMgr_Debug(static_cast<int32_t>(plates));
    } else {
        _backPlateRender.SetMaterialQuality(plates);
    }
    // Comes last, so that listeners find the flag, the engine settings and the map already
    // changed.
    ShadowsSettingsChanged(in_type);
}

void GraphicSettingsMgr::DisableShadows() {
    SetShadowQuality(SHADOW_QUALITY_ENUM::NONE);
    zoLog::Debug(this, "DisableShadows ->  SetShadowQuality(SHADOW_QUALITY_ENUM.NONE)");
}

void GraphicSettingsMgr::SetOldWalls(bool isOn) {
    _wallRenderMgr.OldWalls = isOn;
}

SURFACE_SHADER_QUALITY GraphicSettingsMgr::GetMaximumAvalibleSurfaceShaderQuality() const {
    // A shader level under 30 gives UNLIT whatever the device feature allows. From 30 on, the
    // lower of the two limits holds.
    if (DrawSystem::Facts().ShaderLevel < 30) return SURFACE_SHADER_QUALITY::UNLIT;
    return std::min(MaxSurfaceShaderQualityByDeviceFeature, HIGHEST_SURFACE_SHADER_QUALITY);
}

bool GraphicSettingsMgr::IsMetallicShaderAvalible() const {
    return GetMaximumAvalibleSurfaceShaderQuality() != SURFACE_SHADER_QUALITY::UNLIT;
}

// STANDART needs both the player's setting and a capable device; if either is missing, the result
// is UNLIT.
void GraphicSettingsMgr::ApplySurfaceShaderQuality() {
    const bool isMetallic = StaticDependenciesHolder::QualityManager->IsMetallicOn() && IsMetallicShaderAvalible();
    SetSurfaceShaderQuality(isMetallic ? SURFACE_SHADER_QUALITY::STANDART : SURFACE_SHADER_QUALITY::UNLIT);
}

// Takes the quality as given, without asking what the device can show. Callers that need that
// check go through ApplySurfaceShaderQuality.
void GraphicSettingsMgr::SetSurfaceShaderQuality(SURFACE_SHADER_QUALITY in_quality) {
    // Has to be set first, because IsMetallicShaderOn reads it in the lines below. Set later, they
    // would apply the former quality.
    CurrentSurfaceShaderQuality = in_quality;
    for (const std::string_view name : SURFACE_SHADER_NAME_ARRAY) {
        // A shader that isn't found is skipped, and the others still get their limit.
        if (Shader* shader = Shader::Find(name)) shader->SetMaximumLod(IsMetallicShaderOn() ? STANDART_LOD : UNLIT_LOD);
    }
    // Antialiasing and camera glow have no choice of their own here: they go on and off with the
    // metallic surfaces.
    QualitySettings::AntiAliasing = IsMetallicShaderOn() ? 4 : 0;
    CameraGlow::IsAllowed = IsMetallicShaderOn();
}

} // namespace orvanta
