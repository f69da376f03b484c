/*
 * Feeds links and campaign data into a real processor and compares the set of actions it leaves in
 * `DeepLink`. Links arrive through the handler, campaign data through the AppsFlyer receiver, and
 * short links are resolved against a web server run by the test itself. Start settings, the last
 * conversion data and the record of the previous link are static and outlive a test, so the
 * fixture resets the first two and gives each opened link a new number. Within a test the order of
 * calls matters, because the processor remembers seen ids and the priority of the last source.
 */
#include "platform/links/DeepLinkProcessor.h"

#include "core/io/ProtocolCipher.h"
#include "core/settings/StartSettings.h"
#include "core/values/CryptoUtils.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Uri.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"
#include "platform/links/DeepLinkHandler.h"
#include "platform/links/LaunchOptions.h"
#include "platform/social/Steam.h"
#include "platform/statistics/AppsFlyerCallbackReceiver.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

using enum DeepLinkData::ActionType;
using Actions = std::set<DeepLinkData::ActionType>;

class DeepLinkProcessorTest : public testing::Test {
protected:
    DeepLinkProcessorTest() {
        // The cipher member is already constructed when this body starts, so the keys are in place
        // only from the Init call below, not from its constructor.
        StartSettings::Set("protocol_key", std::string(64, '7'));
        StartSettings::Set("protocol_iv", std::string(32, '8'));
        StartSettings::Set("link_key", std::string(64, '9'));
        cipher.Init().Forget();
        build.developBuild = true;
        options.BuildSettings = &build;
        // The one preset is what a link's server is compared with; a link that names another
        // address must not get through.
        options.ServerPresets.emplace_back().ServerUrl = "https://test.example/?a=1";
        processor->Initialize().Forget();
    }
    ~DeepLinkProcessorTest() override {
        // Settings are shared by the whole test program. The two protocol values may stay, since
        // the next fixture writes the same ones again; a domain list or conversion data left
        // behind would change what the next processor does.
        StartSettings::Set("link_key", "");
        StartSettings::Set("link_domains", "");
        StartSettings::Set("banned_link_domains", "");
        AppsFlyerCallbackReceiver::LastConversionData = nullptr;
    }

    // A link is handled once in the life of the program.
    static std::string Unique(const std::string& query) {
        static int32_t number = 0;
        return "orvanta://open/" + std::to_string(++number) + query;
    }
    Actions Open(const std::string& query) {
        // Clears the actions and nothing else: names, idents and the link keep what earlier links
        // wrote, which the first test relies on. The result is read right after UpdateUrl, so this
        // suits links that are handled without waiting for a frame.
        processor->DeepLink->Actions.clear();
        handler.UpdateUrl(Unique(query));
        return processor->DeepLink->Actions;
    }
    static std::string FriendlyBase64(std::string_view text) {
        return CryptoUtils::ConvertBase64ToUrlFriendly(
            ToBase64({reinterpret_cast<const uint8_t*>(text.data()), text.size()}));
    }
    std::string Signed(const DataUrlParams& params) {
        // The signature covers the encoded text, not the parameters, so both must come from the
        // same Encode result. Without a link key Sign returns "" and the query ends in an empty
        // "data_sign=".
        const std::string data = DeepLinkProcessor::Encode(params, cipher);
        return "?data=" + data + "&data_sign=" + DeepLinkProcessor::Sign(data);
    }

    LiveFrames frames;
    ProtocolCipher cipher;
    Steam steam;
    LoggerFactory loggers;
    LoggerOf<DeepLinkHandler> log{loggers};
    DeepLinkHandler handler{steam, log};
    BuildSettingsAsset& build = NewObject<BuildSettingsAsset>();
    LaunchOptions options;
    // Comes last because it is built from the handler, the cipher and the options. Members are
    // destroyed in reverse order, so this reference is released before the objects it was given.
    Ref<DeepLinkProcessor> processor = New<DeepLinkProcessor>(handler, cipher, options);
};

