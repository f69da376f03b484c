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
    void* Find(Resources::Pick pick, Object** whole = nullptr) const;
    void Add(Object& part);
    bool Has(const Object& asset) const;
    // Ends what was loaded, whoever still looks at it.
    void Clear();
    // Tells whether nobody but the store's own pin can still look at it.
    bool IsIdle() const;
    const Ref<AssetNeeds>& Needs() const { return _needs; }

    bool IsPinned = false;

private:
    std::string _path;
    // One file can be a texture and a sprite.
    std::vector<Ref<Object>> _parts;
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
    std::vector<std::string> Labels;
};

// The files of content/ and what is loaded of them.
class AssetStore {
public:
    struct File {
        std::string Path;
        // Is in lower case.
        std::string Extension;
        // Serves a made file, which has no path.
        std::function<std::string()> Make;
    };
    using Maker = std::vector<MadeFile> (*)(const std::string& folder);
    // The maker is asked for its files whenever the index is read.
    static void AddMaker(Maker maker);
    // Each takes the place of one of its path and extension.
    static void Add(std::vector<MadeFile> files);
    static std::span<const std::string> MadeWithLabel(std::string_view label);
    // Reads the index, too.
    static void SetFolder(std::string folder);
    static const std::string& Folder();
    // Gives none when there is no such path.
    static const std::vector<File>* Files(std::string_view path);
    static std::vector<std::string> Paths();
    // Gives "" when there is none.
    static std::string SceneFile(std::string_view name);
    // Gives the text of content/<name>, or "" when there is none.
    static std::string TopFile(std::string_view name);

    struct Content {
        Bytes Data;
        // Is set for a JSON file without mistakes.
        Value Json;
    };
    // The share that holds what `pick` wants; none when there is no such asset.
    static Ref<AssetShare> Take(std::string_view path, Resources::Pick pick, std::span<const Content> contents = {});
    static Task<Ref<AssetShare>> TakeAsync(std::string path, Resources::Pick pick, CancellationToken token);
    // What an asset names: one of the files, or what came with a bundle that is open. It stays as long as its asker.
    static void* Needed(std::string_view path, Resources::Pick pick);
    template <class T> static T* Needed(std::string_view path) { return static_cast<T*>(Needed(path, &PickAsset<T>)); }
    // Keeps it for its asker, which is the asset being made, or else until Resources::UnloadUnused.
    static void Keep(const Ref<AssetShare>& share);
    // Keeps it until Resources::UnloadUnused.
    static void Pin(const Ref<AssetShare>& share);
    static bool IsLoaded(std::string_view path);
    // Gives "" when the asset is none of them.
    static std::string PathOf(const Object& asset);

    // Makes every kind of asset that the readers of this extension know, until one is what `pick` wants.
    static void Read(AssetShare& share, std::string_view extension, BytesView data, Resources::Pick pick,
                     const Value& json = {});
};

} // namespace orvanta
