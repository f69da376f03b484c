/*
 * Works through a list of optional asset bundles one at a time: it picks those that suit the
 * platform and the device, loads each from the cache or its address, and hands it to its
 * processor. A download pass and an apply pass each set a completion flag, and once both are set,
 * a retry pass takes up the bundles that failed. The passes share one run slot, so starting one
 * ends the one before, and the flags in each metadata tell the next pass what is left to do.
 */
#include "assets/bundles/AssetsDownloadManager.h"

#include "assets/bundles/AssetBundleManager.h"
#include "assets/bundles/AssetBundlesDownloadManager.h"
#include "assets/resources/ResourcesManager.h"
#include "assets/resources/ResourcesQuality.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Application.h"
#include "platform/statistics/StatSender.h"
#include "render/quality/MemoryManagement.h"

namespace orvanta {

using Quality = EAssetDownloaderSettingsQuality;
static Ref<AssetsDownloadManager> manager;

// Enumerations are written as numbers, for instance NET as 1. A missing platform list and an empty
// one both print as empty text, though the platform test in ShouldDownloadAsset passes the first
// everywhere and the second nowhere.
std::string AssetDownloadMetadata::ToString() const {
    const auto number = [](auto value) { return std::to_string(static_cast<int32_t>(value)); };
    std::string wanted;
    for (const Platforms platform : platforms.value_or(std::vector<Platforms>())) wanted += number(platform) + " ";
    const std::pair<const char*, std::string> fields[] = {
        {"bundle_name", bundle_name},
        {"downloaded", Format("{0}", downloaded)},
        {"bundle", bundle ? bundle->Name() : ""},
        {"applied", Format("{0}", applied)},
        {"ApplyOnlyIfTexturesNamesAreEqual", Format("{0}", ApplyOnlyIfTexturesNamesAreEqual)},
        {"android_download_type", number(android_download_type)},
        {"wsa_download_type", number(wsa_download_type)},
        {"steam_download_type", number(steam_download_type)},
        {"canvas_download_type", number(canvas_download_type)},
        {"unload_bundle_after_process_asset", Format("{0}", unload_bundle_after_process_asset)},
        {"bundle_url", bundle_url},
        {"processor", LogTag(processor.get()).Text()},
        {"forced_version", forced_version ? std::to_string(*forced_version) : ""},
        {"platforms", wanted},
        {"quality", number(quality)},
        {"retry_count", std::to_string(retry_count)},
        {"last_error", last_error},
        {"CustomMaterialSetupHandler", Format("{0}", static_cast<bool>(CustomMaterialSetupHandler))},
        {"disabled", Format("{0}", disabled)}};
    std::vector<std::string> texts;
    for (const auto& [name, value] : fields) texts.push_back(std::string(name) + ": " + value);
    return Strings::Join(", ", texts);
}

static StatSender& Stats() {
    return *StaticDependenciesHolder::StatSender;
}

Ref<AssetsDownloadManager> AssetsDownloadManagerSysManager::GetManager() {
    if (!manager) manager = New<AssetsDownloadManager>();
    return manager;
}

void AssetsDownloadManagerSysManager::StartDownload(Callback<void()> finishAction) {
    if (GetManager()->InShutdownMode) {
        return zoLog::Error("AssetsDownloadManager", "Manager is shutting down. Doing nothing");
    }
    manager->StartDownload(std::move(finishAction));
}

void AssetsDownloadManagerSysManager::ShutDown() {
    if (const Ref<AssetsDownloadManager> old = std::exchange(manager, nullptr)) old->ShutDown();
}

// Applying begins only in the finish callback, when the new manager has been through its whole
// list. The callback tests manager because another shutdown may have emptied it by then.
void AssetsDownloadManagerSysManager::ReloadAndStartApplyingAssets() {
    ShutDown();
    GetManager()->StartDownload([] {
        if (manager) manager->AllowAssetsApplicationAndApplyDownloaded();
    });
}

// A second call on the same manager returns at once and drops its finishAction. The memory size is
// read before the pass starts because the choice of bundles depends on it.
void AssetsDownloadManager::StartDownload(Callback<void()> finishAction) {
    if (std::exchange(started, true)) return;
    MEMORY_SIZE_IN_MB_ON_DEVICE = MemoryManagement::GetSystemMemorySize();
    StopAllJobs();
    Download(std::move(finishAction), _run.Restart()).Forget();
}

void AssetsDownloadManager::ShutDown() {
    InShutdownMode = true;
    StopAllJobs();
}

void AssetsDownloadManager::AllowAssetsApplicationAndApplyDownloaded() {
    if (std::exchange(applying, true)) return;
    StopAllJobs();
    ApplyAlreadyDownloadedAssets(_run.Restart()).Forget();
}

// Cancelling the run ends the waiting coroutine, and killing the job ends the load it waits for.
// The flags in the metadata are left alone, so a later pass can go on from them.
void AssetsDownloadManager::StopAllJobs() {
    _run.Cancel();
    JobHelper::kill_job(std::exchange(_downloadAssetBundleJob, nullptr));
    AssetBundleManager::StopCurrentDownload();
}

// What suits the device

static Quality WantedByMemory(int32_t memory) {
    // The size is in megabytes. An iPhone with 512 gets MEDIUM and one with 513 gets HIGH.
    // Elsewhere 1025 is still LOW, 1026 to 2048 is MEDIUM and 2049 is HIGH.
    if (PlatformHelper::IPhonePlayer()) return memory > 512 ? Quality::HIGH : Quality::MEDIUM;
    return memory <= 1025 ? Quality::LOW : memory <= 2048 ? Quality::MEDIUM : Quality::HIGH;
}

// Platform limits are tested first, then quality. The tier taken from memory needs
// MEMORY_SIZE_IN_MB_ON_DEVICE, which is 0 until StartDownload fills it, so an earlier call would
// see the lowest tier for its platform.
bool AssetsDownloadManager::ShouldDownloadAsset(const AssetDownloadMetadata& metadata) {
    if (PlatformHelper::IsSteam() && metadata.steam_download_type == AssetDownloadType::None) return false;
    if (metadata.platforms && std::ranges::count(*metadata.platforms, PlatformHelper::currentPlatform()) == 0) {
        return false;
    }
    if (metadata.quality == Quality::AUTO) return true;
    Quality tier = StaticDependenciesHolder::ResourcesQuality->GetQuality();
    if (tier == Quality::MEDIUM) return true;
    if (tier == Quality::AUTO) {
        const bool isSetByServer = DeviceFeatures::DeviceStatsReceived() &&
                                   DeviceFeatures::AssetsQuality != Quality::AUTO &&
                                   !PlatformHelper::IsWsaMobilePlatform();
        if (isSetByServer) return false;
        tier = WantedByMemory(MEMORY_SIZE_IN_MB_ON_DEVICE);
    }
    return metadata.quality == tier;
}

// The first platform test that matches decides, and a platform that matches none uses NET.
// StreamingAssets has the value 0, so a type field that was left unset counts as StreamingAssets.
bool AssetsDownloadManager::IsStreamingAssets(const AssetDownloadMetadata& metadata) {
    const AssetDownloadType type = PlatformHelper::IsAnyAndroid()    ? metadata.android_download_type
                                   : PlatformHelper::IsWsaPlatform() ? metadata.wsa_download_type
                                   : PlatformHelper::IsSteam()       ? metadata.steam_download_type
                                                                     : AssetDownloadType::NET;
    return type == AssetDownloadType::StreamingAssets;
}

// The name is lowered for both places: "Winter" from streaming assets gives the streaming folder
// followed by "/bundles/winter.engine3d", otherwise "winter.engine3d" goes to GetBundlesUri.
std::string AssetsDownloadManager::GetAssetBundleUrl(const AssetDownloadMetadata& metadata) {
    const std::string file = Strings::Lower(metadata.bundle_name) + ".engine3d";
    if (IsStreamingAssets(metadata)) return Application::StreamingFolder() + "/bundles/" + file;
    return AssetBundlesDownloadManager::GetBundlesUri(file, false);
}

// A forced version of 0 still counts as forced, since only a missing value falls back to the
// build's number.
int32_t AssetsDownloadManager::GetAssetBundleVersion(std::optional<int32_t> forced_version) {
    return forced_version ? *forced_version : StaticDependenciesHolder::BuildSettings->versionNumber;
}

bool AssetsDownloadManager::IsTextureFormatSupportedForPlatform(const std::vector<Platforms>& platforms,
                                                                TextureFormat format) {
    return std::ranges::count(platforms, PlatformHelper::currentPlatform()) > 0 && Texture2D::IsFormatSupported(format);
}

// One bundle

Task<Handle<Bundle>> AssetsDownloadManager::GetAsset(Ref<AssetDownloadMetadata> metadata, bool only_if_cached,
                                                     CancellationToken token) {
    // The address is stored before any early return, because the statistics sent by the callers
    // report bundle_url.
    const std::string url = metadata->bundle_url = GetAssetBundleUrl(*metadata);
    const int32_t version = GetAssetBundleVersion(metadata->forced_version);
    if (metadata->downloaded && metadata->bundle) co_return metadata->bundle;
    // Asked before the load, since loading may itself fill the cache. The answer decides which
    // statistics are sent.
    const bool isCached = ResourcesManager::IsVersionCachedSafe(url, version);
    if (only_if_cached && !isCached) co_return Handle<Bundle>();
    if (!isCached) Stats().AssetBeginDownload(url);
    // The job is a member so that StopAllJobs can kill it from outside this coroutine. The loop
    // below looks at it once a frame, and the token can end the wait earlier.
    _downloadAssetBundleJob = Job::make(AssetBundleManager::downloadAssetBundle(url, version, false));
    while (JobHelper::is_running(_downloadAssetBundleJob)) co_await Frame::Next(token);
    _downloadAssetBundleJob = nullptr;
    // HasFailed goes by last_error, so storing the text is also what makes the bundle eligible for
    // a retry.
    if (const std::optional<std::string> error = AssetBundleManager::GetLastError(url, version)) {
        metadata->last_error = *error;
        zoLog::Error(this, "Error while loading asset " + url + ": " + *error);
        Stats().AssetDownloadFailed(url, *error);
        co_return Handle<Bundle>();
    }
    if (isCached)
        Stats().AssetReceivedFromCache(url);
    else
        Stats().AssetReceivedFromWWW(url);
    co_return AssetBundleManager::getAssetBundle(url, version);
}

Task<> AssetsDownloadManager::Apply(Ref<AssetDownloadMetadata> metadata, Handle<Bundle> bundle, std::string when,
                                    CancellationToken token) {
    // Set before the wait, so that no other pass takes up the bundle while its processor is at
    // work. It is taken back below if there is no processor or it returns false.
    metadata->applied = true;
    if (metadata->processor && co_await metadata->processor->process_asset(metadata, bundle, token)) {
        if (metadata->unload_bundle_after_process_asset) {
            AssetBundleManager::Unload(GetAssetBundleUrl(*metadata), GetAssetBundleVersion(metadata->forced_version),
                                       false);
        }
        co_return Stats().AssetApplicationSuccess(metadata->bundle_url);
    }
    metadata->applied = false;
    zoLog::Error(this, Format("Error processing asset for {0} {1} callback!", metadata->bundle_name, when));
    Stats().AssetApplicationFailed(metadata->bundle_url);
}

Task<> AssetsDownloadManager::DownloadAndApply(Ref<AssetDownloadMetadata> metadata, CancellationToken token) {
    const Handle<Bundle> bundle = co_await GetAsset(metadata, false, token);
    // The manager may have been shut down during the wait; then nothing is recorded or applied.
    if (InShutdownMode) co_return;
    if (bundle) {
        metadata->downloaded = true;
        metadata->bundle = bundle;
        if (metadata->retry_count > 0) Stats().AssetRetrySuccess(metadata->retry_count, metadata->bundle_url);
    } else if (metadata->retry_count > 0) {
        Stats().AssetRetryFailed(metadata->retry_count, metadata->bundle_url);
    }
    if (applying) co_await Apply(metadata, bundle, "in on-download", token);
}

// Passes over all of them

Task<> AssetsDownloadManager::Download(Callback<void()> finishAction, CancellationToken token) {
    co_await Frame::Next(token);
    // The loop runs over a copy, since the list may change while a download is awaited. The
    // references in the copy keep the metadata alive.
    for (const auto& metadata : std::vector(ASSETS_DOWNLOAD_CONFIG)) {
        if (metadata->downloaded || metadata->disabled || !ShouldDownloadAsset(*metadata)) continue;
        co_await DownloadAndApply(metadata, token);
    }
    // Set even if some bundles failed: it says that the pass is over, not that it succeeded. When
    // there is a finishAction, the retry is not started here; in ReloadAndStartApplyingAssets the
    // apply pass that follows starts it.
    download_completed = true;
    if (finishAction)
        finishAction();
    else
        StartRetryIfAllDone();
}

Task<> AssetsDownloadManager::ApplyAlreadyDownloadedAssets(CancellationToken token) {
    for (const auto& metadata : std::vector(ASSETS_DOWNLOAD_CONFIG)) {
        if (metadata->disabled || !metadata->downloaded || metadata->applied || !ShouldDownloadAsset(*metadata)) {
            continue;
        }
        // With only_if_cached set this pass starts no new download: a bundle that has neither a
        // handle nor a cached copy is passed over.
        const Handle<Bundle> bundle = co_await GetAsset(metadata, true, token);
        if (bundle) co_await Apply(metadata, bundle, "on in apply-already-downloaded", token);
    }
    application_completed = true;
    StartRetryIfAllDone();
}

// An error text stays after a later success, so downloaded has to be tested as well. A bundle that
// was never tried has no error text and does not count.
static bool HasFailed(const Ref<AssetDownloadMetadata>& metadata) {
    return !metadata->disabled && !metadata->downloaded && !metadata->last_error.empty();
}

void AssetsDownloadManager::StartRetryIfAllDone() {
    if (InShutdownMode) return;
    const CancellationToken token = _run.Restart();
    if (!download_completed || !application_completed) return;
    if (std::ranges::any_of(ASSETS_DOWNLOAD_CONFIG, HasFailed)) StartRetry(token).Forget();
}

// Goes round the list until a round has tried nothing. With MAX_RETRIES at 5 a bundle gets four
// more tries, after waits of 2, 4, 6 and 8 seconds. The fifth count only reports it and puts it
// into failed, which keeps later rounds from counting it again.
Task<> AssetsDownloadManager::StartRetry(CancellationToken token) {
    std::vector<Ref<AssetDownloadMetadata>> failed;
    for (bool goesOn = true; goesOn;) {
        goesOn = false;
        for (const auto& metadata : std::vector(ASSETS_DOWNLOAD_CONFIG)) {
            if (!HasFailed(metadata) || std::ranges::count(failed, metadata) > 0) continue;
            if (++metadata->retry_count >= MAX_RETRIES) {
                zoLog::Error(this, Format("Bundle {0} has reached maximum amount of retries - {1}. Last error: {2}",
                                          metadata->bundle_name, MAX_RETRIES, metadata->last_error));
                failed.push_back(metadata);
                continue;
            }
            goesOn = true;
            co_await Frame::Delay(2.0f * static_cast<float>(metadata->retry_count), TimeKind::Real, token);
            Stats().AssetRetryStarted(metadata->retry_count, metadata->bundle_url);
            co_await DownloadAndApply(metadata, token);
        }
    }
    if (!failed.empty()) zoLog::Error(this, "Not all bundles has downloaded");
    for (const auto& metadata : failed) {
        zoLog::Error(
            this, Format("Bundle failed to download: {0} with error {1}", metadata->bundle_name, metadata->last_error));
    }
}

} // namespace orvanta
