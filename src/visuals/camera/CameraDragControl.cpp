/*
 * Moves the map camera by finger, mouse or keys, and sorts the touches of a single finger into
 * taps, holds and drags. CheckTouchInput sends a lone finger through BeginTouch and then, by its
 * phase, to RestTouch, MoveTouch or EndTouch. A drag does not move the camera itself: Pan shifts
 * _dragTarget, and FollowDragTarget brings the camera there within the limits. _cachedRaycastPoint
 * is the ground point the finger holds, and it has to be corrected whenever the camera glides.
 */
#include "visuals/camera/CameraDragControl.h"

#include "app/root/AppViews.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/values/Int2.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/input/Input.h"
#include "platform/device/iOSForceTouchSingleton.h"
#include "render/quality/DeviceFeatures.h"
#include "ui/forms/UIFormManager.h"
#include "ui/text/InputProxy.h"
#include "views/map/SeenObject.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraLimitControl.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/CameraRotationControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

static const Registered<CameraDragControl> registered;

CameraDragControl::~CameraDragControl() = default;

void CameraDragControl::OnCreate() {
    _rig = GetComponent<GameCamera>();
    _defaultPosition = Position();
    ResetDragTarget();
    SetDefaultMinDragPoint();
}

Vector3 CameraDragControl::Position() const {
    return GetTransform().Position();
}

void CameraDragControl::SetPosition(const Vector3& position) {
    // The target moves along, otherwise FollowDragTarget would pull the camera back to the old
    // one.
    _dragTarget = position;
    GetTransform().SetPosition(position);
}

void CameraDragControl::SetPositionWithinLimit(Vector3 target) {
    _rig->LimitControl()->UpdateLimits(target);
    SetPosition(target);
}

void CameraDragControl::CameraToDefaultPosition() {
    _rig->HeightControl()->CameraToDefaultHeight();
    _rig->ViewControl()->CameraToDefaultAngle();
    SetPosition(_defaultPosition);
    _rig->RotationControl()->CameraToDefaultRotation();
}

void CameraDragControl::SetDragging(bool dragging) {
    // Handlers hear only changes, so callers may repeat the same state each frame.
    if (std::exchange(_dragging, dragging) != dragging) OnDragEvent(dragging);
}

bool CameraDragControl::RotationZoomingOrScrollingHappened() const {
    return _rig->RotationControl()->rotating_happened || _rig->HeightControl()->zooming_happened ||
           _rig->ViewControl()->scrolling_happened;
}

void CameraDragControl::ForgetGestures() {
    _rig->RotationControl()->rotating_happened = _rig->HeightControl()->zooming_happened =
        _rig->ViewControl()->scrolling_happened = false;
    SetDragging(false);
    // No finger is remembered, so the next lone one goes through BeginTouch.
    _lastTouchId = -1;
}

void CameraDragControl::UpdateMinDragPoint(int32_t minDrag) {
    minDragPoint = float(minDrag);
    zoLog::Debug(this, Format("minDragPoint updated. new value is {0}", minDragPoint));
}

void CameraDragControl::SetDefaultMinDragPoint() {
    // The threshold is in pixels and grows with the DPI, so a finger travels about the same
    // physical way on each screen before it drags.
    minDragPoint = DeviceFeatures::ScreenDpi() / TouchControl::MIN_DRAG_POINT_DEFAULT_COEFF;
    zoLog::Debug(this, Format("DPI = {0}, minDragPoint = {1}", DeviceFeatures::ScreenDpi(), minDragPoint));
}

Ray CameraDragControl::GetRayFromScreenPoint(const Vector2& pos) const {
    return _rig->MainCamera()->ScreenToRay(pos);
}

CameraDragControl::Aim CameraDragControl::AimAt(const Vector2& pos) const {
    const Ray ray = GetRayFromScreenPoint(pos);
    const float distance = Meet(ray, GameCamera::GroundPlane());
    return {ray, distance, ray.origin + ray.direction * distance};
}

Vector3 CameraDragControl::GroundPointUnder(const Vector2& pos) const {
    return AimAt(pos).point;
}

// Takes a world point through its pixel to a ray, so that handlers get the same arguments as from
// a finger.
void CameraDragControl::TouchWithRay(const Vector3& touchPosition) {
    const Vector3 pixel = _rig->MainCamera()->WorldToScreen(touchPosition);
    const Aim aim = AimAt({pixel.x, pixel.y});
    OnTouchWithRayParamCallback(aim.ray, aim.distance);
}

