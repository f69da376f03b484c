/*
 * Fetches asset bundles by catalogue label or singly by address. The label path turns names into
 * locations, asks for the size still missing, then starts one download. Long downloads queue up
 * for a spinner, and one loop drains that queue frame by frame. The address path writes its
 * outcome into a ResourceDownloadHandle and reports to the statistics, leaving the caller nothing
 * to await.
 */
#include "assets/resources/ResourcesManager.h"
#include "app/managers/MessagesManager.h"
#include "app/start/Preloader.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Frame.h"
#include "platform/statistics/StatSender.h"

namespace orvanta {

// Failure and cancellation end in the log, so the awaiting caller can't tell from this task
// whether the assets arrived.
Task<> ResourcesManager::CatalogDownloadAssetsAsync(Strings labelsOrAssets, CancellationToken cancellation,
                                                    bool showSpinner, Ref<DownloadProgress> downloadProgress) {
    if (PlatformHelper::IsReplayChecker) co_return;
    // On WebGL the caller's token is dropped, so its cancel has no effect on this download.
    if (PlatformHelper::IsWebGl) cancellation = {};
    try {
        const AssetLocations locations = co_await FindLocations(std::move(labelsOrAssets));
        if (locations.empty()) co_return;
        const int64_t size = co_await GetDownloadSizeCatalogAssetsAsync(locations);
        // The token is looked at only here; a cancel after this point doesn't stop the download. A
        // size query that failed also yields 0 and ends here.
        if (size == 0 || cancellation.IsCancelled()) co_return;

        AssetLoad<bool> download = AssetCatalogue::DownloadDependencies(locations);
        if (downloadProgress) downloadProgress->TrackProgress(download);
        if (size >= CatalogDisplayDownloadThreshold && showSpinner && !_preloader.Get().ToolActive()) {
            ShowDownloadsStatus(download).Forget();
        }
        // The error is held back so that Release runs after a failed wait too; the rethrow then
        // lets the outer handlers log it.
        std::exception_ptr error;
        try {
            co_await download.Wait();
        } catch (const std::exception&) {
            error = std::current_exception();
        }
        // The spinner lets go of it at its next look.
        download.Release();
        if (error) std::rethrow_exception(error);
        _logger.Write(LogLevel::Information, "The download of assets has completed");
    } catch (const CancelledError&) {
        _logger.Write(LogLevel::Warning, "The download of assets was cancelled");
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Error, "The download of assets has failed", std::current_exception());
    }
}

Task<int64_t> ResourcesManager::GetDownloadSizeCatalogAssetsAsync(Strings labelsOrAssets) {
    const AssetLocations locations = co_await FindLocations(std::move(labelsOrAssets));
    co_return locations.empty() ? 0 : co_await GetDownloadSizeCatalogAssetsAsync(locations);
}

Task<int64_t> ResourcesManager::GetDownloadSizeCatalogAssetsAsync(AssetLocations locations) {
    AssetLoad<int64_t> query = AssetCatalogue::DownloadSize(std::move(locations));
    int64_t size = 0;
    try {
        size = co_await query.Wait();
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Error, "The size of a download is unknown", std::current_exception());
    }
    query.Release();
    co_return size;
}

// Adds up the bundles the locations depend on, not the locations themselves. Two locations sharing
// one bundle with a BundleSize of 100 add 100 to Total, not 200. An error in the lookup reaches
// the caller.
Task<ResourcesManager::Sizes> ResourcesManager::GetDownloadSizeAndAllSizeCatalogAssetsAsync(Strings labelsOrAssets) {
    AssetLoad<AssetLocations> lookup = AssetCatalogue::Locations(std::move(labelsOrAssets));
    const AssetLocations locations = co_await lookup.Wait();
    lookup.Release();
    if (locations.empty()) _logger.Write(LogLevel::Information, "No locations to tell the size of");

    Sizes sizes;
    // What several locations share counts once.
    std::unordered_set<const AssetLocation*> counted;
    for (const Ref<AssetLocation>& location : locations) {
        for (const Ref<AssetLocation>& bundle : location->Dependencies) {
            if (!counted.insert(bundle.get()).second) continue;
            sizes.Total += bundle->BundleSize;
            sizes.ToDownload += bundle->BytesToDownload();
        }
    }
    co_return sizes;
}

