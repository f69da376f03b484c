/*
 * Logs a misfit the first time its exact line turns up.
 */
#include "core/log/Misfits.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"

namespace orvanta {

void LogMisfit(std::string_view key, std::string_view problem) {
    constexpr size_t mostTold = 1000;
    static std::mutex lock;
    static std::set<std::string> told;
    const std::string line = Format("{0} does not fit: {1}", key, problem);
    {
        const std::lock_guard guard(lock);
        // After 1000 different lines new ones are dropped too, which bounds the set's memory.
        if (told.size() == mostTold || !told.insert(line).second) return;
    }
    // Logged after the lock is released.
    zoLog::Error("Misfits", line);
}

} // namespace orvanta
