#pragma once

#include "engine/base/Event.h"
#include "engine/scene/assets/Bundle.h"

namespace orvanta {

// It is still running while the status is None.
enum class LoadStatus : int32_t { None = 0, Succeeded = 1, Failed = 2 };

struct DownloadStatus {
    int64_t TotalBytes = 0, DownloadedBytes = 0;
    bool IsDone = false;
    // Gives 0 to 1, and may go back while more is found to load.
    float Percent() const;
};

struct AssetLocation : RefCounted {
    ~AssetLocation() override;
    std::string PrimaryKey;
    // Is a file path or web address, before the address transform.
    std::string InternalId;
    // Is a class name, such as "SceneObject", "AudioClip" or "Scene".
    std::string Kind;
    std::vector<Ref<AssetLocation>> Dependencies;
    // Is "" unless this is a bundle.
    std::string BundleName;
    BundleVersion Version;
    // Counts the declared bytes.
    int64_t BundleSize = 0;
    // Gives 0 when it is cached.
    int64_t BytesToDownload() const;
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
    // Announces the error by AssetCatalogue::LoadFailed.
    void Fail(std::exception_ptr error, std::string_view key);
    void Release();
    Task<> Ended(CancellationToken token) const;

    LoadStatus Status = LoadStatus::None;
    Answer Result;
    std::exception_ptr Error;
    DownloadStatus Download;
    bool IsReleased = false;
    std::function<void()> OnRelease;

private:
    void GiveBack();
    CompletionSource<> _ended;
};

// Holds the plain kinds, which are bool, int64_t and AssetLocations.
template <class T> struct AssetAnswer {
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

// Is one use of an operation, and copies are the same use.
template <class T> class AssetLoad {
public:
    // An unset load is done, and not valid.
    AssetLoad() = default;
    explicit AssetLoad(Ref<AssetOperation> operation) : _operation(std::move(operation)) {}
    // Turns false when it, or a copy of it, is released.
    bool IsValid() const { return _operation && !_operation->IsReleased; }
    bool IsDone() const { return !IsValid() || _operation->Status != LoadStatus::None; }
    LoadStatus Status() const { return IsValid() ? _operation->Status : LoadStatus::None; }
    // Is empty unless the load succeeded.
    T Result() const { return Status() == LoadStatus::Succeeded ? AssetAnswer<T>::From(_operation->Result) : T{}; }
    std::exception_ptr Exception() const { return IsValid() ? _operation->Error : nullptr; }
    DownloadStatus GetDownloadStatus() const { return IsValid() ? _operation->Download : DownloadStatus{0, 0, true}; }
    // Raises the load's error, while cancelling ends the wait alone.
    Task<T> Wait(CancellationToken token = {}) const { return WaitFor(_operation, std::move(token)); }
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

class IResourceLocator {
public:
    virtual ~IResourceLocator();
    // The kind "" stands for any.
    virtual AssetLocations Locate(std::string_view key, std::string_view kind = {}) const = 0;
};

class AssetCatalogue {
public:
    static AssetLoad<bool> Initialize();
    static AssetLoad<bool> LoadCatalogue(std::string addressOrPath);
    // Is empty before Initialize.
    static std::span<IResourceLocator* const> Locators();

    // Takes an address or a label.
    static AssetLoad<AssetLocations> Locations(std::string key);
    // Gives the union, with each location once.
    static AssetLoad<AssetLocations> Locations(std::vector<std::string> keys);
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
    // Gives key and error of every failed operation.
    inline static Event<std::string_view, std::exception_ptr> LoadFailed;
    // Gives the folder of catalogues shipped with the program.
    static std::string RuntimePath();

private:
    static Ref<AssetOperation> StartLoad(std::string key, Resources::Pick pick);
    static Ref<AssetOperation> StartLoad(const AssetLocation& location, Resources::Pick pick);
    static Ref<AssetOperation> StartLoadAll(std::vector<std::string> keys, Resources::Pick pick,
                                            std::function<void(Object&)> arrived);
};

// Is a field that holds a key of the asset catalogue, or perhaps none.
template <class T> class AssetReference {
public:
    AssetReference() = default;
    explicit AssetReference(std::string key) : _key(std::move(key)) {}
    const std::string& Key() const { return _key; }
    // Tells whether it is set and the catalogue knows it.
    bool KeyIsValid() const;
    // Starts the load, or gives the one that exists.
    AssetLoad<Handle<T>> Load() {
        if (!_load.IsValid()) _load = AssetCatalogue::Load<T>(_key);
        return _load;
    }
    // Gives the load that exists, or an unset one.
    AssetLoad<Handle<T>> Current() const { return _load; }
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
