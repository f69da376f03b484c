#include "assets/bundles/AssetBundleManager.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SceneTest.h"
#include "engine/scene/TextAsset.h"
#include "engine/scene/assets/BundleArchive.h"

namespace orvanta {
namespace {

Bytes ArchiveSaying(std::string_view text) {
    const PackedFile file{"word", "txt", Bytes(text.begin(), text.end())};
    return PackBundle({&file, 1});
}

class AssetBundles : public testing::Test {
protected:
    AssetBundles() {
        SceneObject::Create("jobs").AddComponent<JobManager>();
        JobManager::instance();
        server.On("/", [this](WebQuestion question) -> Task<WebAnswer> {
            ++downloads;
            co_return question.Path == "/missing" ? WebAnswer{.Status = 404}
                                                  : WebAnswer{.Body = ArchiveSaying(question.Path)};
        });
    }
    ~AssetBundles() override {
        Lifecycle::EndAll();
        Lifecycle::ForgetScenes();
    }
    std::string Address(std::string_view path) const {
        return "http://127.0.0.1:" + std::to_string(server.Port()) + std::string(path);
    }
    void Load(const std::string& url, int32_t version) {
        const auto job = Job::make(AssetBundleManager::downloadAssetBundle(url, version, false));
        ASSERT_TRUE(frames.Until([&] { return !job->running(); }));
    }
    static std::string Word(const std::string& url, int32_t version) {
        const Handle<Bundle> bundle = AssetBundleManager::getAssetBundle(url, version);
        return bundle ? std::string(bundle->Load<TextAsset>("word")->Text()) : "none";
    }

    LiveFrames frames;
    LogKeeper log;
    WebServer server{"127.0.0.1:0"};
    int32_t downloads = 0;
};

TEST_F(AssetBundles, AreKeptByAddressAndVersion) {
    Load(Address("/a"), 11);
    // Joined with its version, the address reads like the one before.
    Load(Address("/a1"), 1);
    EXPECT_EQ(Word(Address("/a"), 11), "/a");
    EXPECT_EQ(Word(Address("/a1"), 1), "/a1");
    Load(Address("/a"), 11);
    EXPECT_EQ(downloads, 2);

    Load(Address("/missing"), 1);
    EXPECT_NE(AssetBundleManager::GetLastError(Address("/missing"), 1), std::nullopt);
    EXPECT_EQ(AssetBundleManager::GetLastError(Address("/a"), 11), std::nullopt);
    AssetBundleManager::Unload(Address("/a"), 11, true);
    AssetBundleManager::Unload(Address("/a1"), 1, true);
    EXPECT_EQ(Word(Address("/a"), 11), "none");
}

TEST_F(AssetBundles, OfAnAbandonedDownloadDoNotStay) {
    const auto job = Job::make(AssetBundleManager::downloadAssetBundle(Address("/slow"), 1, false));
    job->kill();
    Load(Address("/next"), 1);
    EXPECT_EQ(Word(Address("/next"), 1), "/next");
    AssetBundleManager::Unload(Address("/next"), 1, true);
    EXPECT_FALSE(Bundle::IsAnyLoaded());
}

TEST_F(AssetBundles, ComeFromFilesToo) {
    const std::string path = Application::DataFolder() + "/local.bundle";
    Files::Write(path, ArchiveSaying("local"));
    Load(path, 3);
    EXPECT_EQ(Word(path, 3), "local");
    AssetBundleManager::Unload(path, 3, true);
}

} // namespace
} // namespace orvanta
