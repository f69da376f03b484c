/*
 * Runs the download manager against a small web server in the same process, which serves packed
 * bundles and notes each question it gets. The fixture writes the map of assets, serves the
 * manifest and two bundles, and sets the address and the build settings that lead to this server.
 * The one test then goes through a shared download, a failed dependency, unloading, and stopping
 * both from outside and from within an answer. Its steps build on each other: each unloading makes
 * the next request start a new download.
 */
#include "assets/bundles/AssetBundlesDownloadManager.h"

#include "config/ConfigLoader.h"
#include "core/io/EncryptedFile.h"
#include "core/io/ProtocolCipher.h"
#include "core/io/ProtocolCryptAsyncHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/outside/Peer.h"
#include "engine/scene/Application.h"
#include "engine/scene/ContentTest.h"
#include "engine/scene/assets/BundleArchive.h"
#include "localisation/LocaleManager.h"
#include "model/rules/GZipHelper.h"

namespace orvanta {
namespace {

// "ships" needs "paints"; "lost" needs a bundle that nobody knows.
class AssetBundlesDownloadManagerTest : public ContentTest {
protected:
    AssetBundlesDownloadManagerTest() {
        // The asset "secret" has no canRequest, which is false by default, so the map does not
        // know it by name although its bundle lists it.
        Write("settings/AssetBundlesMap.json", R"({ "Class": "AssetBundlesMap", "bundles": [
            { "name": "paints" }, { "name": "lost" },
            { "name": "ships", "assets": [{ "name": "cruiser", "bundle": "ships", "canRequest": true },
                                          { "name": "secret", "bundle": "ships" }] }] })");
        // The bundle "nowhere" is neither listed here nor served, so "lost" cannot get all that it
        // needs.
        Serve("bundles", "manifest", R"({ "Class": "BundleManifest", "Bundles": [
            { "Name": "ships", "Hash": "1", "Dependencies": ["paints"] }, { "Name": "paints", "Hash": "1" },
            { "Name": "lost", "Hash": "1", "Dependencies": ["nowhere", "paints"] }] })");
        Serve("ships", "cruiser", R"({ "Name": "Cruiser" })");
        Serve("paints", "red", R"({ "Name": "Red" })");
        options.Headless = true;
        options.DataFolder = Folder() + "/data";
        options.ContentFolder = Folder();

        container.Bind<ProtocolCipher>();
        container.Bind<ProtocolCryptAsyncHelper>();
        container.Bind<EncryptedFile>();
        container.Bind<GZipHelper>().As<ICompressHelper>();
        container.Bind<ConfigLoader>();
        ConfigLoader& config = container.Get<ConfigLoader>();
        // The server listens on port 0, for which the system picks a free port, so the address can
        // be written only once the real port is known. With the settings below, the bundle "ships"
        // is asked for at "/game/7/ships", the path that Serve registers.
        config.__DangerouslyResetConfigFromJson(R"({ "configs": { "urls": { "static": {
            "ota_bundles_http": "http://127.0.0.1:)" +
                                                std::to_string(server.Port()) + R"(/{0}/{1}/{2}" } } } })");
        settings->otaGameName = "game";
        settings->versionNumber = 7;
        // Both places are static and outlive the fixture, so the destructor clears them before the
        // next test.
        StaticDependenciesHolder::ConfigLoader = config;
        StaticDependenciesHolder::BuildSettings = *settings;
    }
    ~AssetBundlesDownloadManagerTest() override {
        StaticDependenciesHolder::ConfigLoader.Clear();
        StaticDependenciesHolder::BuildSettings.Clear();
    }
    void Serve(const std::string& bundle, const std::string& name, std::string_view text) {
        const PackedFile file{name, "json", Bytes(text.begin(), text.end())};
        // The bundle is packed here, once, while the local file still exists. The handler keeps
        // only the packed bytes and answers with them each time.
        server.On("/game/7/" + bundle, [this, bundle, data = PackBundle(std::span(&file, 1))](WebQuestion) {
            // The names are added in the order of the questions, which lets a test check both
            // their order and their number.
            requests += bundle + " ";
            return Task<WebAnswer>::Done(WebAnswer{200, {}, data});
        });
    }

    ApplicationOptions options;
    WebServer server{"127.0.0.1:0"};
    std::string requests;
    Container container;
    Handle<BuildSettingsAsset> settings = &NewObject<BuildSettingsAsset>();
};

