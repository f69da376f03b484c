#pragma once

#include "core/tasks/Job.h"

namespace orvanta {

class WakeLogUtils { // keeps the screen awake, and hands its sleep back to the system
public:
    static constexpr float revertSleepTime = 60;
    static void DisableScreenTimeout();
    static void RevertToSystemTimeout(); // on phones after that time, elsewhere at once
    static bool IsRevertJobRunning() { return JobHelper::is_running(_revertJob); }

private:
    static Routine Revert();
    static inline Ref<Job> _revertJob;
};

} // namespace orvanta
