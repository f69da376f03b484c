/*
 * Runs the loader against a web server inside the test process. A test builds parts with Part or
 * Listed, wraps them in a Response and loads them; the server answers from `files` and counts
 * requests in `asked`, which is how a download is told from a read of the disk cache. Texts,
 * lookups and the record queries start from a tree set directly from JSON instead. The retry delay
 * is static and the cache folder lies on disk, so both outlast a single fixture and must be put
 * back or allowed for.
 */
#include "config/ConfigLoader.h"

#include "config/ConfigDownloader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/io/CoreCryptoUtils.h"
#include "core/io/EncryptedFile.h"
#include "core/io/ProtocolCipher.h"
#include "core/io/ProtocolCryptAsyncHelper.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Container.h"
#include "engine/base/Error.h"
#include "engine/base/text/Json.h"
#include "engine/outside/Compression.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "model/rules/GZipHelper.h"
#include "sync/queue/ActionType.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {
namespace {

// A merged tree that lacks some of these sections is refused, as the "a missing section" case
// shows, so a part meant to load on its own carries them, even empty.
constexpr std::string_view sections = R"("units": {}, "heroes": {}, "heroes_perks": {}, "cards": {}, "items": {})";

class ConfigLoaderTest : public testing::Test {
protected:
    // The key and the vector go into the settings before Init, which comes before the first
    // Encrypt in Part. A delay of 0 lets the repeated tries for a failing part run without
    // waiting. The handler counts a request before it looks the path up, so a 404 counts as well.
    ConfigLoaderTest() {
        StartSettings::Set("protocol_key", std::string(64, '7'));
        StartSettings::Set("protocol_iv", std::string(32, '1'));
        cipher.Init().Result();
        BaseConfigDownloader::SecondsBetweenTries = 0;
        server.On("/", [this](WebQuestion question) -> Task<WebAnswer> {
            ++asked;
            const auto found = files.find(question.Path);
            co_return found != files.end() ? WebAnswer{.Body = found->second} : WebAnswer{.Status = 404};
        });
    }
    // The delay is static, so without this the 0 would carry over into tests outside this fixture.
    ~ConfigLoaderTest() override { BaseConfigDownloader::SecondsBetweenTries = 1; }

    // Served as the game server does it: packed, then encrypted, under its checksum
    Ref<ConfigData> Part(const std::string& path, std::string_view json) {
        const Bytes plain(json.begin(), json.end());
        const Bytes delivered = *cipher.Encrypt(Gzip(plain));
        files[path] = delivered;
        // The checksum covers the encrypted bytes as they are sent, not the JSON, so the same
        // content encrypted differently would count as another part.
        return Listed(path, Core::CryptoUtils::GetMd5FromBytes(delivered));
    }
    // Serves nothing by itself. That lets a test list a path that gives 404, or a real path under
    // a wrong checksum. The port is asked of the server because it is bound to port 0 and so gets
    // a free one.
    Ref<ConfigData> Listed(const std::string& path, std::string md5) {
        const auto part = New<ConfigData>();
        part->full_url = "http://127.0.0.1:" + std::to_string(server.Port()) + path;
        part->md5 = std::move(md5);
        return part;
    }
    // With an empty list the answer still has its `system` and `configs`, only without parts. That
    // differs from a bare SyncData, which has neither.
    static Ref<SyncData> Response(std::initializer_list<std::pair<std::string, Ref<ConfigData>>> parts) {
        const auto response = New<SyncData>();
        response->system = New<SystemResponse>();
        response->system->configs = New<Configs>();
        response->system->configs->config_parts.emplace(parts);
        return response;
    }
    // Awaits the task on the live frames and returns the loader's own verdict: false means that
    // the load failed.
    bool Load(const Ref<SyncData>& response) {
        return frames.Await(loader.LoadMainConfig({}, response->system->configs));
    }

    // A loaded part is kept in the data folder under its checksum, which lets the tests damage or
    // replace exactly that file.
    std::string Cached(const Ref<ConfigData>& part) const { return Application::DataFolder() + "/" + part->md5; }

