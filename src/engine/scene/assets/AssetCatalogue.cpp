/*
 * Finds assets by key or label, loads them from the built-in content or from bundles, and fetches
 * bundles ahead of time. All() holds the locators, the built-in one first and loaded catalogues
 * behind it, and LocateAll merges what they find. A load runs as a coroutine begun by
 * StartOperation, which ends its AssetOperation through Succeed or Fail. What a load uses is kept
 * in a Held until the operation is released or fails. Loads that need the same bundle share one
 * OpenBundle, found by its address, and the last of them closes it.
 */
#include "engine/scene/assets/AssetCatalogue.h"

#include "engine/base/Log.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Json.h"
#include "engine/outside/WebRequest.h"
#include "engine/scene/Files.h"
#include "engine/scene/assets/AssetStore.h"
#include "engine/scene/assets/BundleArchive.h"

namespace orvanta {

// Operations

AssetOperation::AssetOperation() = default;
AssetOperation::~AssetOperation() = default;
AssetLocation::~AssetLocation() = default;
IResourceLocator::~IResourceLocator() = default;

// An unknown total gives 0 until the end and 1 from then on. Otherwise 50 of 200 bytes give 0.25,
// and more bytes than announced still give 1.
float DownloadStatus::Percent() const {
    if (TotalBytes <= 0) return IsDone ? 1.0f : 0.0f;
    return std::clamp(float(double(DownloadedBytes) / double(TotalBytes)), 0.0f, 1.0f);
}

// If the operation was released while the work went on, the answer is dropped and what the load
// held is given back here, because Release left that to the end of the work.
void AssetOperation::Succeed(Answer answer) {
    // Nobody wants it any more.
    if (IsReleased) return GiveBack();
    // Result and status come before _ended, so whoever waits finds them in place.
    Result = std::move(answer);
    Status = LoadStatus::Succeeded;
    Download.IsDone = true;
    _ended.TrySetResult();
}

void AssetOperation::Fail(std::exception_ptr error, std::string_view key) {
    // This comes before those who wait for it.
    AssetCatalogue::LoadFailed(key, error);
    Error = std::move(error);
    Status = LoadStatus::Failed;
    Download.IsDone = true;
    // A failed load holds nothing: what it gathered before the error goes back now, without
    // waiting for Release.
    GiveBack();
    _ended.TrySetResult();
}

void AssetOperation::GiveBack() {
    // OnRelease is emptied before it is called, so a second GiveBack, as from Release after Fail,
    // does nothing.
    if (const std::function<void()> release = std::exchange(OnRelease, nullptr)) release();
}

// May be called at any time and more than once. A finished load gives back what it holds at once;
// one still at work goes on using it, so Succeed or Fail gives it back later.
void AssetOperation::Release() {
    if (IsReleased) return;
    // Keeps the operation alive to the end of this method, should the steps below drop the last
    // other reference.
    const Ref<AssetOperation> self(this);
    IsReleased = true;
    // Those who wait for an unfinished load get this error from Ended instead of waiting on.
    if (Status == LoadStatus::None) Error = std::make_exception_ptr(InvalidOperationError("the load was released"));
    Result = {};
    if (Status != LoadStatus::None) GiveBack();
    _ended.TrySetResult();
}

// _ended tells only that it is over; a failure travels in Error and is raised here, for each
// caller anew. The token concerns this wait and is not passed on to the load.
Task<> AssetOperation::Ended(CancellationToken token) const {
    if (Status == LoadStatus::None && !IsReleased) co_await _ended.Awaited().With(token);
    if (Error) std::rethrow_exception(Error);
}

namespace {

// Catalogues

class BuiltInCatalogue final : public IResourceLocator { // every resource under its path, with the labels of content/
public:
    BuiltInCatalogue() {
        Value labels;
        std::string error;
        // An empty text means no labels and is no error. A text that cannot be read is logged, and
        // the catalogue goes on, so that assets are still found by path.
        const std::string text = AssetStore::TopFile("labels.json");
        if (!text.empty() && !Json::TryRead(text, labels, &error))
            Log::Write(LogKind::Error, nullptr, "labels.json: {0}", error);
        _labels = Ref<Dictionary>(labels.AsDictionary());
    }
    // Labels go first, from labels.json and then from assets made with the label. The key is tried
    // as a path when these gave nothing of the wanted kind, so a label hides a resource of the
    // same name.
    AssetLocations Locate(std::string_view key, std::string_view kind) const override {
        AssetLocations found;
        if (_labels)
            if (const List* paths = (*_labels)[key].AsList())
                for (const Value& path : *paths) Add(found, path.ToText(), kind);
        for (const std::string& path : AssetStore::MadeWithLabel(key)) Add(found, path, kind);
        if (found.empty()) Add(found, key, kind);
        return found;
    }

private:
    // Extensions are compared exactly, without a dot and in small letters; whatever is not listed
    // counts as text.
    static std::string_view KindOf(std::string_view extension) {
        if (extension == "json") return "SceneObject";
        if (extension == "png" || extension == "jpg" || extension == "webp") return "Sprite";
        if (extension == "ogg" || extension == "mp3" || extension == "wav") return "AudioClip";
        return "TextAsset";
    }
    // Adds nothing for a path that is neither a resource nor a scene. Where both exist the
    // resource wins, and the first of its files decides the kind.
    static void Add(AssetLocations& found, std::string_view path, std::string_view kind) {
        const std::vector<AssetStore::File>* files = AssetStore::Files(path);
        const std::string scene = AssetStore::SceneFile(path);
        if (!files && scene.empty()) return;
        const Ref<AssetLocation> location = New<AssetLocation>();
        location->PrimaryKey = path;
        // An asset with a Make has its key for an id, where others have the path of their file.
        location->InternalId = !files ? scene : files->front().Make ? std::string(path) : files->front().Path;
        location->Kind = files ? KindOf(files->front().Extension) : "Scene";
        if (kind.empty() || kind == location->Kind) found.push_back(location);
    }
    Ref<Dictionary> _labels;
};

// {"Bundles": [{"Name", "Address", "Version", "Size", "Dependencies"}], "Assets": [{"Key", "Kind", "Bundle", "Name",
// "Labels"}]}
struct CatalogueFile {
    struct BundleEntry {
        std::string Name, Address, Version;
        int64_t Size = 0;
        std::vector<std::string> Dependencies;
        BOOST_DESCRIBE_CLASS(BundleEntry, (), (Name, Address, Version, Size, Dependencies), (), ())
    };
    // Name is what the asset is called inside its bundle; an empty one stands for Key.
    struct AssetEntry {
        std::string Key, Kind, Bundle, Name;
        std::vector<std::string> Labels;
        BOOST_DESCRIBE_CLASS(AssetEntry, (), (Key, Kind, Bundle, Name, Labels), (), ())
    };
    std::vector<BundleEntry> Bundles;
    std::vector<AssetEntry> Assets;
    BOOST_DESCRIBE_CLASS(CatalogueFile, (), (Bundles, Assets), (), ())
};

class LoadedCatalogue final : public IResourceLocator {
public:
    // Bundles go into the table before the first asset is read, since an asset needs the whole
    // chain of its bundle. The table looks at texts and entries of file, so it must not outlive
    // this constructor; the locations keep copies.
    explicit LoadedCatalogue(const CatalogueFile& file) {
        BundleTable bundles;
        for (const CatalogueFile::BundleEntry& entry : file.Bundles) {
            const Ref<AssetLocation> location = New<AssetLocation>();
            location->PrimaryKey = location->BundleName = entry.Name;
            location->InternalId = entry.Address;
            location->Kind = "Bundle";
            location->Version = BundleVersion::FromText(entry.Version);
            location->BundleSize = entry.Size;
            bundles[entry.Name] = {location, &entry, {}};
        }
        for (const CatalogueFile::AssetEntry& entry : file.Assets) {
            const Ref<AssetLocation> location = New<AssetLocation>();
            location->PrimaryKey = entry.Key;
            location->InternalId = entry.Name.empty() ? entry.Key : entry.Name;
            location->Kind = entry.Kind;
            // An asset whose bundle is not in the table gets no dependencies, and LoadOne then
            // looks for it in the AssetStore.
            if (const auto own = bundles.find(entry.Bundle); own != bundles.end()) {
                AssetLocations& needed = own->second.Needed;
                // Worked out for the first asset of a bundle and copied for the others. A finished
                // list has at least the bundle itself, so an empty one means not done yet.
                if (needed.empty()) AddNeeded(bundles, entry.Bundle, needed);
                location->Dependencies = needed;
            }
            _byKey[entry.Key].push_back(location);
            // Keys and labels share one map, so Locate need not know which it was given. An asset
            // labelled with its own key stands there twice; LocateAll drops the repeat.
            for (const std::string& label : entry.Labels) _byKey[label].push_back(location);
        }
    }
    AssetLocations Locate(std::string_view key, std::string_view kind) const override {
        AssetLocations found;
        if (const auto known = _byKey.find(key); known != _byKey.end())
            for (const Ref<AssetLocation>& location : known->second)
                if (kind.empty() || kind == location->Kind) found.push_back(location);
        return found;
    }

private:
    struct BundleRow {
        Ref<AssetLocation> Location;
        const CatalogueFile::BundleEntry* Entry = nullptr;
        AssetLocations Needed; // itself first, then what it needs
    };
    using BundleTable = std::map<std::string_view, BundleRow>;

