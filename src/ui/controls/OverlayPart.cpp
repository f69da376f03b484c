/*
 * Shows, inside a UI element, the piece of the screenshot that lies behind it. Stretch can first
 * extend the element from one side to the edge of the screen. Refresh then measures its corners in
 * pixels and turns them into the part of the texture to draw. OnLateFrame repeats this after a
 * screen change, on request or in every frame. Construct has to come before OnCreate, or the
 * signals of the screen are not subscribed.
 */
#include "ui/controls/OverlayPart.h"

#include "app/managers/PauseManager.h"
#include "app/signals/ScreenDimensionChangeSignal.h"
#include "app/signals/ScreenSignals.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/Layout.h"
#include "ui/forms/UICanvas.h"
#include "ui/forms/UIScreenshoter.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<OverlayImage> registeredImage;
static const Registered<OverlayPart> registered;

OverlayImage::~OverlayImage() = default;
OverlayPart::~OverlayPart() = default;

void OverlayImage::SetUVRect(const Rect& value) {
    if (_UVRect == value) return;
    _UVRect = value;
    SetVerticesDirty();
}

// The last two numbers are far edges, not a size: (10, 20, 110, 70) gives a rectangle 100 wide and
// 50 high.
void OverlayImage::SetupRects(std::vector<Rect>& positions, std::vector<Rect>& uvs) {
    const Vector4& sides = ForcedPositionAndSize;
    positions.push_back({sides.x, sides.y, sides.z - sides.x, sides.w - sides.y});
    uvs.push_back(_UVRect);
}

void OverlayPart::Construct(UICamera& uiCamera, SignalBus& signalBus) {
    _uiCamera = &uiCamera;
    _signalBus = &signalBus;
}

void OverlayPart::OnCreate() {
    PauseManager::Paused.Add(this, &OverlayPart::Paused);
    // The size and place from the scene are kept before any stretching, as StretchOnce starts from
    // them each time.
    _defaultSize = Rectangle().SizeDelta();
    _defaultAnchoredPosition = Rectangle().AnchoredPosition();
    if (!_signalBus) return;
    _signalBus->Subscribe<OrientationChangedSignal>(this, &OverlayPart::ScreenChanged);
    _signalBus->Subscribe<SafeAreaChangedSignal>(this, &OverlayPart::ScreenChanged);
    _signalBus->Subscribe<ScreenDimensionChangeSignal>(this, &OverlayPart::ScreenChanged);
}

void OverlayPart::OnRemoved() {
    PauseManager::Paused.Remove(this, &OverlayPart::Paused);
    if (!_signalBus) return;
    _signalBus->TryUnsubscribe<OrientationChangedSignal>(this, &OverlayPart::ScreenChanged);
    _signalBus->TryUnsubscribe<SafeAreaChangedSignal>(this, &OverlayPart::ScreenChanged);
    _signalBus->TryUnsubscribe<ScreenDimensionChangeSignal>(this, &OverlayPart::ScreenChanged);
}

void OverlayPart::OnEnable() {
    Stretch(1).Forget();
    Refresh();
}

void OverlayPart::SetUpdateEveryFrame(bool value) {
    _updateEveryFrame = value;
    _forceUpdate = true;
}

void OverlayPart::OnLateFrame() {
    // The flag is taken and cleared at once, so one change starts one run of three stretches. They
    // fall on successive frames and so also catch a layout that settles a little later.
    const bool screenChanged = std::exchange(_shouldFillNormalizedWidthAndHeight, false);
    if (screenChanged) Stretch(3).Forget();
    if (!_updateEveryFrame && !_forceUpdate) return;
    if (!screenChanged && _updateEveryFrame) Stretch(1).Forget();
    Refresh();
    _forceUpdate = false;
}

Task<> OverlayPart::Stretch(int32_t times) {
    if (side == Side::none) co_return;
    const CancellationToken end = DestroyToken();
    // The token is checked again after each wait, before the part is touched, because the part may
    // have been destroyed meanwhile.
    for (int32_t i = 0; i < times && !end.IsCancelled(); ++i) {
        StretchOnce();
        co_await Frame::Next(end).Quietly();
    }
}

