/*
 * Waits in a coroutine for a target on the real clock and sets a new target after each click; it
 * ends by itself once the element is destroyed.
 */
#include "ui/controls/RepeatedClicks.h"

#include "engine/base/tasks/Time.h"
#include "engine/scene/Component.h"
#include "platform/device/iOSForceTouchSingleton.h"

namespace orvanta {

Routine RepeatedClicks(Ref<Component> element, float delay, Callback<float()> click) {
    float target = Time::Real() + delay;
    while (true) {
        // Yields before testing the time, so even a zero pause gives up the frame.
        do co_yield Step();
        while (Time::Real() < target);
        if (element->IsDestroyed()) co_return;
        const float pause = click();
        target = Time::Real() + pause;
        // A harder press clicks faster.
        if (iOSForceTouchSingleton::isInstantinated())
            target += iOSForceTouchSingleton::instance()->GetUITouchSpeedUpDelay();
    }
}

} // namespace orvanta
