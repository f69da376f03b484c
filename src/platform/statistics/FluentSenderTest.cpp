/*
 * Runs the sender against a web server on this machine and checks what arrives there. The server
 * turns each request into a line with its path, the count of records and the number of the first.
 * Records are numbered onward through a test, so a line shows which batch came and in what order
 * it was queued.
 */
#include "platform/statistics/FluentSender.h"

#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"
#include "model/rules/TestGame.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using enum FluentSender::Tags;

class FluentSenderTest : public testing::Test {
protected:
    FluentSenderTest() {
        collector.On("/", [this](WebQuestion question) -> Task<WebAnswer> {
            const Value list = Json::Read({reinterpret_cast<const char*>(question.Body.data()), question.Body.size()});
            posts.push_back(question.Path + " " + std::to_string(list.AsList()->Count()) + " from " +
                            (*(*list.AsList())[0].AsDictionary())["number"].ToText());
            co_return WebAnswer{.Status = isBroken ? 500 : 200};
        });
        // The port is known only once the server exists, so the configuration is loaded here and
        // not where the game is built.
        game.LoadConfigs(R"({"fluent": {"urls": {"http": "http://127.0.0.1:)" + std::to_string(collector.Port()) +
                         R"(/logs"}}})");
    }
    std::vector<FluentSender::Event> Events(int32_t count) {
        std::vector<FluentSender::Event> events;
        while (count-- > 0) {
            events.push_back(New<Dictionary>());
            events.back()->Set("number", ++number);
        }
        return events;
    }
    std::vector<std::string> Posts() {
        frames.Until([this] { return !posts.empty(); });
        // This waits for the answer, and for what should not come.
        frames.Until([] { return false; }, 0.05);
        return std::exchange(posts, {});
    }
    using Lines = std::vector<std::string>;

    LiveFrames frames;
    WebServer collector{"127.0.0.1:0"};
    bool isBroken = false;
    int32_t number = 0;
    Lines posts;
    TestGame game{"{}"};
    LoggerOf<FluentSender> log{game.loggers};
    FluentSender sender{game.config, log};
};

TEST_F(FluentSenderTest, FiftyLeaveTogetherAndComeBackWhenNobodyTookThem) {
    sender.AddEvents(ClientStatsBattle, Events(49));
    sender.AddEvents(ClientStatsBattle, Events(1));
    // 49 records stay below the limit; one more makes 50 and sends them. The configured "/logs"
    // has gained its slash.
    EXPECT_EQ(Posts(), Lines{"/logs/client.stats.battle 50 from 1"});

    isBroken = true;
    sender.AddEvents(ClientStatsBattle, Events(50));
    sender.AddEvents(ClientStatsBattle, Events(10)); // while the others are on their way
    // Records 51 to 100 are refused and queue up behind 101 to 110.
    EXPECT_EQ(Posts(), Lines{"/logs/client.stats.battle 50 from 51"});
    isBroken = false;
    sender.AddEvent(ClientStatsBattle, Events(1)[0]);
    // 10 that waited, 50 that came back and 1 new make 61, with 101 in front.
    EXPECT_EQ(Posts(), Lines{"/logs/client.stats.battle 61 from 101"});

    sender.AddEvents(ClientStatsBattle, Events(3));
    sender.Break();
    sender.AddEvents(ClientStatsBattle, Events(2));
    sender.Flush(ClientStatsBattle);
    // Break dropped 112 to 114, so 115 leads.
    EXPECT_EQ(Posts(), Lines{"/logs/client.stats.battle 2 from 115"});
}

} // namespace
} // namespace orvanta
