/*
 * Writes and checks archives and keeps downloaded ones for later. Fetch lets callers with the same
 * key share one Transfer, which looks in the cache, else asks the network, checks the answer and
 * stores it. What cannot be written to disk goes into a map in memory, which is looked at before
 * the disk. CacheFile turns key and version into the one name by which reading, storing, deleting
 * and the map find an archive, so they must all use it alike.
 */
#include "engine/scene/assets/BundleArchive.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "engine/outside/WebRequest.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

uint64_t ContentHash(BytesView data) {
    // This is FNV-1a with 64 bits. Archives contain its results, so a change here makes existing
    // ones count as damaged.
    uint64_t hash = 14695981039346656037u;
    for (const uint8_t byte : data) hash = (hash ^ byte) * 1099511628211u;
    return hash;
}

namespace {

constexpr std::string_view mark = "OVB2";

class ArchiveReader {
public:
    // Copies nothing: the views it gives point into `data`, which has to outlive them.
    explicit ArchiveReader(BytesView data) : _rest(data) {}
    BytesView Take(uint64_t size) {
        // Compares with what is left instead of adding to a position, so that even the largest
        // 64-bit size cannot wrap around.
        if (size > _rest.size()) throw FormatError("the bundle ends too early");
        const BytesView taken = _rest.first(size_t(size));
        _rest = _rest.subspan(size_t(size));
        return taken;
    }
    uint64_t Number(int32_t bytes) {
        uint64_t number = 0;
        const BytesView taken = Take(uint64_t(bytes));
        // Goes from the last byte to the first, as the lowest comes first: 02 01 gives 1 * 256 + 2
        // = 258.
        for (int32_t i = bytes; i-- > 0;) number = number << 8 | taken[size_t(i)];
        return number;
    }
    std::string Text() {
        const BytesView taken = Take(Number(2));
        return std::string(taken.begin(), taken.end());
    }
    bool AtEnd() const { return _rest.empty(); }

private:
    BytesView _rest;
};

void AddNumber(Bytes& into, uint64_t number, int32_t bytes) {
    // Writes the lowest byte first: 258 in two bytes is 02 01. Higher bytes that do not fit are
    // dropped, so the caller must choose a width that holds the number.
    for (; bytes-- > 0; number >>= 8) into.push_back(uint8_t(number));
}

bool LeadsAway(std::string_view name) {
    // The explicit length 2 makes the zero character part of the search; without it the text would
    // end after the backslash.
    if (name.empty() || name.front() == '/' ||
        name.find_first_of(std::string_view("\\\0", 2)) != std::string_view::npos)
        return true;
    // Looks at whole steps, so "a..b" is a good name while "a/../b" and "a//b" are not.
    for (const std::string& step : Strings::Split(name, '/'))
        if (step == ".." || step == "." || step.empty()) return true;
    return false;
}

} // namespace

Bytes PackBundle(std::span<const PackedFile> files) {
    Bytes archive(mark.begin(), mark.end());
    AddNumber(archive, files.size(), 4);
    // A file "a" of extension "txt" with 5 bytes takes 3 + 5 + 8 + 5 + 8 = 29 bytes, after the 8
    // of mark and count. The order must match the one in UnpackBundle.
    for (const PackedFile& file : files) {
        for (const std::string& text : {file.Name, file.Extension}) {
            AddNumber(archive, text.size(), 2);
            archive.insert(archive.end(), text.begin(), text.end());
        }
        AddNumber(archive, file.Data.size(), 8);
        archive.insert(archive.end(), file.Data.begin(), file.Data.end());
        AddNumber(archive, ContentHash(file.Data), 8);
    }
    return archive;
}

std::vector<PackedFile> UnpackBundle(BytesView archive) {
    ArchiveReader reader(archive);
    if (!std::ranges::equal(reader.Take(mark.size()), mark)) throw FormatError("this is no bundle");
    std::vector<PackedFile> files;
    // No space is reserved by this count, which may be a lie: too large a one ends in Take's
    // error.
    for (uint64_t left = reader.Number(4); left > 0; --left) {
        // Braces evaluate from left to right, so the name is read before the extension.
        PackedFile file{reader.Text(), reader.Text(), {}};
        if (LeadsAway(file.Name)) throw FormatError("the bundle has a file with a name that leads out of it");
        // Only a view until the hash agrees, so a damaged file is not copied.
        const BytesView data = reader.Take(reader.Number(8));
        if (reader.Number(8) != ContentHash(data)) throw FormatError("the bundle has a damaged file");
        file.Data.assign(data.begin(), data.end());
        files.push_back(std::move(file));
    }
    if (!reader.AtEnd()) throw FormatError("the bundle is longer than its files");
    return files;
}

// The cache