// The spinner

AssetLoad<bool> ResourcesManager::CatalogDownloadDependencies() const {
    // front() must not be called on an empty queue, so an empty load is returned instead.
    return _queueCatalogDownloadDependencies.empty() ? AssetLoad<bool>() : _queueCatalogDownloadDependencies.front();
}

Task<> ResourcesManager::ShowDownloadsStatus(AssetLoad<bool> operation) {
    // Nobody sees a short download.
    co_await Frame::Delay(1, TimeKind::Game);
    if (!operation.IsValid() || operation.IsDone()) co_return;
    _queueCatalogDownloadDependencies.push_back(operation);
    _messagesManager.Get().ShowDownloadsSpinner(CatalogDownloadDependencies().GetDownloadStatus());
    // A size of 1 means the queue was empty before this entry and no loop was running, so one is
    // started. With 2 or more, the running loop reaches the new entry by itself.
    if (_queueCatalogDownloadDependencies.size() == 1) UpdateDownloadsStatus().Forget();
}

// Finished downloads leave the front without a wait, so three finished entries go in one pass; a
// frame passes only while the front one still runs. There is no wait between finding the queue
// empty and hiding the spinner.
Task<> ResourcesManager::UpdateDownloadsStatus() {
    auto& queue = _queueCatalogDownloadDependencies;
    while (!queue.empty()) {
        if (queue.front().IsValid()) _messagesManager.Get().UpdateDownloadsSpinner(queue.front().GetDownloadStatus());
        if (queue.front().IsDone()) {
            queue.erase(queue.begin());
        } else {
            co_await Frame::Next();
        }
    }
    _messagesManager.Get().HideDownloadsSpinner();
}

// Single bundles by address

void ResourcesManager::Download(std::string_view url, int32_t bundleVersion) {
    _statSender.AssetNeeded(url);
    const Ref<ResourceDownloadHandle> handle = ResourceDownloadHandle::GetHandle(url, true, bundleVersion);
    // Must be set before the routine starts, which reads it to choose the statistics it sends.
    handle->FromCache = IsVersionCachedSafe(url, handle->BundleVersionHash);
    Download(handle);
}

void ResourcesManager::Download(Ref<ResourceDownloadHandle> handle) {
    DownloadRoutine(std::move(handle)).Forget();
}

// The handle is held by value, so it lives through the wait although nobody awaits this task.
Task<> ResourcesManager::DownloadRoutine(Ref<ResourceDownloadHandle> handle) {
    if (!handle->FromCache) _statSender.AssetBeginDownload("");
    const std::string address = handle->Uri->ToText();
    const Ref<BundleLoad> load = Bundle::Download(address, handle->BundleVersionHash);
    handle->AssetBundle = co_await load->Wait();
    if (handle->AssetBundle) {
        handle->State = ResourceDownloadState::Success;
        if (handle->FromCache)
            _statSender.AssetReceivedFromCache("");
        else
            _statSender.AssetReceivedFromWWW("");
        co_return;
    }
    handle->State = ResourceDownloadState::Failure;
    // A load that ends with neither bundle nor error text gets the general message, and nothing is
    // logged for it.
    handle->Error = load->Error().empty() ? "Failed to load asset bundle" : load->Error();
    if (!load->Error().empty()) {
        _logger.Write(LogLevel::Error, nullptr, "Error while downloading asset bundle from {0}: {1}", address,
                      load->Error());
    }
    _statSender.AssetDownloadFailed("", "");
}

bool ResourcesManager::IsVersionCachedSafe(std::string_view key, const BundleVersion& version) {
    return BundleCache::IsCached(key, version);
}

bool ResourcesManager::IsVersionCachedSafe(std::string_view key, int32_t version) {
    return IsVersionCachedSafe(key, BundleVersion::FromNumber(version));
}

} // namespace orvanta
