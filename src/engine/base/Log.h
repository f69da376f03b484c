#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/TypeName.h"
#include "engine/base/text/Format.h"

namespace orvanta {

enum class LogLevel : uint8_t { Trace, Debug, Information, Warning, Error, Critical, None };

struct LogRecord {
    DateTime time; // UTC
    LogLevel level = LogLevel::None;
    std::string_view category;
    std::string_view message;
    std::exception_ptr error;
    const RefCounted* context = nullptr;
};

class LogSink { // called on the logging thread, one record at a time
public:
    virtual ~LogSink();
    virtual void Write(const LogRecord& record) = 0;
};

class Logger { // any thread
public:
    Logger(LoggerFactory& factory, std::string_view category) : _factory(factory), _category(category) {}
    void Write(LogLevel level, std::string_view message, std::exception_ptr error = nullptr,
               const RefCounted* context = nullptr);
    template <class... Args>
        requires(sizeof...(Args) > 0)
    void Write(LogLevel level, std::exception_ptr error, std::string_view format, const Args&... args) {
        WriteFormat(level, std::move(error), format, std::array{FormatArg(args)...});
    }

private:
    void WriteFormat(LogLevel level, std::exception_ptr error, std::string_view format,
                     std::span<const FormatArg> args);

    LoggerFactory& _factory;
    std::string _category;
};

template <class T> class LoggerOf : public Logger { // what a constructor asks for; category: T's full name
public:
    explicit LoggerOf(LoggerFactory& factory) : Logger(factory, FullTypeName<T>()) {}
};

// Hands each record to every sink at once, at every level. A sink that fails or logs never harms the caller.
class LoggerFactory { // any thread
public:
    Logger& Get(std::string_view category);
    template <class T> Logger& Get() { return Get(FullTypeName<T>()); }
    void AddSink(LogSink& sink); // gets all categories from now on
    void RemoveSink(LogSink& sink);
    void SetPrefix(std::string (*prefix)(const LogRecord& record));
    std::string Render(const LogRecord& record) const; // prefix, message, error text

private:
    friend class Logger;
    void Write(const LogRecord& record);

    std::recursive_mutex _mutex;
    std::map<std::string, std::unique_ptr<Logger>, std::less<>> _loggers;
    std::vector<LogSink*> _sinks;
    std::atomic<std::string (*)(const LogRecord&)> _prefix = nullptr;
};

enum class LogKind : uint8_t { Log, Warning, Error, Assert, Exception };

class LogHandler { // where the messages of Log go
public:
    virtual ~LogHandler();
    virtual void Message(LogKind kind, const RefCounted* context, std::string_view format,
                         std::span<const FormatArg> args) = 0;
    virtual void Exception(const std::exception_ptr& error, const RefCounted* context) = 0;
};

class Log { // writes to the handler; any thread
public:
    static LogHandler& Handler(); // the first one writes to the console, and keeps working after it was replaced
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
