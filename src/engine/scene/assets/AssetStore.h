#pragma once

#include "engine/scene/Resources.h"

namespace orvanta {

// What one asset took from others: their shares, so that none of them goes before it. Scene objects keep the ones of
// the template they came from, and so never lose their pictures.
struct AssetNeeds : RefCounted {
    ~AssetNeeds() override;
    std::vector<Ref<RefCounted>> Shares;
};

// One loaded file. It is unloaded with the last Ref to this.
class AssetShare : public RefCounted {
public:
    explicit AssetShare(std::string path);
    ~AssetShare() override;

    const std::string& Path() const { return _path; }
    void* Find(Resources::Pick pick, Object** whole = nullptr) const; // among what is loaded
    void Add(Object& part);
    bool Has(const Object& asset) const;
    void Clear();        // ends what was loaded, whoever still looks at it
    bool IsIdle() const; // nobody but the store's own pin can still look at it
    const Ref<AssetNeeds>& Needs() const { return _needs; }

    bool IsPinned = false; // by the store

private:
    std::string _path;
    std::vector<Ref<Object>> _parts; // one file can be a texture and a sprite
    Ref<AssetNeeds> _needs = New<AssetNeeds>();
};

// While it lives, whatever is loaded counts as needed by the asset that is being made.
class NeededAssetsScope {
public:
    explicit NeededAssetsScope(AssetNeeds& needs);
    ~NeededAssetsScope();
    NeededAssetsScope(const NeededAssetsScope&) = delete;
};

// A file that stands on no disc: it is written from others whenever it is read.
struct MadeFile {
    std::string Path, Extension;
    std::function<std::string()> Make;
    std::vector<std::string> Labels; // in the catalogue
};

// The files of content/ and what is loaded of them.
class AssetStore {
public:
    struct File {
        std::string Path;                  // on disc
        std::string Extension;             // in lower case
        std::function<std::string()> Make; // of a made file, which has no path
    };
    using Maker = std::vector<MadeFile> (*)(const std::string& folder);
    static void AddMaker(Maker maker);            // is asked for its files whenever the index is read
    static void Add(std::vector<MadeFile> files); // each takes the place of one of its path and extension
    static std::span<const std::string> MadeWithLabel(std::string_view label);
    static void SetFolder(std::string folder); // reads the index
    static const std::string& Folder();
    static const std::vector<File>* Files(std::string_view path); // none: no such path
    static std::vector<std::string> Paths();                      // all of them, sorted
    static std::string SceneFile(std::string_view name);          // "" when there is none
    static std::string TopFile(std::string_view name);            // the text of content/<name>, "" when there is none

    struct Content { // of a file that a worker has read
        Bytes Data;
        Value Json; // of a JSON file without mistakes
    };
    // The share that holds what `pick` wants; none when there is no such asset.
    static Ref<AssetShare> Take(std::string_view path, Resources::Pick pick, std::span<const Content> contents = {});
    static Task<Ref<AssetShare>> TakeAsync(std::string path, Resources::Pick pick, CancellationToken token);
    // What an asset names: one of the files, or what came with a bundle that is open. It stays as long as its asker.
    static void* Needed(std::string_view path, Resources::Pick pick);
    template <class T> static T* Needed(std::string_view path) { return static_cast<T*>(Needed(path, &PickAsset<T>)); }
    static void Keep(const Ref<AssetShare>& share); // for its asker: the asset being made, else Resources::UnloadUnused
    static void Pin(const Ref<AssetShare>& share);  // until Resources::UnloadUnused
    static bool IsLoaded(std::string_view path);
    static std::string PathOf(const Object& asset); // "" when it is none of them

    // Makes every kind of asset that the readers of this extension know, until one is what `pick` wants.
    static void Read(AssetShare& share, std::string_view extension, BytesView data, Resources::Pick pick,
                     const Value& json = {});
};

} // namespace orvanta
