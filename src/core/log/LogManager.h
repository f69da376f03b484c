#pragma once

#include "engine/base/Log.h"

namespace orvanta {

class ConsolePassthroughLogProcessor;
class LogHolderProcessor;
class LogHolderTextGenerator;

// The one log pipeline: every line of the game and of the engine goes to the console, when that is switched on, and to
// two rings in memory, from which support requests take their dump. Set up at its first use; any thread.
class LogManager {
public:
    static LoggerFactory& GetLoggerFactory();
    static Logger& GetLogger(); // the shared one, of the category "Global"
    static Logger& GetLogger(std::string_view categoryName);
    template <class T> static Logger& GetLogger() { return GetLoggerFactory().template Get<T>(); }

    static void EnableConsolePassthrough();
    static void DisableConsolePassthrough();
    static LogHolderTextGenerator GenerateLogHolderLogs();
    static LogHolderProcessor& LogHolder();

    static std::string FormatConsolePrefix(const LogRecord& record); // "[INF][12:04:55.013][Global] "
    static std::string_view ShowLogLevelMapper(LogLevel level);
    static std::string ShortTime(const DateTime& dateTime);
};

} // namespace orvanta