void CameraDragControl::OnFrame() {
    const TouchControl* touches = TouchControl::Unlocked();
    // This also halts the glide towards _dragTarget, not just the input.
    if (!touches || _rig->IsQuitting()) return;
    if (!PlatformHelper::IsMobilePlatform()) {
        // A click comes here a frame later than the button: the keys wait for it.
        if (touches->TouchCount() != 1 && CheckKeyboardInput()) return;
        // Reached only when the keys did not take the frame; CheckKeyboardInput makes this call
        // itself when they do.
        ControlMouseMove();
    }
    CheckTouchInput(*touches);
}

// ---- Keys and mouse

// The keys are for the map alone, and rest while the mouse does something: a click must not be lost.
static bool MapHearsKeys() {
    const UIFormManager* forms = StaticDependenciesHolder::UIFormManager.Get();
    const bool isCovered = InputProxy::AnyInputIsActive() || (forms && forms->ModalFormIsOpened());
    return Input::AnyKey() && !isCovered && !Input::MouseButton(0) && !Input::MouseButton(1);
}

bool CameraDragControl::CheckKeyboardInput() {
    if (!MapHearsKeys()) return false;
    const Vector3 axes{Input::AxisValue("Horizontal"), Input::AxisValue("Vertical"), 0};
    if (std::abs(axes.x) <= PressedDelta && std::abs(axes.y) <= PressedDelta) return false;

    const Camera& camera = *_rig->MainCamera();
    // The step is made in pixels and turned back into the world, so a key moves the view along the
    // screen's axes however the camera is turned. The zero z of axes keeps the depth.
    const Vector3 pixel = camera.WorldToScreen(Position()) + axes * KeyboardDragDelta;
    _cachedTouchHit = {pixel.x, pixel.y};
    _dragTarget = camera.ScreenToWorld(pixel);
    // At 0.02 seconds a frame the factor is 0.14, so the camera covers 14% of the way. What
    // remains in _dragTarget lets it glide on after the key is released.
    Vector3 position = Lerp(Position(), _dragTarget, _rig->realDeltaTime() * 7);
    position.y = 0;
    _rig->LimitControl()->UpdateLimits(position);
    GetTransform().SetPosition(position);
    _cachedRaycastPoint = position;
    ControlMouseMove();
    OnDragCallback(position);
    return true;
}

void CameraDragControl::ControlMouseMove() {
    if (!ConfigConstants::mouse_move_control) return;
    const Vector2 mouse = Input::MousePosition();
    // The first call has no earlier position to compare with and only stores one.
    if (_lastMousePosition && *_lastMousePosition != mouse) {
        const Aim aim = AimAt(mouse);
        OnMouseMoveRayCallback(aim.ray);
        OnMouseMoveCallback(aim.point);
    }
    _lastMousePosition = mouse;
}

// ---- One finger

void CameraDragControl::CheckTouchInput(const TouchControl& touches) {
    using Phase = TouchControl::Phase;
    // These are copies, since a handler may lock the camera, which empties the table.
    const int32_t count = touches.TouchCount();
    // Without a finger a default entry stands in, so the missing first touch is not dereferenced.
    const auto [fingerId, touch] = count > 0 ? *touches.FirstTouch() : TouchControl::Entry();
    if (touch.phase == Phase::Began) OnAnyTouchCallback();
    if (count > 0) _anyTouchHappened = true;
    // A finger that comes alone begins anew, also when a slow frame has not shown the moment before it without any.
    if (count == 1 && touch.phase == Phase::Began) ForgetGestures();
    // Read after ForgetGestures, so a new finger does not inherit the last one's zoom or rotation.
    const bool gesture = RotationZoomingOrScrollingHappened();

    if (count == 1) {
        // When one of two fingers lifts, the other also begins here, which sets a new anchor and
        // keeps the map from jumping.
        if (fingerId != _lastTouchId) BeginTouch(fingerId, touch.position, gesture);
        // A slow frame brings the last of its way with the release.
        const bool moved = std::exchange(_lastTouchPosition, touch.position) != touch.position;
        if (moved && touch.phase == Phase::Ended) MoveTouch(touch.position, gesture, touches.FirstTouchOnGUI);
        // Worked out after the MoveTouch above, which may just have started a drag; such a release
        // must not count as a tap.
        const bool undecided = !gesture && !_dragging;
        if (touch.phase == Phase::Ended && undecided) EndTouch(touch.position, touches.FirstTouchOnGUI);
        if (touch.phase == Phase::Idle && undecided) RestTouch(GroundPointUnder(touch.position));
        if (touch.phase == Phase::Moved) MoveTouch(touch.position, gesture, touches.FirstTouchOnGUI);
        if (touch.phase == Phase::Ended) OnAnyTouchEndedCallback();
    } else {
        SetDragging(false);
        _lastTouchId = -1;
    }
    // None of these holds while a lone finger simply rests, so _preIdleDelayHappened stays set and
    // OnPreStationaryCallback is not repeated.
    if (_anyTouchHappened && (gesture || count == 0 || _dragging || _autoTouch || _idleEventHappened || _touchHappened))
        _anyTouchHappened = _preIdleDelayHappened = false;
    // Runs without fingers too, so the camera finishes its glide after the release.
    FollowDragTarget(count);
}

