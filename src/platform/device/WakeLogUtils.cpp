/*
 * Keeps the screen awake at once, and gives its sleep back at once or, on phones, through a job
 * that waits 60 seconds. Both directions share that one job: a second revert doesn't start another
 * while it runs.
 */
#include "platform/device/WakeLogUtils.h"

#include "engine/scene/Application.h"
#include "engine/scene/Screen.h"

namespace orvanta {

static constexpr std::string_view Tag = "WakeLogUtils -> DisableScreenTimeout";

void WakeLogUtils::DisableScreenTimeout() {
    zoLog::Debug(Tag, "Disabling screen timeout");
    if (_revertJob) {
        zoLog::Debug(Tag, "Job for reverting screen timeout is running. Killing it");
        // Left alive, it would let the screen sleep although it was just told to stay awake.
        std::exchange(_revertJob, nullptr)->kill();
    }
    Screen::SetSleepAllowed(false);
}

void WakeLogUtils::RevertToSystemTimeout() {
    const PlayerKind player = Application::Player();
    if (player != PlayerKind::Android && player != PlayerKind::IPhone) {
        Screen::SetSleepAllowed(true);
    } else if (!IsRevertJobRunning()) {
        _revertJob = Job::make(Revert());
    }
}

Routine WakeLogUtils::Revert() {
    co_yield Step::Seconds(revertSleepTime, TimeKind::Real);
    Screen::SetSleepAllowed(true);
}

} // namespace orvanta
