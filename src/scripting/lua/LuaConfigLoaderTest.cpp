/*
 * Checks the loading of script parts from a local web server into a script host, with the loader,
 * its checks and the running of the code working together. A test lists parts with the fixture's
 * Part, loads them, then asks the script function said what has run and the server which paths
 * were asked for. The tests use different paths and mostly different code, because downloads are
 * kept on the device between loads.
 */
#include "scripting/lua/LuaConfigLoader.h"

#include "core/io/CoreCryptoUtils.h"
#include "core/settings/StartSettings.h"
#include "engine/outside/Compression.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"
#include "engine/scene/Application.h"
#include "scripting/lua/LuaCodeLoader.h"
#include "scripting/lua/ReloadLuaHelper.h"
#include "scripting/lua/TestScripts.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {
namespace {

class LuaConfigLoaderTest : public testing::Test {
protected:
    // The loaders are made from the test's own services, and each path asked for is noted before
    // it is looked up, so a path that ends in 404 is noted too.
    LuaConfigLoaderTest() {
        StartSettings::Set("protocol_key", std::string(64, '7'));
        StartSettings::Set("protocol_iv", std::string(32, '1'));
        game.cipher.Init().Result();
        // This value is static and outlives the test, so the destructor sets it back to 1.
        BaseConfigDownloader::SecondsBetweenTries = 0;
        loaders.SetMake([this](Container&) { return New<LuaCodeLoader>(game.files, game.gzip, game.crypt, log); });
        server.On("/", [this](WebQuestion question) -> Task<WebAnswer> {
            asked += question.Path + " ";
            const auto found = files.find(question.Path);
            co_return found != files.end() ? WebAnswer{.Body = found->second} : WebAnswer{.Status = 404};
        });
    }
    ~LuaConfigLoaderTest() override {
        BaseConfigDownloader::SecondsBetweenTries = 1;
        // Another test may list the same code, and counts its downloads.
        std::filesystem::remove_all(Application::DataFolder());
    }

    // Packs the code, encrypts it and takes the checksum over the encrypted bytes, as these are
    // what the server delivers. A second call with the same path replaces the served bytes, while
    // a part returned earlier keeps its old checksum.
    Ref<ConfigData> Part(const std::string& path, std::string_view code) {
        const Bytes delivered = *game.cipher.Encrypt(Gzip(Bytes(code.begin(), code.end())));
        files[path] = delivered;
        const auto part = New<ConfigData>();
        part->full_url = "http://127.0.0.1:" + std::to_string(server.Port()) + path;
        part->md5 = Core::CryptoUtils::GetMd5FromBytes(delivered);
        return part;
    }
    // Turns success into an empty text and an error into its message, so that a test can compare
    // either.
    std::string Load(LuaConfigLoader& loader, const SystemResponse& response) {
        try {
            frames.Await(loader.LoadLua(response.configs, {}));
            return "";
        } catch (const std::exception& error) {
            return error.what();
        }
    }
    // A script list arrives as a dictionary with text keys, so { 'a' } reads {"1":"a"}. While no
    // said function is defined, the call yields "null".
    std::string Said() { return Json::Write(scripts.lua.CallFunction("said", {})); }

