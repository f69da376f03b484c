/*
 * Turns screen touches or the mouse into one list of touches, and that list into figures for
 * pinching, turning and two-finger scrolling. OnLateFrame drives it: it fills the list, works out
 * the gesture, and then drops the touches if a screenshot is under way or one of them is over the
 * interface. On a touch screen the figures stay at 0 until DecideGesture has settled what the
 * fingers do. The mouse has simpler rules and reuses the angle and distance fields as its memory.
 * The static calls at the end lock the control and the interface.
 */
#include "visuals/camera/TouchControl.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/values/MathUtil.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/ui/input/EventSystem.h"
#include "engine/ui/input/Input.h"
#include "render/quality/DeviceFeatures.h"
#include "ui/forms/UIScreenshoter.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraRotationControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

TouchControl::~TouchControl() = default;

static const Registered<TouchControl> registered;

// Ten degrees between the fingers are reported as about 15.7. DecideGesture divides this out again
// where it needs the real angle.
static constexpr float PinchTurnRatio = Maths::Pi / 2;
static constexpr float DecidingWay = 8; // pixels, of two fingers until it is clear what they do

static float DirectionOf(const Vector2& from, const Vector2& to) { // degrees, counter-clockwise from the x axis
    const Vector2 way = to - from;
    const float length = Length(way);
    // Two fingers on one spot have no direction and count as 0. The clamp keeps a rounding error
    // from taking acos out of its range.
    const float angle = length < 1e-15f ? 0 : std::acos(std::clamp(way.x / length, -1.0f, 1.0f)) * Maths::ToDegrees;
    // The arc cosine covers only 0 to 180, so ways that point down are mirrored: straight down
    // measures 90 and becomes 270.
    return way.y < 0 ? 360 - angle : angle;
}

static float ShortestTurn(float from, float to) {
    // From 350 to 10 this gives 20, and from 10 to 350 it gives 340 and then -20, so crossing the
    // x axis is no jump.
    const float turn = Maths::Repeat(to - from, 360);
    return turn > 180 ? turn - 360 : turn;
}

static TouchControl::Phase PhaseOf(TouchPhase phase) {
    switch (phase) {
    case TouchPhase::Began:
        return TouchControl::Phase::Began;
    case TouchPhase::Moved:
        return TouchControl::Phase::Moved;
    case TouchPhase::Stationary:
        return TouchControl::Phase::Idle;
    case TouchPhase::Ended:
    case TouchPhase::Canceled:
        return TouchControl::Phase::Ended;
    }
    return TouchControl::Phase::Null;
}

static float Wheel() {
    return Input::AxisValue("Mouse ScrollWheel");
}

std::string TouchControl::Info::ToString() const {
    return Format("[Info position=({0:F2}, {1:F2}),beganPosition=({2:F2}, {3:F2}),phase={4}]", position.x, position.y,
                  beganPosition.x, beganPosition.y, NameOf(phase));
}

Vector2 TouchControl::mousePosition() {
    return Input::MousePosition();
}

void TouchControl::OnLateFrame() {
    // The updates overwrite TouchActive, so the old value is kept to notice the frame in which the
    // last touch goes.
    const bool wasActive = TouchActive;
    if (PlatformHelper::IsInputMouseControllable()) {
        UpdateMouseTouches();
        UpdateMouseGestures();
    } else {
        UpdateScreenTouches();
        UpdateTwoFingerGestures();
    }
    if (Input::AnyKey() || !Input::Typing().empty()) lastTouchTime = Time::Real(); // Whoever types is there, too.
    // This must stand before the block that clears the list, or that clearing would reset the flag
    // at once. As it is, the flag holds until the fingers are gone.
    if (Touches.empty()) FirstTouchOnGUI = false;
    if (UIScreenshoter::ScreenshotCounter > 0 || (!Touches.empty() && IsPointerOverGUI())) {
        FirstTouchOnGUI = true;
        Touches.clear();
        // Two fingers that stay down count as a new pair in the next frame, so they are not
        // compared with stale positions.
        _twoTouches = false;
    }
    if (wasActive && !TouchActive) TouchEnded();
}

// ---- Fingers

void TouchControl::UpdateScreenTouches() {
    const std::span<const Touch> touches = Input::Touches();
    TouchActive = !touches.empty();
    // Zero means that no time was stored yet, so the first frame counts as a touch.
    if (TouchActive || lastTouchTime == 0) lastTouchTime = Time::Real();
    Touches.clear();
    for (const Touch& touch : touches) {
        if (touch.Phase == TouchPhase::Canceled) continue; // It taps nothing.
        const Vector2 began = touch.Phase == TouchPhase::Began ? touch.Position : Vector2{};
        Touches.emplace_back(touch.FingerId,
                             Info{touch.Position, began, PhaseOf(touch.Phase), touch.Pressure, touch.MaxPressure});
    }
}

