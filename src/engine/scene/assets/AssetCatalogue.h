#pragma once

#include "engine/base/Event.h"
#include "engine/scene/assets/Bundle.h"

namespace orvanta {

enum class LoadStatus : int32_t { None = 0, Succeeded = 1, Failed = 2 }; // None: still running

struct DownloadStatus { // a copy of the moment
    int64_t TotalBytes = 0, DownloadedBytes = 0;
    bool IsDone = false;
    float Percent() const; // 0 to 1; may go back while more is found to load
};

struct AssetLocation : RefCounted {
    ~AssetLocation() override;
    std::string PrimaryKey;                       // the address
    std::string InternalId;                       // file path or web address, before the address transform
    std::string Kind;                             // class name: "SceneObject", "AudioClip", "Scene" ...
    std::vector<Ref<AssetLocation>> Dependencies; // the bundles it needs
    std::string BundleName;                       // "" unless this is a bundle
    BundleVersion Version;
    int64_t BundleSize = 0;          // declared bytes
    int64_t BytesToDownload() const; // 0 when cached
};
using AssetLocations = std::vector<Ref<AssetLocation>>;

class InvalidKeyError : public Error {
public:
    using Error::Error;
};

// What runs behind an AssetLoad; shared by its copies.
class AssetOperation : public RefCounted {
public:
    using Answer =
        std::variant<std::monostate, bool, int64_t, AssetLocations, Handle<Object>, std::vector<Handle<Object>>>;

    AssetOperation();
    ~AssetOperation() override;
    void Succeed(Answer answer);
    void Fail(std::exception_ptr error, std::string_view key); // announces it by AssetCatalogue::LoadFailed
    void Release();
    Task<> Ended(CancellationToken token) const;

    LoadStatus Status = LoadStatus::None;
    Answer Result;
    std::exception_ptr Error;
    DownloadStatus Download;
    bool IsReleased = false;
    std::function<void()> OnRelease; // gives back what the result was made of

private:
    void GiveBack();
    CompletionSource<> _ended;
};

template <class T> struct AssetAnswer { // the plain kinds: bool, int64_t, AssetLocations
    static T From(const AssetOperation::Answer& answer) {
        const T* value = std::get_if<T>(&answer);
        return value ? *value : T{};
    }
};
template <class T> struct AssetAnswer<Handle<T>> {
    static Handle<T> From(const AssetOperation::Answer& answer) {
        const auto* asset = std::get_if<Handle<Object>>(&answer);
        return asset && *asset ? Handle<T>(static_cast<T*>(PickAsset<T>(*asset->Get()))) : Handle<T>();
    }
};
template <class T> struct AssetAnswer<std::vector<Handle<T>>> {
    static std::vector<Handle<T>> From(const AssetOperation::Answer& answer) {
        std::vector<Handle<T>> all;
        if (const auto* assets = std::get_if<std::vector<Handle<Object>>>(&answer))
            for (const Handle<Object>& asset : *assets)
                if (asset) all.push_back(static_cast<T*>(PickAsset<T>(*asset.Get())));
        return all;
    }
};

template <class T> class AssetLoad { // one use of an operation; copies are the same use
public:
    AssetLoad() = default; // unset: done, not valid
    explicit AssetLoad(Ref<AssetOperation> operation) : _operation(std::move(operation)) {}
    bool IsValid() const { return _operation && !_operation->IsReleased; } // until it, or a copy of it, is released
    bool IsDone() const { return !IsValid() || _operation->Status != LoadStatus::None; }
    LoadStatus Status() const { return IsValid() ? _operation->Status : LoadStatus::None; }
    T Result() const { // empty unless succeeded
        return Status() == LoadStatus::Succeeded ? AssetAnswer<T>::From(_operation->Result) : T{};
    }
    std::exception_ptr Exception() const { return IsValid() ? _operation->Error : nullptr; }
    DownloadStatus GetDownloadStatus() const { return IsValid() ? _operation->Download : DownloadStatus{0, 0, true}; }
    Task<T> Wait(CancellationToken token = {}) const { // raises the load's error; cancelling ends the wait alone
        return WaitFor(_operation, std::move(token));
    }
    void Release() {
        if (_operation) _operation->Release();
    }

private:
    static Task<T> WaitFor(Ref<AssetOperation> operation, CancellationToken token) {
        if (!operation) co_return T{};
        co_await operation->Ended(std::move(token));
        co_return AssetAnswer<T>::From(operation->Result);
    }
    Ref<AssetOperation> _operation;
};

class IResourceLocator { // one loaded catalogue
public:
    virtual ~IResourceLocator();
    virtual AssetLocations Locate(std::string_view key, std::string_view kind = {}) const = 0; // "" = any kind
};

class AssetCatalogue {
public:
    static AssetLoad<bool> Initialize();
    static AssetLoad<bool> LoadCatalogue(std::string addressOrPath); // adds a locator
    static std::span<IResourceLocator* const> Locators();            // empty before Initialize

