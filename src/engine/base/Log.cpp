/*
 * Carries log messages along two ways. A Logger adds the time and its category to a message and
 * gives the record to its factory, which calls the sinks one after another under a lock. Log
 * instead passes messages straight to one current handler. Both fall back on the console, which
 * writes to stderr: the factory when a sink logs or throws, Log as long as no handler is set.
 */
#include "engine/base/Log.h"

#include "engine/base/ClassName.h"
#include "engine/base/Error.h"
#include "engine/base/Ref.h"
#include "engine/base/text/FormatOrAsIs.h"

namespace orvanta {
namespace {

// One flag per thread, so a busy sink does not divert the records of other threads to the console.
thread_local bool isInSink = false;

class Console : public LogHandler {
public:
    void Message(LogKind kind, const RefCounted* context, std::string_view format,
                 std::span<const FormatArg> args) override {
        Print(kind, context, FormatListOrAsIs(format, args));
    }
    void Exception(const std::exception_ptr& error, const RefCounted* context) override {
        Print(LogKind::Exception, context, ErrorText(error));
    }

private:
    static void Print(LogKind kind, const RefCounted* context, std::string_view text) {
        // Indexed by LogKind, so the order must follow that enum: Assert is 3 and gives
        // "assertion: ".
        static constexpr const char* marks[] = {"", "warning: ", "error: ", "assertion: ", "error: "};
        std::string line = marks[static_cast<size_t>(kind)];
        if (context) line += ClassName(typeid(*context)) + ": ";
        line.append(text).append("\n");
        // The line goes out in one piece, since other threads write, too.
        std::fwrite(line.data(), 1, line.size(), stderr);
    }
};

LogHandler& First() {
    // The console logs until the very end of the program.
    static LogHandler& console = *new Console;
    return console;
}

// Null until a handler is set. The handler is not owned and must outlive its use here.
std::atomic<LogHandler*> present = nullptr;

} // namespace

LogSink::~LogSink() = default;
LogHandler::~LogHandler() = default;

void Logger::Write(LogLevel level, std::string_view message, std::exception_ptr error, const RefCounted* context) {
    // The record only views the category and the message, so a sink that keeps them beyond its
    // Write must copy them.
    _factory.Write({DateTime::UtcNow(), level, _category, message, std::move(error), context});
}

void Logger::WriteFormat(LogLevel level, std::exception_ptr error, std::string_view format,
                         std::span<const FormatArg> args) {
    Write(level, FormatListOrAsIs(format, args), std::move(error));
}

Logger& LoggerFactory::Get(std::string_view category) {
    std::lock_guard lock(_mutex);
    auto found = _loggers.find(category);
    // Each logger has its own allocation and is not removed, so the returned reference stays good
    // while other categories are added.
    if (found == _loggers.end()) found = _loggers.emplace(category, std::make_unique<Logger>(*this, category)).first;
    return *found->second;
}

void LoggerFactory::AddSink(LogSink& sink) {
    std::lock_guard lock(_mutex);
    _sinks.push_back(&sink);
}

void LoggerFactory::RemoveSink(LogSink& sink) {
    // Waits for a Write that runs on another thread, since that holds the same lock while it calls
    // the sinks.
    std::lock_guard lock(_mutex);
    std::erase(_sinks, &sink);
}

void LoggerFactory::SetPrefix(std::string (*prefix)(const LogRecord& record)) {
    _prefix = prefix;
}

std::string LoggerFactory::Render(const LogRecord& record) const {
    std::string text;
    // Loaded once, so a SetPrefix on another thread cannot put a null between the test and the
    // call.
    if (auto* prefix = _prefix.load()) text = prefix(record);
    text += record.message;
    if (record.error) text += "\n" + ErrorText(record.error);
    return text;
}

void LoggerFactory::Write(const LogRecord& record) {
    // A sink that logs would otherwise call itself for ever.
    if (isInSink) {
        // The text goes in as an argument, so braces in it are not taken for placeholders.
        First().Message(LogKind::Log, record.context, "{0}", std::array{FormatArg(Render(record))});
        return;
    }
    // A sink that was removed is not called any more, on any thread.
    std::lock_guard lock(_mutex);
    // A copy, because a sink may add or remove sinks on this thread, which the recursive mutex
    // allows, and that would upset the loop. A sink added meanwhile gets the next record first.
    std::vector<LogSink*> sinks = _sinks;
    for (LogSink* sink : sinks) {
        // One sink may have removed the other.
        if (std::find(_sinks.begin(), _sinks.end(), sink) == _sinks.end()) continue;
        isInSink = true;
        try {
            sink->Write(record);
        } catch (...) {
            // The error ends here, so the flag is reset and the remaining sinks still get the
            // record.
            First().Exception(std::current_exception(), nullptr);
        }
        isInSink = false;
    }
}

LogHandler& Log::Handler() {
    LogHandler* handler = present;
    return handler ? *handler : First();
}
void Log::SetHandler(LogHandler& handler) {
    present = &handler;
}
void Log::Write(const std::exception_ptr& error, const RefCounted* context) {
    Handler().Exception(error, context);
}

} // namespace orvanta