void TouchControl::UpdateTwoFingerGestures() {
    _pinchDistanceDelta = _pinchDistance = _turnAngleDelta = _turnAngle = _twoFingerScroll = 0;
    // The exchange returns the last frame's state, so past the next line isNew means that the pair
    // has just formed.
    const bool isNew = !std::exchange(_twoTouches, Touches.size() == 2);
    if (!_twoTouches) return;
    const Info &first = Touches[0].second, &second = Touches[1].second;
    const float distance = Length(first.position - second.position);
    const float angle = DirectionOf(first.position, second.position);
    // One finger can replace another while the count stays at two. The Began phase shows this, and
    // without the check the swap would look like a sudden pinch or turn.
    if (isNew || first.phase == Phase::Began || second.phase == Phase::Began) {
        _gestureDecided = _twoFingersScrollEnabled = false;
        _prevDistance = distance;
        _prevAngle = angle;
        _prevTouch1 = first.position;
        _prevTouch2 = second.position;
    }
    // The previous positions move on only once the gesture is decided, so until then these ways
    // add up over frames. At 3 pixels a frame, a least way of 8 is reached in the third.
    const Vector2 way1 = first.position - _prevTouch1, way2 = second.position - _prevTouch2;
    _pinchDistance = distance;
    _pinchDistanceDelta = distance - _prevDistance;
    _turnAngle = angle;
    _turnAngleDelta = ShortestTurn(_prevAngle, angle) * PinchTurnRatio;
    _gestureDecided = _gestureDecided || DecideGesture(way1, way2);
    if (!_gestureDecided || _twoFingersScrollEnabled) _turnAngleDelta = _pinchDistanceDelta = 0;
    // What they do until then counts as soon as it is decided.
    if (!_gestureDecided) return;
    if (_twoFingersScrollEnabled) {
        // The finger that moved further counts: 3 and 5 give 5. If one stood still while the other
        // moved by 4, the result is halved to 2.
        _twoFingerScroll = std::abs(way1.y) < std::abs(way2.y) ? way2.y : way1.y;
        // Slow fingers move by turns on a fast screen.
        if (way1.y == 0 || way2.y == 0) _twoFingerScroll /= 2;
    }
    // What is less than a pixel in this frame adds up.
    if (std::abs(_pinchDistanceDelta) < 1)
        _pinchDistanceDelta = 0;
    else
        _prevDistance = distance;
    _prevAngle = angle;
    _prevTouch1 = first.position;
    _prevTouch2 = second.position;
}

// Fingers tremble, and in a frame of a fast screen slow ones hardly move. So their first few pixels tell what they do,
// however many frames these take: level fingers that go up or down together tilt, others turn or pinch.
bool TouchControl::DecideGesture(const Vector2& first, const Vector2& second) {
    const GameCamera* rig = StaticDependenciesHolder::GameCamera.Get();
    // Without a view control there are no limits to judge by, so the gesture counts as decided and
    // is not a scroll.
    if (!rig || !rig->ViewControl()) return true;
    const float pinch = std::abs(_pinchDistanceDelta), turn = std::abs(_turnAngleDelta);
    const bool isWheel = Input::IsMadeUp(Touches[0].first) && pinch >= rig->HeightControl()->heightMinForce;
    // At 400 dpi the fingers must move 20 pixels; at 160 dpi and below the fixed 8 apply.
    const float least = std::max(DecidingWay, DeviceFeatures::ScreenDpi() / 20);
    // A wheel is decided at once, without the least way. For fingers this returns false, and they
    // go on collecting.
    if (isWheel || std::max(Length(first), Length(second)) < least) return isWheel;

    const float deviation = rig->ViewControl()->verticalDeviation;
    // The order of the two fingers is open, so both 0 and 180 are level. With a deviation of 20
    // the angles 345, 10 and 190 pass, and 90 does not.
    const bool level = _turnAngle > 360 - deviation || _turnAngle < deviation || std::abs(_turnAngle - 180) < deviation;
    const bool vertical = std::abs(first.x) < std::abs(first.y) && std::abs(second.x) < std::abs(second.y);
    // For fingers that go the same way, more is the longer of the two ways. The shorter must be at
    // least half of it: 6 and 10 pass, 4 and 10 do not.
    const float less = std::min(std::abs(first.y), std::abs(second.y)), more = std::abs(first.y + second.y) - less;
    _twoFingersScrollEnabled = level && vertical && (first.y >= 0) == (second.y >= 0) && less >= more / 2;
    if (_twoFingersScrollEnabled) return true;

    // Both sides are in pixels here, as the turn becomes the length of an arc. With 200 pixels
    // between the fingers, 5 degrees make about 17.5 pixels and win over a pinch of 10.
    const bool turns = turn / PinchTurnRatio * Maths::ToRadians * _pinchDistance > pinch;
    (turns ? _pinchDistanceDelta : _turnAngleDelta) = 0;
    // Below its least force the gesture stays undecided, and the next frame judges the grown ways
    // afresh.
    return turns ? turn >= rig->RotationControl()->rotateMinForce : pinch >= rig->HeightControl()->heightMinForce;
}

