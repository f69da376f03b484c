/*
 * Loads assets ahead of use, by label or by address, and notes what a battle still had to load.
 * The label path downloads first, then finds each label's locations, filters them by map state and
 * splits them: sounds go to the audio manager in one batch, the rest to CatalogLoadAsset. The
 * address path asks the catalogue and falls back to LoadFromResources. The notes gather in one
 * static string until LogNotPrewarmedObjects takes them.
 */
#include "assets/resources/ResourcesManager.h"
#include "app/root/AppViews.h"
#include "config/Feature.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "views/battle/BattleMapView.h"
#include "visuals/audio/ZoAudioManager.h"

namespace orvanta {

// A failed download doesn't stop the prewarm, because CatalogDownloadAssetsAsync logs its errors
// and returns. Of the prewarm's own errors just CancelledError is caught here; the others reach
// the caller.
Task<> ResourcesManager::CatalogPrewarmLabelsAsync(Strings labels, MapState mapState, CancellationToken cancellation,
                                                   bool showDownloadSpinner) {
    if (PlatformHelper::IsReplayChecker) co_return;
    try {
        co_await CatalogDownloadAssetsAsync(labels, cancellation, showDownloadSpinner);
        if (!cancellation.IsCancelled()) co_await PrewarmLabels(labels, mapState, nullptr, cancellation);
    } catch (const CancelledError&) {
        // The full name is needed: inside this class Strings means the list type, which hides the
        // text helpers of the namespace.
        _logger.Write(LogLevel::Warning, "PrewarmLabelsAsync cancelled. " + orvanta::Strings::Join(", ", labels));
    }
}

Task<> ResourcesManager::CatalogPrewarmLabelsIntAsync(std::vector<int32_t> labels, MapState mapState,
                                                      CancellationToken cancellation, bool showDownloadSpinner) {
    Strings texts;
    // Labels are looked up as decimal text, so 42 becomes "42".
    for (const int32_t label : labels) texts.push_back(std::to_string(label));
    return CatalogPrewarmLabelsAsync(std::move(texts), mapState, std::move(cancellation), showDownloadSpinner);
}

Task<> ResourcesManager::PrewarmLabels(Strings labels, MapState mapState, Ref<PrewarmProgress> progress,
                                       CancellationToken cancellation) {
    std::vector<Task<>> tasks;
    // Each text is moved out, which is fine as labels is this method's own copy and isn't read
    // again.
    for (std::string& label : labels) tasks.push_back(PrewarmLabel(std::move(label), mapState, progress, cancellation));
    return WhenAll(std::move(tasks));
}

// The mapped label serves only to find the locations; the mapping data and the loads take the
// label as given. Parameters come by value because the coroutine still needs them after its waits.
Task<> ResourcesManager::PrewarmLabel(std::string label, MapState mapState, Ref<PrewarmProgress> progress,
                                      CancellationToken cancellation) {
    AssetLoad<AssetLocations> lookup = AssetCatalogue::Locations(_prewarmConnector.MapLabel(label));
    const AssetLocations locations = co_await lookup.Wait();
    if (DebugTool::AddressablesPrewarmLabelLocationHandleAtOnceRelease) lookup.Release();

    const std::optional<PrewarmMappings> mappings = GetPrewarmData(label, mapState);
    std::vector<SoundPrewarmData> sounds;
    std::vector<Task<>> loads;
    for (const CatalogLocationData& entry : FilterLocationsWithMapState(locations, mapState)) {
        const std::string& key = entry.Location->PrimaryKey;
        LogCatalog(LogType::AssetAddress, {key});
        // Sounds are only collected here, so CatalogLoadAsset isn't called for them. SoundsPath is
        // cut from the key: were it "Sfx/", the key "Sfx/boom" would give "boom".
        if (entry.Location->Kind == "AudioClip") {
            sounds.push_back({orvanta::Strings::Replace(key, SoundsPath, ""), entry.MapState});
            continue;
        }
        // A mapping changes the path to load, while the key stays the second argument; without a
        // mapping the key serves as both.
        const PrewarmMappingData* mapped = mappings ? mappings->Find(key) : nullptr;
        loads.push_back(CatalogLoadAsset(mapped ? mapped->Path : key, key, label, progress, cancellation));
    }
    co_await WhenAll(std::move(loads));
    if (!sounds.empty()) co_await _zoAudioManager.Get().PrewarmSoundsAsync(std::move(sounds), progress);
    // With both debug switches off, the lookup is held until the loads and the sounds are done.
    if (!DebugTool::AddressablesPrewarmLabelLocationHandleNoRelease) lookup.Release();
}

// Errors end in the log, so the end of this task means that the attempt is over, not that the
// assets are loaded.
Task<> ResourcesManager::PrewarmAssets(Strings addresses, CancellationToken cancellation,
                                       Ref<DownloadProgress> downloadProgress, Ref<PrewarmProgress> prewarmProgress) {
    if (PlatformHelper::IsReplayChecker) co_return;
    try {
        co_await CatalogDownloadAssetsAsync(addresses, cancellation, true, downloadProgress);
        std::vector<Task<>> loads;
        for (const std::string& address : addresses) {
            loads.push_back(PrewarmOneAsset(address, prewarmProgress, cancellation));
        }
        co_await WhenAll(std::move(loads));
    } catch (const CancelledError&) {
        _logger.Write(LogLevel::Warning, "The loads of assets were cancelled");
    } catch (const std::exception&) {
        _logger.Write(LogLevel::Error, "Failed to Load assets", std::current_exception());
    }
}

// A handle whose catalogue load has succeeded needs no work. NotFoundInCatalog is set only after a
// lookup without result, so a later call that gets the same handle skips the catalogue.
Task<> ResourcesManager::PrewarmOneAsset(std::string address, Ref<PrewarmProgress> progress,
                                         CancellationToken cancellation) {
    const Ref<ResourceDownloadHandle> handle = ResourceDownloadHandle::GetHandle(address);
    if (!handle->NotFoundInCatalog) {
        if (handle->CatalogOperation.Status() == LoadStatus::Succeeded) co_return;
        const AssetLocations locations = co_await FindLocations({address});
        if (!locations.empty()) {
            // Of several locations just the first is loaded.
            co_await CatalogLoadAsset(address, locations.front()->PrimaryKey, "", progress, cancellation);
            co_return;
        }
        handle->NotFoundInCatalog = true;
    }
    LoadFromResources(address, address, *handle);
}

std::optional<PrewarmMappings> ResourcesManager::GetPrewarmData(const std::string& label, MapState mapState) {
    return _prewarmConnector.GetPrewarmData(label, mapState);
}

Task<ResourcesManager::Strings> ResourcesManager::AddressesOf(Strings labels, MapState mapState) const {
    const AssetLocations locations = co_await FindLocations(std::move(labels));
    Strings addresses;
    for (const Ref<AssetLocation>& location : FilterLocations(locations, mapState)) {
        addresses.push_back(location->PrimaryKey);
    }
    co_return addresses;
}

// With the filter disabled the list comes back whole, whatever the map state.
AssetLocations ResourcesManager::FilterLocations(AssetLocations locations, MapState mapState) const {
    return PrewarmFilterSetting::Disabled() ? locations : _prewarmConnector.FilterLocations(locations, mapState);
}

std::vector<CatalogLocationData> ResourcesManager::FilterLocationsWithMapState(const AssetLocations& locations,
                                                                               MapState mapState) const {
    if (!PrewarmFilterSetting::Disabled()) {
        return _prewarmConnector.FilterLocationsWithMapState(locations, mapState);
    }
    std::vector<CatalogLocationData> all;
    // Without the filter there is no map state to tell, so each location is marked as Both and
    // callers get the same kind of entry either way.
    for (const Ref<AssetLocation>& location : locations) all.push_back({location, MapState::Both});
    return all;
}

// Notes of what a battle had to load

static std::string notPrewarmed;

// Keeps a line only on a test server while a battle runs. The views are tested for null first, so
// a call outside a battle does nothing.
static void Note(const std::string& line) {
    if (!Feature::TestServer() || !StaticDependenciesHolder::AppViews) return;
    const BattleMapView* battle = StaticDependenciesHolder::AppViews->BattleMapView();
    if (battle && battle->BattleIsRunning()) notPrewarmed += line + "\n";
}

void ResourcesManager::SetStatsForNotPrewarmedObjects(std::string_view requestedAddress, std::string_view realAddress,
                                                      std::string_view label) {
    Note(Format("Not prewarmed => RequestedAddress: {0}, RealAddress: {1}, Label: {2}", requestedAddress, realAddress,
                label));
}

void ResourcesManager::SetStatsForNotPrewarmedAudio(std::string_view clipName) {
    if (!clipName.empty()) Note("Not prewarmed audio: " + std::string(clipName));
}

void ResourcesManager::LogNotPrewarmedObjects() {
    if (!Feature::TestServer()) return;
    // exchange takes the notes and empties the store in one step, so no note is logged twice.
    const std::string notes = std::exchange(notPrewarmed, {});
    if (!notes.empty()) zoLog::Error(notes);
}

} // namespace orvanta
