/*
 * Routes lines from the game's loggers and messages from the engine's log handler into one
 * factory, whose two sinks send them to the console and to memory. The first call of Pipeline::Get
 * builds all this and puts the interceptor in place of the engine's handler, while the earlier
 * handler stays in use for console output. LogManager's static methods reach into that one
 * pipeline or format the prefix given to the factory.
 */
#include "core/log/LogManager.h"

#include "core/log/LogHolderProcessor.h"
#include "core/log/LogHolderTextGenerator.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/Error.h"
#include "engine/base/text/Format.h"

namespace orvanta {

// Writes lines to the engine's console. It talks to the handler that was there before ours, so nothing comes back.
class ConsolePassthroughLogProcessor : public LogSink {
public:
    ConsolePassthroughLogProcessor(const LoggerFactory& factory, LogHandler& console)
        : _factory(factory)
        , _console(console) {}

    // Atomic because one thread may switch it while others are in Write.
    std::atomic<bool> Enabled = true;

    void Write(const LogRecord& record) override {
        if (!Enabled || record.level == LogLevel::None) {
            return;
        }
        const std::string text = _factory.Render(record);
        // Error and Critical go out as exceptions; a record that carries none gets one made from
        // its rendered text.
        if (record.level >= LogLevel::Error) {
            _console.Exception(record.error ? record.error : std::make_exception_ptr(Error(text)), record.context);
            return;
        }
        // The finished text goes in as an argument of "{0}" and not as the format itself, so
        // braces within it, as in "a {0} b", are not taken for placeholders.
        const FormatArg line(text);
        const LogKind kind = record.level == LogLevel::Warning ? LogKind::Warning : LogKind::Log;
        _console.Message(kind, record.context, "{0}", {&line, 1});
    }

private:
    const LoggerFactory& _factory;
    LogHandler& _console;
};

// Takes the engine's own messages into the pipeline, under the name of the class that they are about.
class EngineLogInterceptor : public LogHandler {
public:
    EngineLogInterceptor(LoggerFactory& factory, LogHandler& console) : _factory(factory), _console(console) {}

    void Message(LogKind kind, const RefCounted* context, std::string_view format,
                 std::span<const FormatArg> args) override {
        try {
            CategoryOf(context).Write(LevelOf(kind), FormatList(format, args), nullptr, context);
        } catch (...) {
            // A failure inside the pipeline is told to the earlier handler directly; sending it
            // through the pipeline again could fail the same way without end.
            _console.Exception(std::current_exception(), nullptr);
        }
    }

    void Exception(const std::exception_ptr& error, const RefCounted* context) override {
        try {
            CategoryOf(context).Write(LogLevel::Critical, "", error);
        } catch (...) {
            _console.Exception(std::current_exception(), nullptr);
        }
    }

private:
    static LogLevel LevelOf(LogKind kind) {
        switch (kind) {
        case LogKind::Log:
            return LogLevel::Information;
        case LogKind::Warning:
            return LogLevel::Warning;
        case LogKind::Exception:
            return LogLevel::Critical;
        default:
            // Kinds not named above, Assert among them, count as errors.
            return LogLevel::Error;
        }
    }

    Logger& CategoryOf(const RefCounted* context) {
        // The category is the full class name of the context object, or "Object" when there is
        // none.
        return _factory.Get(context != nullptr ? ClassInfo::Of(*context).FullName() : "Object");
    }

    LoggerFactory& _factory;
    LogHandler& _console;
};

namespace {

// Members are built in the order written here, and that order matters: the sinks and the
// interceptor take references to console and factory, so those two come first. Nothing run during
// construction may call Pipeline::Get, since entering a static's initialization again from within
// itself is undefined.
struct Pipeline {
    // Read before SetHandler replaces it. Were it read afterwards, it would be the interceptor,
    // and console output would run back into the pipeline in a circle.
    LogHandler& console = Log::Handler();
    LoggerFactory factory;
    ConsolePassthroughLogProcessor passthrough{factory, console};
    LogHolderProcessor holder{factory, {}};
    Logger& global = factory.Get("Global");
    EngineLogInterceptor interceptor{factory, console};

    Pipeline() {
        LogHolderTextGenerator::CreationDate();
        factory.SetPrefix(&LogManager::FormatConsolePrefix);
        factory.AddSink(passthrough);
        factory.AddSink(holder);
        // Comes last, so that the prefix and both sinks are in place when the first engine message
        // arrives.
        Log::SetHandler(interceptor);
    }

    static Pipeline& Get() {
        // The pipeline outlives every object that may still log at the end.
        static Pipeline& pipeline = *new Pipeline;
        return pipeline;
    }
};

} // namespace

LoggerFactory& LogManager::GetLoggerFactory() {
    return Pipeline::Get().factory;
}

Logger& LogManager::GetLogger() {
    return Pipeline::Get().global;
}

Logger& LogManager::GetLogger(std::string_view categoryName) {
    return GetLoggerFactory().Get(categoryName);
}

void LogManager::EnableConsolePassthrough() {
    Pipeline::Get().passthrough.Enabled = true;
}

void LogManager::DisableConsolePassthrough() {
    Pipeline::Get().passthrough.Enabled = false;
}

LogHolderTextGenerator LogManager::GenerateLogHolderLogs() {
    // The generator keeps a reference to the holder, which stays valid because the pipeline is
    // never destroyed.
    return LogHolderTextGenerator(LogHolder());
}

LogHolderProcessor& LogManager::LogHolder() {
    return Pipeline::Get().holder;
}

std::string LogManager::FormatConsolePrefix(const LogRecord& record) {
    std::string prefix = "[";
    prefix += ShowLogLevelMapper(record.level);
    prefix += "][" + ShortTime(record.time.ToLocal()) + "][";
    prefix += record.category;
    return prefix += "] ";
}

std::string_view LogManager::ShowLogLevelMapper(LogLevel level) {
    // Indexed by the level's number, so the codes must keep the order of LogLevel; a number of 7
    // or more gives "UNK". Three letters each keep the first bracket five characters long, which
    // the test's lastLine counts on.
    constexpr std::string_view codes[] = {"TRC", "DBG", "INF", "WRN", "ERR", "CRT", "NON"};
    const auto index = static_cast<size_t>(level);
    return index < std::size(codes) ? codes[index] : "UNK";
}

std::string LogManager::ShortTime(const DateTime& dateTime) {
    return dateTime.ToText("HH:mm:ss.fff");
}

} // namespace orvanta
