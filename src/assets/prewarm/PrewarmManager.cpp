/*
 * Keeps a queue of loaders and runs their work in two steps. Load asks each loader still alive
 * what to download and what to prewarm, downloads it all in one request, then prewarms the loaders
 * together under one shared progress. LoadForget later starts their background work and empties
 * the queue, so it belongs after Load. Both skip their work for a replay checker or an empty
 * queue. The queue itself holds weak pointers, so it does not keep a map's loader for its owner.
 */
#include "assets/prewarm/PrewarmManager.h"

#include "assets/resources/LoadingProgressState.h"
#include "assets/resources/ResourcesManager.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "debug/benchmarks/PrewarmProfiler.h"
#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Time.h"

namespace orvanta {

PrewarmManager::PrewarmManager(LoggerOf<PrewarmManager>& logger, ResourcesManager& resourcesManager,
                               LoadingProgressState& preloader, PrewarmProfiler& prewarmProfiler,
                               AppLoadingProfiler& appLoadingProfiler)
    : _logger(logger)
    , _resourcesManager(resourcesManager)
    , _preloader(preloader)
    , _prewarmProfiler(prewarmProfiler)
    , _appLoadingProfiler(appLoadingProfiler) {}

PrewarmManager::~PrewarmManager() = default;

void PrewarmManager::AddToQueue(IPrewarmLoader& loader) {
    const auto isIt = [&loader](const auto& queued) { return queued.get() == &loader; };
    // Once is enough for a map.
    if (std::ranges::any_of(_services, isIt)) return;
    // The deleter does nothing because the caller keeps ownership. The pointer kept in _services
    // holds the weak entry in _loaders valid until LoadForget clears both; without it the entry
    // would expire at once.
    AddToQueue(_services.emplace_back(&loader, [](IPrewarmLoader*) {}));
}

void PrewarmManager::AddToQueue(const std::shared_ptr<IPrewarmLoader>& loader) {
    // A map may have nothing to prewarm.
    if (!loader) return;
    _logger.Write(LogLevel::Debug, "Loader " + LogTag(loader.get()).Text() + " added to PrewarmManager");
    _loaders.push_back(loader);
}

std::vector<std::shared_ptr<IPrewarmLoader>> PrewarmManager::Loaders() {
    // Expired entries must go first: making a shared pointer from an expired weak one throws. The
    // strong pointers returned keep the loaders alive while Load is suspended.
    std::erase_if(_loaders, [](const auto& loader) { return loader.expired(); });
    return {_loaders.begin(), _loaders.end()};
}

// What is not prewarmed loads when it is first seen: that is no reason to show no map.
static Task<> PrewarmWith(std::shared_ptr<IPrewarmLoader> loader, Ref<PrewarmProgress> progress,
                          CancellationToken cancellationToken) {
    // The loader and the progress are taken by value, so the coroutine holds them for as long as
    // it is suspended.
    try {
        co_await loader->PrewarmAssets(progress, cancellationToken);
    } catch (const CancelledError&) {
        // Cancellation is passed on to whoever awaits this task, while other failures end here and
        // leave the other loaders at work.
        throw;
    } catch (const std::exception&) {
        zoLog::Error(loader.get(), "Nothing more is prewarmed here", std::current_exception());
    }
}

Task<> PrewarmManager::Load(CancellationToken cancellationToken) {
    // Others may be queued meanwhile.
    const auto loaders = Loaders();
    if (PlatformHelper::IsReplayChecker || loaders.empty()) co_return;
    _prewarmProfiler.RecordPrewarmStart(MapState::Battle);
    const float start = Time::Real();
    _appLoadingProfiler.RecordStateStart("PrewarmManager create list to download");
    std::vector<std::string> downloads, prewarms;
    // The lists are gathered one loader after another, since the total of the progress must be
    // known before prewarming starts.
    for (const auto& loader : loaders) {
        const auto wanted = loader->GetDownloadAssets();
        downloads.insert(downloads.end(), wanted.begin(), wanted.end());
        const auto counted = co_await loader->GetPrewarmAssets();
        prewarms.insert(prewarms.end(), counted.begin(), counted.end());
    }

    _preloader.SetState(PreloaderState::DownloadingAssets);
    _appLoadingProfiler.RecordStateStart("PrewarmManager download assets");
    co_await _resourcesManager.CatalogDownloadAssetsAsync(std::move(downloads), cancellationToken, true,
                                                          New<DownloadProgress>(_preloader));
    // Cancelled after the download: nothing is prewarmed, and the queue stays as it was.
    if (cancellationToken.IsCancelled()) co_return;

    _appLoadingProfiler.RecordStateStart("PrewarmManager prewarm assets");
    // One progress serves all loaders. An address that two of them name adds one to the total, not
    // two.
    const auto progress = New<PrewarmProgress>(prewarms, _preloader);
    std::vector<Task<>> tasks;
    for (const auto& loader : loaders) tasks.push_back(PrewarmWith(loader, progress, cancellationToken));
    co_await WhenAll(std::move(tasks));
    _preloader.SetState(PreloaderState::LoadingScene);
    _logger.Write(LogLevel::Debug, nullptr, "PrewarmManager load finished in {0} ms",
                  static_cast<int64_t>((Time::Real() - start) * 1000));
}

Task<> PrewarmManager::LoadForget() {
    const auto loaders = Loaders();
    if (PlatformHelper::IsReplayChecker || loaders.empty()) co_return;
    for (const auto& loader : loaders) loader->PrewarmAssetsForget().Forget();
    // Loaders still at work are held by the local list only until this method ends. Once _services
    // is empty, the same service can be queued again.
    _loaders.clear();
    _services.clear();
    _logger.Write(LogLevel::Debug, "PrewarmManager LoadForget");
}

static const RegisteredService<PrewarmManager> service;

} // namespace orvanta