    static AssetLoad<AssetLocations> Locations(std::string key);               // address or label
    static AssetLoad<AssetLocations> Locations(std::vector<std::string> keys); // union, each location once
    template <class T> static AssetLoad<Handle<T>> Load(std::string key) {
        return AssetLoad<Handle<T>>(StartLoad(std::move(key), &PickAsset<T>));
    }
    template <class T> static AssetLoad<Handle<T>> Load(const AssetLocation& location) {
        return AssetLoad<Handle<T>>(StartLoad(location, &PickAsset<T>));
    }
    template <class T>
    static AssetLoad<std::vector<Handle<T>>> LoadAll(std::vector<std::string> keys, Callback<void(T&)> arrived = {}) {
        return AssetLoad<std::vector<Handle<T>>>(StartLoadAll(std::move(keys), &PickAsset<T>, [arrived](Object& asset) {
            if (arrived) arrived(*static_cast<T*>(PickAsset<T>(asset)));
        }));
    }

    static AssetLoad<bool> DownloadDependencies(AssetLocations locations);
    static AssetLoad<int64_t> DownloadSize(AssetLocations locations);
    static AssetLoad<bool> ClearDependencyCache(std::string key);

    static void SetAddressTransform(std::function<std::string(const AssetLocation&)> transform);
    inline static Event<std::string_view, std::exception_ptr> LoadFailed; // key and error of every failed operation
    static std::string RuntimePath(); // the folder of catalogues shipped with the program

private:
    static Ref<AssetOperation> StartLoad(std::string key, Resources::Pick pick);
    static Ref<AssetOperation> StartLoad(const AssetLocation& location, Resources::Pick pick);
    static Ref<AssetOperation> StartLoadAll(std::vector<std::string> keys, Resources::Pick pick,
                                            std::function<void(Object&)> arrived);
};

template <class T> class AssetReference { // a field: a key of the asset catalogue, perhaps none
public:
    AssetReference() = default;
    explicit AssetReference(std::string key) : _key(std::move(key)) {}
    const std::string& Key() const { return _key; }
    bool KeyIsValid() const;      // set, and the catalogue knows it
    AssetLoad<Handle<T>> Load() { // starts it, or gives the one that exists
        if (!_load.IsValid()) _load = AssetCatalogue::Load<T>(_key);
        return _load;
    }
    AssetLoad<Handle<T>> Current() const { return _load; } // the one that exists, or an unset one
    void Release() {
        _load.Release();
        _load = {};
    }

private:
    std::string _key;
    AssetLoad<Handle<T>> _load;
};

bool IsCatalogueKey(std::string_view key);

template <class T> bool AssetReference<T>::KeyIsValid() const {
    return !_key.empty() && IsCatalogueKey(_key);
}

} // namespace orvanta
