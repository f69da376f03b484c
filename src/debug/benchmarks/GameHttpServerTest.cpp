/*
 * Asks a running server over real HTTP before a replay is set, while one is fought and after
 * Destroy, and compares the whole text each time.
 */
#include "debug/benchmarks/GameHttpServer.h"

#include "engine/outside/LiveFrames.h"
#include "engine/outside/WebRequest.h"
#include "model/rules/TestGame.h"
#include "model/world/LibModel.h"

namespace orvanta {

TEST(GameHttpServerTest, TellsWhichBattleIsFoughtUntilItEnds) {
    LiveFrames frames;
    TestGame game("{}");
    // Port 0 lets the system pick a free one, so the address below is built from Port().
    GameHttpServer server(game.model, "0");
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Port()) + "/";
    const auto ask = [&] {
        WebRequest request("GET", address);
        const Task<> sending = request.Send();
        frames.Until([&] { return !sending.IsPending(); });
        return request.Text();
    };
    EXPECT_EQ(ask(), R"({"replay":"","battles":0})");
    game.model.HasReplay = true;
    game.model.ReplayIdent = "one";
    server.CountBattle();
    EXPECT_EQ(ask(), R"({"replay":"one","battles":1})");
    server.Destroy();
    // With the server gone nobody answers, and the text is empty.
    EXPECT_EQ(ask(), "");
}

} // namespace orvanta