    // Adds the bundle before it goes into its dependencies, which puts the asked one first, as
    // LoadOne expects, and ends circles: A needing B and B needing A gives A, B. Names that no
    // entry has are left out.
    static void AddNeeded(const BundleTable& bundles, std::string_view name, AssetLocations& needed) {
        const auto bundle = bundles.find(name);
        if (bundle == bundles.end()) return;
        if (std::find(needed.begin(), needed.end(), bundle->second.Location) != needed.end()) return;
        needed.push_back(bundle->second.Location);
        for (const std::string& other : bundle->second.Entry->Dependencies) AddNeeded(bundles, other, needed);
    }

    std::map<std::string, AssetLocations, std::less<>> _byKey;
};

// One bundle for all loads that need it; unloaded with the last of them.
struct OpenBundle : RefCounted {
    ~OpenBundle() override;
    std::string Key;
    Ref<BundleLoad> Load;
};

// Owned keeps the locators alive, and Locators has the same ones in the order of search. Open has
// bare pointers on purpose: a counted reference there would keep every bundle open for ever.
struct Catalogues {
    std::vector<std::unique_ptr<IResourceLocator>> Owned;
    std::vector<IResourceLocator*> Locators;
    std::function<std::string(const AssetLocation&)> Transform;
    std::map<std::string, OpenBundle*> Open;
};

Catalogues& All() {
    // Never destroyed, so an OpenBundle that goes away at the end of the program still finds the
    // map it has to leave.
    static Catalogues& catalogues = *new Catalogues;
    return catalogues;
}

OpenBundle::~OpenBundle() {
    // The entry goes first, so the map never leads to a bundle that is being closed. A load
    // without a result leaves nothing to close.
    All().Open.erase(Key);
    if (const Handle<Bundle> bundle = Load ? Load->Result() : Handle<Bundle>()) bundle->Close();
}

// The address is also the key in Open. A transform must therefore give the same answer for the
// same location, or one bundle would be opened twice.
std::string AddressOf(const AssetLocation& location) {
    return All().Transform ? All().Transform(location) : location.InternalId;
}

void AddLocator(std::unique_ptr<IResourceLocator> locator) {
    // The bare pointer has to be read before the move below empties locator.
    All().Locators.push_back(locator.get());
    All().Owned.push_back(std::move(locator));
}

void EnsureBuiltIn() {
    // Looks just at whether the list is empty, so it must run before any other locator is added;
    // otherwise the built-in one would never come in.
    if (All().Locators.empty()) AddLocator(std::make_unique<BuiltInCatalogue>());
}

// Gives each pair of key and kind once. The first find stays, so the built-in content wins over a
// catalogue, and an earlier catalogue over a later one.
AssetLocations LocateAll(std::span<const std::string> keys) {
    EnsureBuiltIn();
    AssetLocations all;
    // A key may ask for thousands.
    std::set<std::pair<std::string_view, std::string_view>> known;
    for (const IResourceLocator* locator : All().Locators)
        for (const std::string& key : keys)
            for (const Ref<AssetLocation>& location : locator->Locate(key)) {
                // The list keeps the texts that the set looks at.
                all.push_back(location);
                // emplace refuses a pair it knows and then keeps no view of the new location, so
                // that may be taken off the list again.
                if (!known.emplace(location->PrimaryKey, location->Kind).second) all.pop_back();
            }
    return all;
}

// The bundles of all locations, each once.
AssetLocations BundlesOf(const AssetLocations& locations) {
    AssetLocations bundles;
    std::set<std::pair<std::string_view, std::array<uint32_t, 4>>> known;
    const auto add = [&](const Ref<AssetLocation>& location) {
        if (location->BundleName.empty()) return;
        // The same name with another version is another bundle.
        if (known.emplace(location->BundleName, location->Version.Words).second) bundles.push_back(location);
    };
    for (const Ref<AssetLocation>& location : locations) {
        add(location);
        for (const Ref<AssetLocation>& needed : location->Dependencies) add(needed);
    }
    return bundles;
}

// The work of an operation; what it raises fails the operation.
template <class Work> Ref<AssetOperation> StartOperation(std::string key, Work work) {
    const Ref<AssetOperation> operation = New<AssetOperation>();
    // The lambda captures nothing and gets all by parameter: a coroutine keeps its parameters in
    // its frame, while captures would vanish with the lambda object at the end of this statement.
    // The work is a parameter too, so what it captured lives until it is done.
    [](Ref<AssetOperation> into, std::string name, Work run) -> Task<> {
        std::exception_ptr error;
        try {
            co_await run(into);
        } catch (...) {
            error = std::current_exception();
        }
        if (error) into->Fail(error, name);
    }(operation, std::move(key), std::move(work))
                                                                    .Forget();
    return operation;
}

struct Held : RefCounted { // what a finished load holds on to
    std::vector<Ref<RefCounted>> All;
};

// Gives the bundle once it is open. A second load that comes while the first still waits finds the
// entry and waits for the same BundleLoad.
Task<Ref<OpenBundle>> Use(Ref<AssetLocation> location) {
    const std::string address = AddressOf(*location);
    OpenBundle*& present = All().Open[address];
    Ref<OpenBundle> bundle(present);
    if (!bundle) {
        bundle = New<OpenBundle>();
        present = bundle.get();
        // Set before the load starts: if starting raises an error, the destructor needs the key to
        // take the entry out of the map.
        bundle->Key = address;
        bundle->Load = address.find("://") == std::string::npos
                           ? Bundle::FromFile(address)
                           : Bundle::Download(address, location->Version, location->BundleName);
    }
    // The error drops this reference; with the last one the entry disappears, and a later load
    // tries afresh.
    if (!co_await bundle->Load->Wait()) throw Error(location->BundleName + ": " + bundle->Load->Error());
    co_return bundle;
}

// Puts all that the asset needs into held, which the caller gives back. Without dependencies the
// asset comes from the AssetStore, otherwise from the first bundle of the list, its own, after all
// the others have been opened.
Task<Handle<Object>> LoadOne(Ref<AssetLocation> location, Resources::Pick pick, Ref<Held> held) {
    Ref<AssetShare> share;
    if (location->Dependencies.empty()) {
        share = co_await AssetStore::TakeAsync(location->PrimaryKey, pick, {});
    } else {
        std::vector<Ref<OpenBundle>> bundles;
        for (const Ref<AssetLocation>& needed : location->Dependencies) bundles.push_back(co_await Use(needed));
        share = bundles.front()->Load->Result()->Take(location->InternalId, pick);
        // Until here the local list kept the bundles open. They pass to held even if no share was
        // found; the error below then makes Fail give them back.
        for (const Ref<OpenBundle>& bundle : bundles) held->All.push_back(bundle);
    }
    if (!share) throw InvalidKeyError("\"" + location->PrimaryKey + "\" is no asset of the wanted kind");
    held->All.push_back(share);
    Object* whole = nullptr;
    share->Find(pick, &whole);
    co_return Handle<Object>(whole);
}

struct BundleTransfer {
    explicit BundleTransfer(const AssetLocation& bundle)
        : Size(bundle.BundleSize)
        , Data(BundleFiles::Fetch(AddressOf(bundle), bundle.Version, Received, bundle.BundleName)) {}
    // Must stand before Data, since members are initialised in the order of their declaration and
    // Fetch is handed this counter. It is shared, so it stays where it is when the vector moves
    // the transfers.
    std::shared_ptr<std::atomic<int64_t>> Received = std::make_shared<std::atomic<int64_t>>(0);
    int64_t Size;
    Task<Bytes> Data;
};

// Several at once, or far servers would let us wait most of the time. One that fails does not keep the others away.
Task<> TransferAll(Ref<AssetOperation> into, AssetLocations bundles) {
    constexpr size_t atOnce = 6;
    std::vector<BundleTransfer> running;
    std::exception_ptr problem;
    int64_t finished = 0;
    for (size_t next = 0; next < bundles.size() || !running.empty();) {
        while (next < bundles.size() && running.size() < atOnce) running.emplace_back(*bundles[next++]);
        // Finished transfers are noticed once a frame, and their places are filled on the next
        // round.
        co_await Frame::Next();
        int64_t received = 0;
        // The test also does the counting; that works because erase_if asks exactly once for each
        // element.
        std::erase_if(running, [&](const BundleTransfer& one) {
            if (one.Data.IsPending()) {
                // Never more than the catalogue's size, so progress does not run past the total.
                // With bundles of 100 and 50 bytes, the first done and the second at 20, this
                // makes 120 of 150.
                received += std::min<int64_t>(*one.Received, one.Size);
                return false;
            }
            // A failed transfer counts in full as well, so the sum still reaches the total.
            finished += one.Size;
            if (one.Data.Status() == TaskStatus::Succeeded) return true;
            try {
                (void)one.Data.Result();
            } catch (...) {
                // Of several failures the last one noticed remains, and it is raised when nothing
                // is running any more.
                problem = std::current_exception();
            }
            return true;
        });
        into->Download.DownloadedBytes = finished + received;
    }
    if (problem) std::rethrow_exception(problem);
}

} // namespace

bool IsCatalogueKey(std::string_view key) {
    EnsureBuiltIn();
    return std::any_of(All().Locators.begin(), All().Locators.end(),
                       [&](const IResourceLocator* locator) { return !locator->Locate(key).empty(); });
}

// Locations of assets have no BundleName and give 0; their bundles are counted by way of
// Dependencies.
int64_t AssetLocation::BytesToDownload() const {
    return BundleName.empty() || BundleCache::IsCached(BundleName, Version) ? 0 : BundleSize;
}

// The operation has already ended when it is returned. Calling this again adds no second built-in
// catalogue.
AssetLoad<bool> AssetCatalogue::Initialize() {
    EnsureBuiltIn();
    const Ref<AssetOperation> operation = New<AssetOperation>();
    operation->Succeed(true);
    return AssetLoad<bool>(operation);
}

AssetLoad<bool> AssetCatalogue::LoadCatalogue(std::string addressOrPath) {
    // Has to come before the new locator is added, which keeps the built-in one at the front.
    EnsureBuiltIn();
    return AssetLoad<bool>(StartOperation(addressOrPath, [addressOrPath](Ref<AssetOperation> operation) -> Task<> {
        return [](Ref<AssetOperation> into, std::string from) -> Task<> {
            std::optional<Bytes> data;
            if (from.find("://") == std::string::npos) {
                data = co_await Files::ReadAsync(from);
            } else {
                WebRequest request("GET", from);
                const Task<> transfer = request.SendOrThrow();
                // Asks once a frame to keep Download up to date. A negative total is taken as 0,
                // for which Percent stays at 0 until the end.
                while (transfer.IsPending()) {
                    into->Download.TotalBytes = std::max<int64_t>(0, request.TotalBytes());
                    into->Download.DownloadedBytes = request.DownloadedBytes();
                    co_await Frame::Next();
                }
                // The transfer is over by now; this raises its error, if it had one.
                co_await transfer;
                data = request.TakeData();
            }
            if (!data) throw FileError(from + ": no such catalogue");
            const std::string_view text(reinterpret_cast<const char*>(data->data()), data->size());
            const std::optional<CatalogueFile> file = Json::ReadRecord<CatalogueFile>(text);
            if (!file) throw FormatError(from + " is no catalogue");
            AddLocator(std::make_unique<LoadedCatalogue>(*file));
            into->Succeed(true);
        }(operation, addressOrPath);
    }));
}

// A view of the list itself: adding a catalogue may move the list, so the span is not to be kept
// across that.
std::span<IResourceLocator* const> AssetCatalogue::Locators() {
    return All().Locators;
}

AssetLoad<AssetLocations> AssetCatalogue::Locations(std::string key) {
    return Locations(std::vector<std::string>{std::move(key)});
}

// Finished on return. Keys that nobody knows give an empty list here, where StartLoad fails.
AssetLoad<AssetLocations> AssetCatalogue::Locations(std::vector<std::string> keys) {
    const Ref<AssetOperation> operation = New<AssetOperation>();
    operation->Succeed(LocateAll(keys));
    return AssetLoad<AssetLocations>(operation);
}

// Takes the first location of the key; pick plays no part in that choice and is applied when the
// asset is loaded. An unknown key gives an operation that has already failed.
Ref<AssetOperation> AssetCatalogue::StartLoad(std::string key, Resources::Pick pick) {
    const AssetLocations found = LocateAll(std::span(&key, 1));
    if (!found.empty()) return StartLoad(*found.front(), pick);
    const Ref<AssetOperation> operation = New<AssetOperation>();
    operation->Fail(std::make_exception_ptr(InvalidKeyError("no asset has the key \"" + key + "\"")), key);
    return operation;
}

Ref<AssetOperation> AssetCatalogue::StartLoad(const AssetLocation& location, Resources::Pick pick) {
    // Adds a reference for as long as the load runs, so the location must be one that is held by
    // Ref, not a local object.
    const Ref<AssetLocation> kept(const_cast<AssetLocation*>(&location));
    return StartOperation(location.PrimaryKey, [kept, pick](Ref<AssetOperation> operation) {
        return [](Ref<AssetOperation> into, Ref<AssetLocation> from, Resources::Pick wanted) -> Task<> {
            const Ref<Held> held = New<Held>();
            // Set before the first wait, so a load that fails halfway also gives back what it
            // gathered.
            into->OnRelease = [held] { held->All.clear(); };
            const Handle<Object> asset = co_await LoadOne(from, wanted, held);
            into->Succeed(asset);
        }(operation, kept, pick);
    });
}

// Loads one asset after the other, in the order of LocateAll, and tells arrived of each. One
// failure fails the whole and gives back those already loaded; keys without any location end in
// success with an empty list. arrived must hold a function, as calling an empty one raises an
// error.
Ref<AssetOperation> AssetCatalogue::StartLoadAll(std::vector<std::string> keys, Resources::Pick pick,
                                                 std::function<void(Object&)> arrived) {
    const AssetLocations found = LocateAll(keys);
    const std::string name = keys.empty() ? std::string() : keys.front();
    return StartOperation(name, [found, pick, arrived](Ref<AssetOperation> operation) {
        return [](Ref<AssetOperation> into, AssetLocations from, Resources::Pick wanted,
                  std::function<void(Object&)> tell) -> Task<> {
            const Ref<Held> held = New<Held>();
            into->OnRelease = [held] { held->All.clear(); };
            std::vector<Handle<Object>> assets;
            for (const Ref<AssetLocation>& location : from) {
                assets.push_back(co_await LoadOne(location, wanted, held));
                if (assets.back()) tell(*assets.back());
            }
            into->Succeed(std::move(assets));
        }(operation, found, pick, arrived);
    });
}

AssetLoad<bool> AssetCatalogue::DownloadDependencies(AssetLocations locations) {
    const std::string name = locations.empty() ? std::string() : locations.front()->PrimaryKey;
    return AssetLoad<bool>(StartOperation(name, [locations](Ref<AssetOperation> operation) {
        return [](Ref<AssetOperation> into, AssetLocations from) -> Task<> {
            AssetLocations missing = BundlesOf(from);
            // Cached bundles go before the sum is made, so progress counts what is really fetched.
            // Bundles with size 0 in the catalogue drop out as well.
            std::erase_if(missing, [](const Ref<AssetLocation>& bundle) { return bundle->BytesToDownload() == 0; });
            for (const Ref<AssetLocation>& bundle : missing) into->Download.TotalBytes += bundle->BundleSize;
            co_await TransferAll(into, missing);
            into->Succeed(true);
        }(operation, locations);
    }));
}

// A bundle shared by several assets counts once: two assets in one uncached bundle of 300 bytes
// need 300, not 600.
AssetLoad<int64_t> AssetCatalogue::DownloadSize(AssetLocations locations) {
    int64_t size = 0;
    for (const Ref<AssetLocation>& bundle : BundlesOf(locations)) size += bundle->BytesToDownload();
    const Ref<AssetOperation> operation = New<AssetOperation>();
    operation->Succeed(size);
    return AssetLoad<int64_t>(operation);
}

// Deletes what it can: a bundle in use stays and turns the answer to false, while the others are
// still deleted.
AssetLoad<bool> AssetCatalogue::ClearDependencyCache(std::string key) {
    const Ref<AssetOperation> operation = New<AssetOperation>();
    bool isCleared = true;
    for (const Ref<AssetLocation>& bundle : BundlesOf(LocateAll(std::span(&key, 1)))) {
        const std::string address = AddressOf(*bundle);
        if (All().Open.contains(address))
            isCleared = false; // in use
        else
            BundleFiles::Delete(bundle->BundleName, bundle->Version);
    }
    operation->Succeed(isCleared);
    return AssetLoad<bool>(operation);
}

// An empty function brings back the plain addresses. Bundles already open stay listed under the
// address they were opened with.
void AssetCatalogue::SetAddressTransform(std::function<std::string(const AssetLocation&)> transform) {
    All().Transform = std::move(transform);
}

std::string AssetCatalogue::RuntimePath() {
    return AssetStore::Folder() + "/catalogues";
}

} // namespace orvanta
