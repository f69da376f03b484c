/*
 * Turns content paths into loaded objects. A single store indexes a content folder by path without
 * extension, with generated files added on top. Take looks up or creates the share of a path and
 * reads its files until one gives an object the caller's pick accepts. Keep then decides who holds
 * that share: the innermost open NeededAssetsScope, or the pin list when none is open. Pinned
 * shares stay until UnloadUnused finds them idle or SetFolder empties the list. The first use that
 * needs the index picks a folder by itself, so makers have to be registered before that.
 */
#include "engine/scene/assets/AssetStore.h"
#include "engine/base/Lacks.h"

#include "engine/base/Log.h"
#include "engine/base/text/Json.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Files.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/TemplateReader.h"
#include "engine/scene/TextAsset.h"
#include "engine/scene/assets/Bundle.h"

namespace orvanta {

namespace {

namespace fs = std::filesystem;

struct TextHash {
    using is_transparent = void;
    // Hashing by string_view, together with the transparent std::equal_to<>, lets the maps be
    // searched by a view without building a std::string.
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
template <class T> using TextMap = std::unordered_map<std::string, T, TextHash, std::equal_to<>>;

struct Store {
    bool HasFolder = false;
    std::string Folder;
    // One key can hold several files, such as a picture and a template of the same name; their
    // order here is the order in which Take tries them.
    TextMap<std::vector<AssetStore::File>> Index;
    TextMap<std::string> Scenes;
    // These pointers own nothing. A share takes its own entry out when it dies, so an entry does
    // not outlive its share.
    TextMap<AssetShare*> Loaded;
    std::vector<Ref<AssetShare>> Pins; // what Resources::Load gave away
    std::vector<const AssetStore::File*> BeingRead;
    TextMap<std::vector<Resources::Reader>> Readers;
    // A stack of the open scopes; the last one receives what is loaded now.
    std::vector<AssetNeeds*> Collectors;
    // Kept across SetFolder, which runs them again for the new folder.
    std::vector<AssetStore::Maker> Makers;
    TextMap<std::vector<std::string>> MadeByLabel;
};

Store& TheStore() {
    // Allocated and not deleted, so shares that die during program exit still find a store to take
    // themselves out of.
    static Store& store = *new Store;
    return store;
}

// Only real files inside the folder: a link out of it must not lend the program's eyes to anybody.
// A feature keeps its templates together in a folder with a name in lower case, which is no part of their paths.
std::string WithoutFeature(std::string path) {
    const size_t slash = path.find('/');
    // "shop/Forms/Main" becomes "Forms/Main", while "Forms/Main" stays as it is because its first
    // letter is upper case. A path without a slash is never cut.
    const bool inFeature = slash != std::string::npos && path[0] >= 'a' && path[0] <= 'z';
    return inFeature ? path.substr(slash + 1) : path;
}

void AddFolder(Store& store, const fs::path& top, const fs::path& root) {
    std::vector<fs::path> files;
    std::error_code error;
    for (fs::recursive_directory_iterator entry(top, error), end; !error && entry != end; entry.increment(error))
        if (entry->is_regular_file(error) && !entry->is_symlink(error)) files.push_back(entry->path());
    // Directory iteration has no fixed order. Sorting makes the order of files under one key, and
    // the scene that wins a shared key, the same on every machine.
    std::sort(files.begin(), files.end());
    const bool holdsScenes = top.filename() == "scenes";
    const bool holdsTemplates = top.filename() == "templates";
    for (const fs::path& file : files) {
        std::string extension = Strings::Lower(file.extension().string());
        if (!extension.empty()) extension.erase(0, 1);
        // Keys are relative to the top folder, whose own name is left out:
        // "templates/shop/Forms/Main.json" gives "shop/Forms/Main" here. Files of equal key in
        // different top folders therefore share one entry.
        std::string key = fs::path(file).replace_extension().lexically_relative(top).generic_string();
        if (holdsTemplates) key = WithoutFeature(std::move(key));
        // Scenes stay out of Index, so they can't be loaded as assets. emplace keeps the first
        // file when two have the same key.
        if (holdsScenes)
            store.Scenes.emplace(key, file.string());
        else
            store.Index[key].push_back({file.string(), std::move(extension)});
    }
}

std::string FolderBesideProgram() { // or above it: builds stand some folders below the checkout
    std::error_code error;
    const fs::path program = fs::read_symlink("/proc/self/exe", error).parent_path();
    // Climbs from the program's folder towards the root and takes the first content folder that
    // holds layers.json. If the link can't be read, the path is empty, the loop doesn't run and
    // the relative "content" is returned.
    for (fs::path folder = program; folder.has_relative_path(); folder = folder.parent_path())
        if (fs::is_regular_file(folder / "content" / "layers.json", error)) return (folder / "content").string();
    return (program / "content").string();
}

Store& Ready() {
    Store& store = TheStore();
    if (!store.HasFolder) AssetStore::SetFolder(FolderBesideProgram());
    return store;
}

std::string_view TextOf(BytesView data) {
    const std::string_view text(reinterpret_cast<const char*>(data.data()), data.size());
    // Drops the three bytes of a UTF-8 byte order mark. The result is a view, so the data must
    // outlive it.
    return text.starts_with("\xEF\xBB\xBF") ? text.substr(3) : text;
}

std::optional<Bytes> DataOf(const AssetStore::File& file) {
    if (!file.Make) return Files::Read(file.Path);
    const std::string text = file.Make();
    return Bytes(text.begin(), text.end());
}

// Forms and widgets open before anybody has drawn their template.
Object* MakeDefaultFor(std::string_view path) {
    if (!path.starts_with("Forms/") && !path.starts_with("UIPrefabs/")) return nullptr;
    SceneObject* made = Templates::MakeDefault(path.substr(path.rfind('/') + 1));
    if (made) Lacks::Noticed("template", path);
    return made;
}

} // namespace

AssetNeeds::~AssetNeeds() = default;

AssetShare::AssetShare(std::string path) : _path(std::move(path)) {}

AssetShare::~AssetShare() {
    Store& store = TheStore();
    // The entry may be gone or belong to a newer share of the same path, since SetFolder empties
    // the map while shares held elsewhere live on. Without the comparison, the old share would
    // remove the new one's entry.
    if (const auto known = store.Loaded.find(_path); known != store.Loaded.end() && known->second == this)
        store.Loaded.erase(known);
    Clear();
}

void AssetShare::Clear() {
    // The list is emptied before the first unload, so code that runs during unloading finds no
    // half-unloaded parts here.
    for (const Ref<Object>& part : std::exchange(_parts, {})) Lifecycle::Unload(*part);
}

// Gives what pick makes of the first live part it accepts. That may differ from the part itself,
// which is why whole hands back the part separately.
void* AssetShare::Find(Resources::Pick pick, Object** whole) const {
    for (const Ref<Object>& part : _parts) {
        void* found = part->IsDestroyed() ? nullptr : pick(*part);
        if (!found) continue;
        if (whole) *whole = part.get();
        return found;
    }
    return nullptr;
}

void AssetShare::Add(Object& part) {
    // "UI/Icons/Coin" gives "Coin". Without a slash, npos + 1 wraps to 0 and the whole path
    // becomes the name.
    if (part.Name().empty()) part.SetName(std::string_view(_path).substr(_path.rfind('/') + 1));
    if (auto* object = dynamic_cast<SceneObject*>(&part)) Lifecycle::SetAssets(*object, _needs);
    _parts.emplace_back(&part);
}

bool AssetShare::Has(const Object& asset) const {
    return std::find(_parts.begin(), _parts.end(), &asset) != _parts.end();
}

bool AssetShare::IsIdle() const {
    // The one reference allowed is the pin's own. Anything more means a collector or a caller
    // still holds the share.
    return References() == 1 && std::all_of(_parts.begin(), _parts.end(),
                                            [](const Ref<Object>& part) { return !Lifecycle::IsLookedAt(*part); });
}

// Scopes must close in the reverse order of opening, because the destructor pops whichever is
// last. The needs must outlive the scope, as just their address is kept.
NeededAssetsScope::NeededAssetsScope(AssetNeeds& needs) {
    TheStore().Collectors.push_back(&needs);
}

NeededAssetsScope::~NeededAssetsScope() {
    TheStore().Collectors.pop_back();
}

void AssetStore::SetFolder(std::string folder) {
    Store& store = TheStore();
    // Set before the makers run: Add calls Ready, which would otherwise call SetFolder again
    // without end.
    store.HasFolder = true;
    store.Index.clear();
    store.Scenes.clear();
    store.MadeByLabel.clear();
    // Shares held outside the pins stay alive but are no longer found, so the next Take of such a
    // path reads it anew from the new folder.
    store.Loaded.clear();
    store.Pins.clear();
    std::error_code error;
    const fs::path root = fs::weakly_canonical(folder, error);
    store.Folder = root.string();
    std::vector<fs::path> tops;
    for (fs::directory_iterator entry(root, error), end; !error && entry != end; entry.increment(error))
        if (entry->is_directory(error) && !entry->is_symlink(error) && entry->path().filename() != "downloads")
            tops.push_back(entry->path()); // downloads/ comes from a server
    std::sort(tops.begin(), tops.end());
    for (const fs::path& top : tops) AddFolder(store, top, root);
    // Makers come after the folders are indexed, so that a made file can replace one on disk.
    for (const Maker maker : store.Makers) Add(maker(store.Folder));
}

void AssetStore::AddMaker(Maker maker) {
    // The maker isn't run here but at the next SetFolder. One added after the folder is set
    // contributes nothing until then.
    TheStore().Makers.push_back(maker);
}

void AssetStore::Add(std::vector<MadeFile> files) {
    Store& store = Ready();
    for (MadeFile& made : files) {
        std::vector<File>& known = store.Index[made.Path];
        // Replaces a file of the same path and extension. Files with other extensions stay, and
        // are tried before the made one.
        std::erase_if(known, [&](const File& file) { return file.Extension == made.Extension; });
        known.push_back({{}, std::move(made.Extension), std::move(made.Make)});
        for (const std::string& label : made.Labels) store.MadeByLabel[label].push_back(made.Path);
    }
}

std::span<const std::string> AssetStore::MadeWithLabel(std::string_view label) {
    const Store& store = Ready();
    const auto found = store.MadeByLabel.find(label);
    return found == store.MadeByLabel.end() ? std::span<const std::string>() : found->second;
}

const std::string& AssetStore::Folder() {
    return Ready().Folder;
}

const std::vector<AssetStore::File>* AssetStore::Files(std::string_view path) {
    const Store& store = Ready();
    const auto found = store.Index.find(path);
    return found == store.Index.end() ? nullptr : &found->second;
}

std::vector<std::string> AssetStore::Paths() {
    std::vector<std::string> paths;
    for (const auto& [path, files] : Ready().Index) paths.push_back(path);
    std::sort(paths.begin(), paths.end());
    return paths;
}

std::string AssetStore::SceneFile(std::string_view name) {
    const Store& store = Ready();
    const auto found = store.Scenes.find(name);
    return found == store.Scenes.end() ? std::string() : found->second;
}

std::string AssetStore::TopFile(std::string_view name) {
    const std::optional<Bytes> data = orvanta::Files::Read(Folder() + "/" + std::string(name));
    return data ? std::string(data->begin(), data->end()) : std::string();
}

bool AssetStore::IsLoaded(std::string_view path) {
    return TheStore().Loaded.contains(path);
}

std::string AssetStore::PathOf(const Object& asset) {
    // Walks the loaded shares one by one and matches whole parts by address; the answer is empty
    // for an asset that no loaded share holds.
    for (const auto& [path, share] : TheStore().Loaded)
        if (share->Has(asset)) return path;
    return {};
}

void AssetStore::Read(AssetShare& share, std::string_view extension, BytesView data, Resources::Pick pick,
                      const Value& json) {
    // What the readers load while this runs is recorded as needed by this share instead of being
    // pinned.
    const NeededAssetsScope scope(*share.Needs());
    const auto add = [&](Object* made) {
        // The object is added even when pick refuses it, so a later request for its own kind finds
        // it without reading again.
        if (made) share.Add(*made);
        return made && pick(*made);
    };
    // The pick function itself tells which kind is asked for, so text is recognised by comparing
    // addresses.
    const bool wantsText = pick == &PickAsset<TextAsset>;
    if (extension == "json") {
        // A template is read once: if the share already has a live object, a request for another
        // kind doesn't build a second copy.
        if (!wantsText && !share.Find(&PickAsset<Object>) && add(TemplateReader::ReadAny(data, share.Path(), json)))
            return;
    } else if (const auto readers = TheStore().Readers.find(extension); readers != TheStore().Readers.end()) {
        for (const Resources::Reader reader : readers->second)
            if (add(reader(share.Path(), data))) return;
    }
    // Any file can be asked for as it is.
    if (wantsText) add(&NewObject<TextAsset>(Bytes(data.begin(), data.end())));
}

Ref<AssetShare> AssetStore::Take(std::string_view path, Resources::Pick pick, std::span<const Content> contents) {
    Store& store = Ready();
    const auto loaded = store.Loaded.find(path);
    Ref<AssetShare> share(loaded == store.Loaded.end() ? nullptr : loaded->second);
    // A share can be loaded and still lack the wanted kind; then the files below are read into
    // that same share.
    if (share && share->Find(pick)) return share;
    const std::vector<File>* files = Files(path);
    if (!files) {
        Object* made = share ? nullptr : MakeDefaultFor(path);
        if (!made) return nullptr;
        share = New<AssetShare>(std::string(path));
        share->Add(*made);
        store.Loaded[share->Path()] = share.get();
        return share->Find(pick) ? share : nullptr;
    }
    if (!share) {
        share = New<AssetShare>(std::string(path));
        // This comes before it is read, as a template may lead back to itself.
        store.Loaded[share->Path()] = share.get();
    }
    for (size_t i = 0; i < files->size() && !share->Find(pick); ++i) {
        const File& file = (*files)[i];
        // A material may ask for the picture of its own name: that is another file, not this one again.
        if (std::ranges::find(store.BeingRead, &file) != store.BeingRead.end()) continue;
        store.BeingRead.push_back(&file);
        try {
            // Contents match the files by position. Files beyond their end are read here, which
            // covers the plain call that passes none.
            if (i < contents.size())
                Read(*share, file.Extension, contents[i].Data, pick, contents[i].Json);
            else if (const std::optional<Bytes> data = DataOf(file))
                Read(*share, file.Extension, *data, pick);
        } catch (...) {
            // A file that fails to read is logged and the next one is tried. Catching here also
            // makes sure the pop below runs, or the file would be skipped from then on.
            Log::Write(std::current_exception());
        }
        store.BeingRead.pop_back();
    }
    // If nothing fitted and nobody else holds the share, it dies here and takes its entry out of
    // Loaded.
    return share->Find(pick) ? share : nullptr;
}

void AssetStore::Keep(const Ref<AssetShare>& share) {
    Store& store = TheStore();
    // Outside any scope nobody would hold the share, so it is pinned. Inside one, a share asking
    // for itself is skipped: a reference to itself would keep its count above one and it could
    // never be idle. Repeats are skipped too.
    if (store.Collectors.empty())
        Pin(share);
    else if (auto& shares = store.Collectors.back()->Shares;
             store.Collectors.back() != share->Needs().get() &&
             std::find(shares.begin(), shares.end(), share) == shares.end())
        shares.push_back(share);
}

void AssetStore::Pin(const Ref<AssetShare>& share) {
    std::vector<Ref<AssetShare>>& pins = TheStore().Pins;
    if (!share->IsPinned) pins.push_back(share);
    share->IsPinned = true;
}

void* AssetStore::Needed(std::string_view path, Resources::Pick pick) {
    // Shipped files win over bundles. Load has already kept its share, so just the bundled one
    // needs Keep here.
    if (void* shipped = Resources::Load(path, pick)) return shipped;
    const Ref<AssetShare> bundled = Bundle::TakeAnywhere(path, pick);
    if (!bundled) return nullptr;
    Keep(bundled);
    return bundled->Find(pick);
}

// Resources

void* Resources::Load(std::string_view path, Pick pick) {
    const Ref<AssetShare> share = AssetStore::Take(path, pick);
    if (!share) return nullptr;
    // The caller gets a bare pointer, so something must hold the share once the local reference is
    // gone.
    AssetStore::Keep(share);
    return share->Find(pick);
}

Task<Ref<AssetShare>> AssetStore::TakeAsync(std::string path, Resources::Pick pick, CancellationToken token) {
    const std::vector<AssetStore::File>* files = AssetStore::Files(path);
    // It is shared, since the wait may end before the worker.
    const auto contents = std::make_shared<std::vector<Content>>();
    // Makers belong to the main thread.
    const auto isMade = [](const File& file) { return bool(file.Make); };
    if (files && !AssetStore::IsLoaded(path) && std::ranges::none_of(*files, isMade)) {
        // The worker gets its own copy of the file list and doesn't touch the store. JSON is
        // parsed there as well, which spares the main thread that work.
        co_await RunOnWorker<void>([contents, toRead = *files] {
            for (const AssetStore::File& file : toRead) {
                Content& content = contents->emplace_back(orvanta::Files::Read(file.Path).value_or(Bytes()));
                if (file.Extension == "json") Json::TryRead(TextOf(content.Data), content.Json);
            }
        }).With(token);
    }
    // Take looks the path up again after the wait. If another load has provided the wanted kind
    // meanwhile, its share is used and the contents are dropped.
    co_return Take(path, pick, *contents);
}

Task<Handle<Object>> Resources::LoadAsync(std::string path, Pick pick, CancellationToken token) {
    const Ref<AssetShare> share = co_await AssetStore::TakeAsync(path, pick, token);
    if (!share) co_return Handle<Object>();
    AssetStore::Keep(share);
    Object* whole = nullptr;
    // The handle refers to the whole part, not to what pick found in it, so the receiver has to
    // pick again.
    share->Find(pick, &whole);
    co_return Handle<Object>(whole);
}

bool Resources::Exists(std::string_view path) {
    // Looks at the index alone: a form that Take would make by default, or an asset in a bundle,
    // gives false.
    return AssetStore::Files(path) != nullptr;
}

void Resources::AddReader(std::string_view extension, Reader reader) {
    // Readers of one extension are tried in the order they were added.
    TheStore().Readers[std::string(extension)].push_back(reader);
}

void Resources::UnloadUnused() {
    Store& store = TheStore();
    // What one asset needed may be idle after it.
    for (bool isFreeing = true; isFreeing;) {
        // Moves the idle pins to the back and keeps the order of the others.
        const auto idle = std::stable_partition(store.Pins.begin(), store.Pins.end(),
                                                [](const Ref<AssetShare>& pin) { return !pin->IsIdle(); });
        // Holds the idle shares past their removal from Pins, so their needs can be pinned before
        // they die at the end of the round.
        const std::vector<Ref<AssetShare>> ending(idle, store.Pins.end());
        store.Pins.erase(idle, store.Pins.end());
        // What it needed is judged by itself in the next round.
        for (const Ref<AssetShare>& share : ending)
            for (const Ref<RefCounted>& needed : share->Needs()->Shares) AssetStore::Pin(As<AssetShare>(needed));
        // If pinned A alone needs B, round one frees A and pins B, round two frees B, and round
        // three finds nothing and ends the loop.
        isFreeing = !ending.empty();
    }
}

} // namespace orvanta