    // Members are constructed in this order, and the later ones take references to the earlier
    // ones: the cipher has to stand before the two helpers that use it, and the helpers before the
    // loader.
    LiveFrames frames;
    Container container;
    ProtocolCipher cipher;
    ProtocolCryptAsyncHelper crypt{cipher};
    EncryptedFile encrypted{cipher};
    GZipHelper gzip;
    Lazy<LocaleManager> locales{container};
    ConfigLoader loader{gzip, crypt, encrypted, locales};
    WebServer server{"127.0.0.1:0"};
    std::map<std::string, Bytes> files;
    int32_t asked = 0;
};

// The two parts overlap on purpose. Item 5 keeps class_id 40 from the first part, ignores the 41
// of the second, and still gains level 2 from it, so dictionaries are merged key by key. Neither
// part has the five sections alone, so they are checked on the merged tree.
TEST_F(ConfigLoaderTest, PartsAreMergedAndTheFirstWins) {
    const auto response = Response(
        {{"rules", Part("/rules", R"({"configs": {"units": {"1101": {"classes": ["unit"], "class_id": 1100}},
                                      "items": {"5": {"classes": ["unit", "wall"], "class_id": 40}}, "a": 1}})")},
         {"more", Part("/more", R"({"configs": {"items": {"5": {"level": 2, "class_id": 41}, "6": {"class_id": 40}},
                                     "heroes": {}, "heroes_perks": {}, "cards": {"77": {"class_id": 40}}, "a": 2}})")}});
    EXPECT_FALSE(loader.CheckConfig(response.get()));
    EXPECT_TRUE(loader.CheckConfig(Response({}).get())); // nothing is needed
    ASSERT_TRUE(Load(response));
    EXPECT_TRUE(loader.CheckConfig(response.get()));
    EXPECT_EQ(loader.Value({"a"}).AsInt(), 1);
    EXPECT_EQ(Json::Write(loader.Value({"items", "5"})), R"({"classes":["unit","wall"],"class_id":40,"level":2})");
    // Item 5 and unit 1101 both name "unit". The order of the codes follows a fixed order of
    // sections, not the order in the JSON, where units stand before items.
    EXPECT_EQ(*loader.ClassToCode.Find("unit"), (std::vector<std::string>{"5", "1101"}));  // items come first
    EXPECT_EQ(*loader.ClassIdToCode.Find(40), (std::vector<std::string>{"77", "5", "6"})); // cards do
    EXPECT_EQ(asked, 2);

    ASSERT_TRUE(Load(response)); // from the cache
    EXPECT_EQ(asked, 2);
    // Only the first part's file is spoiled, so the count rises by one, from 2 to 3. The load
    // after that leaves it at 3, which shows that the fetched part was written back to the cache.
    Files::Write(Cached(response->system->configs->config_parts->begin()->second), Bytes{1, 2, 3});
    ASSERT_TRUE(Load(response)); // a damaged file is fetched again
    EXPECT_EQ(asked, 3);
    ASSERT_TRUE(Load(response));
    EXPECT_EQ(asked, 3);
    const std::string cached = Cached(response->system->configs->config_parts->begin()->second);
    Files::Delete(cached);
    // A directory under the file's name makes reading fail, which is another path than reading
    // wrong bytes. It is removed at the end so that it does not stay in the data folder.
    std::filesystem::create_directory(cached);
    ASSERT_TRUE(Load(response)); // as is one that can't be read
    EXPECT_EQ(asked, 4);
    std::filesystem::remove(cached);
}

TEST_F(ConfigLoaderTest, AFailedLoadLeavesWhatWasThere) {
    const auto good = Response({{"rules", Part("/good", "{\"configs\": {\"a\": 1, " + std::string(sections) + "}}")}});
    ASSERT_TRUE(Load(good));
    files["/garbage"] = Bytes(64, 7);
    // The cases stop a load at different points: no part, no answer, a wrong checksum,
    // undecryptable bytes under a matching checksum, bad JSON, a root that is no dictionary, and a
    // tree without its sections.
    const std::pair<const char*, Ref<ConfigData>> cases[] = {
        {"a null in its place", nullptr},
        {"never arrives", Listed("/missing", std::string(32, 'a'))},
        {"is not what its checksum says", Listed("/good", std::string(32, 'b'))},
        {"nothing that can be decrypted", Listed("/garbage", Core::CryptoUtils::GetMd5FromBytes(files["/garbage"]))},
        {"no JSON", Part("/text", "hello")},
        {"a list", Part("/list", "[1]")},
        {"a missing section", Part("/section", R"({"configs": {"a": 2, "items": {}}})")},
    };
    // The loader is shared by the cases and never reset, so after each failure the tree and the
    // checksums of the good load must still be in place. The last case carries "a" as 2, yet 1 has
    // to remain.
    for (const auto& [name, part] : cases) {
        const auto response = Response({{"rules", part}});
        EXPECT_FALSE(Load(response)) << name;
        EXPECT_FALSE(loader.CheckConfig(response.get())) << name;
        EXPECT_TRUE(loader.CheckConfig(good.get())) << name;
        EXPECT_EQ(loader.Value({"a"}).AsInt(), 1) << name;
    }
    EXPECT_FALSE(frames.Await(loader.LoadMainConfig({}, nullptr)));
    EXPECT_TRUE(loader.CheckConfig(New<SyncData>().get())); // An answer that lists nothing changes nothing.
}

// A fault costs a record only the map it concerns. Item 1 has a number among its classes and is
// left out of "a" entirely; item 2 stays in "a" although its class_id is text, but gets no number;
// item 3 and card 5 are no records and are passed over.
TEST_F(ConfigLoaderTest, AnOddRecordBelongsToNoClass) {
    ASSERT_TRUE(Load(Response({{"rules", Part("/odd", R"({"configs": {"units": {}, "heroes": {}, "heroes_perks": {},
        "items": {"1": {"classes": ["a", 1]}, "2": {"classes": ["a"], "class_id": "many"}, "3": "none",
                  "4": {"classes": ["a"], "class_id": 40}}, "cards": {"5": null}}})")}})));
    EXPECT_EQ(*loader.ClassToCode.Find("a"), (std::vector<std::string>{"2", "4"}));
    EXPECT_EQ(*loader.ClassIdToCode.Find(40), std::vector<std::string>{"4"});
}

// One part that is never found gives exactly ten requests, and then the load reports failure.
TEST_F(ConfigLoaderTest, TenTriesForEachPart) {
    EXPECT_FALSE(Load(Response({{"rules", Listed("/missing", std::string(32, 'a'))}})));
    EXPECT_EQ(asked, 10);
}

TEST_F(ConfigLoaderTest, APartWithoutAChecksumIsLoadedAnewEachTime) {
    const auto part = Part("/unsigned", "{\"configs\": {\"a\": 1, " + std::string(sections) + "}}");
    // The folder may hold files from other tests, so the count is compared with this one rather
    // than with zero.
    const size_t kept = Files::List(Application::DataFolder()).size();
    // Neither value may become the name of a cache file; the second would even lead out of the
    // data folder. The part still loads, but costs one request on each of the two rounds.
    for (const char* md5 : {"", "../evil"}) {
        part->md5 = md5;
        const auto response = Response({{"rules", part}});
        for (int32_t times : {1, 2}) {
            asked = 0;
            ASSERT_TRUE(Load(response)) << times;
            EXPECT_TRUE(loader.CheckConfig(response.get()));
            EXPECT_EQ(asked, 1);
        }
    }
    EXPECT_EQ(Files::List(Application::DataFolder()).size(), kept);
    // The same part, accepted as rules just above, is refused with an Error when it is loaded as
    // code.
    const auto code = New<MainConfigDownloader>(gzip, crypt, encrypted, nullptr);
    EXPECT_THROW(frames.Await(code->LoadFromCacheOrDownload({}, part, false, /*isCode=*/true)), Error);
}

TEST_F(ConfigLoaderTest, Texts) {
    // The map turns a player's language into the name under which the server lists its texts: "ru"
    // is found as "russian".
    loader.__DangerouslyResetConfigFromJson(R"({"configs": {"locales_map": {"ru": "russian", "xx": ""}}})");
    ConfigLoader::LocaleParts parts{{"russian", Part("/ru", R"({"l10n": {"hello": {"ru": "Привет"}, "odd": 5}})")},
                                    {"en", Part("/en", R"({"l10": {}})")}};
    const auto load = [&](const char* language) { return frames.Await(loader.LoadCurrentLocale({}, parts, language)); };
    EXPECT_FALSE(load("xx"));
    EXPECT_FALSE(loader.LocalizationLoaded());
    ASSERT_TRUE(load("ru"));
    EXPECT_EQ(loader.LoadedLocale, "russian");
    EXPECT_EQ(loader.GetLocale("hello", "ru"), "Привет");
    // The text is built in.
    EXPECT_EQ(loader.GetLocale("restart", "RU"), "Перезагрузить");
    // The built-in texts ignore the case of the language, as "RU" shows, and answer in English for
    // one they don't know.
    EXPECT_EQ(loader.GetLocale("restart", "xx"), "Reload");
    // The entry is a number instead of a dictionary of languages, so it counts as no text.
    EXPECT_EQ(loader.GetLocale("odd", "ru"), std::nullopt);
    // The language falls back to English, which has no texts.
    ASSERT_TRUE(load("de"));
    // Now "de" maps to "german", which is not among the parts, so English is used again. Its part
    // loads but has "l10" where "l10n" is read, hence a loaded locale without texts.
    loader.__DangerouslyResetConfigFromJson(R"({"configs": {"locales_map": {"de": "german"}}})");
    EXPECT_TRUE(load("de")); // The server lists no German texts.
    EXPECT_EQ(loader.LoadedLocale, "en");
    EXPECT_FALSE(loader.LocalizationLoaded());
}

// "units" stands both at the root and under "configs" to show which one a lookup reads: Value
// starts below "configs", while GetConfig without localization reads the root.
TEST_F(ConfigLoaderTest, LookupsTellKindsApart) {
    loader.__DangerouslyResetConfigFromJson(
        R"({"units": {"at": "root"}, "configs": {"units": {"at": "configs", "1": {"level": 3, "text": "12"}},
            "list": [1], "items": {"1": {"level": 2}}}})");
    EXPECT_EQ(loader.Value({"units", "1", "level"}).AsInt(), 3);
    // The typed accessors don't convert: a number is no text. GetValueFromConfig does, and turns
    // the text "12" into 12.
    EXPECT_EQ(loader.Value({"units", "1", "level"}).AsText(), nullptr);
    EXPECT_TRUE(loader.Value({"list", "1"}).IsNone());
    EXPECT_TRUE(loader.Value({}).IsNone());
    EXPECT_EQ((*loader.GetConfig("units", false))["at"].ToText(), "root");
    const Dictionary* unit = loader.Section({"units", "1"});
    EXPECT_EQ(ConfigLoader::GetValueFromConfig<int32_t>(unit, "text"), 12);
    EXPECT_EQ(ConfigLoader::GetValueFromConfigWithDefault<int32_t>(unit, "missing", 5), 5);
    // An empty path leads to no record, and reading from none gives the default instead of
    // failing.
    EXPECT_EQ(ConfigLoader::GetValueFromConfig<std::vector<float>>(loader.Section({}), "x"), std::vector<float>());
    loader.SetValue("units", "1", "level", 4);
    // SetValue changes records that exist but does not create one, so unit 2 stays absent.
    loader.SetValue("units", "2", "level", 4);
    EXPECT_EQ(loader.Value({"units", "1", "level"}).AsInt(), 4);
    EXPECT_TRUE(loader.Value({"units", "2"}).IsNone());
}

// Code 7 is in units and heroes, and units win with class_id 70; code 8 is only a hero. Items 9
// and 10 match the same class and level, and the first is returned.
TEST_F(ConfigLoaderTest, Records) {
    loader.__DangerouslyResetConfigFromJson(R"({"configs": {
        "units": {"7": {"class_id": 70}}, "heroes": {"7": {"class_id": 71}, "8": {"class_id": 80}},
        "items": {"9": {"class_id": 1, "level": 2}, "10": {"class_id": 1, "level": 2}, "bad": 1},
        "Boxes": {"gold": {"code": 3}, "none": {}, "odd": 1}, "quests": {"1": {"analytics_tutorial_type": "starttutorial"}},
        "action_types": {"User": ["a"], "server": "a", "fast": ["b", "a"]}, "socials": {"vk": {"community_id": 5}}}})");
    const ConfigQueryHelpers queries(loader);
    ConfigSections section;
    EXPECT_EQ((*queries.GetConfigAllUnitsByCode(7, section))["class_id"].AsInt(), 70);
    EXPECT_EQ(queries.UnitClassIdByCode(8), 80);
    EXPECT_EQ(queries.GetConfigAllUnitsByCode(9, section), nullptr);
    // The failed search for 9 has set the section to `units` as well, so the section alone says
    // nothing about success.
    EXPECT_EQ(section, ConfigSections::units);
    EXPECT_NE(queries.GetConfigUnitsOrBuildingsByCode("9"), nullptr);
    EXPECT_EQ(queries.GetConfigItemByClassId(1, 2), queries.GetConfigItemByCode(9));
    EXPECT_EQ(queries.GetUniversalBoxId(3), "gold");
    // A box without a code reads as code 0, so "none" is found; "odd" is no record and can't
    // match.
    EXPECT_EQ(queries.GetUniversalBoxId(0), "none");
    EXPECT_EQ(queries.GetUniversalBoxId(4), std::nullopt);
    // "a" is listed three times. "User" is not the exact name of a type, and "server" holds a
    // plain text instead of a list, so `fast` is the first entry that counts.
    EXPECT_EQ(queries.GetActionType("a"), ActionType::fast);
    EXPECT_EQ(queries.GetActionType("c"), ActionType::user);
    // No type is spelled exactly "starttutorial", so there is no value.
    EXPECT_FALSE(queries.GetConfigQuestAnalyticsTutorialTypeByCode(1));
    // The id is stored as the number 5, and only text is accepted.
    EXPECT_EQ(queries.GetZoIdSocialCommunityId("vk"), std::nullopt);
}

} // namespace
} // namespace orvanta
