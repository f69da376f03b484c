#pragma once

#include "core/tasks/Job.h"
#include "engine/base/Callback.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/assets/Bundle.h"
#include "render/quality/DeviceFeatures.h"

namespace orvanta {

class AssetDownloadMetadata;
class Material;
class Texture;
enum class Platforms : int32_t;
enum class TextureFormat : int32_t;

enum class AssetDownloadType : int32_t { StreamingAssets = 0, NET = 1, None = 2 };

class IAssetDownloadProcessor { // puts what a bundle holds to use
public:
    virtual ~IAssetDownloadProcessor() = default;
    virtual Task<bool> process_asset(Ref<AssetDownloadMetadata> metadata, Handle<Bundle> bundle,
                                     CancellationToken token) = 0;
};

class AssetDownloadMetadata : public RefCounted { // one optional bundle
public:
    std::string bundle_name;
    bool downloaded = false, applied = false;
    Handle<Bundle> bundle;
    bool ApplyOnlyIfTexturesNamesAreEqual = false;
    AssetDownloadType android_download_type{}, wsa_download_type{}, steam_download_type{}, canvas_download_type{};
    bool unload_bundle_after_process_asset = true;
    std::string bundle_url; // last used
    std::shared_ptr<IAssetDownloadProcessor> processor;
    std::optional<int32_t> forced_version;           // of the cache; the address carries the build's
    std::optional<std::vector<Platforms>> platforms; // none: all
    EAssetDownloaderSettingsQuality quality{};       // AUTO: for every device
    int32_t retry_count = 0;
    std::string last_error;
    Callback<bool(Material&, Texture&)> CustomMaterialSetupHandler;
    bool disabled = false;

    std::string ToString() const;
};

// Downloads optional bundles that suit the device, one after the other, and has them applied. Failed ones are tried
// again, later each time.
class AssetsDownloadManager : public RefCounted {
public:
    static constexpr int32_t MAX_RETRIES = 5;
    static inline int32_t MEMORY_SIZE_IN_MB_ON_DEVICE = 0;

    std::vector<Ref<AssetDownloadMetadata>> ASSETS_DOWNLOAD_CONFIG;
    bool InShutdownMode = false, started = false, applying = false;
    bool download_completed = false, application_completed = false;

    void StartDownload(Callback<void()> finishAction); // once
    void ShutDown();
    void AllowAssetsApplication(bool flag) { applying = flag; }
    void AllowAssetsApplicationAndApplyDownloaded(); // ends a download that is under way
    void StopAllJobs();

    static bool ShouldDownloadAsset(const AssetDownloadMetadata& metadata);
    static bool IsStreamingAssets(const AssetDownloadMetadata& metadata);
    static std::string GetAssetBundleUrl(const AssetDownloadMetadata& metadata);
    static int32_t GetAssetBundleVersion(std::optional<int32_t> forced_version);
    static bool IsTextureFormatSupportedForPlatform(const std::vector<Platforms>& platforms, TextureFormat format);

private:
    Task<> Download(Callback<void()> finishAction, CancellationToken token);
    Task<> ApplyAlreadyDownloadedAssets(CancellationToken token);
    Task<> StartRetry(CancellationToken token);
    void StartRetryIfAllDone();
    Task<Handle<Bundle>> GetAsset(Ref<AssetDownloadMetadata> metadata, bool only_if_cached, CancellationToken token);
    Task<> DownloadAndApply(Ref<AssetDownloadMetadata> metadata, CancellationToken token);
    Task<> Apply(Ref<AssetDownloadMetadata> metadata, Handle<Bundle> bundle, std::string when, CancellationToken token);

    RunSlot _run;
    Ref<Job> _downloadAssetBundleJob;
};

class AssetsDownloadManagerSysManager { // the one manager, made anew after each shutdown
public:
    static Ref<AssetsDownloadManager> GetManager();
    static void StartDownload(Callback<void()> finishAction);
    static void ShutDown();
    static void ReloadAndStartApplyingAssets();
};

} // namespace orvanta
