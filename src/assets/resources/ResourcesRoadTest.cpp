/*
 * Takes assets the whole way, from choosing a catalogue over a web server on this machine to a
 * template in hand, with the real services in a container. The fixture packs one bundle, answers
 * for it and for the catalogue, and binds the services. A test then creates the Application, loads
 * the catalogue and questions ResourcesManager or AssetsDownloadManager. Some services are also
 * put into StaticDependenciesHolder, which outlives a test, so whatever is set there has to be
 * cleared again.
 */
#include "app/signals/AppSignals.h"
#include "assets/bundles/AssetsDownloadManager.h"
#include "assets/resources/CdnDnsFallback.h"
#include "assets/resources/ResourcesManager.h"
#include "assets/resources/ResourcesQuality.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "core/io/EncryptedFile.h"
#include "core/io/ProtocolCipher.h"
#include "core/io/ProtocolCryptAsyncHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "debug/benchmarks/PrewarmProfiler.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/outside/Peer.h"
#include "engine/scene/Application.h"
#include "engine/scene/ContentTest.h"
#include "engine/scene/SceneInstaller.h"
#include "engine/scene/assets/BundleArchive.h"
#include "localisation/LocaleManager.h"
#include "model/rules/GZipHelper.h"
#include "platform/account/MailRuHelper.h"
#include "platform/links/LaunchOptions.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/Steam.h"
#include "platform/statistics/TestStatistics.h"
#include "render/quality/MemoryManagement.h"
#include "ui/loading/UIFormFirstScreen.h"

namespace orvanta {
namespace {

// The first address of the catalogue is dead, its alternate serves one bundle with a unit.
class ResourcesRoadTest : public ContentTest {
protected:
    // ResourcesQuality is bound but not fetched here, so a test can still change the options, the
    // quality or the number of refusals before the catalogue is asked for.
    ResourcesRoadTest() {
        options.Headless = true;
        options.DataFolder = Folder() + "/data";
        options.ContentFolder = Folder();
        const std::string_view unit = R"({ "Name": "Soldier" })";
        // The packed name has to equal the "Name" of the asset in the catalogue below. The
        // template's own name, "Soldier", is what the tests look for.
        const PackedFile file{"Units/101", "json", Bytes(unit.begin(), unit.end())};
        const Bytes bundle = PackBundle(std::span(&file, 1));
        // The bundle is captured by value because the handler is called long after this
        // constructor has ended.
        server.On("/cdn/units.bundle", [this, bundle](WebQuestion) -> Task<WebAnswer> {
            ++downloads;
            co_return WebAnswer{200, {}, bundle};
        });
        // The path is only the beginning of what is asked for: "/cdn/catalog_7_low.json" lands
        // here too, so one handler serves both variants.
        server.On("/cdn/catalog_7_", [this](WebQuestion question) -> Task<WebAnswer> {
            catalogues.push_back(question.Path);
            // The request is recorded before it is compared. With refusals at 1, the first gives 1
            // <= 1 and a 503, the second 2 <= 1 and the catalogue; with 0, none is refused.
            if (catalogues.size() <= refusals) co_return WebAnswer{503, {}, {}};
            // The bundle's address names the dead port, so it arrives only if the rewrite to the
            // working host applies to bundles too. The size of 100 is a stated number, not the
            // length of the packed bytes, and is what the size test expects.
            const std::string_view text = R"({
                "Bundles": [{ "Name": "units.bundle", "Address": "http://127.0.0.1:1/cdn/units.bundle", "Version": "1", "Size": 100 }],
                "Assets": [{ "Key": "Units/101", "Kind": "SceneObject", "Bundle": "units.bundle", "Name": "Units/101", "Labels": ["101"] }] })";
            co_return WebAnswer{200, {}, Bytes(text.begin(), text.end())};
        });
        settings->versionNumber = 7;
        settings->catalogueRemoteLoadPath = "http://127.0.0.1:1/cdn";
        // The dead host stands first, so the search has to move on to the second. The members are
        // built before this body runs, so the server already knows its port.
        settings->baseCatalogueDnsWithAlternate = {"127.0.0.1:1", "127.0.0.1:" + std::to_string(server.Port())};
        container.Bind<BuildSettingsAsset>().Instance(*settings);
        container.Bind<SignalBus>();
        // ResourcesQuality fires this signal as soon as its first variant is created.
        container.Get<SignalBus>().Declare<ResourcesQualityChangedSignal>();
        container.Bind<ProtocolCipher>();
        container.Bind<ProtocolCryptAsyncHelper>();
        container.Bind<EncryptedFile>();
        container.Bind<GZipHelper>().As<ICompressHelper>();
        container.Bind<MailRuHelper>();
        container.Bind<Steam>();
        container.Bind<PlayerPrefsManager>();
        container.Bind<ConfigLoader>();
        container.Bind<LaunchOptions>().Instance(launch);
        BindStatistics(container);
        container.Bind<AppLoadingProfiler>();
        container.Bind<PrewarmProfiler>();
        container.Bind<MemoryManagement>();
        container.Bind<CdnDnsFallback>();
        container.Bind<UIFormFirstScreen>().FromScene(OnNewObject<UIFormFirstScreen>());
        container.Bind<ResourcesQuality>();
        container.Bind<ResourcesManager>();
        StaticDependenciesHolder::ConfigLoader = container.Get<ConfigLoader>();
        StaticDependenciesHolder::BuildSettings = *settings;
        launch.ForcedServerUrl = "https://players.example";
        StaticDependenciesHolder::LaunchOptions = launch;
    }
    // These are statics and would carry this test's objects, handles and address rewrite into the
    // next one. The body runs before the members are destroyed, so everything is cleared while it
    // still exists.
    ~ResourcesRoadTest() override {
        StaticDependenciesHolder::ConfigLoader.Clear();
        StaticDependenciesHolder::BuildSettings.Clear();
        StaticDependenciesHolder::LaunchOptions.Clear();
        ResourceDownloadHandle::Clear();
        AssetCatalogue::SetAddressTransform(nullptr);
    }
    // LoadCatalog keeps its failures to itself, so its task can be let go; only WaitLoadCatalog
    // tells whether the catalogue came.
    void LoadCatalogue() {
        auto& quality = container.Get<ResourcesQuality>();
        quality.LoadCatalog().Forget();
        EXPECT_TRUE(Await(quality.WaitLoadCatalog()));
    }