void CameraDragControl::BeginTouch(int32_t fingerId, const Vector2& pos, bool gesture) {
    _idleEventHappened = _touchHappened = _autoTouch = _dragEnabled = false;
    _idleTimer = _autoTouchTimer = 0;
    _lastTouchId = fingerId;
    _cachedTouchHit = pos;
    const Aim aim = AimAt(pos);
    _cachedRaycastPoint = aim.point;
    // The anchors above are set even during a gesture; only the callbacks are left out. The ray
    // callback too depends on OnTouchDownCallback having handlers.
    if (gesture || !OnTouchDownCallback.HasHandlers()) return;
    OnTouchDownWithRayParamCallback(aim.ray, aim.distance);
    OnTouchDownCallback(aim.point);
}

// A building or an asteroid; none: open ground
static const void* FindTarget(const Ray& ray) {
    const AppViews* views = StaticDependenciesHolder::AppViews.Get();
    const MapView* view = views ? views->GetCurrentMapView() : nullptr;
    // A map object wins over a selectable one on the same ray.
    if (const MapObject* seen = view ? SeenObject::On(ray, *view).Object : nullptr) return seen;
    const std::vector<ISelectableSceneObject*> selectable = CameraRaycastControl::CastSelectable(ray);
    return selectable.empty() ? nullptr : selectable.front();
}

static Int2 CellAt(const Vector3& point) {
    return Int2::CreateFromFloat(point.x, point.z, /*specialRound=*/true);
}

// The second of a double tap would undo what the first has done, or reach what has come under the finger since the view
// has gone on. Quick taps on neighbours are two, and in a battle each tap counts.
bool CameraDragControl::RepeatsTap(const Vector2& pos, const Aim& aim) {
    // One record serves all cameras, hence the comparison with this one below.
    static struct {
        Handle<CameraDragControl> Camera;
        Vector2 Position;
        Int2 Cell;
        const void* Target = nullptr;
        float Time = 0; // real seconds
    } last;
    const float now = Time::Real();
    const Int2 cell = CellAt(aim.point);
    const void* target = FindTarget(aim.ray);
    const float way = Length(pos - last.Position);
    // With minDragPoint at 30, less than 10 pixels apart is the same tap. From there to 60 it
    // takes the same cell, the same target or a view that has moved under the last point; from 60
    // on it is a new tap.
    const bool isSame = way < minDragPoint / 3 || // No finger comes down twice on one point.
                        cell == last.Cell || (target && target == last.Target) ||
                        CellAt(AimAt(last.Position).point) != last.Cell;
    const bool repeats = DoubleClickEnabled && last.Camera == this && now - last.Time < doubleTouchMaxTime &&
                         way < 2 * minDragPoint && isSame;
    // A swallowed tap is not recorded, so the time runs from the last one that counted. With a
    // limit of 0.3 and taps at 0, 0.2 and 0.4 seconds, the second is dropped and the third counts.
    if (!repeats) last = {this, pos, cell, target, now};
    return repeats;
}

void CameraDragControl::EndTouch(const Vector2& pos, bool beganOnGui) {
    const Aim aim = AimAt(pos);
    _touchHappened = true;
    // Raised before the tap is judged, so it also comes for repeats and for releases too far away
    // to be a tap.
    OnTouchWithRayParamCallback(aim.ray, aim.distance);
    const Vector2 way = pos - _cachedTouchHit;
    // Each axis is checked alone: at a threshold of 30, a way of (29, 29) is still a tap and (30,
    // 0) is not.
    const bool isTap = OnTouchCallback.HasHandlers() && std::abs(way.x) < minDragPoint &&
                       std::abs(way.y) < minDragPoint && !beganOnGui;
    if (!isTap) return OnDragCallback(aim.point);
    if (RepeatsTap(pos, aim)) return;
    OnTouchCallback(aim.ray, aim.distance);
}

