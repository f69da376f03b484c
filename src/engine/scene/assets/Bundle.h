#pragma once

#include "engine/scene/Resources.h"

namespace orvanta {

struct BundleVersion { // a content hash, or a number in the last word
    std::array<uint32_t, 4> Words{};
    static BundleVersion FromNumber(int32_t version);
    static BundleVersion FromText(std::string_view hash); // 32 hexadecimal digits, or a decimal number
    bool operator==(const BundleVersion&) const = default;
};

class BundleLoad : public RefCounted {
public:
    BundleLoad();
    ~BundleLoad() override;
    bool IsDone() const { return _isDone; }
    Handle<Bundle> Result() const { return _result; }   // may be none after a load that ended
    const std::string& Error() const { return _error; } // "" without one
    Task<Handle<Bundle>> Wait();

private:
    friend class Bundle;
    void End(Bundle* result, std::string error);

    bool _isDone = false;
    Handle<Bundle> _result;
    std::string _error;
    CompletionSource<> _ended;
};

class AssetShare;

class Bundle : public Object { // one archive of assets
public:
    Bundle();
    ~Bundle() override;
    static Ref<BundleLoad> FromFile(std::string path);
    static Ref<BundleLoad> FromMemory(Bytes data);
    static Ref<BundleLoad> Download(std::string address, std::optional<BundleVersion> version, // none: never cached
                                    std::string name = {}); // in the cache, when it has several addresses
    bool Contains(std::string_view name) const;
    template <class T> T* Load(std::string_view name) { return static_cast<T*>(Load(name, &PickAsset<T>)); }
    template <class T> Task<Handle<T>> LoadAsync(std::string name) {
        return Task<Handle<T>>::Done(Handle<T>(Load<T>(name)));
    }
    template <class T> std::vector<T*> LoadAll() { // in the archive's order
        std::vector<T*> all;
        for (const std::string& name : Names())
            if (T* asset = Load<T>(name)) all.push_back(asset);
        return all;
    }
    void Unload(bool withLoadedObjects);

    std::vector<std::string> Names() const;
    void* Load(std::string_view name, Resources::Pick pick);
    Ref<AssetShare> Take(std::string_view name, Resources::Pick pick);
    void Close(); // what others hold of its assets stays good
    static bool IsAnyLoaded();
    static Ref<AssetShare> TakeAnywhere(std::string_view name, Resources::Pick pick); // from any that is loaded

protected:
    void OnUnload() override;

private:
    struct File {
        std::string Name, Extension;
        Bytes Data;
        Ref<AssetShare> Share; // once loaded
    };
    static void Open(BundleLoad& load, Bytes data);

    uint64_t _identity = 0; // of its content: the same one is not loaded twice
    std::vector<File> _files;
};

class BundleManifest : public Object { // the asset "manifest" in the bundle "bundles"
public:
    ~BundleManifest() override;
    const std::vector<std::string>& AllBundles() const { return _all; }
    const std::vector<std::string>& DirectDependencies(std::string_view bundle) const; // in order
    std::vector<std::string> AllDependencies(std::string_view bundle) const;
    BundleVersion Hash(std::string_view bundle) const;

    void OnAfterDeserialize() override;

    struct Entry {
        std::string Name, Hash;
        std::vector<std::string> Dependencies;
        BOOST_DESCRIBE_CLASS(Entry, (), (Name, Hash, Dependencies), (), ())
    };
    std::vector<Entry> Bundles;

private:
    const Entry* Find(std::string_view bundle) const;
    std::vector<std::string> _all;
    BOOST_DESCRIBE_CLASS(BundleManifest, (), (Bundles), (), ())
};

class BundleCache {
public:
    static bool IsReady();
    static bool IsCached(std::string_view addressOrName, const BundleVersion& version);
    static bool Clear(); // false when a cached bundle is in use
};

} // namespace orvanta
