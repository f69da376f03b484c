/*
 * Watches the screen by comparison: Construct stores its size, safe area, direction and
 * full-screen state, and OnFrame compares them with the present ones and fires a signal for each
 * difference. Without the bus from Construct, OnFrame does nothing. The lock of the interface
 * works apart from this, by switching the event system on and off.
 */
#include "visuals/camera/UICamera.h"

#include "app/signals/AppSignals.h"
#include "app/signals/ScreenDimensionChangeSignal.h"
#include "app/signals/ScreenSignals.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/SignalBus.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/input/EventSystem.h"
#include "render/managers/LostDeviceCheckerMgr.h"
#include "visuals/bubbles/BubbleRotator.h"

namespace orvanta {

static const Registered<UICamera> registered;

UICamera::UICamera() : BubbleRotator(New<orvanta::BubbleRotator>()) {}
UICamera::~UICamera() = default;

void UICamera::Construct(SignalBus& signalBus) {
    _signalBus = &signalBus;
    CameraComponent = GetComponent<Camera>();
    RememberScreenSize();
    _fullScreen = Screen::FullScreen();
    _safeArea = Screen::SafeArea();
    _orientation = Screen::Orientation();
}

void UICamera::OnCreate() {
    if (!CameraComponent) CameraComponent = GetComponent<Camera>();
    _eventSystem = EventSystem::Current();
    // An empty lock means that nobody has asked for one yet, so input is switched on here. A lock
    // set before creation stays.
    if (!_guiLocked) SetGuiLocked(false);
}

void UICamera::OnRemoved() {
    _isDestroyed = true;
}

void UICamera::SetGuiLocked(bool locked) {
    // An empty optional equals neither true nor false, so the first call gets past this check
    // whatever it asks for.
    if (_guiLocked == locked) return;
    _guiLocked = locked;
    EnableAllInput(!locked);
}

void UICamera::EnableAllInput(bool enable) {
    if (!_eventSystem) _eventSystem = EventSystem::Current();
    // The last resort also looks through inactive objects, for when no event system is current.
    if (!_eventSystem) _eventSystem = SceneObject::FindComponent<EventSystem>(Search::WithInactive);
    if (_eventSystem) _eventSystem->SetEnabled(enable);
}

void UICamera::ShowHideGUI() {
    const bool active = !GetSceneObject().ActiveSelf();
    GetSceneObject().SetActive(active);
    if (_signalBus) _signalBus->Fire(UiCameraShowHideGuiSignal{.IsActive = active});
}

void UICamera::RememberScreenSize() {
    _width = Screen::Width();
    _height = Screen::Height();
}

void UICamera::OnFrame() {
    if (!_signalBus) return;
    if (_width != Screen::Width() || _height != Screen::Height()) {
        _signalBus->Fire<ScreenDimensionChangeSignal>();
        RememberScreenSize();
        LostDeviceCheckerMgr::instance().MarkWhatCouldBeLostDevice();
    }
    if (const Rect area = Screen::SafeArea(); area != _safeArea) {
        _safeArea = area;
        _signalBus->Fire<SafeAreaChangedSignal>();
    }
    if (const ScreenOrientation orientation = Screen::Orientation(); orientation != _orientation) {
        _orientation = orientation;
        _signalBus->Fire<OrientationChangedSignal>();
    }
    if (PlatformHelper::IsWsaStandalonePlatform() || _fullScreen == Screen::FullScreen()) return;
    // Both values are booleans and differ here, so flipping the stored one makes it equal to the
    // screen's.
    _fullScreen = !_fullScreen;
    _signalBus->Fire(FullscreenChangedSignal{.IsFullScreen = _fullScreen});
}

} // namespace orvanta