    ApplicationOptions options;
    // Port 0 lets the system choose a free one, which Port() then reports.
    WebServer server{"127.0.0.1:0"};
    int32_t downloads = 0;
    size_t refusals = 0; // of the catalogue
    std::vector<std::string> catalogues;
    Handle<BuildSettingsAsset> settings = &NewObject<BuildSettingsAsset>();
    LaunchOptions launch;
    // Declared last and so destroyed first, while the settings and launch options that it was
    // given still exist.
    Container container;
};

TEST_F(ResourcesRoadTest, AUnitComesFromTheAlternateAddressOnceAndAMissingOneIsNone) {
    const Application application(options);
    // Set explicitly, because the default depends on the memory of the machine that runs the test.
    container.Get<ResourcesQuality>().SetQuality(EAssetDownloaderSettingsQuality::LOW);
    LoadCatalogue();
    EXPECT_EQ(catalogues.back(), "/cdn/catalog_7_low.json");

    auto& resources = container.Get<ResourcesManager>();
    EXPECT_EQ(Await(resources.GetDownloadSizeCatalogAssetsAsync(ResourcesManager::Strings{"101"})), 100);
    Await(resources.CatalogDownloadAssetsAsync({"101"}, {}, false));
    EXPECT_EQ(Await(resources.GetDownloadSizeCatalogAssetsAsync(ResourcesManager::Strings{"101"})), 0);
    const Handle<SceneObject> unit = Await(resources.LoadAssetRoutine("Units/101", ""));
    ASSERT_TRUE(unit);
    EXPECT_EQ(unit->Name(), "Soldier");
    EXPECT_EQ(resources.FindTemplateForUnit("101", ""), unit) << "in the same frame from now on";
    // The catalogue has no "Units/999", so the default path answers with the very handle found
    // before.
    EXPECT_EQ(Await(resources.LoadAssetRoutine("Units/999", "Units/101")), unit) << "the default in its place";
    EXPECT_EQ(downloads, 1);
    // The name and the version are the same, only the address differs. No handler is set for
    // "/mirror", so only the cache can supply the bundle.
    Await(BundleFiles::Fetch("http://127.0.0.1:1/mirror", BundleVersion::FromText("1"), nullptr, "units.bundle"));
    EXPECT_EQ(downloads, 1) << "what is cached does not ask where it came from";

    // Asked twice, because the second call meets whatever the first one left behind. Both have to
    // end with none.
    for (int32_t i = 0; i < 2; ++i) EXPECT_FALSE(Await(resources.LoadAssetRoutine("Units/998", "")));
    EXPECT_FALSE(resources.FindTemplateForUnit("998", ""));
}

TEST_F(ResourcesRoadTest, ACatalogueThatDoesNotComeIsAskedForAgain) {
    const Application application(options);
    // One 503, then the catalogue. The expectation sits in LoadCatalogue, so this test needs no
    // other.
    refusals = 1;
    LoadCatalogue();
}

