/*
 * Points a captioned arrow at a place in the interface or on the map, and can cover the screen
 * around a rectangle with blocking images. Nothing here follows a target by itself: each call of
 * SetTargetWorldPosition moves the arrow one step. PointToSavedObjectWithMaxOffset places it
 * instead for an object kept by SaveObj that lies outside a central box. Both write the anchors
 * and rotation of rootLayout, so the later call wins. Enabling starts the fade-in, disabling
 * cancels it, and both fire a signal.
 */
#include "ui/story/UIFormCursorMarker.h"

#include "app/signals/ScreenSignals.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "tools/story/ArrowData.h"
#include "ui/text/ZoText.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<UIFormCursorMarker> registered;

constexpr float RotationSpeed = 10, PositionSpeed = 10; // a second
constexpr Vector2 Middle{0.5f, 0.5f};

// The arrow of the template points down.
static Quaternion RotationOf(CursorMarkerDirection direction) {
    const float degrees = direction == CursorMarkerDirection::North  ? 180
                          : direction == CursorMarkerDirection::East ? 90
                          : direction == CursorMarkerDirection::West ? 270
                                                                     : 0;
    return AngleAxis(degrees, {0, 0, 1});
}

// Set here because the header only forward-declares the enum, so South has no name there.
UIFormCursorMarker::UIFormCursorMarker() : _direction(CursorMarkerDirection::South) {}
UIFormCursorMarker::~UIFormCursorMarker() = default;

void UIFormCursorMarker::OnEnable() {
    UIForm::OnEnable();
    FadeIn(_fade.Restart({DestroyToken()})).Forget();
    TellEnabled(true);
}

void UIFormCursorMarker::OnDisable() {
    UIForm::OnDisable();
    HideArrow();
    TellEnabled(false);
}

void UIFormCursorMarker::TellEnabled(bool enabled) {
    if (SignalBus* signals = Holder::Signals.Get())
        signals->Fire(OnClickableItemEnabledChangedSignal{.Sender = this, .Enabled = enabled});
}

Task<> UIFormCursorMarker::FadeIn(CancellationToken token) {
    RootCanvasGroup->SetAlpha(0);
    if (_showDelay > 0) co_await Frame::Delay(_showDelay, TimeKind::Real, token);
    // A duration of 0 skips the loop, and with it the division by that duration.
    for (float time = 0; time < _showDuration; time += Time::UnscaledDelta()) {
        RootCanvasGroup->SetAlpha(_showAnimationCurve.Evaluate(time / _showDuration));
        co_await Frame::Next(token);
    }
    // The last step of the loop stays short of the curve's end, so full opacity is set explicitly.
    RootCanvasGroup->SetAlpha(1);
}

void UIFormCursorMarker::HideArrow() {
    // Cancelled before the alpha is cleared, or a fade still running would raise it again on a
    // later frame.
    _fade.Cancel();
    if (RootCanvasGroup) RootCanvasGroup->SetAlpha(0);
}

void UIFormCursorMarker::SetArrowActive(bool active) {
    SetShown(Arrow, active);
}

// ---- Pointing

void UIFormCursorMarker::SetTargetWorldPosition(Vector3 position, CursorMarkerDirection direction, bool directUI,
                                                Vector2 arrowTextPosition, bool arrowRaycastTarget) {
    // Compared with the previous target, so this must run before ResetTarget clears it and the new
    // one is stored.
    const bool glides = IsNear(position, direction, directUI);
    if (!glides) ResetTarget();
    _targetPosition = position;
    _directUI = directUI;
    _direction = direction;
    Follow(glides ? Time::UnscaledDelta() : 1);
    Text->SetText(ArrowText);
    SetShown(Text, !ArrowText.empty()); // Its plate goes with it.
    Text->Rectangle().SetAnchoredPosition(arrowTextPosition);
    RootCanvasGroup->SetUsable(arrowRaycastTarget);
}

bool UIFormCursorMarker::IsNear(const Vector3& position, CursorMarkerDirection direction, bool directUI) const {
    if (!_targetPosition || _directUI != directUI || _direction != direction) return false;
    // Interface positions and map positions have different scales. In the interface, a target that
    // goes from x 100 to 115 is near, and one that goes to 125 is not. The comparison is with the
    // last target, not with the arrow, so a target that moves in small steps keeps gliding. Depth
    // is ignored.
    const float tolerance = directUI ? 20 : 0.5f;
    return std::abs(position.x - _targetPosition->x) <= tolerance &&
           std::abs(position.y - _targetPosition->y) <= tolerance;
}

void UIFormCursorMarker::ResetTarget() {
    _targetPosition.reset();
    rootLayout->SetAnchoredPosition({});
    rootLayout->SetAnchorMin({0, 0});
    rootLayout->SetAnchorMax({1, 1});
    Text->Rectangle().SetAnchoredPosition({});
}

