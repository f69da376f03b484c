/*
 * Draws a debug overlay in immediate mode: each GUI pass lays out the buttons anew, acts on a
 * click at once and prints the current render settings. The helper owns the overlay's scene
 * object, and the overlay owns the colour test object. In both, the handle itself is the on/off
 * state, so no separate flag can disagree with it.
 */
#include "debug/console/GraphicsDebugHUDHelper.h"

#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/GuiGrid.h"
#include "engine/base/text/Format.h"
#include "engine/draw/Lighting.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Canvas.h"
#include "render/quality/GraphicSettingsMgr.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<GraphicsDebugHUD> registered;

GraphicsDebugHUD::~GraphicsDebugHUD() = default;

void GraphicsDebugHUD::SetColorSpaceDebugEnable(bool enable) {
    if (enable == ColorSpaceDebugEnable()) return;
    // The handle is emptied before the object is destroyed, so the switch already reads as off
    // during the destruction.
    if (!enable) return DestroyObject(std::exchange(m_colorSpaceDebugObj, {}));
    SceneObject* object = Resources::Load<SceneObject>(COLOR_SPACE_DEBUG);
    // If the asset is missing the handle stays empty, the switch still reads as off, and the next
    // click tries again.
    if (!object) return;
    m_colorSpaceDebugObj = SceneObject::Instantiate(*object);
    if (Canvas* canvas = m_colorSpaceDebugObj->GetComponent<Canvas>())
        canvas->SetWorldCamera(StaticDependenciesHolder::UICamera->CameraComponent);
}

// Construct has to come before the first pass, since the clicks and the info text go through
// _settingsMgr.
void GraphicsDebugHUD::OnGui() {
    const GuiGrid grid(10);
    int32_t column = 0;
    for (const std::string_view label : {"None", "Simple", "Good", "Exelent"}) {
        // Taken before the increment below: "None" gets value 0 in column 1, "Exelent" value 3 in
        // column 4. The labels must therefore keep the order of the enum's values.
        const auto quality = SHADOW_QUALITY_ENUM(column);
        if (Gui::Button(grid.Cell(++column, 1), label)) _settingsMgr->SetShadowQuality(quality);
    }
    Gui::Box(grid.Cell(1, 2), "Shader");
    if (Gui::Button(grid.Cell(2, 2), "Unlit"))
        _settingsMgr->SetSurfaceShaderQuality_forDebug(SURFACE_SHADER_QUALITY::UNLIT);
    if (Gui::Button(grid.Cell(3, 2), "Simple"))
        _settingsMgr->SetSurfaceShaderQuality_forDebug(SURFACE_SHADER_QUALITY::STANDART);
    if (Gui::Button(grid.Cell(1, 3, 2), ColorSpaceDebugEnable() ? "ColorSpaceDebug On" : "ColorSpaceDebug Off"))
        SetColorSpaceDebugEnable(!ColorSpaceDebugEnable());
    constexpr std::string_view reflection = "_CustomReflectionCubemap_HDR";
    const Vector4 code = Shader::GlobalVector(reflection);
    Gui::Box(grid.Cell(1, 4, 4, 4),
             Format("Rendering Info\ncolor space: {0}\nShader quality: {1} \nreflections: {2}\n{3}: {4}, {5}, {6}, {7}",
                    "Linear", _settingsMgr->CurrentSurfaceShaderQuality, RenderSettings::Current().ReflectionIntensity,
                    reflection, code.x, code.y, code.z, code.w));
}

void GraphicsDebugHUDHelper::SetEnable(bool enable) {
    if (enable == Enable()) return;
    if (!enable) return DestroyObject(std::exchange(_hudObj, {}));
    _hudObj = &SceneObject::Create("GraphicsDebugHUD(generated)");
    _hudObj->AddComponent<GraphicsDebugHUD>();
}

} // namespace orvanta
