#pragma once

#include "assets/prewarm/PrewarmProgress.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

enum class CleanupType : int32_t { AUTO = 0, MANUAL = 1 }; // AUTO: released when its last user leaves

enum class AssetState : int32_t {
    NEED_LOAD = 0,
    CATALOG_REFERENCE_ERROR,
    LOAD_IN_PROGRESS,
    LOAD_COMPLITE,
    LOAD_COMPLITE_BUT_ASSET_NULL,
    LOAD_COMPLITE_WITH_ERROR,
    LOAD_NOT_ALLOWED
};
BOOST_DESCRIBE_ENUM(AssetState, NEED_LOAD, CATALOG_REFERENCE_ERROR, LOAD_IN_PROGRESS, LOAD_COMPLITE,
                    LOAD_COMPLITE_BUT_ASSET_NULL, LOAD_COMPLITE_WITH_ERROR, LOAD_NOT_ALLOWED)

// What does not depend on the asset's type.
class DownloadableCatalogAssetBase : public RefCounted {
public:
    DownloadableCatalogAssetBase(CleanupType cleanupType, const std::string& key);

    bool NeedPrewarm() const { return _assetState == AssetState::NEED_LOAD && ReferenceIsValid(); }
    void UseAsset(); // one more user; keeps what was to be released after its load
    void UnuseAsset();
    void ForceClear();
    bool ManualCleanup(); // false: somebody uses it
    void Clear();         // after the load when one runs
    void Dispose() { Clear(); }
    AssetState State() const { return _assetState; }
    virtual Task<> Prewarm(CancellationToken cancellation, Ref<PrewarmProgress> progress) = 0;

protected:
    virtual bool ReferenceIsValid() const = 0;
    virtual std::string ReferenceKey() const = 0;
    virtual void ReleaseAsset() = 0;
    bool MayLoad();       // sets the state that says why not
    bool HasUserToLoad(); // reports a request by nobody

    const CleanupType _cleanupType;
    int32_t _useCounter = 0;
    AssetState _assetState = AssetState::NEED_LOAD;
    bool _releaseAfterLoadComplite = false;
};

// One asset of the catalogue, loaded on demand and shared by those who count as its users.
template <class T> class DownloadableCatalogAsset : public DownloadableCatalogAssetBase {
public:
    DownloadableCatalogAsset(AssetReference<T> reference, CleanupType cleanupType)
        : DownloadableCatalogAssetBase(cleanupType, reference.Key())
        , _catalogReference(std::move(reference)) {}

    const AssetReference<T>& CatalogReference() const { return _catalogReference; }
    bool TryGetAlreadyLoadedAsset(Handle<T>& asset) const {
        asset = _assetState == AssetState::LOAD_COMPLITE ? _asset : Handle<T>();
        return _assetState == AssetState::LOAD_COMPLITE;
    }
    Task<Handle<T>> GetAssetAsync(CancellationToken cancellation) { // for a user; none for others
        return HasUserToLoad() ? LoadAssetAsync(std::move(cancellation), nullptr) : Task<Handle<T>>::Done(Handle<T>());
    }
    // A request while another one loads is answered at once, with none.
    Task<Handle<T>> LoadAssetAsync(CancellationToken cancellation, Ref<PrewarmProgress> progress) {
        if (_assetState == AssetState::NEED_LOAD && MayLoad()) co_await Load(cancellation, progress);
        Handle<T> asset;
        TryGetAlreadyLoadedAsset(asset);
        co_return asset;
    }
    Task<> Prewarm(CancellationToken cancellation, Ref<PrewarmProgress> progress) override {
        return LoadAssetAsync(std::move(cancellation), std::move(progress));
    }

protected:
    bool ReferenceIsValid() const override { return _catalogReference.KeyIsValid(); }
    std::string ReferenceKey() const override { return _catalogReference.Key(); }
    void ReleaseAsset() override {
        _catalogReference.Release();
        _asset = {};
    }

private:
    Task<> Load(CancellationToken cancellation, Ref<PrewarmProgress> progress) {
        _assetState = AssetState::LOAD_IN_PROGRESS;
        AssetLoad<Handle<T>> load = _catalogReference.Load();
        try {
            _asset = co_await load.Wait();
        } catch (const std::exception&) { // the catalogue has reported it
        }
        if (progress) progress->ProgressIncrement(ReferenceKey());
        _assetState = load.Status() != LoadStatus::Succeeded ? AssetState::LOAD_COMPLITE_WITH_ERROR
                      : _asset                               ? AssetState::LOAD_COMPLITE
                                                             : AssetState::LOAD_COMPLITE_BUT_ASSET_NULL;
        if (cancellation.IsCancelled() || _releaseAfterLoadComplite) Clear();
    }

    AssetReference<T> _catalogReference;
    Handle<T> _asset;
};

// Loads all of them; a cancellation ends the wait, the loads go on.
Task<> LoadAssetsFromDownloadableCatalogAssetList(std::vector<Ref<DownloadableCatalogAssetBase>> items,
                                                  CancellationToken cancellation, Ref<PrewarmProgress> progress);

} // namespace orvanta
