/*
 * Turns the bytes of an archive into a Bundle and makes its assets only when someone asks for
 * them. The three ways in, from a path, from memory and over the network, meet in Open, which
 * unpacks, puts the bundle on the list of loaded ones and ends the BundleLoad with a result or an
 * error. A request then goes through Take, which gives a file its share and has AssetStore read
 * into it. OnUnload takes the bundle off the list again. The manifest at the end answers questions
 * about dependencies by name alone.
 */
#include "engine/scene/assets/Bundle.h"

#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Files.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/assets/AssetStore.h"
#include "engine/scene/assets/BundleArchive.h"

namespace orvanta {

static const Registered<BundleManifest> registeredManifest;

BundleVersion BundleVersion::FromNumber(int32_t version) {
    return {{0, 0, 0, uint32_t(version)}};
}

BundleVersion BundleVersion::FromText(std::string_view hash) {
    BundleVersion version;
    // The length alone decides: "7" gives {0, 0, 0, 7}, and a short text that is no number gives
    // the version 0.
    if (hash.size() != 32) return FromNumber(Strings::ParseInt(hash).value_or(0));
    // Eight digits fill one word, the first eight Words[0]. Digits that cannot be read leave their
    // word at 0.
    for (size_t i = 0; i < 4; ++i) std::from_chars(hash.data() + i * 8, hash.data() + i * 8 + 8, version.Words[i], 16);
    return version;
}

BundleLoad::BundleLoad() = default;
BundleLoad::~BundleLoad() = default;

Task<Handle<Bundle>> BundleLoad::Wait() {
    // A load from memory has ended before its caller sees it, so there is nothing to wait for. A
    // failed load does not throw here: the handle is empty and Error() tells why.
    if (!_isDone) co_await _ended.Awaited();
    co_return _result;
}

void BundleLoad::End(Bundle* result, std::string error) {
    // The fields are set before the signal, so that whoever it wakes finds the final result.
    _isDone = true;
    _result = result;
    _error = std::move(error);
    _ended.TrySetResult();
}

static std::vector<Bundle*>& LoadedBundles() {
    // Never destroyed, so that code which runs at exit can still use the list.
    static std::vector<Bundle*>& bundles = *new std::vector<Bundle*>;
    return bundles;
}

Bundle::Bundle() = default;
Bundle::~Bundle() = default;

void Bundle::Open(BundleLoad& load, Bytes data) {
    try {
        // The identity comes from the whole archive and not from its path or address, so a copy
        // from elsewhere is refused too.
        const uint64_t identity = ContentHash(data);
        for (const Bundle* loaded : LoadedBundles())
            if (loaded->_identity == identity) return load.End(nullptr, "the same bundle is loaded already");
        // Unpacking comes before NewObject: when it throws, no half-filled bundle is left behind.
        std::vector<PackedFile> files = UnpackBundle(data);
        Bundle& bundle = NewObject<Bundle>();
        bundle._identity = identity;
        for (PackedFile& file : files)
            bundle._files.push_back({std::move(file.Name), std::move(file.Extension), std::move(file.Data), nullptr});
        LoadedBundles().push_back(&bundle);
        load.End(&bundle, {});
    } catch (const Error& error) {
        load.End(nullptr, error.Message());
    }
}

Ref<BundleLoad> Bundle::FromFile(std::string path) {
    const Ref<BundleLoad> load = New<BundleLoad>();
    // The lambda captures nothing. Its parameters live in the coroutine, while captures would end
    // with the lambda itself, at the end of this statement. They also keep the load alive when the
    // caller drops it.
    [](Ref<BundleLoad> into, std::string file) -> Task<> {
        try {
            std::optional<Bytes> data = co_await Files::ReadAsync(file);
            if (data)
                Open(*into, std::move(*data));
            else
                into->End(nullptr, file + ": no such file");
        } catch (const Error& error) {
            into->End(nullptr, error.Message());
        }
    }(load, std::move(path))
                                                      .Forget();
    return load;
}

Ref<BundleLoad> Bundle::FromMemory(Bytes data) {
    const Ref<BundleLoad> load = New<BundleLoad>();
    Open(*load, std::move(data));
    return load;
}

Ref<BundleLoad> Bundle::Download(std::string address, std::optional<BundleVersion> version, std::string name) {
    const Ref<BundleLoad> load = New<BundleLoad>();
    [](Ref<BundleLoad> into, std::string from, std::optional<BundleVersion> wanted, std::string known) -> Task<> {
        try {
            Open(*into, co_await BundleFiles::Fetch(from, wanted, nullptr, known));
        } catch (const Error& error) {
            into->End(nullptr, error.Message());
        }
    }(load, std::move(address), version, std::move(name))
                                                                                                              .Forget();
    return load;
}

bool Bundle::IsAnyLoaded() {
    return !LoadedBundles().empty();
}

bool Bundle::Contains(std::string_view name) const {
    return std::any_of(_files.begin(), _files.end(), [&](const File& file) { return file.Name == name; });
}

std::vector<std::string> Bundle::Names() const {
    std::vector<std::string> names;
    // Files that differ only in extension give their name twice, and LoadAll then returns the same
    // asset twice.
    for (const File& file : _files) names.push_back(file.Name);
    return names;
}

// A file may ask for its own name: a sprite for its picture, or a damaged one for itself. That finds other files only.
static void ReadOnce(AssetShare& share, std::string_view extension, BytesView data, Resources::Pick pick) {
    static std::set<const AssetShare*> beingRead;
    // The inner request for a share that is being read returns without a result, so Take goes on
    // to the next file of that name. A sprite "Art/A" finds the picture "Art/A" that way.
    if (!beingRead.insert(&share).second) return;
    try {
        AssetStore::Read(share, extension, data, pick);
    } catch (...) {
        // An entry left here would keep this share, or a later one at the same address, from being
        // read.
        beingRead.erase(&share);
        throw;
    }
    beingRead.erase(&share);
}

Ref<AssetShare> Bundle::Take(std::string_view name, Resources::Pick pick) {
    // Several files may have one name. They are tried in the archive's order until one gives the
    // wanted kind.
    for (File& file : _files) {
        if (file.Name != name) continue;
        if (!file.Share) file.Share = New<AssetShare>(file.Name);
        // Reading may lead back here.
        const Ref<AssetShare> share = file.Share;
        // A share that was read for one kind is read again when another kind is wanted that it
        // does not hold yet.
        if (!share->Find(pick)) ReadOnce(*share, file.Extension, file.Data, pick);
        if (share->Find(pick)) return share;
    }
    return nullptr;
}

Ref<AssetShare> Bundle::TakeAnywhere(std::string_view name, Resources::Pick pick) {
    // Goes through a copy, because reading can change the list. The bundle that was opened first
    // wins.
    const std::vector<Bundle*> bundles = LoadedBundles();
    for (Bundle* bundle : bundles)
        if (const Ref<AssetShare> share = bundle->Take(name, pick)) return share;
    return nullptr;
}

void* Bundle::Load(std::string_view name, Resources::Pick pick) {
    const Ref<AssetShare> share = Take(name, pick);
    // The caller gets a bare pointer. The file's own Share keeps the asset after the local one is
    // gone.
    return share ? share->Find(pick) : nullptr;
}

void Bundle::Unload(bool withLoadedObjects) {
    // Must come before Lifecycle::Unload, since OnUnload drops the shares. A pin keeps assets that
    // nobody else holds until Resources::UnloadUnused.
    for (File& file : _files) {
        if (!file.Share) continue;
        if (withLoadedObjects)
            file.Share->Clear();
        else
            AssetStore::Pin(file.Share);
    }
    Lifecycle::Unload(*this);
}

void Bundle::Close() {
    // Pins nothing, unlike Unload(false): assets whose share only this bundle holds go with it.
    Lifecycle::Unload(*this);
}

void Bundle::OnUnload() {
    std::erase(LoadedBundles(), this);
    _files.clear();
}

// The manifest

BundleManifest::~BundleManifest() = default;

void BundleManifest::OnAfterDeserialize() {
    // The list is derived from Bundles, so reading the manifest twice must not double it.
    _all.clear();
    for (const Entry& entry : Bundles) _all.push_back(entry.Name);
}

const BundleManifest::Entry* BundleManifest::Find(std::string_view bundle) const {
    const auto found =
        std::find_if(Bundles.begin(), Bundles.end(), [&](const Entry& entry) { return entry.Name == bundle; });
    return found == Bundles.end() ? nullptr : &*found;
}

const std::vector<std::string>& BundleManifest::DirectDependencies(std::string_view bundle) const {
    // Gives unknown names something that a reference can point to after the return.
    static const std::vector<std::string> none;
    const Entry* entry = Find(bundle);
    return entry ? entry->Dependencies : none;
}

std::vector<std::string> BundleManifest::AllDependencies(std::string_view bundle) const {
    std::vector<std::string> all;
    const auto add = [&](auto& self, std::string_view of) -> void {
        for (const std::string& name : DirectDependencies(of)) {
            // Skipping the start and what is listed already ends circles. When A needs B and C,
            // and B needs C and A, the result for A is B, C.
            if (name == bundle || std::find(all.begin(), all.end(), name) != all.end()) continue;
            all.push_back(name);
            self(self, name);
        }
    };
    add(add, bundle);
    return all;
}

BundleVersion BundleManifest::Hash(std::string_view bundle) const {
    const Entry* entry = Find(bundle);
    return entry ? BundleVersion::FromText(entry->Hash) : BundleVersion();
}

} // namespace orvanta
