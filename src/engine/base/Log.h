#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/TypeName.h"
#include "engine/base/text/Format.h"

namespace orvanta {

enum class LogLevel : uint8_t { Trace, Debug, Information, Warning, Error, Critical, None };

struct LogRecord {
    // The time is UTC.
    DateTime time;
    LogLevel level = LogLevel::None;
    std::string_view category;
    std::string_view message;
    std::exception_ptr error;
    const RefCounted* context = nullptr;
};

// It is called on the logging thread, one record at a time.
class LogSink {
public:
    virtual ~LogSink();
    virtual void Write(const LogRecord& record) = 0;
};

// Any thread may use it.
class Logger {
public:
    Logger(LoggerFactory& factory, std::string_view category) : _factory(factory), _category(category) {}
    void Write(LogLevel level, std::string_view message, std::exception_ptr error = nullptr,
               const RefCounted* context = nullptr);
    template <class... Args>
    requires(sizeof...(Args) > 0) void Write(LogLevel level, std::exception_ptr error, std::string_view format,
                                             const Args&... args) {
        WriteFormat(level, std::move(error), format, std::array{FormatArg(args)...});
    }

private:
    void WriteFormat(LogLevel level, std::exception_ptr error, std::string_view format,
                     std::span<const FormatArg> args);

    LoggerFactory& _factory;
    std::string _category;
};

// A constructor asks for it; the category is the full name of T.
template <class T> class LoggerOf : public Logger {
public:
    explicit LoggerOf(LoggerFactory& factory) : Logger(factory, FullTypeName<T>()) {}
};

// Hands each record to every sink at once, at every level. A sink that fails or logs never harms the caller.
// Any thread may use it.
class LoggerFactory {
public:
    Logger& Get(std::string_view category);
    template <class T> Logger& Get() { return Get(FullTypeName<T>()); }
    // The sink gets all categories from now on.
    void AddSink(LogSink& sink);
    void RemoveSink(LogSink& sink);
    void SetPrefix(std::string (*prefix)(const LogRecord& record));
    // Gives the prefix, the message and the text of the error.
    std::string Render(const LogRecord& record) const;

private:
    friend class Logger;
    void Write(const LogRecord& record);

    std::recursive_mutex _mutex;
    std::map<std::string, std::unique_ptr<Logger>, std::less<>> _loggers;
    std::vector<LogSink*> _sinks;
    std::atomic<std::string (*)(const LogRecord&)> _prefix = nullptr;
};

enum class LogKind : uint8_t { Log, Warning, Error, Assert, Exception };

// The engine's own messages go there.
class LogHandler {
public:
    virtual ~LogHandler();
    virtual void Message(LogKind kind, const RefCounted* context, std::string_view format,
                         std::span<const FormatArg> args) = 0;
    virtual void Exception(const std::exception_ptr& error, const RefCounted* context) = 0;
};

// Only engine/ uses this, on any thread.
class Log {
public:
    // The first handler writes to the console, and keeps working after it was replaced.
    static LogHandler& Handler();
    static void SetHandler(LogHandler& handler);
    template <class... Args>
    static void Write(LogKind kind, const RefCounted* context, std::string_view format, const Args&... args) {
        if constexpr (sizeof...(Args) == 0)
            Handler().Message(kind, context, format, {});
        else
            Handler().Message(kind, context, format, std::array{FormatArg(args)...});
    }
    static void Write(const std::exception_ptr& error, const RefCounted* context = nullptr);
};

} // namespace orvanta
