#pragma once

#include "core/services/MonoSingleton.h"
#include "engine/base/Event.h"
#include "engine/base/Maths.h"

namespace orvanta {

// How hard the player presses: a harder press shortens the waits of the touch handling. The native plug-in tells it.
class iOSForceTouchSingleton : public MonoSingleton<iOSForceTouchSingleton> {
public:
    static constexpr float FORCE_TOUCH_THRESHOLD = 0.25f;
    static constexpr float FORCE_TOUCH_UI_SPEEDUP_COEFF = 0.2f;
    static constexpr float FORCE_TOUCH_MAX_SPEEDUP_COEFF = 0.3f, FORCE_TOUCH_MIN_SPEEDUP_COEFF = -0.1f;
    static constexpr float FORCE_TOUCH_MAX_PRE_DELAY = 0.15f, FORCE_TOUCH_MIN_PRE_DELAY = 0.01f; // seconds
    static constexpr float FORCE_TOUCH_MAX_IDLE_DELAY = 0.5f, FORCE_TOUCH_MIN_IDLE_DELAY = 0.1f;

    Event<const Vector3&, float> ForceTouch; // where, and the normalised force

    float AbsoluteForce() const { return _force; }
    float NormalizedForce() const { return _force / _maximumForce; }
    bool IsForceTouchActive() const { return NormalizedForce() >= FORCE_TOUCH_THRESHOLD; }
    static bool IsForceTouchAvailable();
    bool ForceTouchAvailableAndActive() const { return IsForceTouchAvailable() && IsForceTouchActive(); }
    void SetForce(float force) { _force = force; }
    void SetMaximumForce(float maximum_force) { _maximumForce = maximum_force; }

    float GetUITouchSpeedUpDelay() const;
    float GetTouchSpeedUpDelay() const;
    float GetTouchPreIdleDelay() const;
    float GetTouchIdleDelay() const;

    void BroadcastForceTouchIfNeeded(float hit_x, float hit_y, float hit_z); // once, until it is reset
    void ResetLastForceTouch() { _lastBroadcastForce.reset(); }

    void native_message_set_force(std::string text);
    void native_message_set_maximum_force(std::string text);
    void native_message_set_force_touch_available(std::string text);

    BOOST_DESCRIBE_CLASS(iOSForceTouchSingleton, (),
                         (native_message_set_force, native_message_set_maximum_force,
                          native_message_set_force_touch_available),
                         (), ())

private:
    float Blend(float light, float hard) const; // between a light and the hardest press

    float _force = 0, _maximumForce = 1;
    bool _available = false; // as the plug-in says
    std::optional<float> _lastBroadcastForce;
};

} // namespace orvanta