bool TouchControl::FingersAreApart(float pixels) const {
    // The mouse's two fingers share one spot, so measuring them would give 0.
    if (PlatformHelper::IsInputMouseControllable()) return true;
    return SecondTouch() &&
           Length(Touches[0].second.position - Touches[1].second.position) >= pixels * GameCamera::GetDPIRatio();
}

// ---- The mouse: its left button is one finger, its right one or its wheel are two on the same spot

void TouchControl::UpdateMouseTouches() {
    leftMouseButton = Input::MouseButton(0);
    rightMouseButton = (Input::MouseButton(1) || Wheel() != 0) && !IgnoreRightMouseForTutorial;
    TouchActive = leftMouseButton || rightMouseButton;
    if (TouchActive || lastTouchTime == 0) lastTouchTime = Time::Real();
    // Either button or the wheel holds the first finger, so the right button alone already makes a
    // pair.
    UpdateMouseTouch(0, TouchActive);
    UpdateMouseTouch(1, rightMouseButton);
}

void TouchControl::UpdateMouseTouch(int32_t key, bool held) {
    const Vector2 mouse = mousePosition();
    const auto found =
        std::find_if(Touches.begin(), Touches.end(), [key](const Entry& one) { return one.first == key; });
    if (found == Touches.end()) {
        if (held) Touches.emplace_back(key, Info{mouse, mouse, Phase::Began});
        return;
    }
    Info& touch = found->second;
    // A release is seen as Ended for one update, and the next one erases the touch if it is still
    // not held.
    if (!held && touch.phase == Phase::Ended) return void(Touches.erase(found));
    touch.phase = !held ? Phase::Ended : touch.position == mouse ? Phase::Idle : Phase::Moved;
    touch.position = mouse;
}

// Here the angle and the distance remember where the mouse was.
void TouchControl::UpdateMouseGestures() {
    const Vector2 mouse = mousePosition();
    const bool two = Touches.size() == 2;
    // The x is kept in _turnAngle and the y in _pinchDistance.
    const Vector2 way = mouse - Vector2{_turnAngle, _pinchDistance};
    _gestureDecided = two && (_gestureDecided || Length(way) >= DecidingWay);
    _twoFingerScroll = _gestureDecided ? way.y : 0;
    _turnAngleDelta = _gestureDecided ? way.x * 0.5f : 0;
    // The wheel needs no decision, so it pinches in the very frame in which it turns: 0.1 gives
    // 50.
    _pinchDistanceDelta = two ? Wheel() * 500 : 0;
    // The remembered spot stays put until the decision, so moves of 5 and then 4 pixels in one
    // direction make 9 and pass the limit of 8.
    if (two && !_gestureDecided) return;
    _pinchDistance = mouse.y;
    _turnAngle = mouse.x;
}

// ---- The interface

TouchControl* TouchControl::Unlocked() {
    // Null stands for both a missing control and a locked one, so the caller below does not lock
    // twice.
    TouchControl* control = isInstantinated() ? instance() : nullptr;
    return control && !control->_locked ? control : nullptr;
}

void TouchControl::LockTouchControlAndGUI(bool lockGui) {
    if (TouchControl* control = Unlocked()) control->Lock();
    if (lockGui && !StaticDependenciesHolder::UICamera->GuiLocked())
        StaticDependenciesHolder::UICamera->SetGuiLocked(true);
}

void TouchControl::UnlockTouchControlAndGUI() {
    if (isInstantinated()) instance()->Unlock();
    // The interface is unlocked even if the lock had left it out.
    StaticDependenciesHolder::UICamera->SetGuiLocked(false);
}

bool TouchControl::IsPointerOverGUI() {
    constexpr int32_t mouse = -1;
    const EventSystem* events = EventSystem::Current();
    return events &&
           (events->AnyTouchOver() || (PlatformHelper::IsInputMouseControllable() && events->IsPointerOver(mouse)));
}

bool TouchControl::IsPressingUI() {
    // A touch over the interface is a press in itself, while a mouse may only hover there, so its
    // left button must be down.
    return (!PlatformHelper::IsInputMouseControllable() || Input::MouseButton(0)) && IsPointerOverGUI();
}

void TouchControl::SetGuiMinDragPixels(int32_t pixels) {
    if (EventSystem* events = EventSystem::Current()) events->SetDragThreshold(pixels);
}

void TouchControl::SetGuiDefaultMinDragPixels() {
    // A dpi of 0 only leads to this warning; the threshold below is computed from the figure that
    // DeviceFeatures gives.
    if (MathUtil::Approximately(Screen::Dpi(), 0))
        zoLog::Warn(this, Format("Screen.dpi is 0 !!! using default value: {0}", DpiHelper::DefaultScreenDpiValue));
    const int32_t pixels = Maths::ToInt(DeviceFeatures::ScreenDpi() / MIN_DRAG_POINT_DEFAULT_COEFF);
    SetGuiMinDragPixels(pixels);
    zoLog::Debug(this, Format("DPI = {0} default minDragPixels = {1}", DeviceFeatures::ScreenDpi(), pixels));
}

} // namespace orvanta
