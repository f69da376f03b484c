/*
 * Checks the contents of a long link and its replacement by a short one against a web server on
 * this machine. The server keeps the body of the latest request and answers with whatever text the
 * test has prepared. The first test needs no request, because the long link already carries all
 * the share parameters and can be decoded.
 */
#include "platform/links/GameShorter.h"

#include "config/ConfigConstants.h"
#include "core/settings/StartSettings.h"
#include "core/values/CryptoUtils.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/LocalServices.h"
#include "engine/outside/Peer.h"
#include "localisation/TestLocale.h"
#include "platform/account/UIDHelper.h"
#include "platform/account/UserInfo.h"
#include "platform/device/DODAdevizuZezoror.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class GameShorterTest : public testing::Test {
protected:
    GameShorterTest() {
        StartSettings::Set("link_service_key", "secret01");
        // The server is opened on port 0, which lets the system pick a free one, so the address
        // has to be read back. Links are built on this address, so it must be set before any is
        // made.
        ConfigConstants::go_server_url = "http://127.0.0.1:" + std::to_string(service.Port());
        service.On("/", [this](WebQuestion question) {
            asked.assign(question.Body.begin(), question.Body.end());
            // The status is 500 even for a good answer, so the short link in the second test is
            // accepted from the body despite the status.
            return Task<WebAnswer>::Done(WebAnswer{500, {}, Bytes(answer.begin(), answer.end())});
        });
        // With this admin id uniqueIdentifier() gives "U", which the expected signature and
        // request depend on.
        user.Set_admin_id("U");
        user.SetUserName("Ann");
        settings.version = "1.2";
    }
    ~GameShorterTest() override {
        StartSettings::Set("link_service_key", "");
        ConfigConstants::go_server_url = "";
    }
    // The beginning of it is the same in each.
    static std::string ShareOf(const GameShorter& link) {
        // Skips the server's address and the three characters between it and the record. The
        // record is base64 of a JSON object whose "info" is itself JSON in a text, hence the two
        // reads before "af" is reached.
        const std::string base64 = link.CurrentUrl().substr(ConfigConstants::go_server_url.size() + 3);
        const Bytes record = FromBase64(base64).value();
        const Value info =
            (*Json::Read({reinterpret_cast<const char*>(record.data()), record.size()}).AsDictionary())["info"];
        return Json::Write((*Json::Read(*info.AsText()).AsDictionary())["af"]);
    }

    LiveFrames frames;
    WebServer service{"127.0.0.1:0"};
    std::string asked, answer;
    // The order of these members matters: each one is built from those declared above it, from the
    // locale and platform down to the user.
    TestLocale locale;
    RODIzaviva platform;
    DODAdevizuZezoror plugin{platform, locale.game.signals};
    UIDHelper uids{locale.steam, locale.mailRu, plugin};
    UserInfo user{locale.prefs, uids, locale.game.container.Get<Lazy<LibModel>>()};
    BuildSettingsAsset& settings = NewObject<BuildSettingsAsset>();
};

TEST_F(GameShorterTest, ALinkTellsWhoSharesWhat) {
    GameShorterParams invitation("join_squad");
    invitation.SquadName = "S";
    invitation.SquadId = 7;
    invitation.CreateSquadInvite = true;
    invitation.AdditionalAfParams = New<Dictionary>();
    invitation.AdditionalAfParams->Set("squad_id", 7);
    // Replaces the "join_squad" given to the constructor. In the expected text "other" still
    // stands first, because a replaced key keeps its place.
    invitation.AdditionalAfParams->Set("pid", "other");
    const std::string signature = CryptoUtils::GetMd5HexDigestFromString("7U");
    EXPECT_EQ(ShareOf(*New<GameShorter>(invitation, settings, user)),
              R"({"pid":"other","c":29,"af_name":"Ann","af_squad":"S","af_squad_invite":"Ann:)" + signature +
                  R"(","squad_id":7})");
    GameShorterParams replay("share_replay");
    replay.ReplayIdent = "r";
    replay.DontAddAfNameParam = true;
    EXPECT_EQ(ShareOf(*New<GameShorter>(replay, settings, user)), R"({"pid":"share_replay","c":29,"af_ident":"r"})");
}

TEST_F(GameShorterTest, TheLongLinkStaysUntilThereIsAShortOne) {
    const Ref<GameShorter> link = New<GameShorter>(GameShorterParams("top_friends"), settings, user);
    const std::string longLink = link->CurrentUrl();
    // All three answers go to the same link, so the one with a short address comes last. An empty
    // body and an object without "short_url" both leave the long link in place.
    for (const auto& [said, url] : std::initializer_list<std::pair<std::string, std::string>>{
             {"", longLink}, {"{}", longLink}, {R"({"short_url": "http://go/s/1"})", "http://go/s/1"}}) {
        answer = said;
        const Task<> request = link->Request();
        frames.Until([&] { return !request.IsPending(); });
        EXPECT_EQ(link->CurrentUrl(), url) << said;
    }
    // Only the beginning is compared, since the share parameters follow the build version inside
    // "info".
    EXPECT_TRUE(asked.starts_with(R"({"key":"secret01","query":"","game":"ov","platform":"rustore","uid":"U",)"
                                  R"("info":"{\"build_version\":\"1.2\")"))
        << asked;
}

} // namespace
} // namespace orvanta
