/*
 * Keeps one asset load per path, which callers share until a release or Clear drops it.
 */
#include "features/story/ComicsLoader.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "ui/story/ComicData.h"

namespace orvanta {

ComicsLoader::~ComicsLoader() = default;

Task<Handle<ComicData>> ComicsLoader::Load(std::string path, CancellationToken token) {
    if (PlatformHelper::IsReplayChecker) co_return nullptr;
    AssetLoad<Handle<ComicData>>& kept = _loaders[path];
    // A failed load is replaced, so asking again tries again.
    if (!kept.IsValid() || kept.Status() == LoadStatus::Failed) kept = AssetCatalogue::Load<ComicData>(path);
    // The wait uses a copy, because ReleaseLoader or Clear may erase the map entry that kept
    // refers to.
    const AssetLoad<Handle<ComicData>> load = kept;
    try {
        // A cancelled wait gives none without a log entry, and the load stays in the map.
        co_return co_await load.Wait(token);
    } catch (const CancelledError&) {
    } catch (const std::exception&) {
        if (load.IsValid()) zoLog::Error(this, "There is no comic " + path, std::current_exception());
    }
    co_return nullptr;
}

void ComicsLoader::ReleaseLoader(const ComicData* comic) {
    const auto found = std::ranges::find_if(_loaders, [&](const auto& one) { return one.second.Result() == comic; });
    // A null comic releases nothing.
    if (!comic || found == _loaders.end()) return;
    found->second.Release();
    _loaders.erase(found);
}

void ComicsLoader::Clear() {
    for (auto& [path, load] : std::exchange(_loaders, {})) load.Release();
}

} // namespace orvanta
