/*
 * Turns the strength of a press into delays for the touch handling, and reports a strong press
 * once. The native messages bring force and maximum as text, and their quotient drives both the
 * blend of the delays and the threshold for the event.
 */
#include "platform/device/iOSForceTouchSingleton.h"

#include "engine/base/ClassInfo.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/input/Input.h"

namespace orvanta {

static const Registered<iOSForceTouchSingleton> registered;

bool iOSForceTouchSingleton::IsForceTouchAvailable() {
    return Input::TouchPressureSupported();
}

float iOSForceTouchSingleton::Blend(float light, float hard) const {
    const float force = IsForceTouchAvailable() ? NormalizedForce() : 0;
    // With force 0.5, the delays 0.15 and 0.01 blend to 0.08. Without support the force counts as
    // 0, which gives the light value.
    return (1 - force) * light + force * hard;
}

float iOSForceTouchSingleton::GetUITouchSpeedUpDelay() const {
    // Without support this is 0, not the light value that Blend alone would give.
    return IsForceTouchAvailable() ? Blend(FORCE_TOUCH_UI_SPEEDUP_COEFF, 0) : 0;
}

float iOSForceTouchSingleton::GetTouchSpeedUpDelay() const {
    return IsForceTouchAvailable() ? Blend(FORCE_TOUCH_MAX_SPEEDUP_COEFF, FORCE_TOUCH_MIN_SPEEDUP_COEFF) : 0;
}

float iOSForceTouchSingleton::GetTouchPreIdleDelay() const {
    return Blend(FORCE_TOUCH_MAX_PRE_DELAY, FORCE_TOUCH_MIN_PRE_DELAY);
}

float iOSForceTouchSingleton::GetTouchIdleDelay() const {
    return Blend(FORCE_TOUCH_MAX_IDLE_DELAY, FORCE_TOUCH_MIN_IDLE_DELAY);
}

void iOSForceTouchSingleton::BroadcastForceTouchIfNeeded(float hit_x, float hit_y, float hit_z) {
    if (!_lastBroadcastForce && ForceTouchAvailableAndActive()) {
        // Set before the event, so a handler that calls back in here doesn't raise it again.
        _lastBroadcastForce = NormalizedForce();
        ForceTouch({hit_x, hit_y, hit_z}, NormalizedForce());
    }
}

void iOSForceTouchSingleton::native_message_set_force(std::string text) {
    // Text that is not a number leaves the last force as it was.
    _force = Strings::ParseFloat(text).value_or(_force);
}

void iOSForceTouchSingleton::native_message_set_maximum_force(std::string text) {
    _maximumForce = Strings::ParseFloat(text).value_or(_maximumForce);
}

void iOSForceTouchSingleton::native_message_set_force_touch_available(std::string text) {
    zoLog::Info(this, "Force touch available: " + text);
    _available = text == "1";
}

} // namespace orvanta
