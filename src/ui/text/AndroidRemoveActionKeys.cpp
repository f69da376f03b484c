/*
 * Has Android dim its navigation keys through the native bridge, at start and whenever focus
 * returns; without a bridge it does nothing.
 */
#include "ui/text/AndroidRemoveActionKeys.h"

#include "engine/base/ClassInfo.h"
#include "engine/outside/NativeBridge.h"
#include "engine/scene/Fields.h"
#include "ui/text/MobileKeyboard.h"

namespace orvanta {

static const Registered<AndroidRemoveActionKeys> registered;

void AndroidRemoveActionKeys::DimNavigationKeys() {
    NativeBridge* bridge = AndroidKeyboard::bridge;
    if (bridge == nullptr) {
        return;
    }
    // Android lets only the thread that made a view change it, so the whole chain of calls runs
    // there.
    bridge->RunOnInterfaceThread([bridge] {
        constexpr int32_t lowProfile = 1, layoutHidesNavigation = 512;
        const auto child = [](NativeObject& object, std::string_view method) {
            return Ref<NativeObject>(object.Call(method, {}).AsObject<NativeObject>());
        };
        const auto view = child(*child(*bridge->CurrentActivity(), "getWindow"), "getDecorView");
        // 1 | 512 gives 513, which replaces the view's former flags.
        const Value flags = lowProfile | layoutHidesNavigation;
        view->Call("setSystemUiVisibility", {&flags, 1});
    });
}

} // namespace orvanta
