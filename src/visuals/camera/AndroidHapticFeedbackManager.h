#pragma once

#include "engine/outside/NativeBridge.h"

namespace orvanta {

class AndroidHapticFeedbackManager { // asks the game's view for the system's vibrations; without one it does nothing
public:
    explicit AndroidHapticFeedbackManager(NativeBridge& bridge);

    void Notification() const { Perform(HapticFeedback_CONTEXT_CLICK); }
    void Impact() const { Perform(HapticFeedback_KEYBOARD_TAP); }
    void Selection() const { Perform(HapticFeedback_CLOCK_TICK); }

private:
    static int32_t getHapticConst(NativeBridge& bridge, std::string_view name, int32_t fallback);
    void Perform(int32_t feedback) const;

    int32_t HapticFeedback_KEYBOARD_TAP, HapticFeedback_CLOCK_TICK, HapticFeedback_CONTEXT_CLICK;
    Ref<NativeObject> _view;
};

} // namespace orvanta
