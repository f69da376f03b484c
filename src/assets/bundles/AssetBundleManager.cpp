#include "assets/bundles/AssetBundleManager.h"

#include "core/io/EncryptedFile.h"

namespace orvanta {

static constexpr std::string_view Tag = "AssetBundleManager";

Handle<Bundle> AssetBundleManager::getAssetBundle(const std::string& url, int32_t version) {
    const auto found = dictAssetBundleRefs.find({url, version});
    return found != dictAssetBundleRefs.end() ? found->second : Handle<Bundle>();
}

std::string AssetBundleManager::keyName(std::string_view url, int32_t version) {
    return std::string(url) + std::to_string(version);
}

bool AssetBundleManager::IsDownloadCached(const std::string& url, int32_t version) {
    return BundleCache::IsCached(url, BundleVersion::FromNumber(version));
}

std::optional<std::string> AssetBundleManager::GetLastError(const std::string& url, int32_t version) {
    const auto found = LastErrors.find({url, version});
    return found != LastErrors.end() ? std::optional(found->second) : std::nullopt;
}

Routine AssetBundleManager::downloadAssetBundle(std::string url, int32_t version, bool localTransport) {
    if (!localTransport) {
        CheckDownloadAssetBundleUnload();
    }
    while (JobHelper::is_running(_downloadBundleAndUnloadJob)) {
        co_yield Step();
    }
    const Key key(url, version);
    if (getAssetBundle(url, version)) {
        co_return;
    }
    dictAssetBundleRefs.erase(key);
    Routine load = url.find("://") != std::string::npos ? LoadFromWeb(key, localTransport) : LoadFromFile(key);
    while (load.MoveNext()) {
        co_yield load.Current();
    }
}

void AssetBundleManager::Keep(const Key& key, const Handle<Bundle>& bundle) {
    // Somebody else was faster; both hold the same archive.
    if (!dictAssetBundleRefs.emplace(key, bundle).second) {
        zoLog::Warn("downloadAssetBundle", "Trying to load assetbundle twice: " + keyName(key.first, key.second));
    }
}

Routine AssetBundleManager::LoadFromWeb(Key key, bool localTransport) {
    const Ref<BundleLoad> download = Bundle::Download(key.first, BundleVersion::FromNumber(key.second));
    if (!localTransport) {
        webDownload = download;
    }
    while (!download->IsDone()) {
        co_yield Step();
    }
    if (!download->Error().empty()) {
        LastErrors[key] = download->Error();
    } else if (!download->Result()) {
        LastErrors[key] = "The download of " + key.first + " yielded no bundle";
    } else {
        LastErrors.erase(key);
        Keep(key, download->Result());
    }
    if (!localTransport) {
        webDownload = nullptr;
    }
}

Routine AssetBundleManager::LoadFromFile(Key key) {
    // The bundle of an abandoned load must not stay.
    if (assetBundleCreateRequest) {
        while (!assetBundleCreateRequest->IsDone()) {
            co_yield Step();
        }
        if (const Handle<Bundle> bundle = assetBundleCreateRequest->Result()) {
            bundle->Unload(true);
            zoLog::Info(Tag, "downloadAssetBundle -> Asset bundle has just been unloaded");
            co_yield Step();
        }
        assetBundleCreateRequest = nullptr;
    }
    std::ifstream file(key.first, std::ios::binary);
    if (!file) {
        throw Error("The bundle file " + key.first + " can't be opened");
    }
    const Ref<BundleLoad> load = Bundle::FromMemory(StreamUtils::ReadAllBytes(file));
    file.close();
    assetBundleCreateRequest = load;
    while (!load->IsDone()) {
        co_yield Step();
    }
    assetBundleCreateRequest = nullptr;
    Keep(key, load->Result());
}

void AssetBundleManager::Unload(const std::string& url, int32_t version, bool allObjects) {
    const auto found = dictAssetBundleRefs.find({url, version});
    if (found == dictAssetBundleRefs.end()) {
        return;
    }
    const Handle<Bundle> bundle = found->second;
    dictAssetBundleRefs.erase(found);
    if (bundle) {
        bundle->Unload(allObjects);
    }
}

void AssetBundleManager::StopCurrentDownload() {
    try {
        CheckDownloadAssetBundleUnload();
    } catch (...) {
        zoLog::Warn("StopCurrentDownload", ErrorMessage(std::current_exception()));
    }
}

void AssetBundleManager::CheckDownloadAssetBundleUnload() {
    if (!webDownload) {
        return;
    }
    try {
        if (JobHelper::is_running(_downloadBundleAndUnloadJob)) {
            zoLog::Debug(Tag, "The abandoned download is being cleaned up already");
        } else if (webDownload->IsDone() || !webDownload->Error().empty()) {
            zoLog::Debug(Tag, "The abandoned download has ended");
            UnloadBundleDisposeDownloadAndKillUnloadBundleJob();
        } else {
            zoLog::Debug(Tag, "The abandoned download still runs: waiting for it");
            _downloadBundleAndUnloadJob = Job::make(DownloadBundleAndUnload());
        }
    } catch (...) {
        zoLog::Error(Tag, "CheckAssetBundleUnload -> unkown error : " + ErrorText(std::current_exception()));
    }
}

Routine AssetBundleManager::DownloadBundleAndUnload() {
    zoLog::Debug(Tag, "DownloadBundleAndUnload starting ... ");
    while (webDownload && !webDownload->IsDone() && webDownload->Error().empty()) {
        co_yield Step();
    }
    if (webDownload && webDownload->Error().empty()) {
        const Handle<Bundle> bundle = webDownload->Result();
        zoLog::Debug(Tag, Format("DownloadBundleAndUnload finished -> isDone: {0}       bandle : {1}",
                                 webDownload->IsDone(), bundle ? bundle->Name() : ""));
    } else if (webDownload) {
        zoLog::Error(Tag, "DownloadBundleAndUnload finished -> error: " + webDownload->Error());
    }
    UnloadBundleDisposeDownloadAndKillUnloadBundleJob();
}

void AssetBundleManager::UnloadBundleDisposeDownloadAndKillUnloadBundleJob() {
    JobHelper::kill_job(std::exchange(_downloadBundleAndUnloadJob, nullptr));
    UnloadBundleAndDisposeDownload();
}

void AssetBundleManager::UnloadBundleAndDisposeDownload() {
    const Ref<BundleLoad> download = std::exchange(webDownload, nullptr);
    try {
        const Handle<Bundle> bundle = download && download->IsDone() ? download->Result() : Handle<Bundle>();
        if (bundle) {
            const std::string name = bundle->Name();
            bundle->Unload(true);
            zoLog::Debug(Tag, "The bundle of the abandoned download is unloaded: " + name);
        }
    } catch (...) {
        zoLog::Error(Tag, ErrorText(std::current_exception()));
    }
}

} // namespace orvanta
