/*
 * Checks the rings, the dump, the routes into the shared pipeline and the masking of secrets. The
 * first two tests build their own factory and holder, so no prefix is set and messages compare as
 * plain text; the third works on the process-wide LogManager.
 */
#include "core/log/LogManager.h"

#include "core/log/LogHolderProcessor.h"
#include "core/log/LogHolderTextGenerator.h"
#include "core/log/LogSecrets.h"
#include "core/log/zoLog.h"
#include "engine/base/tasks/Time.h"
#include "engine/base/text/Json.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

std::vector<std::string> MessagesOf(const LogHolderProcessor& holder) {
    std::vector<std::string> messages;
    for (const LogRec& record : holder.Records()) {
        messages.push_back(record.Message);
    }
    return messages;
}

// The plain ring holds 2, so d3 and d4 remain of four debug lines. The other ring holds 3: w1
// outlasts the debug lines and gives way only when i3 arrives as the fourth entry there.
TEST(GameLog, DebugLinesNeverPushOutWarnings) {
    LoggerFactory factory;
    LogHolderProcessor holder(factory, {.LogLimit = 2, .InterestingLogLimit = 3});
    factory.AddSink(holder);
    Logger& logger = factory.Get("Test");
    logger.Write(LogLevel::Warning, "w1");
    for (const std::string_view text : {"d1", "d2", "d3", "d4"}) {
        logger.Write(LogLevel::Debug, text);
    }
    for (const std::string_view text : {"i1", "i2", "i3"}) {
        logger.Write(LogLevel::Information, text);
    }
    EXPECT_EQ(MessagesOf(holder), (std::vector<std::string>{"d3", "d4", "i1", "i2", "i3"}));
}

// "first" and "third" lie in the plain ring and "second" in the other, so Records returns them as
// first, third, second. The clock moves on after each line, and the sort by time brings "second"
// back to the middle.
TEST(GameLog, ADumpTellsOfTheDeviceAndThenAllLinesInOrder) {
    ManualTime time;
    LoggerFactory factory;
    LogHolderProcessor holder(factory, {});
    factory.AddSink(holder);
    for (const auto& [level, text] :
         {std::pair(LogLevel::Debug, "first"), {LogLevel::Error, "second"}, {LogLevel::Trace, "third"}}) {
        factory.Get("Test").Write(level, text);
        time.Move(1);
    }
    const std::string dump =
        LogHolderTextGenerator(holder).BuildLogsString([](std::string& text) { text += "Player: 7\n"; });
    EXPECT_TRUE(dump.starts_with("==========\nLog generated at ")) << dump;
    EXPECT_NE(dump.find("deviceModel: "), std::string::npos);
    EXPECT_TRUE(dump.ends_with("Player: 7\n==========\nfirst\nsecond\nthird\n")) << dump;
}

TEST(GameLog, EveryWayInEndsInTheSameLines) {
    const auto lastLine = [] {
        // The ring for Information and above is copied last, so back() is its newest line; a debug
        // line would not show up here.
        const std::string line = LogManager::LogHolder().Records().back().Message;
        // The time is left out.
        return line.substr(0, 5) + line.substr(line.find("][", 6) + 1);
    };
    // The message is not a format, so its braces come out unchanged.
    zoLog::Warn("Test", "a {0} b");
    EXPECT_EQ(lastLine(), "[WRN][Global] [Test] a {0} b");
    zoLog::Error("plain");
    EXPECT_EQ(lastLine(), "[ERR][Global] plain");
    LogManager::GetLogger("Own").Write(LogLevel::Information, nullptr, "{0} of {1}", 1, 2);
    EXPECT_EQ(lastLine(), "[INF][Own] 1 of 2");
    // Enters through the engine's handler, which the calls above have already replaced with the
    // interceptor.
    Log::Write(LogKind::Assert, nullptr, "engine {0}", 3);
    EXPECT_EQ(lastLine(), "[ERR][Object] engine 3");
}

// The values under mail_token and Password are masked where they stand and also inside x, in the
// list and as a key. The name "key" alone is no secret, and the null under token_count stays null.
TEST(GameLog, SecretsAreMaskedByNameAndByValue) {
    const Value tree = Json::Read(R"({"uid":"u1","mail_token":"abcd-1","n":{"Password":"pw99","x":"see abcd-1"},
                                      "list":["pw99",3],"abcd-1":1,"key":"unit_key","token_count":null})");
    EXPECT_EQ(LogSecrets::ToLogText(tree), R"({"uid":"u1","mail_token":"***","n":{"Password":"***","x":"see ***"},)"
                                           R"("list":["***",3],"***":1,"key":"unit_key","token_count":null})");
}

} // namespace
} // namespace orvanta
