/*
 * Holds small helpers around the screen and its surroundings. The viewport controller fits a
 * camera's picture to the window and follows size changes through the signal bus, from its
 * creation to its removal. The others listen for camera switches, colour a lamp, and put a script
 * into the web page that stops the wheel from scrolling it.
 */
#include "platform/device/RenderCameraViewPortController.h"

#include "app/signals/ScreenDimensionChangeSignal.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Camera.h"
#include "engine/outside/HostPage.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "engine/ui/Image.h"
#include "ui/forms/UIScreenshoter.h"

namespace orvanta {

static const Registered<RenderCameraViewPortController> registered;
static const Registered<GAHelper> registeredHelper;
static const Registered<Activity> registeredActivity;

void RenderCameraViewPortController::OnCreate() {
    StaticDependenciesHolder::Signals->Subscribe<ScreenDimensionChangeSignal>(
        this, &RenderCameraViewPortController::ApplyViewport);
    // The signal tells only of later changes, so the present size has to be applied here.
    ApplyViewport();
}

void RenderCameraViewPortController::OnRemoved() {
    // Takes the same object and method as the subscription, so the bus no longer calls a removed
    // component.
    StaticDependenciesHolder::Signals->TryUnsubscribe<ScreenDimensionChangeSignal>(
        this, &RenderCameraViewPortController::ApplyViewport);
}

void RenderCameraViewPortController::ApplyViewport() {
    // Both sides are cast before the division, which would otherwise drop the fraction if they are
    // integers.
    const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
    // At 1280 by 1024 the aspect is 1.25, so the height is 0.833 and the band starts at 0.083,
    // leaving equal bars above and below. At 1920 by 1080 the quotient is 1.185, the cap makes it
    // 1, and the whole screen is used.
    const float height = std::min(aspect / 1.5f, 1.0f);
    GetComponent<Camera>()->SetViewport({0, (1 - height) / 2, 1, height});
}

void GAHelper::OnCreate() {
    UIScreenshoter::OnSceneCameraRotated.Add(this, &GAHelper::OnSceneCameraRotated);
}

void Activity::SetActivity(bool active) {
    image->SetColor(active ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1});
}

void FacebookCanvasUtilities::InsertScrollLock() {
    zoLog::Debug("FacebookCanvasUtilities -> InsertScrollLock", "Injecting scroll lock");
    // Without a host page there is nothing to run the script in.
    if (PlatformHelper::hostPage == nullptr) {
        return;
    }
    // The script looks for the player element every two seconds until it exists. It reads either
    // form of wheel event, wheelDelta in steps of 120 or detail in steps of 3 with the opposite
    // sign: 240 gives 2, and a detail of 3 gives -1. Only events inside the player are stopped.
    // The listeners must be non-passive, because a browser ignores preventDefault in a passive
    // one.
    static constexpr std::string_view script = R"((function lock() {
    var player = document.getElementById("PLAYER");
    if (!player) return setTimeout(lock, 2000);
    var stop = function (event) {
        var delta = event.wheelDelta ? event.wheelDelta / 120 : -event.detail / 3;
        if (delta && player.contains(event.target)) event.preventDefault();
    };
    window.addEventListener("DOMMouseScroll", stop, { passive: false });
    window.addEventListener("mousewheel", stop, { passive: false });
})();)";
    // The upper-case PLAYER is the placeholder, and the script's own variable is in lower case, so
    // a replacement that minds case leaves it alone.
    const Value text = Strings::Replace(script, "PLAYER", StartSettings::Text("web_player_element", "gameContainer"));
    PlatformHelper::hostPage->Tell("eval", {&text, 1});
}

} // namespace orvanta
