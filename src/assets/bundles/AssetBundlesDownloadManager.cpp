#include "assets/bundles/AssetBundlesDownloadManager.h"

#include "config/ConfigLoader.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/StartSettings.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Application.h"
#include "engine/scene/Fields.h"

namespace orvanta {

namespace {

constexpr const char* LOG_PREFIX = "AssetBundlesDownloadManager";
const std::string manifestBundle = "bundles";

void LogError(std::string_view format, const std::string& value) {
    zoLog::Error(LOG_PREFIX, Format(format, value));
}

} // namespace

AssetBundlesURLHolder::~AssetBundlesURLHolder() = default;
AssetBundlesDownloadManager::~AssetBundlesDownloadManager() = default;

std::string AssetBundlesDownloadManager::WebAddressFormat() {
    const Value format = StaticDependenciesHolder::ConfigLoader->Value({"urls", "static", "ota_bundles_http"});
    return format.IsNone() ? StartSettings::Text("bundles_address") : format.ToText();
}

std::string AssetBundlesDownloadManager::GetBundlesUri(std::string_view bundleName, bool isStreamingAsset) {
    if (isStreamingAsset) return Format("{0}/default_bundles/{1}", Application::StreamingFolder(), bundleName);
    const BuildSettingsAsset& build = *StaticDependenciesHolder::BuildSettings;
    return Format(WebAddressFormat(), build.otaGameName, build.versionNumber, bundleName);
}

// Manifests

Handle<BundleManifest> AssetBundlesDownloadManager::GetManifest(bool isStreamingAsset) const {
    return isStreamingAsset ? _streaming.Value : _www.Value;
}

void AssetBundlesDownloadManager::ReleaseManifest() {
    if (!isInstantinated()) return;
    zoLog::Debug(LOG_PREFIX, "Release manifest");
    for (Manifest* manifest : {&instance()->_www, &instance()->_streaming}) {
        manifest->Value = {};
        manifest->DoneOrError = false;
    }
}

void AssetBundlesDownloadManager::RequestAssetsBundleManifest(bool isStreamingAsset) {
    Manifest& manifest = ManifestOf(isStreamingAsset);
    if (manifest.Load.IsPending() || (manifest.DoneOrError && manifest.Value)) return;
    manifest.Load = LoadManifest(isStreamingAsset, _manifestLoads.Token());
}

Task<> AssetBundlesDownloadManager::LoadManifest(bool isStreamingAsset, CancellationToken token) {
    const std::string address = GetBundlesUri(manifestBundle, isStreamingAsset);
    const std::string_view source = isStreamingAsset ? "streaming asset" : "www";
    zoLog::Debug(LOG_PREFIX, "Downloading manifest: " + address);
    zoLog::Debug(LOG_PREFIX, Format("Try to load asset bundle manifest from {0}: {1}", source, address));
    const Ref<BundleLoad> load = isStreamingAsset ? Bundle::FromFile(address) : Bundle::Download(address, std::nullopt);
    const Handle<Bundle> bundle = co_await load->Wait();
    if (token.IsCancelled()) co_return;
    if (!bundle && isStreamingAsset) {
        LogError("Downloading manifest from {0} error! Asset bundle is null", std::string(source));
    } else if (!bundle) {
        LogError("Downloading manifest error! {0}", load->Error());
    }
    BundleManifest* manifest = bundle ? bundle->Load<BundleManifest>("manifest") : nullptr;
    if (!manifest) zoLog::Error("Downloading manifest error", "Manifest is null");
    ManifestOf(isStreamingAsset).Value = manifest;
    ManifestOf(isStreamingAsset).DoneOrError = true;
    if (bundle) bundle->Unload(false);
    zoLog::Debug(LOG_PREFIX, Format("Downloading manifest from {0} is done: loaded={1}", source, manifest != nullptr));
}

Task<> AssetBundlesDownloadManager::WaitForManifest(bool isStreamingAsset, CancellationToken token) {
    if (!ManifestOf(isStreamingAsset).DoneOrError) {
        zoLog::Debug(LOG_PREFIX, Format("Waiting for manifest. IsStreamingAsset: {0}", isStreamingAsset));
    }
    while (!ManifestOf(isStreamingAsset).DoneOrError) co_await Frame::Next(token);
}

void AssetBundlesDownloadManager::LoadWWWManifest() {
    if (!_wwwManifestWait.IsRunning()) WaitForWWWManifest(_wwwManifestWait.Restart()).Forget();
}

Task<> AssetBundlesDownloadManager::WaitForWWWManifest(CancellationToken token) {
    zoLog::Warn(LOG_PREFIX, "WaitForWWWManifest");
    for (int32_t failed = 1; !_www.Value; ++failed) {
        RequestAssetsBundleManifest(false);
        co_await WaitForManifest(false, token);
        if (_www.Value) break;
        LogError("Manifest is null. Failed attempts: {0}", std::to_string(failed));
        if (failed == MaxAttemptsBeforePromptToRestart) {
            RequestAssetsBundleManifest(true);
            co_await WaitForManifest(true, token);
            _www.Value = _streaming.Value;
            break;
        }
        co_await Frame::Delay(1, TimeKind::Real, token);
    }
    _wwwManifestWait.End(token);
}

// Bundles

Handle<Bundle> AssetBundlesDownloadManager::GetLoadedBundle(const std::string& bundleName) const {
    const auto found = _loadedAssetBundles.find(bundleName);
    return found == _loadedAssetBundles.end() ? Handle<Bundle>() : found->second;
}

void AssetBundlesDownloadManager::GetAssetBundle(const std::string& bundleName, bool isStreamingAssets,
                                                 BundleCallback cb, bool needUpdateWWWCounter, bool withDependencies) {
    if (const Handle<Bundle> loaded = GetLoadedBundle(bundleName)) return cb(loaded);
    RequestAssetBundle(bundleName, isStreamingAssets, std::move(cb), needUpdateWWWCounter, withDependencies);
}

void AssetBundlesDownloadManager::RequestAssetBundle(const std::string& bundleName, bool isStreamingAsset,
                                                     BundleCallback cb, bool needUpdateWWWCounter,
                                                     bool withDependencies) {
    const bool isNew = !_requests.contains(bundleName);
    Request& request = _requests[bundleName];
    if (cb && std::ranges::count(request.Callbacks, cb) == 0) request.Callbacks.push_back(std::move(cb));
    if (!isNew) return;
    zoLog::Debug(LOG_PREFIX, "Request asset bundle: " + bundleName);
    request.Run = CancellationSource::Create();
    DownloadRoutine(bundleName, isStreamingAsset, needUpdateWWWCounter, withDependencies, request.Run.Token()).Forget();
}

void AssetBundlesDownloadManager::RequestAssetBundle(const std::string& bundleName, BundleCallback cb) {
    const AssetBundlesMap* map = AssetBundlesMap::Instance();
    const Ref<AssetBundleDescriptor> bundle = map ? map->GetBundleDescriptorByName(bundleName) : nullptr;
    if (!bundle) return cb({});
    GetAssetBundle(bundleName, bundle->streamingAssets, std::move(cb), false, true);
}

void AssetBundlesDownloadManager::AssetBundleBackgroundRequest(const std::string& bundleName,
                                                               Callback<void(bool)> complete, bool updateWWWCounter,
                                                               bool withDependencies) {
    const AssetBundlesMap* map = AssetBundlesMap::Instance();
    const Ref<AssetBundleDescriptor> bundle = map ? map->GetBundleDescriptorByName(bundleName) : nullptr;
    if (!bundle) return complete(false);
    if (GetLoadedBundle(bundleName)) return complete(true);
    RequestAssetsBundleManifest(bundle->streamingAssets);
    RequestAssetBundle(
        bundleName, bundle->streamingAssets, [complete](Handle<Bundle> loaded) { complete(static_cast<bool>(loaded)); },
        updateWWWCounter, withDependencies);
}

void AssetBundlesDownloadManager::RequestAssetBundleByChildAsset(const std::string& assetName,
                                                                 Callback<void(bool)> complete, bool updateWWWCounter) {
    const AssetBundlesMap* map = AssetBundlesMap::Instance();
    const Ref<AssetBundleDescriptor> bundle = map ? map->GetBundleDescriptorByChildAsset(assetName) : nullptr;
    if (!bundle) return complete(false);
    AssetBundleBackgroundRequest(bundle->name, std::move(complete), updateWWWCounter, true);
}

Task<> AssetBundlesDownloadManager::DownloadRoutine(std::string name, bool isStreamingAsset, bool needUpdateWWWCounter,
                                                    bool withDependencies, CancellationToken token) {
    while (!BundleCache::IsReady()) co_await Frame::Next(token);
    co_await WaitForManifest(isStreamingAsset, token);
    const Handle<BundleManifest> manifest = GetManifest(isStreamingAsset);
    if (!manifest) {
        zoLog::Error(LOG_PREFIX, "Download asset bundle. Manifest is null");
        co_return OnResponse(name, {});
    }
    if (std::ranges::count(manifest->AllBundles(), name) == 0) {
        LogError("Asset bundle downloading error! Manifest not contains {0}", name);
        co_return OnResponse(name, {});
    }
    if (withDependencies && !co_await LoadDependencies(manifest, name, needUpdateWWWCounter, token)) {
        co_return OnResponse(name, {});
    }
    const bool wasCached = IsBundleCached(name);
    if (needUpdateWWWCounter && !wasCached && _countedBundles.insert(name).second) ++WWWQueueCount;
    while (DownloadsCount >= MaxDownloadsCount) co_await Frame::Next(token);
    ++DownloadsCount;
    Handle<Bundle> bundle = co_await Fetch(name, isStreamingAsset, manifest->Hash(name));
    // The counters were set anew; what came all the same can't be loaded twice.
    if (token.IsCancelled()) {
        if (bundle) _loadedAssetBundles.try_emplace(name, bundle);
        co_return;
    }
    if (!bundle) bundle = GetLoadedBundle(name);
    // This comes first: who hears the answer may stop all downloads, which sets the counters anew.
    --DownloadsCount;
    OnResponse(name, bundle);
    co_await Frame::Delay(0.1f, TimeKind::Real, token);
    if (needUpdateWWWCounter && !wasCached && _countedBundles.erase(name) > 0) ++WWWDownloadsCount;
}

Task<bool> AssetBundlesDownloadManager::LoadDependencies(Handle<BundleManifest> manifest, std::string name,
                                                         bool needUpdateWWWCounter, CancellationToken token) {
    const std::vector<std::string> dependencies = manifest->DirectDependencies(name);
    for (const std::string& dependency : dependencies) {
        const AssetBundlesMap* map = AssetBundlesMap::Instance();
        const Ref<AssetBundleDescriptor> bundle = map ? map->GetBundleDescriptorByName(dependency) : nullptr;
        if (!bundle) {
            LogError("dependencyDesc == null ({0})", dependency);
            co_return false;
        }
        RequestAssetsBundleManifest(bundle->streamingAssets);
        CompletionSource<bool> answered;
        GetAssetBundle(
            dependency, bundle->streamingAssets,
            [answered](Handle<Bundle> loaded) { answered.TrySetResult(static_cast<bool>(loaded)); },
            needUpdateWWWCounter, true);
        if (!co_await answered.Awaited().With(token)) {
            LogError("Downloading dependency error! {0}", dependency);
            co_return false;
        }
    }
    co_return true;
}

Task<Handle<Bundle>> AssetBundlesDownloadManager::Fetch(std::string name, bool isStreamingAsset, BundleVersion hash) {
    const std::string address = GetBundlesUri(name, isStreamingAsset);
    const Ref<BundleLoad> load = isStreamingAsset ? Bundle::FromFile(address) : Bundle::Download(address, hash);
    const Handle<Bundle> bundle = co_await load->Wait();
    if (bundle) {
        zoLog::Debug(LOG_PREFIX, "Asset bundle downloaded! " + address);
    } else {
        LogError("Asset bundle downloading error! {0}", load->Error());
    }
    co_return bundle;
}

void AssetBundlesDownloadManager::OnResponse(const std::string& name, const Handle<Bundle>& bundle) {
    const auto found = _requests.find(name);
    if (found == _requests.end()) {
        return zoLog::Error(LOG_PREFIX, "Processing download result error! Request is null");
    }
    if (bundle) _loadedAssetBundles[name] = bundle;
    const Request request = std::move(found->second);
    _requests.erase(found);
    for (const BundleCallback& cb : request.Callbacks) cb(bundle);
}

bool AssetBundlesDownloadManager::IsBundleCached(const std::string& bundleName) const {
    const AssetBundlesMap* map = AssetBundlesMap::Instance();
    const Ref<AssetBundleDescriptor> bundle = map ? map->GetBundleDescriptorByName(bundleName) : nullptr;
    if (bundle && bundle->streamingAssets) return true;
    if (!_www.Value) {
        zoLog::Error(LOG_PREFIX, "WWW Manifest is null");
        return false;
    }
    if (std::ranges::count(_www.Value->AllBundles(), bundleName) == 0) {
        LogError("WWW Manifest not contains {0}", bundleName);
        return false;
    }
    return BundleCache::IsCached(bundleName, _www.Value->Hash(bundleName));
}

bool AssetBundlesDownloadManager::IsAssetCached(const std::string& assetName) const {
    const AssetBundlesMap* map = AssetBundlesMap::Instance();
    const Ref<AssetDescriptor> asset = map ? map->GetAssetDescriptor(assetName) : nullptr;
    if (!asset) LogError("Descriptor for asset {0} is null", assetName);
    return asset && (asset->streamingAsset || IsBundleCached(asset->bundle));
}

bool AssetBundlesDownloadManager::IsBundleRequested(const std::string& bundleName) const {
    return std::ranges::any_of(_requests, [&](const auto& entry) {
        return entry.first == bundleName ||
               (_www.Value && std::ranges::count(_www.Value->AllDependencies(entry.first), bundleName) > 0);
    });
}

void AssetBundlesDownloadManager::UnloadBundle(const std::string& bundleName, bool unloadAllObjects) {
    const Handle<Bundle> loaded = GetLoadedBundle(bundleName);
    if (!loaded || IsBundleRequested(bundleName)) return;
    loaded->Unload(unloadAllObjects);
    _loadedAssetBundles.erase(bundleName);
}

void AssetBundlesDownloadManager::UnloadAllAssetBundles(bool unloadAllObjects) {
    for (const auto& [name, bundle] : std::map(_loadedAssetBundles)) UnloadBundle(name, unloadAllObjects);
}

void AssetBundlesDownloadManager::StopAllDownloads(bool doCallbacks) {
    zoLog::Debug(LOG_PREFIX, Format("Stop downloading. Do callbacks {0}", doCallbacks));
    _wwwManifestWait.Cancel();
    std::exchange(_manifestLoads, CancellationSource::Create()).Cancel();
    _www.Load = _streaming.Load = {};
    const std::map<std::string, Request> requests = std::exchange(_requests, {});
    for (const auto& [name, request] : requests) request.Run.Cancel();
    _countedBundles.clear();
    DownloadsCount = WWWQueueCount = WWWDownloadsCount = 0;
    if (!doCallbacks) return;
    for (const auto& [name, request] : requests) {
        for (const BundleCallback& cb : request.Callbacks) cb({});
    }
}

// Assets

Handle<Bundle> AssetBundlesDownloadManager::LoadedOrRequested(const AssetDescriptor& asset) {
    const Handle<Bundle> loaded = GetLoadedBundle(asset.bundle);
    if (!loaded && !_requests.contains(asset.bundle)) {
        RequestAssetsBundleManifest(asset.streamingAsset);
        RequestAssetBundle(asset.bundle, asset.streamingAsset, {}, true, true);
    }
    return loaded;
}

void AssetBundlesDownloadManager::ReportMissing(std::string_view format, const std::string& name) {
    LogError(format, name);
}

static const Registered<AssetBundlesURLHolder> registeredHolder;
static const Registered<AssetBundlesDownloadManager> registered;

} // namespace orvanta
