#pragma once

#include "core/tasks/Job.h"
#include "engine/scene/assets/Bundle.h"

namespace orvanta {

// Loaded asset bundles by address and version, from the web or from files. One web download and one local load are
// watched at a time: when a routine was stopped halfway, what it left behind is unloaded before the next load begins.
class AssetBundleManager {
public:
    static Handle<Bundle> getAssetBundle(const std::string& url, int32_t version);
    static std::string keyName(std::string_view url, int32_t version); // for log lines
    static bool IsDownloadCached(const std::string& url, int32_t version);
    static std::optional<std::string> GetLastError(const std::string& url, int32_t version);
    // `localTransport`: the download is not watched.
    static Routine downloadAssetBundle(std::string url, int32_t version, bool localTransport);
    static void Unload(const std::string& url, int32_t version, bool allObjects);

    static void StopCurrentDownload();
    static void CheckDownloadAssetBundleUnload();
    static void UnloadBundleDisposeDownloadAndKillUnloadBundleJob();
    static void UnloadBundleAndDisposeDownload();
    static Routine DownloadBundleAndUnload();

private:
    using Key = std::pair<std::string, int32_t>;
    static Routine LoadFromWeb(Key key, bool localTransport);
    static Routine LoadFromFile(Key key);
    static void Keep(const Key& key, const Handle<Bundle>& bundle);

    static inline std::map<Key, Handle<Bundle>> dictAssetBundleRefs;
    static inline std::map<Key, std::string> LastErrors;
    static inline Ref<BundleLoad> webDownload, assetBundleCreateRequest; // in flight, or abandoned
    static inline Ref<Job> _downloadBundleAndUnloadJob;
};

} // namespace orvanta