TEST_F(DeepLinkProcessorTest, ALinkSaysWhatIsToBeDone) {
    // The odd game name is there for the encoding: the three bytes of "y? (quote included) end in
    // six set bits, 63, which plain Base64 writes as '/', and 28 bytes also need padding. Both
    // have to survive a query.
    const std::string partner = FriendlyBase64(R"({"uid": "x", "game": "y?>>"})");
    const struct {
        std::string query;
        Actions actions;
    } cases[] = {
        {"", {}},
        {"?a=1&a=2", {}}, // nobody knows which one is meant
        {"?a=1", {ProcessUrl}},
        {"#a=1", {}}, // nobody reads it without a wrapped link
        {"?external_uid=" + partner, {ProcessUrl, ExternalUid}},
        {"?external_uid=%&a=1", {ProcessUrl}},
        {"?external_uid=" + FriendlyBase64("null"), {ProcessUrl}},
        {"?launch_options=" + Uri::Escape("external_uid=" + partner), {ProcessUrl, ExternalUid}},
        {"?af_id=1&af_ident=battle&af_name=Ann", {ProcessUrl, PlayReplay, SetAfName}},
        {"?af_id=1&af_name=Ann", {ProcessUrl}}, // seen
        {"?af_name=Ann", {ProcessUrl}},
        {"?af_id=2&af_squad=S&af_squad_invite=t", {ProcessUrl}}, // no squad_id: it isn't seen either
        {"?af_id=2&af_squad=S&af_squad_invite=t&squad_id=7", {ProcessUrl, SetAfSquad}},
        {"?target_url=" + Uri::Escape("other://host/?b=2") + "&external_uid=" + partner, {ProcessUrl, ExternalUid}},
        {"?target_url=nothing&a=1", {ProcessUrl}},
        {"?al_applink_data=" + Uri::Escape(R"({"target_url": "third://host/?af_id=3&af_name=Bob"})"),
         {ProcessUrl, SetAfName}},
        {"?al_applink_data={", {}},
    };
    // One processor runs through the rows in order, so they can't be shuffled: af_id 1 counts in
    // one row and is already seen in the next, while af_id 2 without a squad_id stays unseen and
    // works one row later.
    for (const auto& [query, actions] : cases) EXPECT_EQ(Open(query), actions) << query;
    const DeepLinkData& found = *processor->DeepLink;
    EXPECT_EQ(found.ExternalUidParams.Uid + found.ExternalUidParams.Game, "xy?>>");
    // Gathered from different rows: "battle" from af_id 1, then "7" and "t" from the squad link.
    EXPECT_EQ(found.ReplayIdent + found.AfSquad.afSquadId + found.AfSquad.afSquadInvite, "battle7t");
    EXPECT_EQ(found.AfName, "Bob");
    // The unwrapped inner address is kept, not the orvanta link around it, and the broken last row
    // leaves it untouched.
    EXPECT_EQ(found.Link, "third://host/?af_id=3&af_name=Bob");
}

TEST_F(DeepLinkProcessorTest, OnlyDevelopersLinksChangePlayerServerAndFlags) {
    DataUrlParams params{.AdminUid = "somebody", .Server = Uri::Escape(options.ServerPresets[0].ServerUrl)};
    params.Flags.emplace().AllLogsToConsole = true;
    const Actions all{ProcessUrl, SetAdminUid, SetAdminServerUrl, Flags};
    const std::string link = Signed(params);
    EXPECT_EQ(Open(link), all);
    // The address went into the data escaped and has to come out plain.
    EXPECT_EQ(processor->DeepLink->ServerUrl, "https://test.example/?a=1");
    EXPECT_TRUE(processor->DeepLink->Flags.AllLogsToConsole && !processor->DeepLink->Flags.DebugInfoPanel);
    EXPECT_EQ(Open("?launch_options=" + Uri::Escape(link.substr(1))), all);

    const Actions ignored{ProcessUrl};
    EXPECT_EQ(Open(link.substr(0, link.find('&'))), ignored) << "without its signature";
    std::string changed = link;
    // "?data=" fills positions 0 to 5, so position 10 is the fifth character of the data. Choosing
    // between two letters guarantees a real change whatever stood there.
    changed[10] = changed[10] == 'A' ? 'B' : 'A';
    EXPECT_EQ(Open(changed), ignored) << "changed on the way";
    // The second address is the preset's ServerUrl, but offered as MoServer, where it doesn't
    // match either.
    EXPECT_EQ(Open(Signed({.Server = "https://evil.example", .MoServer = "https://test.example/?a=1"})), ignored)
        << "no server of ours";
    StartSettings::Set("link_key", "");
    EXPECT_EQ(Open(Signed(params)), ignored) << "signed with no key";
    // The key is put back so that the next link is correctly signed again and the build type is
    // the one reason left to ignore it.
    StartSettings::Set("link_key", std::string(64, '9'));
    build.developBuild = false;
    EXPECT_EQ(Open(link), ignored) << "in a player's build";
}

TEST_F(DeepLinkProcessorTest, AnAddressCountsMoreThanACampaign) {
    const auto hear = [&](std::string_view json) {
        processor->DeepLink->Actions.clear();
        // Takes the route of a real attribution callback, with priority AfConversion, 1, against 3
        // for a URL.
        AppsFlyerCallbackReceiver::ConversionDataSuccess(Json::Read(json).AsDictionary());
        return processor->DeepLink->Actions;
    };
    EXPECT_EQ(hear(R"({"af_id": 11, "af_name": "Ann", "none": null})"), Actions{SetAfName});
    EXPECT_EQ(Open("?a=1"), Actions{ProcessUrl});
    EXPECT_EQ(hear(R"({"af_id": 12, "af_name": "Bob"})"), Actions{});
    processor->Reset(); // the program was in the background
    EXPECT_EQ(hear(R"({"af_id": 12, "af_name": "Bob"})"), Actions{SetAfName});
    // Reset forgets which source came last but not what was handled, so af_id 12 gives nothing a
    // second time.
    processor->Reset();
    EXPECT_EQ(hear(R"({"af_id": 12, "af_name": "Bob"})"), Actions{}) << "the same again";
    EXPECT_EQ(processor->DeepLink->AfName, "Bob");
}

TEST_F(DeepLinkProcessorTest, TheLinkServiceKnowsWhatAShortLinkMeans) {
    // Port 0 lets the system pick a free port; the links below ask for the number it chose.
    WebServer service("127.0.0.1:0");
    int32_t asked = 0;
    service.On("/", [&](WebQuestion question) {
        ++asked;
        const std::string_view answer =
            question.Path == "/s/1" ? R"({"query": "a=1", "info": {"af": {"af_id": 21, "af_name": "Ann"}}})" : "null";
        // The status is 404 even for the good answer, so the test also shows that the body is what
        // counts.
        return Task<WebAnswer>::Done(WebAnswer{404, {}, Bytes(answer.begin(), answer.end())});
    });
    const auto open = [&](const std::string& path) {
        processor->DeepLink->Actions.clear();
        processor->DeepLink->Link.clear();
        handler.UpdateUrl("http://127.0.0.1:" + std::to_string(service.Port()) + path);
        // The answer comes over a connection, so frames must run until it is there. Link was
        // emptied above, which makes a filled one the sign that this link, not the former, is
        // done.
        frames.Until([&] { return !processor->DeepLink->Link.empty(); });
        return processor->DeepLink->Actions;
    };
    EXPECT_EQ(open("/s/0?b=1"), Actions{ProcessUrl});
    EXPECT_EQ(asked, 0) << "an unknown host is never asked";
    StartSettings::Set("link_domains", "known.example 0.0.1");
    EXPECT_EQ(open("/s/1"), (Actions{ProcessUrl, SetAfName}));
    EXPECT_EQ(open("/s/2?b=1"), Actions{ProcessUrl}) << "the service has no answer";
    EXPECT_EQ(asked, 2);
    // The host is still on the known list, so this shows that the ban wins: no request is made and
    // not even ProcessUrl remains.
    StartSettings::Set("banned_link_domains", "127.0.0.1");
    EXPECT_EQ(open("/s/3"), Actions{});
    EXPECT_EQ(asked, 2);
}

TEST_F(DeepLinkProcessorTest, TheLogShowsAllMembers) {
    // Flags is optional: unset it prints as nothing, and once emplaced it lists its members, False
    // ones included.
    DataUrlParams params{.AdminUid = "u1", .ReplayIdent = "r"};
    EXPECT_EQ(params.ToString(), "AdminUid: u1, Server: , MoServer: , ReplayIdent: r, Flags: ");
    params.Flags.emplace().Benchmark = true;
    EXPECT_TRUE(params.ToString().ends_with("Flags: DebugInfoPanel: False, MemInLogs: False, AllLogsToConsole: False, "
                                            "Benchmark: True, UnitsBenchmark: False"))
        << params.ToString();
}

} // namespace
} // namespace orvanta
