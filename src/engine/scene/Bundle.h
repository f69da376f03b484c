#pragma once

#include "engine/scene/Resources.h"

namespace orvanta {

struct BundleVersion { // a content hash, or a number in the last word
    std::array<uint32_t, 4> Words{};
    static BundleVersion FromNumber(int32_t version);
    bool operator==(const BundleVersion&) const = default;
};

class BundleLoad : public RefCounted {
public:
    ~BundleLoad() override;
    bool IsDone() const { return _isDone; }
    Handle<Bundle> Result() const { return _result; }   // may be none after a load that ended
    const std::string& Error() const { return _error; } // "" without one
    Task<Handle<Bundle>> Wait();

private:
    friend class Bundle;
    template <class T, class... Args> friend Ref<T> New(Args&&... args);
    BundleLoad();
    void End(Bundle* result, std::string error);

    bool _isDone = false;
    Handle<Bundle> _result;
    std::string _error;
    CompletionSource<> _ended;
};

class Bundle : public Object { // one archive of assets
public:
    ~Bundle() override;
    static Ref<BundleLoad> FromFile(std::string path);
    static Ref<BundleLoad> FromMemory(Bytes data);
    static Ref<BundleLoad> Download(std::string address, std::optional<BundleVersion> version); // none: never cached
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
    const std::vector<std::string>& Names() const { return _names; }

protected:
    void OnUnload() override;

private:
    friend class BundleCache;
    template <class T, class... Args> friend Ref<T> New(Args&&... args);
    Bundle();
    static Task<> Open(Ref<BundleLoad> load, Bytes data, std::string identity);
    static Task<> Fetch(Ref<BundleLoad> load, std::string address, std::optional<BundleVersion> version);
    void* Load(std::string_view name, Resources::Pick pick);

    std::string _identity; // what it was loaded from: the same one is not loaded twice
    std::vector<std::string> _names;
    std::unordered_map<std::string, std::pair<std::string, Bytes>> _files; // name -> extension, content
    std::vector<std::pair<std::string, Ref<Object>>> _loaded;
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
    };
    std::vector<Entry> Bundles;

private:
    const Entry* Find(std::string_view bundle) const;
    std::vector<std::string> _all;
};

class BundleCache {
public:
    static bool IsReady();
    static bool IsCached(std::string_view addressOrName, const BundleVersion& version);
    static bool Clear(); // false when a cached bundle is in use
};

} // namespace orvanta
