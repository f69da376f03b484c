/*
 * Measures time under names: watchers live in one static map, so a time may begin in one place and
 * end in another. Each span is added to a running sum at Stop, and a reading adds the span still
 * open.
 */
#include "debug/console/Diagnostics.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Format.h"

namespace orvanta {

void DiagnosticsWatcher::Start() {
    if (!_started) _started = Clock::now();
}

void DiagnosticsWatcher::Stop() {
    // The exchange empties _started while its value is used, so a second Stop adds nothing.
    if (_started) _before += Clock::now() - *std::exchange(_started, std::nullopt);
}

void DiagnosticsWatcher::StopAndLog() {
    Stop();
    Log();
}

void DiagnosticsWatcher::Log() const {
    zoLog::Debug("Diagnostics", ToString());
}

TimeSpan DiagnosticsWatcher::Elapsed() const {
    const Clock::duration now = _started ? Clock::now() - *_started : Clock::duration();
    // A tick is 100 ns: 1 ms gives 10,000 ticks, and a rest below 100 ns is dropped.
    return TimeSpan((_before + now) / std::chrono::nanoseconds(100));
}

std::string DiagnosticsWatcher::ToString() const {
    return Format("Watcher \"{0}\", elapsed {1} ms", Name, ElapsedMilliseconds());
}

Ref<DiagnosticsWatcher> Diagnostics::CreateWatcher(const std::string& name, bool start) {
    // An unknown name gets an empty entry here, filled below through the reference; for a known
    // name, start is ignored.
    Ref<DiagnosticsWatcher>& watcher = watchers[name];
    if (watcher) return watcher;
    watcher = New<DiagnosticsWatcher>(name);
    if (start) watcher->Start();
    return watcher;
}

Ref<DiagnosticsWatcher> Diagnostics::GetWatcher(const std::string& name) {
    const auto found = watchers.find(name);
    return found == watchers.end() ? nullptr : found->second;
}

void Diagnostics::DestroyWatcher(const std::string& name, bool log) {
    const Ref<DiagnosticsWatcher> watcher = GetWatcher(name);
    if (!watcher) return;
    watcher->Stop();
    if (log) watcher->Log();
    watchers.erase(name);
}

} // namespace orvanta