TEST_F(AssetBundlesDownloadManagerTest, ABundleComesOnceWithAllThatItNeeds) {
    const Application application(options);
    AssetBundlesDownloadManager& manager = *AssetBundlesDownloadManager::instance();
    const Ref<AssetDescriptor> cruiser = AssetBundlesMap::Instance()->GetAssetDescriptor("cruiser");
    ASSERT_TRUE(cruiser);
    EXPECT_FALSE(AssetBundlesMap::Instance()->AssetRegistered("secret"));
    // Nothing is loaded yet, so this gives none, but it also starts the download that the two
    // requests below join.
    EXPECT_FALSE(manager.RequestAsset<SceneObject>(cruiser)) << "it is on its way";
    CompletionSource<Handle<SceneObject>> first, second;
    // The copies in this list share their state with first and second, so an answer given through
    // a copy reaches the one that is awaited.
    for (const auto& answer : {first, second}) {
        manager.RequestAsset<SceneObject>(cruiser, [answer](Handle<SceneObject> ship) { answer.TrySetResult(ship); });
    }
    EXPECT_TRUE(manager.IsBundleRequested("ships"));
    const Handle<SceneObject> ship = Await(first.Awaited());
    ASSERT_TRUE(ship);
    EXPECT_EQ(ship->Name(), "Cruiser");
    EXPECT_EQ(Await(second.Awaited()), ship);
    EXPECT_EQ(manager.RequestAsset<SceneObject>(cruiser), ship);
    // Four requests for the cruiser led to one question for each bundle. The manifest comes first,
    // as it names the dependencies, and "paints" comes before "ships", which needs it.
    EXPECT_EQ(requests, "bundles paints ships ");
    EXPECT_TRUE(manager.IsAssetCached("cruiser"));

    CompletionSource<bool> lost;
    // One dependency that cannot be had makes the whole request fail, even though "paints" is
    // there.
    manager.AssetBundleBackgroundRequest(
        "lost", [lost](bool isThere) { lost.TrySetResult(isThere); }, true, true);
    EXPECT_FALSE(Await(lost.Awaited()));
    // With false the bundles go but the objects loaded from them stay, which the ship held above
    // shows.
    manager.UnloadAllAssetBundles(false);
    EXPECT_FALSE(manager.GetLoadedBundle("ships"));
    EXPECT_TRUE(ship) << "who has it, keeps it";

    std::string answers;
    manager.GetAssetBundle(
        "ships", false, [&](Handle<Bundle> bundle) { answers += bundle ? "yes " : "no "; }, true, true);
    // With true the waiting callbacks are answered with none before this returns: the next line
    // already finds "no ".
    manager.StopAllDownloads(true);
    EXPECT_EQ(answers, "no ");
    EXPECT_EQ(manager.DownloadsCount, 0);
    CompletionSource<Handle<Bundle>> again;
    manager.GetAssetBundle(
        "ships", false, [again](Handle<Bundle> bundle) { again.TrySetResult(bundle); }, true, true);
    EXPECT_TRUE(Await(again.Awaited())) << "the one that was stopped is not in the way";
    // Still one "no ": the stopped request was not answered again by the later download.
    EXPECT_EQ(answers, "no ");
    // Without this the bundle would still be loaded, and the next request would have no download
    // to stop.
    manager.UnloadAllAssetBundles(true);

    CompletionSource<int32_t> running;
    const auto stop = [&manager, running](Handle<Bundle>) {
        manager.StopAllDownloads(false);
        // The count is read in a posted step and not in the callback, so that the manager can
        // first finish the answer it is in the middle of.
        Frame::Post([&manager, running] { running.TrySetResult(manager.DownloadsCount); });
    };
    manager.GetAssetBundle("ships", false, stop, true, true);
    EXPECT_EQ(Await(running.Awaited()), 0) << "an answer that stops all downloads";
    manager.UnloadAllAssetBundles(true);
}

} // namespace
} // namespace orvanta
