#pragma once

#include "core/services/MonoSingleton.h"
#include "engine/base/Describe.h"

namespace orvanta {

// Turns fingers or the mouse into the touches and gestures of the map, after all updates of a frame. What lies over the
// interface is hidden from it.
class TouchControl : public MonoSingleton<TouchControl> {
public:
    enum class Phase : int32_t { Null = 0, Began, Moved, Idle, Ended };
    BOOST_DESCRIBE_NESTED_ENUM(Phase, Null, Began, Moved, Idle, Ended)
    static constexpr int32_t MIN_DRAG_POINT_DEFAULT_COEFF = 6; // a drag begins after this part of an inch

    struct Info {
        Vector2 position, beganPosition; // pixels; fingers have the second in their first frame alone
        Phase phase = Phase::Null;
        float Pressure = 1, MaxPressure = 1;

        std::string ToString() const;
    };
    using Entry = std::pair<int32_t, Info>; // by finger; the mouse has 0, and 1 for the right button or the wheel

    ~TouchControl() override;
    void OnLateFrame() override;

    bool IgnoreRightMouseForTutorial = false;
    Event<> TouchEnded;
    std::vector<Entry> Touches;
    bool FirstTouchOnGUI = false; // this touching began on the interface, or passed over it
    bool TouchActive = false;     // hidden touches count too
    bool rightMouseButton = true, leftMouseButton = false;
    float lastTouchTime = 0; // seconds of real time

    int32_t TouchCount() const { return int32_t(Touches.size()); }
    const Entry* FirstTouch() const { return Touches.empty() ? nullptr : &Touches[0]; }
    const Entry* SecondTouch() const { return Touches.size() < 2 ? nullptr : &Touches[1]; }
    float LastTouchTime() const { return lastTouchTime; }
    void SetLastTouchTime(float seconds) { lastTouchTime = seconds; }
    static Vector2 mousePosition();

    // The gestures of this frame
    float turnAngleDelta() const { return _turnAngleDelta; } // degrees times half of pi
    float turnAngle() const { return _turnAngle; }
    float pinchDistanceDelta() const { return _pinchDistanceDelta; }
    float pinchDistance() const { return _pinchDistance; }
    float twoFingerScroll() const { return _twoFingerScroll; }
    bool FingersAreApart(float pixels) const; // at 300 to the inch; the mouse's two always are

    bool Locked() const { return _locked; } // the camera's controls ask; touches are still collected
    void Lock() { _locked = true; }
    void Unlock() { _locked = false; }
    static TouchControl* Unlocked(); // none while there is none, or it is locked
    static void LockTouchControlAndGUI(bool lockGui);
    static void UnlockTouchControlAndGUI();

    static bool IsPointerOverGUI();
    static bool IsPressingUI();
    void SetGuiMinDragPixels(int32_t pixels);
    void SetGuiDefaultMinDragPixels();

private:
    void UpdateScreenTouches();
    void UpdateTwoFingerGestures();
    bool DecideGesture(const Vector2& first, const Vector2& second);
    void UpdateMouseTouches();
    void UpdateMouseTouch(int32_t key, bool held);
    void UpdateMouseGestures();

    float _turnAngleDelta = 0, _turnAngle = 0, _prevAngle = 0;
    float _pinchDistanceDelta = 0, _pinchDistance = 0, _prevDistance = 0, _twoFingerScroll = 0;
    bool _twoTouches = false, _gestureDecided = false, _twoFingersScrollEnabled = false, _locked = false;
    Vector2 _prevTouch1, _prevTouch2;
};

} // namespace orvanta
