/*
 * Triggers Android's haptic effects through the native bridge. The constructor looks up the effect
 * constants and the view once, and Perform passes a constant to that view. A failed lookup is
 * logged and leaves a fallback number or an empty view.
 */
#include "visuals/camera/AndroidHapticFeedbackManager.h"

#include "core/log/zoLog.h"

namespace orvanta {

// Call it only from a catch block: elsewhere std::current_exception() is empty.
static void NoteFailure() {
    zoLog::Debug("Haptics", ErrorMessage(std::current_exception()));
}

AndroidHapticFeedbackManager::AndroidHapticFeedbackManager(NativeBridge& bridge)
    : HapticFeedback_KEYBOARD_TAP(getHapticConst(bridge, "KEYBOARD_TAP", 3))
    , HapticFeedback_CLOCK_TICK(getHapticConst(bridge, "CLOCK_TICK", 4))
    , HapticFeedback_CONTEXT_CLICK(getHapticConst(bridge, "CONTEXT_CLICK", 6)) {
    try {
        if (const Ref<NativeObject> activity = bridge.CurrentActivity())
            _view = activity->Call("getContentView", {}).AsObject<NativeObject>();
    } catch (...) {
        NoteFailure();
    }
}

int32_t AndroidHapticFeedbackManager::getHapticConst(NativeBridge& bridge, std::string_view name, int32_t fallback) {
    try {
        // An empty result counts as 0, and a value below 1 gives way to the fallback, such as 3
        // for KEYBOARD_TAP.
        const int32_t value = bridge.Class("android.view.HapticFeedbackConstants")->Field(name).AsInt().value_or(0);
        return value < 1 ? fallback : value;
    } catch (...) {
        NoteFailure();
        return fallback;
    }
}

void AndroidHapticFeedbackManager::Perform(int32_t feedback) const {
    if (_view) _view->Call("performHapticFeedback", std::array{Value(feedback)});
}

} // namespace orvanta
