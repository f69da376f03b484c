#pragma once

#include "engine/base/Describe.h"
#include "engine/scene/Component.h"

namespace orvanta {

class GameCamera;
class TouchControl;

// Pans the rig so that the ground stays under the finger, and tells what else one finger does: tap, drag, rest.
class CameraDragControl : public Component {
public:
    static constexpr float AUTO_TOUCH_DELAY = 0.2f, KeyboardDragDelta = 100, PressedDelta = 0.001f;

    ~CameraDragControl() override;
    void OnCreate() override;
    void OnFrame() override;

    // Counts pixels. A tap moves less, a drag more.
    float minDragPoint = 0;
    bool DoubleClickEnabled = true;
    float doubleTouchMaxTime = 0.3f;
    // A held finger goes on tapping.
    bool AutoTouchEnabled = false;
    // It is the share of the way to the finger, per second.
    float DragLerpSpeed = 10;
    bool DragLerpDisabled = false, CameraDragEnabled = true;

    // Points lie on the ground; the number beside a ray is how far that is.
    static inline Event<bool> OnDragEvent;
    Event<> OnAnyTouchCallback, OnTouchEndedCallback, OnAnyTouchEndedCallback;
    Event<const Ray&, float> OnTouchCallback, OnTouchWithRayParamCallback, OnTouchDownWithRayParamCallback;
    Event<const Vector3&> OnTouchDownCallback, OnDragCallback, OnPreStationaryCallback, OnStationaryCallback;
    Event<const Vector3&> OnAutoTouchCallback, OnMouseMoveCallback;
    Event<const Ray&> OnMouseMoveRayCallback;

    Vector3 Position() const;
    // The camera is there at once.
    void SetPosition(const Vector3& position);
    void SetPositionWithinLimit(Vector3 target);
    void SetDragTarget(const Vector3& newTarget) { _dragTarget = newTarget; }
    void ResetDragTarget() { _dragTarget = Position(); }
    const Vector3& DefaultPosition() const { return _defaultPosition; }
    void CameraToDefaultPosition();

    // Gestures clear it, and tools while they drag an object.
    bool CameraDrag() const { return _cameraDrag; }
    void SetCameraDrag(bool allowed) { _cameraDrag = allowed; }
    bool Dragging() const { return _dragging; }
    void SetDragging(bool dragging);
    // It looks back to when the first finger came down.
    bool RotationZoomingOrScrollingHappened() const;

    void UpdateMinDragPoint(int32_t minDrag);
    void SetDefaultMinDragPoint();
    Ray GetRayFromScreenPoint(const Vector2& pos) const;
    Vector3 GroundPointUnder(const Vector2& pos) const;
    // It acts as if a touch had ended on this point of the world.
    void TouchWithRay(const Vector3& touchPosition);

private:
    struct Aim {
        Ray ray;
        float distance = 0;
        Vector3 point;
    };

    Aim AimAt(const Vector2& pos) const;
    bool CheckKeyboardInput();
    void ControlMouseMove();
    void CheckTouchInput(const TouchControl& touches);
    void BeginTouch(int32_t fingerId, const Vector2& pos, bool gesture);
    void EndTouch(const Vector2& pos, bool beganOnGui);
    void RestTouch(const Vector3& point);
    void MoveTouch(const Vector2& pos, bool gesture, bool beganOnGui);
    void Pan(const Vector3& point);
    void FollowDragTarget(int32_t touchCount);

    Handle<GameCamera> _rig;
    int32_t _lastTouchId = -1;
    bool _idleEventHappened = false, _preIdleDelayHappened = false, _touchHappened = false, _autoTouch = false;
    bool _dragging = false, _dragEnabled = false, _cameraDrag = true, _anyTouchHappened = false;
    // They tell when the waits began, and are 0 when they have not.
    float _idleTimer = 0, _autoTouchTimer = 0;
    Vector2 _cachedTouchHit;
    Vector3 _cachedRaycastPoint;
    Vector3 _dragTarget, _defaultPosition;
    std::optional<Vector2> _lastMousePosition;

    BOOST_DESCRIBE_CLASS(CameraDragControl, (Component),
                         (DoubleClickEnabled, doubleTouchMaxTime, AutoTouchEnabled, DragLerpSpeed, CameraDragEnabled),
                         (), ())
};

} // namespace orvanta
