/*
 * Turns a mobile screen that reports an upright resolution to portrait and back to landscape.
 * FixOrientationIfNeeded decides whether that is needed and starts the turning without waiting for
 * its end.
 */
#include "app/managers/OrientationManager.h"

#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Application.h"
#include "engine/scene/Screen.h"

namespace orvanta {

void OrientationManager::FixOrientationIfNeeded() {
    const Resolution resolution = Screen::CurrentResolution();
    zoLog::Debug(this, Format(" Screen.currentResolution.height {0}", resolution.Height));
    zoLog::Debug(this, Format("Screen.currentResolution.width {0}", resolution.Width));
    // A window never turns.
    if (resolution.Width >= resolution.Height || !Application::IsMobile()) return;
    zoLog::Warn(this, "Force fix orientation");
    ForceAndFixOrientation().Forget();
}

Task<> OrientationManager::ForceAndFixOrientation() {
    static constexpr float settleTime = 0.5f;
    // Starting from LandscapeLeft makes the first turn ask for Portrait. Once Portrait is
    // reported, the second turn asks for LandscapeLeft, so the game ends up wide.
    ScreenOrientation previous = ScreenOrientation::LandscapeLeft;
    for (int32_t turn = 0; turn < 2; ++turn) {
        Screen::SetOrientation(previous == ScreenOrientation::Portrait ? ScreenOrientation::LandscapeLeft
                                                                       : ScreenOrientation::Portrait);
        co_await Frame::Until([previous] { return Screen::Orientation() != previous; });
        previous = Screen::Orientation();
        // A pause in real time lets the screen settle before the next turn is asked for.
        co_await Frame::Delay(settleTime, TimeKind::Real);
    }
}

static const RegisteredService<OrientationManager> service;

} // namespace orvanta
