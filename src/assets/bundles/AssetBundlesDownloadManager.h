/*
 * Answers requests for named bundles, and for assets inside them, through callbacks or with what
 * is already loaded. The asset templates go from a descriptor to its bundle and then to the object
 * in it: they ask for the list of bundles first, then for the bundle, and pass the object on. Both
 * sources, the program's folder and the web, keep their state in a Manifest of their own, while
 * loaded bundles and open requests are kept by bundle name. A caller may get its callback before
 * the call returns, so it must be ready for that.
 */
#pragma once

#include "assets/bundles/AssetBundlesMap.h"
#include "core/services/MonoSingleton.h"
#include "engine/base/Callback.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/assets/Bundle.h"

namespace orvanta {

class AssetBundlesURLHolder : public DataAsset { // another source of all bundles, set on the manager's object
public:
    ~AssetBundlesURLHolder() override;
    std::string url;
    // Has an effect on LoadFromAssetDatabase only together with a url that is not empty.
    bool enable = false;

private:
    BOOST_DESCRIBE_CLASS(AssetBundlesURLHolder, (), (url, enable), (), ())
};

// Named bundles with all that they depend on, from the program's own folder or from the web. Requests for one bundle
// share one download; nothing here raises: a failure is answered with none.
class AssetBundlesDownloadManager : public MonoSingleton<AssetBundlesDownloadManager> {
public:
    using BundleCallback = Callback<void(Handle<Bundle>)>;
    static constexpr int32_t MaxAttemptsBeforePromptToRestart = 5, MaxDownloadsCount = 10;

    ~AssetBundlesDownloadManager() override;
    static std::string GetBundlesUri(std::string_view bundleName, bool isStreamingAsset);
    static std::string WebAddressFormat(); // {0} game, {1} version, {2} bundle

    // What bundles there are: one list of those in the program's folder, one of those on the web
    void RequestAssetsBundleManifest(bool isStreamingAsset);
    void LoadWWWManifest(); // tries some times; then the program's own list serves
    // Looks at the list itself and not at DoneOrError, so it tells whether there is a list, not
    // whether the attempts are over.
    bool IsWWWManifestLoaded() const { return static_cast<bool>(_www.Value); }
    Handle<BundleManifest> GetManifest(bool isStreamingAsset) const;
    static void ReleaseManifest();

    // Bundles
    Handle<Bundle> GetLoadedBundle(const std::string& bundleName) const;
    void GetAssetBundle(const std::string& bundleName, bool isStreamingAssets, BundleCallback cb,
                        bool needUpdateWWWCounter, bool withDependencies);
    void RequestAssetBundle(const std::string& bundleName, bool isStreamingAsset, BundleCallback cb,
                            bool needUpdateWWWCounter, bool withDependencies);
    void RequestAssetBundle(const std::string& bundleName, BundleCallback cb);
    void AssetBundleBackgroundRequest(const std::string& bundleName, Callback<void(bool)> complete,
                                      bool updateWWWCounter, bool withDependencies);
    void RequestAssetBundleByChildAsset(const std::string& assetName, Callback<void(bool)> complete,
                                        bool updateWWWCounter);
    bool IsBundleCached(const std::string& bundleName) const;
    bool IsAssetCached(const std::string& assetName) const;
    bool IsBundleRequested(const std::string& bundleName) const; // or needed by one that is
    void UnloadBundle(const std::string& bundleName, bool unloadAllObjects);
    void UnloadAllAssetBundles(bool unloadAllObjects);
    void StopAllDownloads(bool doCallbacks);