    LiveFrames frames;
    // The members below are built from this one, so it has to be declared before them.
    TestGame game{"{}"};
    TestScripts scripts{game, ""};
    LoggerOf<LuaCodeLoader> log{game.loggers};
    Factory<LuaCodeLoader> loaders{game.container};
    WebServer server{"127.0.0.1:0"};
    std::map<std::string, Bytes> files;
    std::string asked;
};

TEST_F(LuaConfigLoaderTest, ThePartsRunInOrderAndChangedOnesAreLoadedAgain) {
    LuaConfigLoader loader(loaders, scripts.lua);
    const auto response = New<SystemResponse>();
    EXPECT_TRUE(loader.Check(*response)); // lists nothing
    response->configs = New<Configs>();
    response->configs->lua_code = Part("/main", "text = 'main'");
    // This appends to what the main code sets. Run in another order, it would join onto nil and
    // raise an error.
    response->configs->global_config_lua = Part("/config", "text = text .. ', config'");
    response->configs->client_lua = Part("/client", "text = text .. ', client' function said() return { text } end");
    EXPECT_FALSE(loader.Check(*response));
    EXPECT_EQ(Load(loader, *response), "");
    EXPECT_EQ(Said(), R"({"1":"main, config, client"})");
    EXPECT_EQ(asked, "/main /config /client ");
    EXPECT_TRUE(loader.Check(*response));

    // A part that is no longer listed counts as loaded.
    response->configs->global_config_lua = nullptr;
    EXPECT_TRUE(loader.Check(*response));
    response->configs->lua_code = Part("/main2", "text = 'other'");
    EXPECT_FALSE(loader.Check(*response));
    EXPECT_EQ(Load(loader, *response), "");
    // The second load runs the main code and the client code again. The configuration is not
    // listed now, so its text is missing.
    EXPECT_EQ(Said(), R"({"1":"other, client"})");
    // The rest was kept on the device.
    EXPECT_EQ(asked, "/main /config /client /main2 ");
}

TEST_F(LuaConfigLoaderTest, CodeThatIsNotTheListedOneNeverRuns) {
    LuaConfigLoader loader(loaders, scripts.lua);
    const auto response = New<SystemResponse>();
    response->configs = New<Configs>();
    response->configs->client_lua = Part("/client3", "function said() return { 'client' } end");
    // The part keeps the checksum of 'listed', while the second call to Part below makes the
    // server deliver 'foreign'.
    const auto listed = response->configs->lua_code = Part("/main3", "text = 'listed'");
    const Bytes honest = files["/main3"];
    Part("/main3", "text = 'foreign'");
    EXPECT_NE(Load(loader, *response), "");
    // The client code is in order, but it has not run either, since nothing runs until each listed
    // part is there.
    EXPECT_EQ(Said(), "null");
    // The check fails so that the restart tries again.
    EXPECT_FALSE(loader.Check(*response));
    files["/main3"] = honest;
    EXPECT_EQ(Load(loader, *response), "");
    EXPECT_EQ(Said(), R"({"1":"client"})");
}

TEST_F(LuaConfigLoaderTest, CodeThatHasNotRunCountsAsNotLoaded) {
    LuaConfigLoader loader(loaders, scripts.lua);
    const auto response = New<SystemResponse>();
    response->configs = New<Configs>();
    response->configs->lua_code = Part("/main4", "text = 'main'");
    // This fails while it runs, after the main code has already run. The loader must then forget
    // the main code too.
    response->configs->client_lua = Part("/client4", "error('broken')");
    EXPECT_NE(Load(loader, *response), "");
    EXPECT_FALSE(loader.Check(*response));

    const CancellationSource restart = CancellationSource::Create();
    response->configs->client_lua = Part("/client5", "function said() return { text } end");
    // The task is kept so that the test can see when it ends. Whether it ends cancelled or with an
    // error, the loaders must forget their checksums.
    const Task<> load = loader.LoadLua(response->configs, restart.Token());
    restart.Cancel();
    EXPECT_TRUE(frames.Until([&] { return !load.IsPending(); }));
    EXPECT_FALSE(loader.Check(*response));
}

TEST_F(LuaConfigLoaderTest, ADeveloperLoadsFreshCodeIntoTheGame) {
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Port());
    StartSettings::Set("lua_server", address);
    game.options.ForcedServerUrl = address;
    game.container.Bind<EncryptedFile>().Instance(game.files);
    game.container.Bind<GZipHelper>().Instance(game.gzip).As<ICompressHelper>();
    game.container.Bind<ProtocolCryptAsyncHelper>().Instance(game.crypt);
    game.container.Bind<LuaHelper>().Instance(scripts.lua);
    const auto load = [&](std::string_view answer) {
        // This answer is served as plain text, unlike the parts, which are packed and encrypted.
        files["/reload_lua"] = Bytes(answer.begin(), answer.end());
        return frames.Await(ReloadLuaHelper::LoadLuaCode(&game.container, {}));
    };
    EXPECT_EQ(load("built, md5: ").Error, "Can't get md5 for lua code");
    const std::string md5 = Part("/fresh", "function said() return { 'fresh' } end")->md5;
    // The same bytes are served again under the path that has the checksum in it.
    files["/configs/" + md5 + "/lua_code_compiled_v3.json"] = files["/fresh"];
    // The answer names two checksums, and the one after the last "md5: " must be taken.
    const LoadLuaResult result = load("old md5: 1, built, md5: " + md5);
    EXPECT_TRUE(result.Success());
    EXPECT_EQ(result.Md5, md5);
    EXPECT_EQ(Said(), R"({"1":"fresh"})");
    // Settings outlive the test, so the address is cleared for those that follow.
    StartSettings::Set("lua_server", "");
}

} // namespace
} // namespace orvanta
