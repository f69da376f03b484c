/*
 * Checks two services against real ciphers: the storage of JSON objects in the preferences, and
 * requests to the game server. The fixture prepares the cipher, which both the code under test and
 * the local web server then use. The second test sends its requests over a real connection on this
 * machine, so it covers packing and encryption in both directions.
 */
#include "core/settings/StartSettings.h"
#include "engine/outside/Compression.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"
#include "model/rules/RequestHelper.h"
#include "model/rules/TestGame.h"
#include "model/world/DialogData.h"
#include "model/world/ZoStorage.h"
#include "platform/account/TestUser.h"

namespace orvanta {
namespace {

class ServicesTest : public testing::Test {
protected:
    ServicesTest() {
        // The game, and its cipher with it, is built before this body runs, so the settings are
        // put in place between that and Init.
        StartSettings::Set("protocol_key", std::string(64, '7'));
        StartSettings::Set("protocol_iv", std::string(32, '1'));
        game.cipher.Init().Result();
    }
    TestGame game{"{}"};
};

TEST_F(ServicesTest, StoredObjectsComeBackAndAreUnreadableAtRest) {
    ZoStorage storage(game.files, game.prefs);
    const std::string path = "/actions.json";
    // Nothing was stored under this path, which gives no value and no error.
    EXPECT_EQ(storage.DeserializeJsonFromStorage<Value>(path + "?"), std::nullopt);
    bool done = false;
    // 3000000000 doesn't fit an int32_t, so it shows that large numbers survive. The null entry is
    // dropped on the way, as the text expected below shows.
    storage.SerializeJsonToStorage(path, Json::Read(R"({"a": [1, 3000000000], "none": null})"),
                                   [&done] { done = true; });
    EXPECT_TRUE(done);
    EXPECT_EQ(Json::Write(*storage.DeserializeJsonFromStorage<Value>(path)), R"({"a":[1,3000000000]})");
    EXPECT_EQ(game.prefs.GetString(path).find("3000000000"), std::string::npos);
    // This decrypts well but isn't valid JSON, and reading it has to give no value too.
    game.prefs.SetStringEncrypted(path, "{damaged", {});
    EXPECT_EQ(storage.DeserializeJsonFromStorage<Value>(path), std::nullopt);
}

TEST_F(ServicesTest, RoutesOfTheGameServer) {
    LiveFrames frames;
    // Port 0 lets the system pick a free one, which Port() tells below.
    WebServer server("127.0.0.1:0");
    std::string asked, body;
    // Undoes the client's steps in reverse, decrypting before unpacking, and answers by packing
    // before encrypting. The text "fail" brings a status of 500 with no body.
    server.On("/", [&](WebQuestion question) -> Task<WebAnswer> {
        asked = question.Path + "?" + question.Query;
        const std::string text =
            GZipHelper::DecompressImmediatelyToString(*game.cipher.DecryptBytes(question.Body)).value();
        body = text;
        if (text == "fail") co_return WebAnswer{.Status = 500};
        const std::string answer = "heard " + text;
        co_return WebAnswer{.Body = *game.cipher.Encrypt(Gzip(Bytes(answer.begin(), answer.end())))};
    });
    game.options.ForcedServerUrl = "http://127.0.0.1:" + std::to_string(server.Port());
    TestUser player(game);
    player.Set_admin_id("0123456789abcdefghijklmn");
    RequestHelper requests(game.gzip, game.crypt, game.options, player);

    const auto answer = frames.Await(requests.RequestRoute("/stats", "{}"));
    EXPECT_EQ(answer.DataString, "heard {}");
    // The signed route has gained a letter, and its query starts with the player's identifier.
    EXPECT_TRUE(asked.starts_with("/statsg?0123456")) << asked;
    const auto refused = frames.Await(requests.RequestRoute("/stats", "fail"));
    EXPECT_TRUE(refused.Response->IsErrored());
    EXPECT_EQ(refused.DataString, std::nullopt);
}

} // namespace
} // namespace orvanta