    // Assets. The asset when its bundle is loaded; else none, and the bundle is on its way.
    template <class T> Handle<T> RequestAsset(const Ref<AssetDescriptor>& descriptor) {
        // A null descriptor asks for nothing and gives an empty handle.
        const Handle<Bundle> bundle = descriptor ? LoadedOrRequested(*descriptor) : Handle<Bundle>();
        // An empty result does not tell a bundle that is still on its way from a loaded bundle
        // without this asset. Callers that need the difference must look at GetLoadedBundle.
        return bundle ? bundle->Load<T>(descriptor->name) : nullptr;
    }
    // With a null descriptor the callback runs at once, inside this call, with an empty handle.
    // The caller is therefore answered in that case too.
    template <class T> void RequestAsset(const Ref<AssetDescriptor>& descriptor, Callback<void(Handle<T>)> cb) {
        if (descriptor)
            DownloadAsset<T>(descriptor, std::move(cb));
        else
            cb({});
    }
    // The descriptor must not be null here, as it is read without a check; RequestAsset makes that
    // check first. The bundle is requested with its dependencies and with the web counter updated.
    template <class T> void DownloadAsset(const Ref<AssetDescriptor>& descriptor, Callback<void(Handle<T>)> cb) {
        RequestAssetsBundleManifest(descriptor->streamingAsset);
        // Captures the descriptor and the callback by value, because the answer may come long
        // after this method has returned and the caller's own references are gone.
        const auto take = [descriptor, cb](Handle<Bundle> bundle) {
            // From here LoadAssetFromBundle answers the callback, also when the asset is missing.
            // The return keeps the lines below from answering it a second time.
            if (bundle) return LoadAssetFromBundle<T>(*bundle, *descriptor, cb);
            ReportMissing("Asset downloaded error: {0} is null", descriptor->bundle);
            cb({});
        };
        GetAssetBundle(descriptor->bundle, descriptor->streamingAsset, take, true, true);
    }
    // Runs the callback exactly once, with an empty handle when the bundle has no such asset. For
    // the asset "cruiser" of the bundle "ships" the report names "cruiser/ships".
    template <class T>
    static void LoadAssetFromBundle(Bundle& bundle, const AssetDescriptor& asset, const Callback<void(Handle<T>)>& cb) {
        const Handle<T> loaded = bundle.Load<T>(asset.name);
        if (!loaded) ReportMissing("Asset loading error: {0}", asset.name + "/" + asset.bundle);
        cb(loaded);
    }
    // False only when a holder is set, is enabled and has a url. With enable true and an empty url
    // it is still true.
    bool LoadFromAssetDatabase() const { return !_urlHolder || !_urlHolder->enable || _urlHolder->url.empty(); }

    int32_t DownloadsCount = 0, WWWQueueCount = 0, WWWDownloadsCount = 0;

private:
    // The state of one source's list; ManifestOf chooses between the two.
    struct Manifest {
        Handle<BundleManifest> Value;
        Task<> Load;
        bool DoneOrError = false; // since the last release
    };
    // Everyone who waits for one bundle, with the source that cancels the work done for them.
    struct Request {
        std::vector<BundleCallback> Callbacks;
        CancellationSource Run;
    };

    // Gives a reference, so that a change made through it lands in the field and not in a copy.
    Manifest& ManifestOf(bool isStreamingAsset) { return isStreamingAsset ? _streaming : _www; }
    Task<> LoadManifest(bool isStreamingAsset, CancellationToken token);
    Task<> WaitForManifest(bool isStreamingAsset, CancellationToken token);
    Task<> WaitForWWWManifest(CancellationToken token);
    Task<> DownloadRoutine(std::string name, bool isStreamingAsset, bool needUpdateWWWCounter, bool withDependencies,
                           CancellationToken token);
    Task<bool> LoadDependencies(Handle<BundleManifest> manifest, std::string name, bool needUpdateWWWCounter,
                                CancellationToken token);
    Task<Handle<Bundle>> Fetch(std::string name, bool isStreamingAsset, BundleVersion hash);
    void OnResponse(const std::string& name, const Handle<Bundle>& bundle);
    Handle<Bundle> LoadedOrRequested(const AssetDescriptor& asset);
    static void ReportMissing(std::string_view format, const std::string& name);

    Manifest _www, _streaming;
    RunSlot _wwwManifestWait;
    CancellationSource _manifestLoads = CancellationSource::Create();
    std::map<std::string, Handle<Bundle>> _loadedAssetBundles;
    std::map<std::string, Request> _requests;
    std::set<std::string> _countedBundles;
    Handle<AssetBundlesURLHolder> _urlHolder;
    // Of the private fields only the holder is described, so reflection sees this setting and none
    // of the running state.
    BOOST_DESCRIBE_CLASS(AssetBundlesDownloadManager, (), (), (), (_urlHolder))
};

} // namespace orvanta
