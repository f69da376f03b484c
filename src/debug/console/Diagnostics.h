#pragma once

#include "engine/base/DateTime.h"

namespace orvanta {

class DiagnosticsWatcher : public RefCounted { // a stopwatch
public:
    explicit DiagnosticsWatcher(std::string name) : Name(std::move(name)) {}
    const std::string Name;

    void Start(); // goes on from where it was stopped
    void Stop();
    void StopAndLog();
    void Log() const;

    bool IsRunning() const { return _started.has_value(); }
    TimeSpan Elapsed() const;
    int64_t ElapsedTicks() const { return Elapsed().Ticks(); }
    int64_t ElapsedMilliseconds() const { return int64_t(Elapsed().TotalMilliseconds()); }
    std::string ToString() const;

private:
    using Clock = std::chrono::steady_clock;
    std::optional<Clock::time_point> _started; // none: it stands
    Clock::duration _before{};                 // what it measured until its last stop
};

// Stopwatches by name, for a time that begins in one place and ends in another.
class Diagnostics {
public:
    // A new one, or the one that has this name.
    static Ref<DiagnosticsWatcher> CreateWatcher(const std::string& name, bool start = true);
    static Ref<DiagnosticsWatcher> GetWatcher(const std::string& name); // or none
    static void DestroyWatcher(const std::string& name, bool log = false);

private:
    inline static std::map<std::string, Ref<DiagnosticsWatcher>> watchers;
};

} // namespace orvanta
