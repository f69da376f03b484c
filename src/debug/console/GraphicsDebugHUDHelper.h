#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Gui.h"

namespace orvanta {

class GraphicSettingsMgr;

// An overlay with buttons for the quality of shadows and surfaces, and with what the renderer says of itself.
class GraphicsDebugHUD : public Component, public IGuiPass {
public:
    ~GraphicsDebugHUD() override;
    void Construct(GraphicSettingsMgr& settings) { _settingsMgr = &settings; }
    void OnGui() override;
    void OnRemoved() override { SetColorSpaceDebugEnable(false); }

    bool ColorSpaceDebugEnable() const { return static_cast<bool>(m_colorSpaceDebugObj); }
    void SetColorSpaceDebugEnable(bool enable); // an object on which wrong colours are seen

private:
    static constexpr std::string_view COLOR_SPACE_DEBUG = "Other/ColorSpaceHDRDebug";
    GraphicSettingsMgr* _settingsMgr = nullptr;
    Handle<SceneObject> m_colorSpaceDebugObj;
    BOOST_DESCRIBE_CLASS(GraphicsDebugHUD, (Component), (), (), ())
};

class GraphicsDebugHUDHelper { // puts that overlay onto the screen and takes it away
public:
    bool Enable() const { return static_cast<bool>(_hudObj); }
    void SetEnable(bool enable);

private:
    Handle<SceneObject> _hudObj;
};

} // namespace orvanta