// Gives the lower left and upper right corners in pixels. False means there is no camera or the
// element has no extent on the screen; callers divide by that extent and must stop then.
bool OverlayPart::ScreenCorners(Vector2& bottomLeft, Vector2& topRight) const {
    const Camera* camera = _uiCamera ? _uiCamera->CameraComponent.Get() : nullptr;
    if (!camera) return false;
    std::array<Vector3, 4> corners;
    Rectangle().GetWorldCorners(corners);
    const Vector3 low = camera->WorldToScreen(corners[0]), high = camera->WorldToScreen(corners[2]);
    bottomLeft = {low.x, low.y};
    topRight = {high.x, high.y};
    return high.x != low.x && high.y != low.y;
}

// Returning to the default first keeps repeated calls from adding up, and the rebuild makes the
// corners match it. The ratio of pixels converts to canvas units. The arithmetic needs a pivot at
// the lower left and anchors that do not stretch.
void OverlayPart::StretchOnce() {
    RectTransform& own = Rectangle();
    own.SetSizeDelta(_defaultSize);
    own.SetAnchoredPosition(_defaultAnchoredPosition);
    Layout::RebuildNow(own);
    Vector2 low, high;
    if (!ScreenCorners(low, high)) return;
    const float width = _defaultSize.x, height = _defaultSize.y;
    switch (side) {
    case Side::left: {
        // With width 100 and pixels 40 to 90, wider is 100 * 90 / 50 = 180. Moving left by the
        // added 80 keeps the right edge in place.
        const float wider = width * high.x / (high.x - low.x);
        own.SetSizeDelta({wider, height});
        own.SetAnchoredPosition(_defaultAnchoredPosition - Vector2{wider - width, 0});
        break;
    }
    case Side::right:
        // Growth to the right or the top leaves the pivot where it is, so the position needs no
        // correction.
        own.SetSizeDelta({width * (float(Screen::Width()) - low.x) / (high.x - low.x), height});
        break;
    case Side::top:
        own.SetSizeDelta({width, height * (float(Screen::Height()) - low.y) / (high.y - low.y)});
        break;
    case Side::bottom: {
        const float higher = height * high.y / (high.y - low.y);
        own.SetSizeDelta({width, higher});
        own.SetAnchoredPosition(_defaultAnchoredPosition - Vector2{0, higher - height});
        break;
    }
    case Side::none:
        break;
    }
    // The new corners show another piece of the screenshot, so OnLateFrame has to refresh even
    // without updates in every frame.
    _forceUpdate = true;
}

void OverlayPart::Refresh() {
    const UICanvas* canvas = GetSceneObject().GetComponentAbove<UICanvas>();
    // The canvas's own screenshoter comes first, then the nearest one above.
    const UIScreenshoter* screenshoter = canvas ? canvas->ScreenShoter.Get() : nullptr;
    if (!screenshoter) screenshoter = GetSceneObject().GetComponentAbove<UIScreenshoter>();
    Vector2 low, high;
    if (!screenshoter || !screenshoter->BackImage || !ScreenCorners(low, high)) return;
    const Vector2 screen{float(Screen::Width()), float(Screen::Height())};
    // Corners become shares of the screen: on 1000 by 500 pixels, (100, 50) to (600, 300) gives
    // start (0.1, 0.1) and size (0.5, 0.5).
    const Vector2 start = low / screen, size = (high - low) / screen;
    OverlayRect = {start.x, start.y, size.x, size.y};
    const Rect own = Rectangle().LocalRect();
    SetImageTexture(screenshoter->BackImage->GetTexture(), own.width, own.height);
}

void OverlayPart::SetImageTexture(const Handle<Texture>& texture, float width, float height) {
    OverlayImage* image = GetComponent<OverlayImage>();
    if (!image) return;
    image->SetTexture(texture);
    // These are the right and top edges, equal to width and height while x and y are 0.
    image->ForcedPositionAndSize.z = width;
    image->ForcedPositionAndSize.w = height;
    image->SetUVRect(OverlayRect);
}

} // namespace orvanta
