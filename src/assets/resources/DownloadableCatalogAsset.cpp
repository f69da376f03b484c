/*
 * Counts the users of a shared catalogue asset and decides when it is released. UseAsset and
 * UnuseAsset move the counter, and Clear releases the asset or, while a load runs, leaves a mark
 * that the load reads at its end. MayLoad and HasUserToLoad stand before a load, and the list
 * function prewarms several assets together.
 */
#include "assets/resources/DownloadableCatalogAsset.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Log.h"
#include "engine/base/text/Format.h"

namespace orvanta {

DownloadableCatalogAssetBase::DownloadableCatalogAssetBase(CleanupType cleanupType, const std::string& key)
    : _cleanupType(cleanupType) {
    if (key.empty()) Log::Write(LogKind::Error, nullptr, "REFERENCE ISNULL");
}

void DownloadableCatalogAssetBase::UseAsset() {
    ++_useCounter;
    // Withdraws a release that Clear had put off during a load, so the new user gets the asset.
    _releaseAfterLoadComplite = false;
}

void DownloadableCatalogAssetBase::UnuseAsset() {
    // With MANUAL the asset stays loaded at zero users until somebody clears it.
    if (--_useCounter <= 0 && _cleanupType == CleanupType::AUTO) Clear();
}

void DownloadableCatalogAssetBase::Clear() {
    if (_assetState == AssetState::LOAD_IN_PROGRESS) {
        // The reference is still in use by the load, which calls Clear again once its state is no
        // longer LOAD_IN_PROGRESS.
        _releaseAfterLoadComplite = true;
        return;
    }
    ReleaseAsset();
    // This also wipes an error state, so the next request may load again.
    _assetState = AssetState::NEED_LOAD;
    _releaseAfterLoadComplite = false;
}

bool DownloadableCatalogAssetBase::ManualCleanup() {
    if (_useCounter > 0) return false;
    Clear();
    return true;
}

void DownloadableCatalogAssetBase::ForceClear() {
    if (_useCounter > 0) {
        zoLog::Error(this, Format("ForceClear -> _useCounter:{0} > 0, asset: {1}", _useCounter, ReferenceKey()));
    }
    if (_assetState == AssetState::NEED_LOAD) return;
    Clear();
    _useCounter = 0;
}

bool DownloadableCatalogAssetBase::MayLoad() {
    if (PlatformHelper::IsReplayChecker) {
        _assetState = AssetState::LOAD_NOT_ALLOWED;
    } else if (!ReferenceIsValid()) {
        // The state leaves NEED_LOAD, so later requests don't try this key again until Clear.
        _assetState = AssetState::CATALOG_REFERENCE_ERROR;
    } else {
        return true;
    }
    return false;
}

bool DownloadableCatalogAssetBase::HasUserToLoad() {
    // The replay checker loads nothing for anybody.
    if (_useCounter > 0 || PlatformHelper::IsReplayChecker) return true;
    zoLog::Error(this, "Load backplate buff asset exception. Try get asset but use count is zero");
    return false;
}

Task<> LoadAssetsFromDownloadableCatalogAssetList(std::vector<Ref<DownloadableCatalogAssetBase>> items,
                                                  CancellationToken cancellation, Ref<PrewarmProgress> progress) {
    if (PlatformHelper::IsReplayChecker) co_return;
    std::vector<Task<>> loads;
    // Prewarm is called for the whole list before anything is awaited, so the loads can overlap.
    for (const auto& item : items) loads.push_back(item->Prewarm(cancellation, progress));
    (void)co_await WhenAll(std::move(loads)).With(cancellation).Quietly();
}

} // namespace orvanta
