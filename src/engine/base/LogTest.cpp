/*
 * Tests the logging classes through sinks and handlers that keep what they receive as text. The
 * first two tests give each logger factory its own sinks, which render a record, store the line
 * and may then run an action. The last one swaps the shared engine handler for a recording one and
 * puts the old one back.
 */
#include "engine/base/Log.h"
#include "engine/base/Error.h"
#include "engine/base/Ref.h"

namespace orvanta {
namespace {

class Memory : public LogSink {
public:
    explicit Memory(const LoggerFactory& factory) : _factory(factory) {}
    void Write(const LogRecord& record) override {
        lines.push_back(_factory.Render(record));
        // The line is stored before the action runs, so a record still counts when the action
        // throws or logs again.
        if (action) action();
    }
    std::vector<std::string> lines;
    std::function<void()> action;

private:
    const LoggerFactory& _factory;
};

struct Shop {};

TEST(Log, RecordsReachEverySinkAtOnce) {
    LoggerFactory factory;
    Memory first(factory), late(factory);
    factory.SetPrefix([](const LogRecord& record) { return "[" + std::string(record.category) + "] "; });
    factory.AddSink(first);
    Logger& logger = factory.Get<Shop>();
    EXPECT_EQ(&logger, &factory.Get(FullTypeName<Shop>()));
    logger.Write(LogLevel::Trace, "{0} is no format here");
    // The logger was handed out before this sink joined, yet must reach it: late gets the error
    // and the last record, two lines.
    factory.AddSink(late);
    logger.Write(LogLevel::Error, std::make_exception_ptr(TimeoutError("late")), "item {0}", 5);
    factory.RemoveSink(first);
    logger.Write(LogLevel::Debug, "last");

    std::string prefix = "[" + std::string(FullTypeName<Shop>()) + "] ";
    EXPECT_THAT(first.lines, testing::ElementsAre(prefix + "{0} is no format here",
                                                  testing::StartsWith(prefix + "item 5\nTimeoutError: late")));
    EXPECT_EQ(late.lines.size(), 2u);
}

TEST(Log, ABadSinkHarmsNobody) {
    LoggerFactory factory;
    Memory loops(factory), fails(factory), good(factory);
    factory.AddSink(loops);
    factory.AddSink(fails);
    factory.AddSink(good);
    // This sink logs while it is being written to. One line in loops and one in good show that the
    // inner message goes nowhere.
    loops.action = [&] { factory.Get("Global").Write(LogLevel::Debug, "from the sink"); };
    fails.action = [] { throw FormatError("disk full"); };
    factory.Get("Global").Write(LogLevel::Debug, "from the game");
    EXPECT_THAT(good.lines, testing::ElementsAre("from the game"));
    EXPECT_EQ(loops.lines.size(), 1u);
}

struct Interceptor : LogHandler {
    void Message(LogKind kind, const RefCounted* context, std::string_view format,
                 std::span<const FormatArg> args) override {
        text += FormatList(format, args) + ";";
    }
    void Exception(const std::exception_ptr& error, const RefCounted* context) override {
        text += ErrorMessage(error) + ";";
    }
    std::string text;
};

TEST(Log, TheGameMayTakeTheEnginesMessages) {
    LogHandler& console = Log::Handler();
    Interceptor own;
    Log::SetHandler(own);
    Log::Write(LogKind::Warning, nullptr, "{0} of {1}", 1, "two");
    Log::Write(std::make_exception_ptr(FormatError("bad")));
    // Later tests must not log into own, which dies with this one.
    Log::SetHandler(console);
    EXPECT_EQ(own.text, "1 of two;bad;");
}

} // namespace
} // namespace orvanta