namespace {

std::string CacheFolder() {
    return Application::DataFolder() + "/bundles";
}

std::string CacheFile(std::string_view key, const BundleVersion& version) { // never a name from outside
    // The key goes in before the version. Two starting values give two hashes, together 32 digits.
    const auto hash = [&](uint64_t seed) {
        for (const char c : key) seed = (seed ^ uint8_t(c)) * 1099511628211u;
        for (const uint32_t word : version.Words) seed = (seed ^ word) * 1099511628211u;
        return seed;
    };
    char name[33];
    std::snprintf(name, sizeof(name), "%016llx%016llx", static_cast<unsigned long long>(hash(14695981039346656037u)),
                  static_cast<unsigned long long>(hash(0x9e3779b97f4a7c15u)));
    return CacheFolder() + "/" + name;
}

std::string_view LastStep(std::string_view address) {
    // "cdn/one?x=1" gives "one". Without a slash, rfind gives npos, which plus 1 is 0, and the
    // whole text stays.
    address = address.substr(0, address.find('?'));
    return address.substr(address.rfind('/') + 1);
}

// What the disk had no room for, by its file. Each use would fetch it again.
std::map<std::string, Bytes>& Unstored() {
    static std::map<std::string, Bytes>& bundles = *new std::map<std::string, Bytes>;
    return bundles;
}

void Store(const std::string& key, const BundleVersion& version, const Bytes& data) {
    // Manifests ask by the bundle's name alone.
    const std::string file = CacheFile(key, version), named = CacheFile(LastStep(key), version);
    try {
        Files::Write(file, data);
        // The second name is only a mark that the archive is there; the content lies under the
        // full key.
        if (named != file) Files::Touch(named);
    } catch (const FileError& error) {
        // Indexing alone makes an empty entry, the same mark in memory. If both names are equal,
        // the next line fills it.
        Unstored()[named];
        Unstored()[file] = data;
        // Reported and not thrown, since the caller still gets its good data.
        AssetCatalogue::LoadFailed(
            key, std::make_exception_ptr(Error("Unable to write data: " + error.Message(), std::current_exception())));
    }
}

Task<std::optional<Bytes>> ReadCached(std::string file) {
    if (const auto held = Unstored().find(file); held != Unstored().end()) co_return held->second;
    try {
        co_return co_await Files::ReadAsync(file);
    } catch (const FileError&) { // It is another user's, or a folder.
        co_return std::nullopt;
    }
}

bool IsWhole(const std::optional<Bytes>& archive) { // a damaged file of the cache is fetched anew
    try {
        // An archive without files does not count as whole, nor does the empty mark that Store
        // leaves under the short name.
        return archive && !UnpackBundle(*archive).empty();
    } catch (const FormatError&) {
        return false;
    }
}

Task<Bytes> Transfer(std::string address, std::string key, std::optional<BundleVersion> version,
                     std::shared_ptr<std::atomic<int64_t>> received) {
    // A missing or damaged copy leads on to the network, and the caller does not notice.
    if (version)
        if (std::optional<Bytes> cached = co_await ReadCached(CacheFile(key, *version)); IsWhole(cached))
            co_return std::move(*cached);
    WebRequest request("GET", address);
    request.Start();
    while (!request.IsDone()) {
        if (received) *received = request.DownloadedBytes();
        co_await Frame::Next();
    }
    if (request.Result() != WebResult::Success)
        throw WebRequestError(address + ": " + request.Error(), request.Result(), request.ResponseCode());
    Bytes data = request.TakeData();
    // The last look in the loop may have come before the last bytes.
    if (received) *received = int64_t(data.size());
    // A broken archive is not kept.
    UnpackBundle(data);
    if (version) Store(key, *version, data);
    co_return data;
}

} // namespace

Task<Bytes> BundleFiles::Fetch(std::string address, std::optional<BundleVersion> version,
                               std::shared_ptr<std::atomic<int64_t>> received, std::string name) {
    if (name.empty()) name = address;
    // Without a version there is no key to share by, so such calls each make their own transfer.
    if (!version) return Transfer(std::move(address), std::move(name), version, std::move(received));
    static std::map<std::string, Task<Bytes>>& running = *new std::map<std::string, Task<Bytes>>;
    // Done before the search, so that a transfer that failed is tried anew instead of giving its
    // old error again.
    std::erase_if(running, [](const auto& entry) { return !entry.second.IsPending(); });
    const std::string key = CacheFile(name, *version);
    const auto present = running.find(key);
    if (present != running.end()) return present->second;
    return running[key] = Transfer(std::move(address), std::move(name), version, std::move(received));
}

bool BundleFiles::Delete(std::string_view addressOrName, const BundleVersion& version) {
    // Both names have to go, or IsCached would still find the mark under the short one.
    const std::string file = CacheFile(addressOrName, version), named = CacheFile(LastStep(addressOrName), version);
    for (const std::string& one : {file, named}) Unstored().erase(one);
    if (named != file) Files::Delete(named);
    return Files::Delete(file);
}

bool BundleCache::IsReady() {
    return true;
}

bool BundleCache::IsCached(std::string_view addressOrName, const BundleVersion& version) {
    // Only looks whether it is there. A damaged file counts as cached until Fetch reads it.
    const std::string file = CacheFile(addressOrName, version);
    return Unstored().contains(file) || Files::Exists(file);
}

bool BundleCache::Clear() {
    // Any loaded bundle prevents this, even one that never came from the cache.
    if (Bundle::IsAnyLoaded()) return false;
    Unstored().clear();
    for (const Files::Entry& file : Files::List(CacheFolder())) Files::Delete(file.Path);
    return true;
}

} // namespace orvanta