// Needs _targetPosition to be set, as it is read unchecked. Only the interface branch moves
// gradually; on the map the anchors go straight to the viewport point and just the turn is
// smoothed.
void UIFormCursorMarker::Follow(float seconds) {
    if (_directUI) {
        // Each canvas stands at a depth of its own, so only the place in the picture counts.
        const Vector3 now = rootLayout->Position(), target{_targetPosition->x, _targetPosition->y, now.z};
        rootLayout->SetPosition(Lerp(now, target, seconds * PositionSpeed));
    } else if (const Camera* camera = Holder::GameCamera->MainCamera()) {
        const Vector3 place = camera->WorldToViewport(*_targetPosition);
        rootLayout->SetAnchorMin({place.x, place.y});
        rootLayout->SetAnchorMax({place.x, place.y});
    }
    Turn(RotationOf(_direction), seconds * RotationSpeed);
}

void UIFormCursorMarker::Turn(const Quaternion& rotation, float share) {
    rootLayout->SetLocalRotation(Slerp(rootLayout->LocalRotation(), rotation, share));
    Text->GetTransform().SetLocalRotation(Inverse(rootLayout->LocalRotation())); // The caption stays upright.
}

bool UIFormCursorMarker::PointToSavedObjectWithMaxOffset(float maxX, float maxY) {
    constexpr Vector3 aboveCamera{0, 20, 0};
    Camera* camera = Holder::GameCamera->MainCamera();
    if (!_savedObj || !camera) return false;
    const Vector3 target = _savedObj->GetTransform().Position();
    Vector3 seen = camera->WorldToViewport(target);
    // A point behind the camera projects mirrored, which would send the arrow to the wrong side.
    // The camera is lifted only for this one projection and put back at once.
    if (seen.z <= 0) { // What lies behind the player is in front of an eye above him.
        Transform& eye = camera->GetTransform();
        const Vector3 home = eye.Position();
        eye.SetPosition(home + aboveCamera);
        seen = camera->WorldToViewport(target);
        eye.SetPosition(home);
    }
    const Vector2 way = Vector2{seen.x, seen.y} - Middle;
    // The arrow is left untouched here, so the caller can aim it at the object in the usual way.
    if (std::abs(way.x) <= maxX && std::abs(way.y) <= maxY) return false;
    const float length = Length(way);
    const Vector2 unit = length > 0.00001f ? way / length : Vector2();
    // The place lies on an ellipse with half axes maxX and maxY. With 0.4 and 0.3, an object seen
    // at (1.1, 1.3) gives way (0.6, 0.8), length 1, and the place (0.74, 0.74).
    const Vector2 place = Middle + Vector2{unit.x * maxX, unit.y * maxY};
    rootLayout->SetAnchorMin(place);
    rootLayout->SetAnchorMax(place);
    // Zero degrees is down, hence the negated y: right gives atan2(1, 0) = 90 and up gives
    // atan2(0, -1) = 180, the same angles as in RotationOf.
    Turn(AngleAxis(std::atan2(unit.x, -unit.y) * Maths::ToDegrees, {0, 0, 1}), 1);
    return true;
}

// ---- Keeping the player to it

void UIFormCursorMarker::SetBlockRaycastActive(bool active) {
    SetShown(_fullScreenButton, active);
}

void UIFormCursorMarker::SetBlockUIRectsActive(bool active) {
    for (const Handle<Image>& image : _blockUIImages) SetShown(image, active);
}

void UIFormCursorMarker::SetBlockUIAlpha(float alpha) {
    for (const Handle<Image>& image : _blockUIImages) image->SetColor({0, 0, 0, alpha});
}

void UIFormCursorMarker::UpdateBlockUIRects(std::span<const Vector3, 4> corners) {
    // Corners 0 and 2 must be the lower left and the upper right one; the other two are not read.
    const Vector3 low = Rectangle().ToLocalPoint(corners[0]), high = Rectangle().ToLocalPoint(corners[2]);
    const Rect all = Rectangle().LocalRect();
    const float fromLeft = low.x - all.x, fromRight = all.x + all.width - high.x;
    const float fromBottom = low.y - all.y, fromTop = all.y + all.height - high.y;
    // In a 100 by 100 area with a hole from (20, 30) to (60, 70), the sizes are 20x70, 80x30,
    // 40x70, 60x30, and 40x40 for the hole. Each strip runs from one corner of the area up to the
    // next strip, so the four can cover all around the hole without overlapping, which would show
    // as darker patches.
    const Vector2 sizes[] = {{fromLeft, all.height - fromBottom},
                             {all.width - fromLeft, fromTop},
                             {fromRight, all.height - fromTop},
                             {all.width - fromRight, fromBottom},
                             {high.x - low.x, high.y - low.y}};
    for (size_t i = 0; i < std::size(sizes) && i < _blockUIImages.size(); ++i)
        _blockUIImages[i]->Rectangle().SetSizeDelta(sizes[i]);
    // Only with all five images is the last one the cover of the hole; with four it is a strip
    // that must not be moved. In the example it goes to (20, 30 - 100 = -70), counted from the top
    // left.
    if (_blockUIImages.size() == std::size(sizes))
        _blockUIImages.back()->Rectangle().SetAnchoredPosition({fromLeft, fromBottom - all.height});
}

} // namespace orvanta
