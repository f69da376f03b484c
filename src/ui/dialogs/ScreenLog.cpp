/*
 * Gathers log records in one text of limited length, which Write extends and TakeNews hands out,
 * both under the same mutex.
 */
#include "ui/dialogs/ScreenLog.h"

#include "core/log/LogManager.h"
#include "engine/base/text/Utf8.h"

namespace orvanta {

ScreenLog::ScreenLog() {
    LogManager::GetLoggerFactory().AddSink(*this);
}

ScreenLog::~ScreenLog() {
    LogManager::GetLoggerFactory().RemoveSink(*this);
}

static std::string_view LineOf(LogLevel level) {
    if (level >= LogLevel::Critical) return "[Exception] #R{0}##\n";
    if (level == LogLevel::Error) return "[Error] #R{0}##\n";
    if (level == LogLevel::Warning) return "[Warning] #O{0}##\n";
    return "[Log] {0}\n";
}

void ScreenLog::Write(const LogRecord& record) {
    // The line is rendered before the lock is taken, which keeps the locked part short.
    const std::string line = Format(LineOf(record.level), LogManager::GetLoggerFactory().Render(record));
    const std::lock_guard lock(_mutex);
    // Stored as whole characters, so the cut below cannot split a UTF-8 sequence.
    for (std::string_view rest = line; !rest.empty();) _text += TakeLetter(rest);
    // The oldest characters go first: at 4020 the first 20 are dropped.
    if (_text.size() > DebugTextMaxLength) _text.erase(0, _text.size() - DebugTextMaxLength);
    _hasNews = true;
}

std::optional<std::string> ScreenLog::TakeNews() {
    const std::lock_guard lock(_mutex);
    if (!std::exchange(_hasNews, false)) return {};
    std::string text;
    for (const char32_t letter : _text) AddLetter(text, letter);
    return text;
}

} // namespace orvanta
