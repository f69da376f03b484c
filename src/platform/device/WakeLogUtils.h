#pragma once

#include "core/tasks/Job.h"

namespace orvanta {

// Keeps the screen awake, and hands its sleep back to the system.
class WakeLogUtils {
public:
    static constexpr float revertSleepTime = 60;
    static void DisableScreenTimeout();
    // Works on phones after that time, and elsewhere at once.
    static void RevertToSystemTimeout();
    static bool IsRevertJobRunning() { return JobHelper::is_running(_revertJob); }

private:
    static Routine Revert();
    static inline Ref<Job> _revertJob;
};

} // namespace orvanta