TEST_F(ResourcesRoadTest, ALevelThatNobodyRecordedTakesTheNextLowerOne) {
    // The only recording is for unit 101 of class 100. It is written before the Application
    // exists, so it is in place from the start.
    Write("settings/PrewarmDataHolder.json", R"({ "Class": "PrewarmDataHolder",
        "Units": [{ "Name": "101", "Class": "100", "Templates": [{ "Type": "Unit", "Name": "101" }] }] })");
    const Application application(options);
    ConfigLoader rules(container.Get<ICompressHelper>(), container.Get<ProtocolCryptAsyncHelper>(),
                       container.Get<EncryptedFile>(), container.Get<Lazy<LocaleManager>>());
    // Unit 102 shares class 100 with the recorded 101, while 201 is alone in class 200 and has
    // nothing to fall back on.
    rules.__DangerouslyResetConfigFromJson(R"({ "configs": { "units": {
        "101": { "code": 101, "class_id": 100 }, "102": { "code": 102, "class_id": 100 },
        "201": { "code": 201, "class_id": 200 } } } })");
    ConfigQueryHelpers queries(rules);
    StaticDependenciesHolder::ConfigQueryHelpers = queries;
    StaticDependenciesHolder::StoredPrefsManager = container.Get<PlayerPrefsManager>();
    LoadCatalogue();

    auto& resources = container.Get<ResourcesManager>();
    EXPECT_EQ(Await(resources.AddressesOf({"no such label", "101"}, MapState::Both)),
              ResourcesManager::Strings{"Units/101"});
    Await(resources.CatalogPrewarmLabelsAsync({"102", "201"}, MapState::Battle, {}));
    // The catalogue lists no "Units/102"; its one asset is "Units/101", so the template found for
    // 102 is that one.
    const Handle<SceneObject> unit = resources.FindTemplateForUnit("102", "");
    ASSERT_TRUE(unit);
    EXPECT_EQ(unit->Name(), "Soldier");
    EXPECT_FALSE(resources.FindTemplateForUnit("201", ""));
    // The fixture's destructor does not clear these two, and queries ends with this body.
    StaticDependenciesHolder::ConfigQueryHelpers.Clear();
    StaticDependenciesHolder::StoredPrefsManager.Clear();
}

// Writes down each bundle in the order in which it is processed, with a question mark when there
// is no bundle. Returning false in that case reports that it was not applied.
class NamesOfBundles : public IAssetDownloadProcessor {
public:
    Task<bool> process_asset(Ref<AssetDownloadMetadata> metadata, Handle<Bundle> bundle, CancellationToken) override {
        names += metadata->bundle_name + (bundle ? " " : "? ");
        co_return static_cast<bool>(bundle);
    }
    std::string names;
};

// The device is set to LOW. Snow is AUTO and suits it, Large is HIGH and is left out, and Lost is
// LOW but has no handler on the server, so it is tried and fails.
TEST_F(ResourcesRoadTest, OptionalBundlesThatSuitTheDeviceAreApplied) {
    const Application application(options);
    SceneObject::Create("jobs").AddComponent<JobManager>();
    JobManager::instance();
    StaticDependenciesHolder::StatSender = container.Get<StatSender>();
    StaticDependenciesHolder::ResourcesQuality = container.Get<ResourcesQuality>();
    container.Get<ResourcesQuality>().SetQuality(EAssetDownloaderSettingsQuality::LOW);
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Port());
    // {2} is the third argument, counted from 0. For the bundle "Snow" the request arrives as
    // "/snow.engine3d", the path that the server answers below.
    container.Get<ConfigLoader>().__DangerouslyResetConfigFromJson(
        R"({ "configs": { "urls": { "static": { "ota_bundles_http": ")" + address + R"(/{2}" } } } })");
    const PackedFile note{"note", "txt", {'a'}};
    server.On("/snow.engine3d", [archive = PackBundle(std::span(&note, 1))](WebQuestion) {
        return Task<WebAnswer>::Done(WebAnswer{200, {}, archive});
    });

    const auto manager = New<AssetsDownloadManager>();
    const auto processor = std::make_shared<NamesOfBundles>();
    using enum EAssetDownloaderSettingsQuality;
    for (const auto& [name, quality] : {std::pair("Snow", AUTO), {"Large", HIGH}, {"Lost", LOW}}) {
        const auto record = New<AssetDownloadMetadata>();
        record->bundle_name = name;
        record->quality = quality;
        // Both platforms get the same type, so the result does not depend on which of the two
        // fields is read.
        record->android_download_type = record->steam_download_type = AssetDownloadType::NET;
        record->processor = processor;
        manager->ASSETS_DOWNLOAD_CONFIG.push_back(record);
    }
    manager->AllowAssetsApplication(true);
    CompletionSource<> finished;
    // The callback holds a copy of finished, and completing it ends the wait on the original,
    // since copies share one state.
    manager->StartDownload([finished] { finished.TrySetResult(); });
    Await(finished.Awaited());
    // Large is missing altogether, so it was never handed to the processor, and the other two keep
    // the order of the list.
    EXPECT_EQ(processor->names, "Snow Lost? ");
    const auto& snow = *manager->ASSETS_DOWNLOAD_CONFIG[0];
    const auto& lost = *manager->ASSETS_DOWNLOAD_CONFIG[2];
    EXPECT_TRUE(snow.downloaded && snow.applied);
    // All three parts must be false, so the failed bundle must also have left a text in
    // last_error.
    EXPECT_FALSE(lost.downloaded || lost.applied || lost.last_error.empty());
    // The manager stops before the statics are cleared, so it has them to the end.
    manager->ShutDown();
    StaticDependenciesHolder::StatSender.Clear();
    StaticDependenciesHolder::ResourcesQuality.Clear();
}

} // namespace
} // namespace orvanta
