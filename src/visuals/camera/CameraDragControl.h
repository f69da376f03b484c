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

    float minDragPoint = 0; // pixels: a tap moves less, a drag more
    bool DoubleClickEnabled = true;
    float doubleTouchMaxTime = 0.3f;
    bool AutoTouchEnabled = false; // a held finger goes on tapping
    float DragLerpSpeed = 10;      // of the way to the finger, per second
    bool DragLerpDisabled = false, CameraDragEnabled = true;

    static inline Event<bool> OnDragEvent; // the camera began or ceased to be dragged
    Event<> OnAnyTouchCallback, OnTouchEndedCallback, OnAnyTouchEndedCallback;
    // Points lie on the ground; the number beside a ray is how far that is.
    Event<const Ray&, float> OnTouchCallback, OnTouchWithRayParamCallback, OnTouchDownWithRayParamCallback;
    Event<const Vector3&> OnTouchDownCallback, OnDragCallback, OnPreStationaryCallback, OnStationaryCallback;
    Event<const Vector3&> OnAutoTouchCallback, OnMouseMoveCallback;
    Event<const Ray&> OnMouseMoveRayCallback;

    Vector3 Position() const;
    void SetPosition(const Vector3& position); // at once
    void SetPositionWithinLimit(Vector3 target);
    void SetDragTarget(const Vector3& newTarget) { _dragTarget = newTarget; } // smoothly
    void ResetDragTarget() { _dragTarget = Position(); }
    const Vector3& DefaultPosition() const { return _defaultPosition; }
    void CameraToDefaultPosition();

    bool CameraDrag() const { return _cameraDrag; } // gestures clear it, and tools while they drag an object
    void SetCameraDrag(bool allowed) { _cameraDrag = allowed; }
    bool Dragging() const { return _dragging; }
    void SetDragging(bool dragging);
    bool RotationZoomingOrScrollingHappened() const; // since the first finger came down

    void UpdateMinDragPoint(int32_t minDrag);
    void SetDefaultMinDragPoint();
    Ray GetRayFromScreenPoint(const Vector2& pos) const;
    Vector3 GroundPointUnder(const Vector2& pos) const;
    void TouchWithRay(const Vector3& touchPosition); // as if a touch had ended on this point of the world

private:
    struct Aim { // what lies under a point of the screen
        Ray ray;
        float distance = 0;
        Vector3 point;
    };

    Aim AimAt(const Vector2& pos) const;
    bool CheckKeyboardInput();
    void ControlMouseMove();
    void CheckTouchInput(const TouchControl& touches);
    void ForgetGestures();
    void BeginTouch(int32_t fingerId, const Vector2& pos, bool gesture);
    void EndTouch(const Vector2& pos, bool beganOnGui);
    bool RepeatsTap(const Vector2& pos, const Aim& aim);
    void RestTouch(const Vector3& point);
    void MoveTouch(const Vector2& pos, bool gesture, bool beganOnGui);
    void Pan(const Vector3& point);
    void FollowDragTarget(int32_t touchCount);

    Handle<GameCamera> _rig;
    int32_t _lastTouchId = -1;
    bool _idleEventHappened = false, _preIdleDelayHappened = false, _touchHappened = false, _autoTouch = false;
    bool _dragging = false, _dragEnabled = false, _cameraDrag = true, _anyTouchHappened = false;
    float _idleTimer = 0, _autoTouchTimer = 0;   // when they began; 0: they have not
    Vector2 _cachedTouchHit, _lastTouchPosition; // where the touch began, and was in the last frame
    Vector3 _cachedRaycastPoint;                 // the ground that the finger holds
    Vector3 _dragTarget, _defaultPosition;
    std::optional<Vector2> _lastMousePosition;

    BOOST_DESCRIBE_CLASS(CameraDragControl, (Component),
                         (DoubleClickEnabled, doubleTouchMaxTime, AutoTouchEnabled, DragLerpSpeed, CameraDragEnabled),
                         (), ())
};

} // namespace orvanta
