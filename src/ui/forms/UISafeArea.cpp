/*
 * Fits an element to the safe part of the screen by moving its anchors, and makes up for the lost
 * room by enlarging the canvas's reference resolution. Refresh runs each frame but goes on only
 * when the area has changed; it then sets the anchors, derives the scales from them and pushes the
 * UISafeAreaIgnore elements below back out to the screen's edges. In debug mode the area comes
 * from a list of trial areas, shared by all elements, instead of from the screen.
 */
#include "ui/forms/UISafeArea.h"

#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/RectTransform.h"
#include "ui/controls/RectTransformExtensions.h"
#include "ui/forms/FormUtility.h"

namespace orvanta {

static const Registered<UISafeArea> registered;
static const Registered<UISafeAreaIgnore> registeredIgnore;

// The design size in canvas units. The scales computed below are at least 1, so they only ever
// enlarge it.
constexpr Vector2 ReferenceResolution{960, 640};

UISafeArea::~UISafeArea() = default;
UISafeAreaIgnore::~UISafeAreaIgnore() = default;

bool UISafeAreaIgnore::IsExpanded() {
    // Asked once and kept. After the first pass a shadow has offsets of its own, and a fresh look
    // would no longer take it for expanded.
    if (!_expandedRectTransform) _expandedRectTransform = RectTransformExtensions::IsExpanded(Rectangle());
    return *_expandedRectTransform;
}

bool UISafeArea::SafeAreaControlEnabled() const {
    return DebugSafeAreaIsOn || !(PlatformHelper::IsStandaloneDefine || PlatformHelper::IsWsaStandalonePlatform());
}

void UISafeArea::Initialize() {
    if (std::exchange(_initialized, true)) return;
    RectTransformExtensions::Expand(Rectangle());
}

void UISafeArea::OnCreate() {
    Initialize();
    // Where the control is off the element stays expanded over its parent, and nothing is
    // refreshed from here.
    SetEnabled(SafeAreaControlEnabled());
    if (!Enabled()) return;
    if (DebugSafeAreaIsOn) SwitchDebugSafeArea(true);
    Refresh();
}

void UISafeArea::OnFrame() {
    Refresh();
}

void UISafeArea::Refresh() {
    const Vector2 screen{float(Screen::Width()), float(Screen::Height())};
    const bool sizeChanged = !Maths::Nearly(screen.x, _lastScreenSize.x) || !Maths::Nearly(screen.y, _lastScreenSize.y);
    // The trial areas are measured from the screen's size, so they have to be rebuilt before
    // GetSafeArea reads the current one.
    if (DebugSafeAreaIsOn && sizeChanged) InitializeDebugSafeAreas(true);
    const Rect area = GetSafeArea();
    if (area == _lastSafeArea) return;
    _lastScreenSize = screen;
    ApplySafeArea(area);
    // Must follow ApplySafeArea: it works from the anchors just set, or expands the element again
    // while the settings are reverted.
    ApplySafeAreaIgnoreInternal();
    if (DebugSafeAreaIsOn || DebugSafeAreaLogging)
        zoLog::Debug(this, Format("ApplySafeArea -> safeArea: {0}, Screen.Size: {1}x{2}",
                                  DictionaryUtils::ToZoJson(ToValue(area)), Screen::Width(), Screen::Height()));
}

Rect UISafeArea::GetSafeArea() const {
    return DebugSafeAreaIsOn ? DebugSafeArea : Screen::SafeArea();
}

// Turns pixels into shares of the screen. An area of {160, 0, 800, 640} on 960 x 640 gives anchors
// from (1/6, 0) to (1, 1).
void UISafeArea::GetAnchors(const Rect& safeArea, Vector2& anchorMin, Vector2& anchorMax) const {
    const Vector2 screen{float(Screen::Width()), float(Screen::Height())};
    anchorMin = Vector2{safeArea.x, safeArea.y} / screen;
    anchorMax = Vector2{safeArea.x + safeArea.width, safeArea.y + safeArea.height} / screen;
}

void UISafeArea::ApplySafeArea(const Rect& area) {
    _lastSafeArea = area;
    Vector2 anchorMin, anchorMax;
    GetAnchors(area, anchorMin, anchorMax);
    Rectangle().SetAnchorMin(anchorMin);
    Rectangle().SetAnchorMax(anchorMax);
    RectTransformExtensions::SetOffsets(Rectangle(), 0, 0, 0, 0);
}

void UISafeArea::ApplySafeAreaIgnore(bool revertSafeAreaSettings) {
    // The wish is kept, so that later refreshes honour it too.
    _revertSafeAreaSettings = revertSafeAreaSettings;
    ApplySafeAreaIgnoreInternal();
}

void UISafeArea::SetReferenceResolutionToCanvasScaler() {
    if (notStandardReferenceResolution) return;
    if (CanvasScaler* scaler = GetSceneObject().GetComponentAbove<CanvasScaler>())
        scaler->SetReferenceResolution(ReferenceResolution *
                                       Vector2{ReferenceResolutionXScale, ReferenceResolutionYScale});
}

void UISafeArea::ApplySafeAreaIgnoreInternal() {
    if (!SafeAreaControlEnabled()) return;
    if (_revertSafeAreaSettings) {
        RectTransformExtensions::Expand(Rectangle());
        ReferenceResolutionXScale = ReferenceResolutionYScale = 1;
        return SetReferenceResolutionToCanvasScaler();
    }
    const Vector2 size = FormUtility::GetNormalizedScreenSize();
    // The safe size is divided by below. Without a usable size the scales and the canvas stay as
    // they were.
    if (!std::isfinite(size.x) || !std::isfinite(size.y) || Maths::Nearly(size.x, 0) || Maths::Nearly(size.y, 0))
        return zoLog::Error(this, "ApplySafeAreaIgnore -> no valid size");

    // The margins cut off at the bottom left and at the top right. With a size of 960 x 640 and a
    // left anchor of 1/6, lower is (160, 0) and safe is 800 x 640; the x scale becomes 960 / 800 =
    // 1.2, the y scale stays 1.
    const Vector2 lower = size * Rectangle().AnchorMin(), upper = size * (Vector2{1, 1} - Rectangle().AnchorMax());
    const Vector2 safe = size - lower - upper;
    ReferenceResolutionXScale = safe.x < ReferenceResolution.x ? ReferenceResolution.x / safe.x : 1;
    ReferenceResolutionYScale = safe.y < ReferenceResolution.y ? ReferenceResolution.y / safe.y : 1;
    SetReferenceResolutionToCanvasScaler();

    // A larger reference makes each canvas unit smaller, so the same margin takes more of them:
    // 160 * 1.2 = 192 units to the left.
    const float scale = std::max(ReferenceResolutionXScale, ReferenceResolutionYScale);
    for (UISafeAreaIgnore* item : GetSceneObject().GetComponentsBelow<UISafeAreaIgnore>(Search::WithInactive)) {
        if (!item->IsExpanded()) continue;
        item->Rectangle().SetOffsetMin(-(lower * scale));
        item->Rectangle().SetOffsetMax(upper * scale);
    }
}

void UISafeArea::SwitchDebugSafeArea(bool on) {
    DebugSafeAreaIsOn = on;
    // Fills the list if it is still empty; the remainder below would otherwise divide by zero.
    InitializeDebugSafeAreas(false);
    if (on) {
        // The index starts at -1, so the first call picks area 0, and after 7 comes 0 again.
        _safeAreaIndex = (_safeAreaIndex + 1) % int32_t(_debugSafeAreasList.size());
        DebugSafeArea = _debugSafeAreasList[_safeAreaIndex];
    } else {
        DebugSafeArea = {0, 0, float(Screen::Width()), float(Screen::Height())};
    }
}

void UISafeArea::InitializeDebugSafeAreas(bool force) {
    if (!_debugSafeAreasList.empty() && !force) return;
    const float w = float(Screen::Width()), h = float(Screen::Height());
    _debugSafeAreasList = {{80, 80, w - 100, h - 80},  {25, 0, w - 50, h},        {30, 90, w - 60, h - 90},
                           {0, 15, w - 50, h - 30},    {30, 80, w - 60, h - 100}, {50, 0, w - 50, h},
                           {60, 60, w - 120, h - 120}, {60, 90, w - 60, h - 140}};
    // The same entry is taken from the new list: on a screen that grows from 960 to 1060, area 0
    // widens from 860 to 960. At -1 none has been picked yet, and an area set by hand stays.
    if (force && DebugSafeAreaIsOn && _safeAreaIndex >= 0) DebugSafeArea = _debugSafeAreasList[_safeAreaIndex];
}

} // namespace orvanta
