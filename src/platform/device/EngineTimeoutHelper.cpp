/*
 * Hands three waiting times to the Android side, by calling a method of the class that the
 * settings name. On other platforms it returns before it touches the bridge. A failed call is
 * logged and does not reach the caller.
 */
#include "platform/device/EngineTimeoutHelper.h"

#include "core/log/zoLog.h"
#include "core/settings/StartSettings.h"
#include "engine/base/text/Format.h"
#include "engine/outside/NativeBridge.h"
#include "engine/scene/Application.h"

namespace orvanta {

void EngineTimeoutHelper::SetEngineTimeouts(int32_t pause, int32_t surfaceDetach, int32_t destroy) {
    if (Application::Player() != PlayerKind::Android) return;
    try {
        // The call passes these by position, so their order must stay pause, surface detach,
        // destroy.
        const Value timeouts[] = {pause, surfaceDetach, destroy};
        _bridge.Class(StartSettings::Text("platform_utils_class"))->Call("setEngineTimeouts", timeouts);
        zoLog::Info(this, Format("Engine timeouts in ms: pause {0}, surface detach {1}, destroy {2}", pause,
                                 surfaceDetach, destroy));
    } catch (...) {
        zoLog::Error(this, "Failed to set the engine's timeouts: " + ErrorMessage(std::current_exception()));
    }
}

} // namespace orvanta
