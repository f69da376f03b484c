#pragma once

#include "engine/draw/Texture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Screen.h"

namespace orvanta {

class BubbleRotator;
class Camera;
class Canvas;
class EventSystem;
class SignalBus;

// On the camera that draws the interface: what canvases and their background pictures are made from, the lock of all
// input, and the watch over the screen's size, safe area and direction.
class UICamera : public Component {
public:
    UICamera();
    ~UICamera() override;
    void Construct(SignalBus& signalBus);
    void OnCreate() override;
    void OnFrame() override;
    void OnRemoved() override;

    Handle<SceneObject> ScreenshotHolder; // templates
    Handle<Canvas> FormCanvas;
    int32_t DepthBuffer = 24, WsaDepthBuffer = 16; // bits, of background pictures; the second on store phones
    TextureFormat ScreenshotTextureFormat = TextureFormat::Rgba32, WsaScreenshotTextureFormat = TextureFormat::Rgba32;
    Handle<Camera> CameraComponent;
    Ref<orvanta::BubbleRotator> BubbleRotator;
    bool IsDestroyed() const { return _isDestroyed; }

    bool GuiLocked() const { return _guiLocked.value_or(false); }
    void SetGuiLocked(bool locked);
    void ShowHideGUI();
    void EnableAllInput(bool enable);
    void RememberScreenSize();

private:
    SignalBus* _signalBus = nullptr;
    int32_t _width = 0, _height = 0;
    Rect _safeArea;
    ScreenOrientation _orientation{};
    bool _fullScreen = false, _isDestroyed = false;
    std::optional<bool> _guiLocked;
    Handle<EventSystem> _eventSystem;
    BOOST_DESCRIBE_CLASS(UICamera, (), (ScreenshotHolder, FormCanvas, DepthBuffer, WsaDepthBuffer), (), ())
};

} // namespace orvanta
