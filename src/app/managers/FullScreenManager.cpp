/*
 * Makes a window that became too small grow back, and picks a resolution after full screen was
 * turned on. Both are driven by signals: a change of size starts a delayed job that widens the
 * window, while a change to full screen waits some frames before it chooses. Signals and the sync
 * queue come from StaticDependenciesHolder, which must be filled before the manager is created.
 */
#include "app/managers/FullScreenManager.h"

#include "app/signals/AppSignals.h"
#include "app/signals/ScreenDimensionChangeSignal.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/tasks/Job.h"
#include "core/tasks/zoTimer.h"
#include "engine/base/SignalBus.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Screen.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

FullScreenManager::~FullScreenManager() = default;

void FullScreenManager::OnCreate() {
    SignalBus& signals = *StaticDependenciesHolder::Signals;
    signals.Subscribe<ScreenDimensionChangeSignal>(this, &FullScreenManager::DimensionChanged);
    signals.Subscribe<FullscreenChangedSignal>(this, &FullScreenManager::FullscreenChanged);
}

void FullScreenManager::OnRemoved() {
    SignalBus& signals = *StaticDependenciesHolder::Signals;
    signals.TryUnsubscribe<ScreenDimensionChangeSignal>(this, &FullScreenManager::DimensionChanged);
    signals.TryUnsubscribe<FullscreenChangedSignal>(this, &FullScreenManager::FullscreenChanged);
    MonoSingleton::OnRemoved();
}

// Full screen passes at whatever size. In a window both sides must reach the minimum: 960 by 640
// passes, 959 by 800 does not.
bool FullScreenManager::ScreenSizeIsOk() const {
    return Screen::FullScreen() || (Screen::Width() >= MIN_WIDTH && Screen::Height() >= MIN_HEIGHT);
}

void FullScreenManager::DimensionChanged() {
    if (!ScreenSizeIsOk()) CheckSizeLater();
}

// The size is read after the wait, so the last one counts. Each side grows by itself: 1000 by 500
// becomes 1000 by 640.
static Routine WidenAfter(float seconds) {
    co_yield Step::Seconds(seconds, TimeKind::Real);
    // The web page decides.
    if (PlatformHelper::IsWebGl) co_return;
    Screen::SetResolution(std::max(Screen::Width(), FullScreenManager::MIN_WIDTH),
                          std::max(Screen::Height(), FullScreenManager::MIN_HEIGHT), Screen::FullScreen());
}

void FullScreenManager::CheckSizeLater() {
    // Each new call restarts the delay. While the border is dragged, changes at 0 and 0.1 seconds
    // lead to one correction, at about 0.3.
    JobHelper::kill_job(_controlDelayedDimensionChangedJob);
    _controlDelayedDimensionChangedJob = Job::make(WidenAfter(ControlDimensionChangeDelay));
}

void FullScreenManager::FullscreenChanged(const FullscreenChangedSignal& signal) {
    if (signal.IsFullScreen) zoTimer::SkipFrames({this, &FullScreenManager::ChooseResolution}, FramesToSkip);
}

void FullScreenManager::ChooseResolution() {
    // Full screen may have ended during the skipped frames; then the minimum of a window matters
    // again.
    if (!Screen::FullScreen()) return CheckSizeLater();
    Resolution chosen = Screen::CurrentResolution();
    // Just the last entry of the list is compared, side by side with the current resolution. With
    // an empty list the current one stays.
    if (const std::vector<Resolution> all = Screen::Resolutions(); !all.empty()) {
        chosen.Width = std::max(chosen.Width, all.back().Width);
        chosen.Height = std::max(chosen.Height, all.back().Height);
    }
    Screen::SetResolution(chosen.Width, chosen.Height, true);
}

void FullScreenManager::FullscreenOff() {
    if (Screen::FullScreen()) ToggleFullscreen();
}

void FullScreenManager::ToggleFullscreen() {
    Screen::SetFullScreen(!Screen::FullScreen());
    zoLog::Debug(this, std::string("ToggleFullscreen: ") + (Screen::FullScreen() ? "True" : "False"));
    StaticDependenciesHolder::SyncQueue->SendAllRequestsImmediately();
}

static const Registered<FullScreenManager> registered;

} // namespace orvanta