void CameraDragControl::RestTouch(const Vector3& point) {
    // A harder press shortens the waits.
    iOSForceTouchSingleton* force = iOSForceTouchSingleton::instance();
    if (!force) return;
    const float now = Time::FixedNow();
    // Zero means not started, here and for _idleTimer.
    if (_autoTouchTimer == 0) _autoTouchTimer = now;
    if (_idleEventHappened) {
        // The wait counts from the first resting frame, not from the stationary event. After each
        // automatic touch the timer is cleared, so a finger that stays down repeats it at this
        // interval.
        if (!AutoTouchEnabled || now - _autoTouchTimer < force->GetTouchSpeedUpDelay() + AUTO_TOUCH_DELAY) return;
        _autoTouch = true;
        OnAutoTouchCallback(point);
        _autoTouchTimer = 0;
        return;
    }
    if (_idleTimer == 0) _idleTimer = now;
    // Both delays count from _idleTimer. With 0.2 and 0.5 seconds the early callback comes at 0.2
    // and the stationary one at 0.5, and never both in one frame.
    if (!_preIdleDelayHappened && now - _idleTimer >= force->GetTouchPreIdleDelay()) {
        OnPreStationaryCallback(point);
        _preIdleDelayHappened = true;
        force->BroadcastForceTouchIfNeeded(point.x, point.y, point.z);
    } else if (now - _idleTimer >= force->GetTouchIdleDelay()) {
        _idleEventHappened = true;
        OnStationaryCallback(point);
        _idleTimer = 0;
    }
}

void CameraDragControl::MoveTouch(const Vector2& pos, bool gesture, bool beganOnGui) {
    // Movement starts the wait for the stationary event over.
    _idleTimer = 0;
    const Vector2 way = pos - _cachedTouchHit;
    // Once past the threshold it stays enabled until the next BeginTouch, so a finger that returns
    // to its start still drags.
    _dragEnabled = _dragEnabled || std::abs(way.x) > minDragPoint || std::abs(way.y) > minDragPoint;
    if (!_dragEnabled) return;

    const Vector3 point = GroundPointUnder(pos);
    if (gesture) return Pan(point);
    OnDragCallback(point);
    // A plain drag pans. After an automatic touch, or with _cameraDrag off, the moving finger
    // repeats that touch instead, at most once per AUTO_TOUCH_DELAY, unless it began on the GUI.
    if ((!_autoTouch && _cameraDrag) || beganOnGui) return Pan(point);
    if (Time::FixedNow() - _autoTouchTimer < AUTO_TOUCH_DELAY) return;
    OnAutoTouchCallback(point);
    _autoTouchTimer = Time::FixedNow();
}

void CameraDragControl::Pan(const Vector3& point) {
    if (!_cameraDrag) return;
    SetDragging(true);
    // If the ground under the finger goes from x = 10 to 12, the target moves by -2, which brings
    // the grabbed point back under the finger.
    _dragTarget += _cachedRaycastPoint - point;
    _cachedRaycastPoint = point;
}

void CameraDragControl::FollowDragTarget(int32_t touchCount) {
    if (!_cameraDrag || !CameraDragEnabled) return;
    const CameraLimitControl& limits = *_rig->LimitControl();
    limits.UpdateLimits(_dragTarget);
    // With two fingers down the target is still limited, but the camera does not glide.
    if (touchCount == 2) return;
    const Vector3 before = Position();
    Vector3 position =
        DragLerpDisabled ? _dragTarget : Lerp(before, _dragTarget, _rig->realDeltaTime() * DragLerpSpeed);
    position.y = 0;
    limits.UpdateLimits(position);
    // A still camera marks nothing as moved.
    if (SameBits(position, before)) return;
    GetTransform().SetPosition(position);
    // The same pixel now shows ground shifted by the camera's own step. After a pan from 10 to 12
    // and a full step of -2 the held point is 10 again; without this the next Pan would count the
    // camera's movement as the finger's.
    _cachedRaycastPoint += position - before;
}

} // namespace orvanta
