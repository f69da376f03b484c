/*
 * Sends the game to the background on Android through the activity's moveTaskToBack, whose
 * argument true lets it work from an activity that is not the root of its task.
 */
#include "platform/device/AndroidPlatform.h"

#include "core/log/zoLog.h"
#include "engine/outside/NativeBridge.h"
#include "engine/scene/Application.h"

namespace orvanta {

void AndroidPlatform::MoveToBackground() {
    if (Application::Player() != PlayerKind::Android) return;
    zoLog::Warn(this, "Moving android to backgound");
    const Value whateverIsOnTop = true;
    _bridge.CurrentActivity()->Call("moveTaskToBack", {&whateverIsOnTop, 1});
}

} // namespace orvanta
